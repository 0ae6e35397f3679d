/*
 * Times reading the game's tables and taking in a player's game data, each against a budget in
 * milliseconds. `measure` runs a step once per iteration and judges the middle time. For the
 * entry, `fullReply` first fills up a practice player's reply; that and reading the tables stay
 * outside the measured step.
 */
#include <benchmark/benchmark.h>
#include <chrono>

#include "core/documents.h"
#include "model/shared_tables.h"
#include "model/tasks.h"
#include "practice_server/world.h"
#include "support/folders.h"
#include "support/session.h"

namespace {

using platform::Json;

struct Model : Session {
  model::Tables tables;

  Model() { model::registerSharedTables(tables); }
};

// Gives the middle one of the times that `step` takes, in milliseconds.
template <class Step>
void measure(benchmark::State& state, double budget, Step step) {
  std::vector<double> times;
  for (auto _ : state) {
    const auto begin = std::chrono::steady_clock::now();
    step();
    times.push_back(
        std::chrono::duration<double>(std::chrono::steady_clock::now() - begin).count());
    state.SetIterationTime(times.back());
  }
  // Partly sorts in place: of 9 times, index 4 then holds the fifth smallest, so a few slow runs
  // hardly count.
  std::ranges::nth_element(times, times.begin() + long(times.size() / 2));
  const double middle = times[times.size() / 2] * 1000;
  state.counters["middle_ms"] = middle;
  state.SetLabel(middle <= budget ? "within its budget" : "OVER ITS BUDGET");
}

void tablesOfTheGame(benchmark::State& state) {
  constexpr double BUDGET = 150;
  // Each run has a new `Model`, so none finds tables that an earlier one has read. Making and
  // destroying it counts in the time.
  measure(state, BUDGET, [] { Model().tables.read(); });
}

// The game data of a player with a full bag.
Json fullReply() {
  Json reply = practice::World(tests::practiceFolder()).player("veteran").role;
  std::string fault;
  const auto items =
      platform::XmlDocument::parse(*core::builtInDocument("Game_itemdataxml"), fault);
  std::vector<std::string> gear, materials;
  for (const platform::XmlElement& item : items->root().all("items/item")) {
    const std::string id(item.attribute("id").value_or(""));
    if (item.attribute("itemtype") == "wear") gear.push_back(id);
    if (item.attribute("itemtype") == "material") materials.push_back(id);
  }
  // Copies, since the arrays they come from grow below. Both arrays need at least one entry to
  // begin with.
  const Json piece = reply["zb"][0], general = reply["wujiang"][0];
  for (std::size_t n = reply["zb"].size(); n < 500; ++n) {
    reply["zb"].push_back(piece);
    // Ids go on from the array's size: with 20 pieces at first, the first copy gets 1020. `gear`
    // must not be empty, or the remainder would divide by zero.
    reply["zb"].back().update({{"id", 1000 + n}, {"itemid", gear[n % gear.size()]}});
  }
  std::string stacks;
  for (std::size_t n = 0; n < 300; ++n) stacks += materials[n % materials.size()] + ",5|";
  reply["packdata"] = stacks;
  while (reply["wujiang"].size() < 60) reply["wujiang"].push_back(general);
  return reply;
}

void entryIntoTheGame(benchmark::State& state) {
  constexpr double BUDGET = 5;
  Model model;
  model.tables.read();
  const core::Fields reply(fullReply());
  measure(state, BUDGET, [&] {
    // Each run begins with this on the same `model`, whose tables were read once before the
    // timing.
    model.root.initGameData();
    model::MyGameData& me = model.root.getMe();
    me.setInfo(reply);
    me.packlib_new.setBaoshiData(reply.text("gems"));
    me.packlib_new.setData(reply.list("zb"));
    me.packlib_new.setOldPackData(reply.text("packdata"));
  });
  state.counters["rows"] = double(model.root.getMe().packlib_new.list.size());
}

BENCHMARK(tablesOfTheGame)->UseManualTime()->Iterations(9)->Unit(benchmark::kMillisecond);
BENCHMARK(entryIntoTheGame)->UseManualTime()->Iterations(99)->Unit(benchmark::kMillisecond);

}  // namespace
