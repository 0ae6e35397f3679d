#pragma once

// The city window's last panel: a petition with its three answers, or an answer's outcome.

#include <memory>
#include <optional>

#include "features/nation/city/window/gathering_panel.h"
#include "ui/blocks/tick_box.h"

namespace nation {

class PetitionPanel : public ui::Block {
 public:
  PetitionPanel(ui::Window& owner, const GatheringPanel& gathering);

  platform::Signal<> filled;

  void enter(std::int32_t city);  // forgets the earlier city
  // Its tab has been chosen. `asked` hears how the request went, if there had to be one.
  void open(std::function<void(bool succeeded)> asked);
  void leave();  // called for another tab: an outcome's reward is claimed
  void close();  // also claims the reward of an answer that is still under way
  bool ready() const { return state_.current || state_.outcome; }

 private:
  struct State {
    std::int32_t city = 0;
    bool inFront = false;
    bool current = false;  // `waiting` and `cqid` have come since the last answer
    std::int32_t waiting = 0, cqid = 0;
    std::int32_t choiceFor = 0;                // the petition whose answers show
    std::optional<PetitionOutcome> outcome{};  // on show until the next petition has come
    bool confirmed = false;                    // the outcome
    std::shared_ptr<void> answering{};         // held while the reply to an answer is awaited
  };

  void bind();
  void take(const net::Reply& reply);
  void takeOutcome(const PetitionOutcome& outcome);
  void takeCount(std::int32_t waiting, double lasttime);
  void refresh();
  void showSpeaker(display::Texture head, const std::string& name);
  void showAnswer(const std::string& id, const std::string& words);
  const char* verdict() const;
  void confirm();
  void settle();
  bool owed() const { return state_.outcome && state_.outcome->answertypa == 1; }
  void claim() const { ChenqingGet(state_.city, state_.outcome->curcqid); }

  const GatheringPanel& gathering_;
  State state_;
  ui::Countdown next_{owner_, "text_cqtime"};
  ui::TickChoice choice_{owner_, {"btn_set1", "btn_set2", "btn_set3"}};
};

}  // namespace nation
