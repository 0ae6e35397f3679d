/*
 * Shows a closed level with its bosses and starts the fights against them. The constructor sets up
 * figure, marker and holder's name for each boss; resetData then fills them from a reply, which is
 * kept because a tap reads the holder from it again. Places count from 0 in this code, but from 1
 * in the picture names, in the reply's keys and in the fight's "k_num", hence the repeated place +
 * 1.
 */
#include <cmath>

#include "actions/fights.h"
#include "core/language.h"
#include "features/mine/cavern.h"
#include "features/mine/digs.h"
#include "model/mines.h"

namespace mine {
namespace {

using core::Language;

// The order matters: an entry's index is the boss's place, which picks its picture, its holder and
// its monster. The ledges carry two, three and two bosses.
constexpr display::Point BOSS_FEET[model::QVKuangdongData::BOSSES] = {
    {360, Cavern::LEDGES[0]}, {720, Cavern::LEDGES[0]}, {180, Cavern::LEDGES[1]},
    {540, Cavern::LEDGES[1]}, {900, Cavern::LEDGES[1]}, {360, Cavern::LEDGES[2]},
    {720, Cavern::LEDGES[2]}};

void fightBoss(std::int32_t level, std::size_t place) {
  const model::QVKuangdongData* record = model::QVKuangdongLib::getInstance().ofLevel(level);
  if (!record) return;
  const platform::Json keys{{"k_index", level},
                            {"k_num", std::to_string(place + 1)},
                            {"bossid", record->monsters[place]}};
  actions::showFight(core::STAR_WAR_WITH_KUANG_BOSS, core::Fields(keys));
}

// A contest needs no try, and the server tells whether the gold is enough.
void offerContest(std::int32_t level, std::size_t place) {
  // The price doubles with the count: 1000 at 0, 2000 at 1, 8000 at 3. As a function, the question
  // reads the count when it is called.
  const auto question = [] {
    const double price = 1000 * std::exp2(actions::info().QDBoosNum);
    return Language::getstr("qv_ac_201", {{"num", price}}) + "\n" + Language::getstr("qv_ac_202");
  };
  core::alertWindowTitle(
      "", question, [level, place] { fightBoss(level, place); }, true, {},
      Language::getstr("qv_ac_138"), Language::getstr("qv_ac_139"));
}

}  // namespace

QVKuangBossItemWin::QVKuangBossItemWin(const Cavern& cavern) {
  add<display::Image>(cavern.picture).resize(Cavern::WIDTH, cavern.height);
  // Heights shrink with the picture, but its width is fixed, so x stays as it is. At a scale of
  // 0.8 the ledge at 875 lies at 700.
  for (const display::Point& foot : BOSS_FEET)
    addBoss({foot.x, foot.y * cavern.scale}, cavern.scale * 1.1);
}

void QVKuangBossItemWin::addBoss(display::Point foot, double scale) {
  constexpr double NAME_WIDTH = 260, NAME_HEIGHT = 44, BELOW_THE_FEET = 16;
  // The place is the number of bosses added so far, so it must be read before the push_back at the
  // end.
  const std::size_t place = bosses_.size();
  const std::string number = std::to_string(place + 1);

  auto& figure = add<ui::brelImage>(ui::picture("kuangdong", "kuangBoos_" + number));
  figure.setName("boss" + number);
  figure.setPivot(figure.width() / 2, figure.height() / 2);
  figure.setScale(scale);
  // The pivot is the figure's middle, so half the height is taken off to bring the feet, not the
  // middle, to the ledge.
  figure.moveTo(foot.x, foot.y + BELOW_THE_FEET * scale - figure.height() / 2);
  onTap(figure, [this, place] { attack(place); });

  auto& marker = add<display::Image>(ui::picture("cn_newui1", "boss_firstkill"));
  // The marker's lower edge is 32 above the figure, and the name starts 4 higher than that edge.
  // Its box of 44 thus reaches 8 into the figure.
  marker.moveTo(foot.x - marker.width() / 2,
                figure.bounds().y - marker.height() - NAME_HEIGHT + 12);
  marker.setTouchable(false);

  auto& holder = add<ui::BrelNewText>(NAME_WIDTH, NAME_HEIGHT, 0xFFFFFF, 0x1A0D08, 36);
  holder.setName("holder" + number);
  holder.setWrap(false);
  holder.setAutoShrink(true);
  holder.moveTo(foot.x - NAME_WIDTH / 2, marker.bounds().bottom() - 4);
  bosses_.push_back({&figure, &marker, &holder});
}

void QVKuangBossItemWin::resetData(const core::Fields& reply, std::int32_t level) {
  // An empty reply gives each place an empty holder, which clears the grey, the marker and the
  // name left by the level shown before.
  holders_ = reply.object("list");
  level_ = level;
  for (std::size_t place = 0; place < bosses_.size(); ++place) {
    const core::Fields holder = holderOf(place);
    bosses_[place].figure->setGrey(holder.empty() ? 0 : 1);
    bosses_[place].marker->setVisible(!holder.empty());
    bosses_[place].holder->setText(holder.text("uname"));
  }
}

core::Fields QVKuangBossItemWin::holderOf(std::size_t place) const {
  return holders_.object(std::to_string(place + 1));
}

void QVKuangBossItemWin::attack(std::size_t place) const {
  if (!ui::met({actions::noFightRuns(), ui::need(level_ <= nextLevel(), "qv_ac_462")})) return;
  const core::Fields holder = holderOf(place);
  // A boss that the player holds himself ignores the tap. One held by somebody else leads to a
  // contest, and a free one to a fight that needs a try left.
  if (isOwn(holder)) return;
  if (!holder.empty())
    offerContest(level_, place);
  else if (ui::met({ui::need(actions::info().kuangWarBoss > 0, "qv_ac_203")}))
    fightBoss(level_, place);
}

}  // namespace mine
