#include "support/play/visit.h"

namespace {

std::vector<Visit> eachSection() {
  std::vector<Visit> visits;
  for (const char* section :
       {"widgets", "older", "lists", "controls", "items", "people", "guides", "town"})
    visits.push_back({.window = "gallery", .name = section, .then = [section](Play& play) {
                        play.tap("gallery", section);
                      }});
  return visits;
}

const Visits galleryVisits{eachSection()};

}  // namespace
