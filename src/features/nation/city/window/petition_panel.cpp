/*
 * Shows a petition with its answers, sends the chosen one, and then shows the outcome until the
 * next petition comes. The answer goes out through confirm(), the outcome returns by
 * ANSWER_CQ_END, and the same button then settles it. refresh() draws an outcome in preference to
 * a petition. enter() has to come before open(), because each request and claim names the city in
 * state_.
 */
#include "features/nation/city/window/petition_panel.h"

#include "core/language.h"
#include "features/nation/city/rules.h"
#include "model/petitions.h"
#include "net/command_watch.h"
#include "ui/blocks/hidden_until.h"

namespace nation {

PetitionPanel::PetitionPanel(ui::Window& owner, const GatheringPanel& gathering)
    : Block(owner), gathering_(gathering) {
  owner.whenBuilt([this] { bind(); });
}

void PetitionPanel::bind() {
  owner_.setTexts({{"txet_cqnum_stc", "qv_ty_cqsl"}, {"button_cqqueren", "qv_queding"}});
  owner_.onTap("button_cqqueren", [this] { confirm(); });
  // The panel asks by itself when the wait ends, so the reply may find an outcome that is not yet
  // confirmed. The listener below then takes only the count.
  next_.askAtEnd([this] { ui_s_ty_cq_open_net(state_.city); });
  owner_.addListener(ANSWER_CQ_END,
                     [this](const PetitionOutcome& outcome) { takeOutcome(outcome); });
  owner_.addListener(CQ_ANSWER_END, [this](const net::Reply& reply, std::int32_t city) {
    if (city == state_.city) take(reply);
  });
  owner_.addListener(UI_S_TY_CQ_OPEN, [this](const net::Reply& reply, std::int32_t city) {
    if (reply.ret() != 0 || city != state_.city) return;
    if (state_.outcome && !state_.confirmed)  // the countdown has asked, not he
      takeCount(reply.integer("currnum"), reply.real("lasttime"));
    else
      take(reply);
  });
}

void PetitionPanel::enter(std::int32_t city) {
  // Runs before state_ is replaced, because a claim names the earlier city. The countdown stops
  // too, or its end would ask on behalf of the new one.
  close();
  next_.stop();
  state_ = {.city = city};
}

void PetitionPanel::open(std::function<void(bool succeeded)> asked) {
  state_.inFront = true;
  if (ready()) return refresh();
  ui::coverWhile([this] { ui_s_ty_cq_open_net(state_.city); }, std::move(asked));
}

void PetitionPanel::leave() {
  state_.inFront = false;
  // The claim reads the outcome, so it goes out before the reset. With the outcome gone ready() is
  // false, and the next open() asks the server again.
  if (owed()) claim();
  state_.outcome.reset();
}

void PetitionPanel::close() {
  leave();
  state_.answering.reset();
}

void PetitionPanel::take(const net::Reply& reply) {
  state_.outcome.reset();
  state_.current = true;
  if (reply.has("cqid")) state_.cqid = reply.integer("cqid");
  takeCount(reply.integer("currnum"), reply.real("lasttime"));
}

void PetitionPanel::takeOutcome(const PetitionOutcome& outcome) {
  // Outcomes count only while this panel awaits one; close() ends that by letting go of answering.
  if (!state_.answering || outcome.city != state_.city) return;
  state_.outcome = outcome;
  state_.current = state_.confirmed = false;
  takeCount(outcome.currnum, outcome.lasttime);
  // Another tab was chosen while the answer was under way, so the reward is claimed at once.
  if (!state_.inFront) leave();
}

void PetitionPanel::takeCount(std::int32_t waiting, double lasttime) {
  state_.waiting = waiting;
  // A lasttime 5000 seconds ago leaves 760 of the 5760 and shows the clock. Once the wait is over,
  // rest is 0 and the clock hides.
  const double rest = restOfWait(PETITION_WAIT, lasttime);
  next_.start(rest);
  owner_.ui("text_cqtime")->setVisible(rest > 0);
  refresh();
  filled();
}

void PetitionPanel::refresh() {
  const auto& outcome = state_.outcome;
  const model::ChenqingData* petition = nullptr;
  // An outcome names its own petition. With no outcome and none waiting, petition stays null and
  // the general on duty speaks instead.
  if (outcome || state_.waiting > 0)
    petition = model::ChenqingLib::getInstance().getData(outcome ? outcome->curcqid : state_.cqid);

  // The news that one more petition waits leaves his choice as it is.
  const std::int32_t choiceFor = petition && !outcome ? state_.cqid : 0;
  // choiceFor is 0 whenever no answers show, so the tick is cleared between two petitions but
  // survives a redraw of the same one.
  if (std::exchange(state_.choiceFor, choiceFor) != choiceFor) choice_.chosen(std::nullopt);
  owner_.write("text_num", petitionCount(state_.waiting));
  owner_.ui("panel_answers")->setVisible(petition && !outcome);
  owner_.ui("image_verdict")->setVisible(!petition || outcome);
  owner_.ui<display::Image>("image_verdict")->setTexture(ui::picture(verdict()));
  if (!petition) {
    showSpeaker(gathering_.generalHead(), gathering_.generalName());
    owner_.write("text_wenti", core::Language::getstr("qv_ty_qmyzmy"));
    return;
  }
  showSpeaker(ui::picture("char_head", petition->headurl),
              core::Language::getstr(petition->infoName));
  owner_.write(
      "text_wenti",
      core::Language::getstr(outcome ? petition->outcome(outcome->answer, owed()) : petition->des));

  for (std::size_t index = 0; index < petition->answers.size(); ++index)
    showAnswer("text_ans" + std::to_string(index + 1),
               core::Language::getstr(petition->answers[index].select));
}

// The seal that stands in place of the answers.
const char* PetitionPanel::verdict() const {
  if (!state_.outcome) return "ty_verdict_peace";
  return owed() ? "ty_verdict_rewarded" : "ty_verdict_settled";
}

// The note on the cost begins with a bracket, and stands apart.
void PetitionPanel::showAnswer(const std::string& id, const std::string& words) {
  constexpr std::string_view NOTE = "（";
  // "Help（100 grain）" is parted into "Help" and "（100 grain）". Without a bracket, note is the
  // whole length and the second text is empty; a second bracket ends the note.
  const std::size_t note = std::min(words.find(NOTE), words.size());
  owner_.write(id, words.substr(0, note));
  owner_.write(id + "need", words.substr(note, words.find(NOTE, note + 1) - note));
}

void PetitionPanel::showSpeaker(display::Texture head, const std::string& name) {
  owner_.ui<display::Image>("image_speaker")->setTexture(std::move(head));
  owner_.ui("image_speaker")->resize(179, 179);
  owner_.write("texet_wjname", name);
}

// The reply to a claim brings the next petition as well. A refused claim can be tried once more,
// but then the next petition comes in any case.
void PetitionPanel::settle() {
  // Setting confirmed also lets the reply to the open command bring a whole petition, not just the
  // count.
  const bool again = std::exchange(state_.confirmed, true);
  if (owed()) claim();
  if (!owed() || again) ui_s_ty_cq_open_net(state_.city);
}

void PetitionPanel::confirm() {
  if (state_.outcome) return settle();
  const model::ChenqingData* petition = model::ChenqingLib::getInstance().getData(state_.cqid);
  const auto chosen = choice_.chosen();
  // A tap while an answer is awaited does nothing, so one petition isn't answered twice.
  if (!petition || !chosen || state_.answering) return;
  if (!ui::met({answerCost(petition->answers[*chosen].need,
                           {"qv_ty_ylbz", "qv_ty_lcbz", "qv_ty_tsybbz", "qv_ty_wpbz"})}))
    return;

  // Only the ownership matters, not the bool. A reset, a replaced state_ or the end of the panel
  // expires the weak pointer, and the callback below then leaves the panel alone.
  state_.answering = std::make_shared<bool>();
  const auto abandoned = [awaited = std::weak_ptr(state_.answering)] { return awaited.expired(); };
  // Choices count from 0, the command's answers from 1.
  const auto answer = static_cast<std::int32_t>(*chosen) + 1;
  net::CommandWatch::run([&] { answerChenqing(state_.city, state_.cqid, answer, abandoned); },
                         [this, abandoned](bool) {
                           if (!abandoned()) state_.answering.reset();
                         });
}

}  // namespace nation
