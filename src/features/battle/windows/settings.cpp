/*
 * Edits the shared list of idle settings together with the two sound switches. The list is read
 * through one accessor that repairs it first, and its first entries are tied to tick boxes by
 * position. Least power and sound stay in the window's own controls until the player confirms;
 * then the sound is applied, the list is joined into one string and sent, and the window closes.
 */
#include <algorithm>

#include "core/language.h"
#include "core/public_data.h"
#include "core/sound_control.h"
#include "features/battle/commands.h"
#include "features/battle/windows/idle_dialog.h"
#include "frame/window_table.h"
#include "ui/blocks/tick_box.h"
#include "ui/chat_window.h"

namespace battle {
namespace {

// LEAST_POWER is an index into the list, right after the five switches, while FIELDS is its least
// length.
constexpr std::size_t FIELDS = 7, LEAST_POWER = 5;

// Returns the shared list itself, so writing through the result changes the client's settings. It
// is padded and its blanks are replaced on each call, which makes the indexes used below valid
// even before any settings have arrived.
std::vector<std::string>& settings() {
  std::vector<std::string>& fields = core::PublicData::getInstance().setArr;
  if (fields.size() < FIELDS) fields.resize(FIELDS, "0");
  std::ranges::replace(fields, std::string(), std::string("0"));
  return fields;
}

// The idle settings: which gear is sold at once, the chat, who may invite the player, and sound.
// The first five tick boxes change the client's settings at once, even if the player then cancels.
class QVGuajishezhiWin final : public IdleDialog {
 public:
  QVGuajishezhiWin() : IdleDialog("Atitle_gujiashezhi", "closeImg") { loadUIXml(); }

 private:
  void onInitUIComplete() override {
    setTexts({{"textarea_56", "guaji_zidongshezhi"},
              {"textarea_60", "text_wear_1"},
              {"textarea_61", "text_wear_2"},
              {"textarea_62", "text_wear_3"},
              {"textarea_63", "text_wear_4"},
              {"textarea_72", "guaji_liaotianshezhi"},
              {"textarea_73", "guaji_guanbitishi"},
              {"textarea_74", "guaji_guanbi"},
              {"textarea_75", "guaji_yunxu"},
              {"textarea_77", "guaji_zhandouli"},
              {"textarea_79", "guaji_yinyu"},
              {"textarea_81", "guaji_guanbiyinyu"},
              {"textarea_80", "guaji_guanbiyinxiao"},
              {"btn_queren", "qv_ac_948"},
              {"btn_canle", "qv_ac_949"}});
    for (std::size_t field = 0; field < std::size(switches_); ++field) {
      // Set before the listener is attached, so that filling in the box isn't taken for a change
      // by the player.
      switches_[field].ticked(core::toInteger(settings()[field]) != 0);
      addListener(switches_[field].changed,
                  [field](bool ticked) { settings()[field] = std::to_string(int(ticked)); });
    }
    // These boxes mean "off", so they are the reverse of the switches, here and again in
    // `confirm`.
    noMusic_.ticked(!sound_.musicSwitch());
    noEffects_.ticked(!sound_.soundSwitch());
    write("input_text", settings()[LEAST_POWER]);

    ui("input_text")->setTouchable(true);
    onTap("input_text", [this] { askForPower(); });
    onTap("btn_queren", [this] { confirm(); });
    onTap("btn_canle", [this] { hide(); });
  }

  // The text on screen is the only place where the edited power is kept, so cancelling simply
  // drops it.
  const std::string& leastPower() const { return ui<ui::BrelNewText>("input_text")->text(); }

  // Starts from the present figure. An empty answer is stored as "0", which keeps a blank out of
  // the joined settings.
  void askForPower() {
    ui::QVChatWindow::open(
        *this,
        {.title = core::Language::getstr("guaji_bianjizhanli"),
         .maxnum = 8,
         .type = "juntuanruhui",
         .initstr = leastPower()},
        [this](const std::string& power) { write("input_text", power.empty() ? "0" : power); });
  }

  void confirm() {
    sound_.SettingMusicOperateType(noMusic_.ticked() ? "close" : "open");
    sound_.musicSwitch(!noMusic_.ticked());
    sound_.SettingSoundOperateType(noEffects_.ticked() ? "close" : "open");
    sound_.soundSwitch(!noEffects_.ticked());

    // The reply to an earlier `confirm` may have changed the settings since he ticked these.
    std::vector<std::string> set = settings();
    // Cuts a longer list to the length that is sent.
    set.resize(FIELDS);
    for (std::size_t field = 0; field < std::size(switches_); ++field)
      set[field] = std::to_string(int(switches_[field].ticked()));
    // With the first and fourth boxes ticked, a power of 5000 and a last field of 0, this sends
    // "1,0,0,1,0,5000,0". The last field has no control here and is passed on as it was.
    set[LEAST_POWER] = leastPower();
    ui_s_guaji_set_net(core::join(set, ","));
    hide();
  }

  core::SoundControl& sound_ = core::SoundControl::getInstance();
  // The order is that of the settings: the box at index 2 reads and writes field 2.
  ui::TickBox switches_[5] = {{*this, "btn_set1"},
                              {*this, "btn_set2"},
                              {*this, "btn_set3"},
                              {*this, "btn_set4"},
                              {*this, "btn_set5"}};
  ui::TickBox noMusic_{*this, "btn_set6"}, noEffects_{*this, "btn_set7"};
};

using namespace frame::steps;
const frame::Windows settingsRows{[](frame::WindowTable& table) {
  table.reuse<QVGuajishezhiWin>("qvguajishezhiwin").once(add).then(name, show);
}};

}  // namespace
}  // namespace battle
