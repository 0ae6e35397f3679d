/*
 * Gives the visits of the chat windows: the partner list with seven speakers and without data, and
 * the composer with a line long enough to wrap.
 */
#include "model/block_list.h"
#include "support/play/visit.h"

namespace {

// The fields are derived from the speaker's place: the third gets id 3, level 63 and power 386420,
// so each cell shows different values.
std::vector<model::ChatSender> sevenSpeakers() {
  std::vector<model::ChatSender> speakers;
  for (const char* name :
       {"赵云飞", "江东小霸王", "卧龙", "西凉锦马超", "貂蝉", "公孙白马义从", "阿蒙"}) {
    const std::string number = std::to_string(speakers.size() + 1);
    speakers.push_back({number, number, "6" + number, name, number + "86420", number});
  }
  return speakers;
}

const Visits chatVisits{{
    {.window = "qvliaotianlistwin", .data = sevenSpeakers()},
    {.window = "qvliaotianlistwin", .name = "empty"},
    {.window = "sendmsgwin",
     .data = std::string("liuyan"),
     .then =
         [](Play& play) {
           play.tap("sendmsgwin", "input_text");
           play.type(
               "天下大势，分久必合，合久必分。周末七国分争，并入于秦；及秦灭之后，楚汉分争，又并入"
               "于汉。");
           play.tap("sendmsgwin", "input_text");
         }},
}};

}  // namespace
