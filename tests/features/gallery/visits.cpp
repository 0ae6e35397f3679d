/*
 * Lists the states in which the gallery and its town page are visited: a window, a name for the
 * state, and the steps that follow its opening. eachSection builds the gallery's list when the
 * program starts, giving plain sections a single tap and the filters, the walk and the work time
 * longer steps of their own. The town page's two entries are written out.
 */
#include "app/client.h"
#include "support/play/visit.h"

namespace {

std::vector<Visit> eachSection() {
  std::vector<Visit> visits;
  for (const char* section :
       {"widgets", "older", "lists", "controls", "items", "people", "guides", "town"})
    visits.push_back({.window = "gallery", .name = section, .then = [section](Play& play) {
                        play.tap("gallery", section);
                      }});
  // The filters end the section. Its trail, and its copy of the frame, come with the frames.
  const std::pair<const char*, double> views[] = {{"filters", -1830}, {"more_filters", 0}};
  for (const auto& [name, above] : views)
    visits.push_back({.window = "gallery", .name = name, .then = [above](Play& play) {
                        play.tap("gallery", "town");
                        // A million runs past the end of the section and so stops at its bottom.
                        // The next scroll goes back up by 1830, or with 0 stays at the bottom.
                        play.scroll("gallery", 1e6);
                        play.scroll("gallery", above);
                        // Twenty frames of 16 ms make 320 ms. Each is drawn by picture(), as the
                        // trail builds up from drawn frames.
                        for (int frame = 0; frame < 20; ++frame) {
                          play.pass(std::chrono::milliseconds{16});
                          play.client().picture();
                        }
                      }});
  visits.push_back({.window = "gallery", .name = "walk", .then = [](Play& play) {
                      play.tap("gallery", "town");
                      play.tap("gallery", "walk");
                    }});
  visits.push_back({.window = "gallery", .name = "work_time", .then = [](Play& play) {
                      play.tap("gallery", "older");
                      play.tap("gallery", "work_time");
                    }});
  return visits;
}

const Visits galleryVisits{eachSection()};

const Visits townPageVisits{{
    {.window = "gallery_town", .name = "quiet"},
    {.window = "gallery_town",
     .name = "busy",
     .then =
         [](Play& play) {
           play.tap("gallery_town", "INIT_TOP_BTN");
           play.tap("gallery_town", "btHuodong");
           for (int i = 0; i < 3; ++i) play.tap("gallery_town", "FriendAutoGet");
           play.tap("gallery_town", "Update_gift_time_items");
           play.pass(std::chrono::seconds{7});
         }},
}};

}  // namespace
