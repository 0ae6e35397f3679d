/*
 * Delivers the built-in XML documents to the libraries that asked for them. Features first
 * register receivers through `document`; then `read` walks the fixed order, and `hand` parses each
 * document and calls its receivers. A return to the login empties the libraries and walks the same
 * order again, without the kept documents. Receivers therefore have to be registered before the
 * first `read`, or they get nothing from it.
 */
#include "model/tables.h"

#include <algorithm>
#include <stdexcept>

#include "core/documents.h"
#include "platform/log.h"

namespace model {
namespace {

// These three documents aren't read again when the player returns to the login.
constexpr std::string_view KEPT[] = {"Game_signxml", "Game_thlbxml", "Game_nowordxml"};

}  // namespace

// This list is both the reading order and the register of valid names: a new document has to be
// entered here before `document` accepts it. It is built once, at the first call, and its views
// point to literals, which last as long as the program.
const std::vector<std::string_view>& Tables::order() {
  static const std::vector<std::string_view> ORDER{"Game_monstersxml",
                                                   "Game_namesxml",
                                                   "Game_payxml",
                                                   "Game_itemdataxml",
                                                   "Game_stagesxml",
                                                   "Game_leaderpvpxml",
                                                   "Game_warskillxml",
                                                   "Game_skillscompconfigxml",
                                                   "Game_effectsoundxml",
                                                   "Game_upgradeexpconfig",
                                                   "Game_suitconfigxml",
                                                   "Game_kuangdongxml",
                                                   "Game_shenjiangstage",
                                                   "Game_taskxml",
                                                   "Game_playertitleconfig",
                                                   "Game_wj_skill",
                                                   "Game_kuangdongboss",
                                                   "Game_anjinconfigxml",
                                                   "Game_suitconfig2xml",
                                                   "Game_map1xml",
                                                   "Game_duihuanxml",
                                                   "Game_gangstorageconfigxml",
                                                   "Game_yjbsxml",
                                                   "Game_jingmai_upxml",
                                                   "Game_wj_personxml",
                                                   "Game_vipxml",
                                                   "Game_levelgiftxml",
                                                   "Game_czgiftxml",
                                                   "Game_qvwarrizhi",
                                                   "Game_signxml",
                                                   "Game_thlbxml",
                                                   "Game_nowordxml",
                                                   "Game_chenqingxml",
                                                   "Game_wingsxml",
                                                   "Game_wings_stagexml",
                                                   "Game_wings_levelxml",
                                                   "Game_baguazhenxml",
                                                   "Game_sausantongxml"};
  return ORDER;
}

void Tables::document(std::string_view name, std::function<void(platform::XmlElement)> receive) {
  // A misspelt name fails at registration; otherwise its receiver would simply never be called.
  if (std::find(order().begin(), order().end(), name) == order().end())
    throw std::logic_error("no table document is called " + std::string(name));
  // The name is kept as a view, so the caller's text has to outlive the tables, as a literal does.
  receivers_.push_back({name, std::move(receive)});
}

void Tables::hand(std::string_view name) const {
  const auto waits = [&](const Receiver& receiver) { return receiver.document == name; };
  // A document that nobody wants is neither parsed nor logged.
  if (std::none_of(receivers_.begin(), receivers_.end(), waits)) return;
  // This reason stands when no built-in text is found, since the parser, which is given the same
  // string, isn't called then.
  std::string fault = "it isn't built in";
  const auto text = core::builtInDocument(name);
  const auto document = text ? platform::XmlDocument::parse(*text, fault) : std::nullopt;
  // A failure ends only this document: its receivers aren't called, and the reading goes on with
  // the next name.
  if (!document) return platform::log("no table from ", name, ": ", fault);
  // One parse serves all receivers of the document, in the order of their registration. The
  // document is gone once this function returns, so they copy what they keep.
  for (const Receiver& receiver : receivers_)
    if (waits(receiver)) receiver.receive(document->root());
}

void Tables::read() {
  for (const std::string_view name : order()) hand(name);
}

void Tables::readAgain() {
  // All libraries are emptied before the first document is read. Freeing them in between could
  // wipe what an earlier document had just brought to a library that has several.
  for (const auto& free : freeing_) free();
  // The loop above also calls `freedata` on a library that a kept document fills. What comes from
  // such a document lasts only if the library has no `freedata`, or if that leaves it alone.
  for (const std::string_view name : order())
    if (std::find(std::begin(KEPT), std::end(KEPT), name) == std::end(KEPT)) hand(name);
}

}  // namespace model
