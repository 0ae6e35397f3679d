/*
 * Draws one page of nine slots in the cavern and keeps each slot's record, name and remaining
 * time. A reply reaches the tiles through resetData(), and upDataTime() then counts their seconds
 * down. Every change of a tile's record goes through showRecord(), whether it comes from a reply,
 * an event or the end of the time. A tap opens the slot's window, or names the stage that must be
 * cleared first.
 */
#include "core/language.h"
#include "features/mine/cavern.h"
#include "features/mine/commands.h"
#include "features/mine/digs.h"
#include "model/stages.h"

namespace mine {

// One slot, with the name of whoever digs there.
class QVKuangOpenItemWin final : public ui::GameItemWindow {
 public:
  static constexpr display::Point FOOT{150, 168};  // the point that stands on the ledge

  explicit QVKuangOpenItemWin(std::int32_t number) : slot_{.indx = number} {
    loadUIXml();
    setName("slot" + std::to_string(number));
    write("text_number", std::to_string(number));
    ui("icon_orange")->setVisible(slot_.rich());
    ui("icon_purple")->setVisible(!slot_.rich());
    onTap(*this, [this] { open(); });
    // Showing the same record again recomputes its time, as the player's fields may have changed
    // since.
    addListener(GOUSHI_TRUE, [this] { showRecord(record_); });
    addListener(HAS_ZHANLING_KUANG, [this](const SlotView& taken) {
      if (taken.slot == slot_) showRecord(taken.record);
    });
    addListener(HAS_STOP_KUANG, [this](const Slot& left) {
      if (left == slot_ && isOwn(record_)) showRecord({});
    });
  }

  void resetData(std::int32_t level, const core::Fields& records) {
    // The level has to be set first: showRecord() can send HAS_SELF_OWN, and the slot should be
    // complete by then.
    slot_.lev = level;
    showRecord(records.object(std::to_string(slot_.indx)));
  }

  void upDataTime(double seconds) {
    if (record_.empty()) return;
    secondsLeft_ -= seconds;
    if (secondsLeft_ > 0) return;
    if (isOwn(record_)) {
      // Set before the event goes out, so that listeners already find the player free to dig.
      actions::info().kuangCanWa = true;
      core::send(HAS_STOP_KUANG, slot_);
    }
    showRecord({});
  }

 private:
  // The record of a dig that has ended is dropped.
  void showRecord(const core::Fields& record) {
    // For another's dig, a w_time_curr of 20000 is capped at 14400; begun 4400 seconds ago, it has
    // 10000 left.
    secondsLeft_ = isOwn(record) ? ownSecondsLeft() : recordedSecondsLeft(record);
    // The argument may be record_ itself; the conditional makes a copy before the assignment.
    record_ = secondsLeft_ > 0 ? record : core::Fields();
    write("text_name", record_.text("uname"));
    ui<ui::BrelNewText>("text_name")->inColor(isOwn(record_) ? 0x9CF0B4 : 0xFFEEC9);
    ui("plate")->setVisible(!record_.empty());
    if (isOwn(record_)) core::send(HAS_SELF_OWN);
  }

  void open() const {
    // The inverse of highestLevelToDigOn(): level 50 needs (50 - 40) / 5 * 2 + 19 = 23, and the
    // message then names stage 22 as the one to clear.
    const std::int32_t needed =
        (slot_.lev - FIRST_LEVEL) / LEVEL_STEP * STAGES_A_LEVEL + FIRST_STAGE;
    if (actions::info().fubenid >= needed)
      return core::openWindow("qvwakuangstarwin", SlotView{slot_, record_});
    const model::StageData* toClear = model::FubenLib::getInstance().getStageById(needed - 1);
    core::alertWindowQV(toClear
                            ? core::Language::getstr("qv_ac_309", {{"name", toClear->stagename}})
                            : core::Language::getstr("qv_ac_310"));
  }

  Slot slot_;
  core::Fields record_;
  double secondsLeft_ = 0;
};

QVKuangNoBoosItemWin::QVKuangNoBoosItemWin(const Cavern& cavern, std::int32_t page) {
  constexpr std::int32_t SLOTS = 9;
  constexpr double COLUMNS[] = {200, 540, 880}, TILE_SCALE = 0.97;

  auto& ground = add<display::Image>(cavern.picture);
  ground.resize(Cavern::WIDTH, cavern.height);
  // Odd pages show the picture mirrored. The negative scale flips it about its left edge, so it is
  // moved right by its full width to cover the page again.
  if (page % 2 != 0) {
    ground.setScaleX(-ground.scaleX());
    ground.setX(Cavern::WIDTH);
  }
  // Page 0 holds slots 1 to 9 and page 2 slots 19 to 27. SLOTS must equal ledges times columns, or
  // the pages would repeat or skip numbers.
  std::int32_t number = page * SLOTS;
  for (const double ledge : Cavern::LEDGES)
    for (const double column : COLUMNS) {
      auto& tile = add<QVKuangOpenItemWin>(++number);
      tile.setPivot(QVKuangOpenItemWin::FOOT.x, QVKuangOpenItemWin::FOOT.y);
      tile.setScale(TILE_SCALE);
      tile.moveTo(column, ledge * cavern.scale);
      tiles_.push_back(&tile);
    }
}

void QVKuangNoBoosItemWin::resetData(const core::Fields& reply, std::int32_t level) {
  for (QVKuangOpenItemWin* tile : tiles_) tile->resetData(level, reply.object("info"));
}

void QVKuangNoBoosItemWin::upDataTime(double seconds) {
  for (QVKuangOpenItemWin* tile : tiles_) tile->upDataTime(seconds);
}

}  // namespace mine
