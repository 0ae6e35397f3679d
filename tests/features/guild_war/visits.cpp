/*
 * Lists the states in which the war page, its rankings and its rules are visited. The ranking
 * entries open the war page first and then tap one of its buttons, with a queued reply where the
 * content matters.
 */
#include "features/guild_war/commands.h"
#include "support/play/visit.h"

namespace {

// Opens the ranking with a button of the war page, and perhaps with a reply of the test's own.
std::function<void(Play&)> ranking(const char* button, std::string scores = "") {
  // Captures by value, since the closure runs long after the arguments are gone. Without scores
  // nothing is queued and the usual reply stands.
  return [=](Play& play) {
    play.open("qvjuntuanwin");
    if (!scores.empty()) play.answerNext("s_gang_jfrank", scores);
    play.tap("qvjuntuanwin", button);
  };
}

// Scores fall from 99999 to 99000, so the rows stay in order, and the last field cycles through 0
// to 3.
std::string thousandGuilds() {
  platform::Json reply{{"ret", 0}};
  for (int n = 0; n < 1000; ++n)
    reply["rank"].push_back("1,天下第一," + std::to_string(99'999 - n) + "," +
                            std::to_string(n % 4));
  return reply.dump();
}

const Visits guildWarVisits{{
    {.window = "qvjuntuanwin"},
    {.window = "qvjuntuanwin",
     .name = "unsigned",
     .open =
         [](Play& play) {
           play.answerNext("s_gang_waropen", R"({"ret":0,"firsti":"","bmis":"0,0,0,0,0,0"})");
           play.open("qvjuntuanwin");
         }},
    {.window = "Juntuanzhanpaihang", .name = "last_season", .open = ranking("btn_shangqi")},
    {.window = "Juntuanzhanpaihang",
     .name = "empty",
     .open = ranking("btn_paihang", R"({"ret":0,"rank":[]})")},
    {.window = "Juntuanzhanpaihang",
     .name = "thousand",
     .open = ranking("btn_paihang", thousandGuilds()),
     .then = [](Play& play) { play.scroll("Juntuanzhanpaihang", 174 * 17); }},
    {.window = "juntuanshuomingAlert", .name = "war"},
    {.window = "juntuanshuomingAlert", .name = "adventures", .data = guild_war::adventureRules()},
}};

}  // namespace
