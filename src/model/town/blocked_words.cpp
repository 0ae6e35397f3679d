/*
 * Puts stars in place of listed words. Loading drops the split list, so the next changeword makes
 * it anew from the new text.
 */
#include "model/town/blocked_words.h"

#include "core/convert.h"

namespace model {

void WordLib::init(platform::XmlElement root) {
  freedata();
  boynamelist.clear();
  for (const platform::XmlElement& names : root.all("names/name"))
    boynamelist = names.attribute("boy_xing").value_or("");
}

void WordLib::xml2array() {
  if (list_arr.empty()) list_arr = core::splitToKeep(boynamelist, ',');
}

std::string WordLib::changeword(std::string text) {
  xml2array();
  // An empty word would be found at place 0 and put a star before the text.
  for (const std::string& word : list_arr)
    if (const std::size_t place = text.find(word); !word.empty() && place != std::string::npos)
      text.replace(place, word.size(), "*");
  return text;
}

}  // namespace model
