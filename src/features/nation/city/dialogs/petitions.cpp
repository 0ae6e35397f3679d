// A petition and an answer's outcome as dialogs of their own. No screen opens them: the city window
// has a panel for both.

#include "model/petitions.h"

#include "core/language.h"
#include "features/nation/city/commands.h"
#include "features/nation/city/rules.h"
#include "frame/window_table.h"
#include "ui/blocks/countdown.h"
#include "ui/blocks/hidden_until.h"
#include "ui/blocks/tick_box.h"
#include "ui/blocks/titled_dialog.h"

namespace nation {
namespace {

// What both share: the count of petitions, and the reward that is claimed on closing.
class PetitionDialog : public ui::TitledDialog {
 protected:
  PetitionDialog() : TitledDialog("qv_ac_1262") {
    addListener(next_.ended, [this] {
      const bool room = waiting_ < mostPetitions();
      writeCount("qv_ac_1003", waiting_ + (room ? 1 : 0));
      if (room) next_.start(PETITION_WAIT);
    });
  }

  // `lasttime` is the moment the present wait began, not the time left. If the wait is already
  // over, the clock is hidden.
  void showCount(std::string_view key, std::int32_t waiting, double lasttime) {
    waiting_ = waiting;
    writeCount(key, waiting);
    next_.start(restOfWait(PETITION_WAIT, lasttime));
    ui("text_time")->setVisible(next_.left() > 0);
  }

  void showOutcome(const PetitionOutcome& outcome, std::string_view countKey, std::string_view id) {
    // An outcome for another petition may arrive while the last one's reward is still unclaimed.
    // That reward is claimed now, because the next line overwrites the only record of it. The same
    // petition again just replaces its data.
    if (outcome_ && outcome_->curcqid != outcome.curcqid) settle();
    outcome_ = outcome;
    showCount(countKey, outcome.currnum, outcome.lasttime);
    // The library may not know the petition; then a general text stands in for the outcome.
    const auto* petition = model::ChenqingLib::getInstance().getData(outcome.curcqid);
    write(id, core::Language::getstr(
                  petition ? petition->outcome(outcome.answer, outcome.answertypa != 0)
                           : "qv_ac_1005"));
  }

  // Claims the reward if there is one, then forgets the outcome. That makes it harmless to call
  // again: closing, a new outcome and a new question can each call it, and one outcome is claimed
  // at most once.
  void settle() {
    if (outcome_ && outcome_->answertypa == 1) ChenqingGet(outcome_->city, outcome_->curcqid);
    outcome_.reset();
  }

 private:
  void remove_stage_handler() override { settle(); }
  void writeCount(std::string_view key, std::int32_t waiting) {
    write("text_num", core::Language::getstr(key) + petitionCount(waiting));
  }

  std::int32_t waiting_ = 0;
  std::optional<PetitionOutcome> outcome_;
  ui::Countdown next_{*this, "text_time",
                      [](double seconds) { return core::timeStrfenAll(core::toInteger(seconds)); }};
};

class QVTyChenqingWin final : public PetitionDialog {
 public:
  QVTyChenqingWin() { loadUIXml(); }

  // An outcome's fields, or only "cityid" for that city's petition.
  void setData(core::Fields data) {
    // The two uses of this dialog are told apart by "answer" alone: with it the data is an outcome
    // to show, without it a petition has to be fetched.
    const bool answered = data.has("answer");
    // Drops the former petition before anything new is shown, so that the confirm button can't
    // answer it. While an outcome shows, that button therefore only closes the dialog.
    showAnswers(nullptr);
    ui("button_canle")->setVisible(!answered);
    ui("button_queren")->setX(answered ? 340 : 530);
    if (answered) {
      // Cities count from 1, so 0 matches none of them, and a petition reply that comes in now
      // can't overwrite the outcome.
      city_ = 0;
      showOutcome(PetitionOutcome::read(data), "qv_ac_1004", "text_wenti");
      // An outcome needs no request, so this path shows the dialog and lifts the busy cover
      // itself. It was added hidden, and the other path leaves both to hiddenUntil.
      show();
      core::send(core::HIDE_BUSY);
      return;
    }
    // The dialog may be reopened for a question while an outcome still waits; its reward is
    // claimed before the new request.
    settle();
    city_ = data.has("cityid") ? data.integer("cityid") : TAOYUAN_CITY;
    ui::hiddenUntil(
        *this,
        {.ask = [this] { ui_s_ty_cq_open_net(city_); }, .givesUp = true, .toastKey = "qv_ac_100"});
  }

 private:
  void onInitUIComplete() override {
    onTap("button_queren", [this] { confirm(); });
    onTap("button_canle", [this] { hide(); });
    addListener(UI_S_TY_CQ_OPEN, [this](const net::Reply& reply, std::int32_t city) {
      // Replies for other cities reach this listener as well and are left alone.
      if (reply.ret() == 0 && city == city_) take(reply);
    });
  }

  // A reply without "cqid" keeps the petition known so far. With none waiting, no petition is
  // looked up, so the answers are hidden and the general text appears.
  void take(const net::Reply& reply) {
    if (reply.has("cqid")) cqid_ = reply.integer("cqid");
    const std::int32_t waiting = reply.integer("currnum");
    showCount("qv_ac_1004", waiting, reply.real("lasttime"));
    showAnswers(waiting > 0 ? model::ChenqingLib::getInstance().getData(cqid_) : nullptr);
    write("text_wenti", core::Language::getstr(petition_ ? petition_->des : "qv_ac_1005"));
  }

  // A null petition clears the choice and hides the answers. Otherwise the texts fill "text_ans1"
  // onwards, one for each answer.
  void showAnswers(const model::ChenqingData* petition) {
    petition_ = petition;
    choice_.chosen(std::nullopt);
    ui("panel_answers")->setVisible(petition != nullptr);
    for (std::size_t index = 0; petition && index < petition->answers.size(); ++index)
      write("text_ans" + std::to_string(index + 1),
            core::Language::getstr(petition->answers[index].select));
  }

  // With nothing to answer, this just closes. With no box ticked it does nothing, and if the cost
  // can't be met only the refusal shows. Answers are sent counting from 1, so the second box sends
  // 2. The dialog stays open after sending.
  void confirm() {
    if (!petition_) return hide();
    const auto chosen = choice_.chosen();
    if (chosen && ui::met({answerCost(petition_->answers[*chosen].need,
                                      {"qv_ac_230", "qv_ac_518", "qv_ac_2", "qv_ac_93"})}))
      answerChenqing(city_, cqid_, static_cast<std::int32_t>(*chosen) + 1);
  }

  std::int32_t city_ = 0;  // 0 while an outcome shows
  std::int32_t cqid_ = 0;
  // Points at the library's own record, which this dialog doesn't own. Null means that nothing can
  // be answered.
  const model::ChenqingData* petition_ = nullptr;  // the one that can be answered
  ui::TickChoice choice_{*this, {"btn_set1", "btn_set2", "btn_set3"}};
};

class QVTyChenqingGetWin final : public PetitionDialog {
 public:
  QVTyChenqingGetWin() { loadUIXml(); }

  void setData(PetitionOutcome outcome) {
    showOutcome(outcome, "qv_ac_1003", "texet_answer");
    core::send(core::HIDE_BUSY);
  }

 private:
  void onInitUIComplete() override {
    // Hiding is enough to collect the reward, as the base class settles when the dialog leaves the
    // stage.
    onTap("button_queren", [this] { hide(); });
  }
};

using namespace frame::steps;
const frame::Windows petitionRows{[](frame::WindowTable& table) {
  table.reuse<QVTyChenqingWin>("qvtychenqingwin").once(hidden, add).then(busy, name, setData);
  table.reuse<QVTyChenqingGetWin>("qvtycqgetwin").once(add).then(name, setData);
}};

}  // namespace
}  // namespace nation
