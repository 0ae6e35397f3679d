#pragma once

#include <cstdint>

#include "frame/layer.h"
#include "model/town/characters.h"
#include "ui/widgets/older_texts.h"

namespace frame {

// The popup above a worker of the older town: what he makes, how long it takes, and what it costs
// to speed him up. No screen of today makes it.
class WorkTimeFrame final : public Layer<WorkTimeFrame> {
 public:
  WorkTimeFrame();

  void setData(const model::CharData& chardata);  // shows only his time, in the screen's corner
  void hide();

 private:
  void addSpeedUp();
  void addClock();
  void show(const model::WorkerAt& worker);
  void showProduct(const char* icon);
  void showTime();
  void showCost();
  void tick();
  void speedUp();

  model::CharData chardata_;
  std::int32_t needMoney_ = 1;
  platform::Timer& workTimer_;
  display::Container *speedUp_, *product_;
  ui::BrelText *cost_, *time_;
  ui::BrelNewText* stock_;
};

}  // namespace frame
