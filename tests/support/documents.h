/*
 * Gives tests small tables that are filled from XML text, by the same `init` that takes a parsed
 * document. `Catalogue` passes its text through `readDocument` and is ready once it is
 * constructed.
 */
#pragma once

#include <stdexcept>
#include <string>

#include "model/items.h"

// Hands the root of a small document to whoever fills a table from it.
template <class Receive>
void readDocument(std::string_view text, Receive receive) {
  std::string fault;
  const auto document = platform::XmlDocument::parse(text, fault);
  // Throwing makes a mistake in the text end the test here, instead of leaving a table empty.
  if (!document) throw std::runtime_error(fault);
  // The document is destroyed on return, so `receive` must not keep elements for later.
  receive(document->root());
}

// An item of each kind.
struct Catalogue {
  model::ItemLib items;
  Catalogue() {
    readDocument(R"(<main><items>
      <item id="12111" itemtype="wear" title="文士冠" type="1" grade="105" position="1" score="953"/>
      <item id="12122" itemtype="wear" type="2" grade="20" position="2" score="40"/>
      <item id="90011" itemtype="wjwear" type="4" position="1" effect="22"/>
      </items><items>
      <item id="20016" itemtype="material" type="3" effect="2" number1="20026"/>
      <item id="21100" itemtype="material" effect="6"/>
      <item id="21103" itemtype="material" grade="9" effect="7"/>
      <item id="21106" itemtype="material" effect="7"/>
      <item id="21104" itemtype="material" effect="7"/>
      </items></main>)",
                 [this](platform::XmlElement root) { items.init(root); });
  }
};
