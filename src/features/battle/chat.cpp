/*
 * Shows the log of one of four channels and sends what the player writes in the other three. The
 * chosen channel decides the layout, the prompt and, for private lines together with the partner,
 * where unsent text is kept. Typed text is stored there by the text entry, shown in the input
 * line, and removed once onFasongClick has sent it. Sending starts a wait that tick counts down
 * and mayWrite enforces. Messages that arrive go into the log, which reports the changed channel
 * so that the box can be redrawn. build must come before the other calls, since it finds and
 * creates the widgets they use.
 */
#include "features/battle/chat.h"

#include <numbers>

#include "actions/message_hub.h"
#include "actions/steps.h"
#include "core/game.h"
#include "core/home_events.h"
#include "core/language.h"
#include "core/public_data.h"
#include "features/battle/fighter_card.h"
#include "features/tasks/commands.h"
#include "platform/digest.h"

namespace battle {
namespace {

using actions::info;
using core::Language;

constexpr double INPUT_BAR = 92, MARGIN = 20;
constexpr double TWO_MESSAGES = 206;  // of two lines each
constexpr int WAIT = 5, LONGEST_LINE = 50;
constexpr std::size_t CHAT_CLOSED = 4;  // its place among the idle settings

void showToast(const char* key) {
  core::alertWindowQV(Language::getstr(key));
}

}  // namespace

void Chat::build() {
  ui::BrelPanel& strip = *owner_.ui<ui::BrelPanel>("scalingWin");
  owner_.ui("image_33")->setRotation(std::numbers::pi);
  seal_ = &strip.add(std::make_unique<ui::BrelNewImage>("zdbg"), 1);
  infotext = &strip.add<ui::BrelNewText>(1000, 0, 0x663300, ui::NO_OUTLINE, 37);
  infotext->setName("infotext");
  infotext->moveTo(40, MARGIN);
  infotext->setAlign(display::HAlign::Left, display::VAlign::WARTEXT);
  infotext->setLineGap(13);
  // So wide that it closes to a dark ground, on which white can be read.
  infotext->setRim({.colour = 0x3A2412, .reachX = 8, .reachY = 6, .onlyFaint = true});
  addSenderArea();
  owner_.ui("panel_spek")->setY(-INPUT_BAR);
  redQImg = &owner_.ui<ui::BrelNewButton>("btn_spekAll")->add<ui::RedDot>(204, -12);
  redQImg->setName("redQImg");
  owner_.setTexts({{"btn_fasong", "qv_ac_576"}});
  // Needs the seal, the log text, the sender area and the red dot created above, because it lays
  // them out and fills them.
  select(Channel::Battle);

  owner_.onTap("text_spekbg", [this] { showchat(); });
  owner_.onTap("btn_fasong", [this] { onFasongClick(); });
  owner_.addListener(ui::CHAT_MSG_ENTER, [this] { onFasongClick(); });
  owner_.addListener(core::HIDE_FRIEND_FRAME_SPEED, [this] { closeEntry(); });
  owner_.addListener(core::CLEAR_MSG_RED_IMAGE, [this] { redQImg->show(false); });
  owner_.addListener(core::OSTREL_MESSAGE,
                     [this](const core::Fields& message) { onOstrelMessageFn(message); });
  owner_.addListener(model::NOTICE_MESSAGE,
                     [this](const std::string& line) { log_.addWordText(line); });
  // A change in a channel that isn't shown needs no drawing now; select draws the log afresh when
  // the player goes there.
  owner_.addListener(log_.changed, [this](Channel channel) {
    if (channel == channel_) UpdateInfo();
  });
}

// A tap on the left half of the log, where the names stand, lists those who have written.
void Chat::addSenderArea() {
  auto& root = *owner_.ui<ui::BrelPanel>("rootWin");
  liaotian_bg = &root.add(std::make_unique<ui::BrelCover>(540, 0),
                          root.indexOf(*owner_.ui("scalingWin")) + 1);  // below the chest
  liaotian_bg->setName("liaotian_bg");
  // Fully transparent, it serves only to catch taps, and its handler ignores them while the battle
  // log is up.
  liaotian_bg->setAlpha(0);
  owner_.onTap(*liaotian_bg, [this] {
    if (SpekChange()) core::openWindow("qvliaotianlistwin", log_.senders(channel_));
  });
}

// On a low screen the chat has room for two long messages only if it takes that of the field's last
// row of fighters.
void Chat::fit() {
  ui::BrelPanel& strip = *owner_.ui<ui::BrelPanel>("scalingWin");
  const double writing = SpekChange() ? INPUT_BAR : 0;
  // Subtracting rise_ first undoes what an earlier call added, so calling fit again gives the same
  // result. With a strip of 300, no rise yet and the input bar shown, the box is 300 - 40 - 92 =
  // 168; that is under 206, so a row is taken from the field.
  const double box = strip.area().height - rise_ - 2 * MARGIN - writing;
  const double rise = SpekChange() && box < TWO_MESSAGES ? QVWarCharItemWinOld::HEIGHT : 0;
  // The strip grows and moves up by the same amount, so its lower edge stays in place. Going back
  // to the battle log makes rise 0, which shrinks the strip and returns the row to the field.
  strip.lengthen(rise - rise_);
  strip.setY(strip.y() + rise_ - rise);
  field_.giveUp(rise);
  rise_ = rise;

  const double height = strip.area().height;
  for (const char* id : {"image_32", "image_33"}) owner_.ui(id)->setHeight(height);
  // build turned this image by half a turn, so it is placed at the right and lower edges instead
  // of the left and upper ones.
  owner_.ui("image_33")->moveTo(1080, height);
  // The seal is a centred square that fits the smaller dimension: at a height of 400 it is 400
  // wide and stands at x 340, y 0.
  const int side = std::min(static_cast<int>(height), 1080);
  seal_->resize(side, side);
  seal_->moveTo((1080 - side) >> 1, (static_cast<int>(height) - side) >> 1);
  infotext->setHeight(box + rise);
  liaotian_bg->setHeight(std::max(height - 110, 0.0));
  liaotian_bg->moveTo(strip.x(), strip.y());
}

void Chat::select(Channel channel) {
  // Must be read before closeEntry, which ends the typing; the last line uses it to open the entry
  // again in the new channel.
  const bool writing = entry_ && entry_->typing();
  closeEntry();
  // Moves the text instead of copying it: "hi" typed for the world and carried to the guild leaves
  // the world's place empty and replaces what was waiting for the guild. channel_ has to change
  // between the two steps, because words() follows it.
  if (writing && channel != Channel::Battle && !words().empty()) {
    std::string typed = std::exchange(words(), "");
    channel_ = channel;
    words() = std::move(typed);
  }
  channel_ = channel;
  if (SpekChange()) redQImg->show(false);
  owner_.ui("panel_spek")->setVisible(SpekChange());
  fit();
  showLine();
  UpdateInfo();
  if (writing) showchat();
}

void Chat::setInfoVise(bool visible) {
  // The flag comes first, as UpdateInfo does nothing while it is false. When the box is shown
  // again, that call draws whatever the log took in meanwhile.
  InfoVise = visible;
  if (!visible) {
    closeEntry();
    infotext->setText("");
  }
  showLine();
  UpdateInfo();
}

// A chat without a line says so; the battle log begins at once.
void Chat::UpdateInfo() {
  if (!InfoVise) return;
  // The channel's number less one is the index, so the order must follow that of Channel. The null
  // entry makes the battle log show its own text even when empty.
  constexpr const char* EMPTY[] = {nullptr, "war_chat_world", "war_chat_private", "war_chat_guild"};
  const char* empty = log_.isEmpty(channel_) ? EMPTY[static_cast<int>(channel_) - 1] : nullptr;
  infotext->setMarkup(empty
                          ? "<font color='#6e5033' size='35'>" + Language::getstr(empty) + "</font>"
                          : log_.text(channel_));
}

// The first partner gets what was typed when there was none yet.
void Chat::setPartner(const core::Fields& player) {
  // Closed while the old partner is still set, so that an open entry can't store its text under
  // the new one. If nothing was typed early, the new partner's own unsent text stays as it was.
  closeEntry();
  std::string early = std::exchange(unsent_[{Channel::Private, ""}], "");
  actions::take(player, "sid", siliaoTarSID);
  actions::take(player, "name", siliaoTarName);
  if (!early.empty()) unsent_[{Channel::Private, siliaoTarSID}] = std::move(early);
}

std::string Chat::prompt() const {
  if (channel_ == Channel::Private && !siliaoTarSID.empty())
    return Language::getstr("qv_ac_580", {{"name", siliaoTarName}});
  constexpr const char* KEYS[] = {"qv_ac_595", "qv_ac_582", "qv_ac_581", "qv_ac_583"};
  return Language::getstr(KEYS[static_cast<int>(channel_) - 1]);
}

// What was typed and not sent yet. Each partner has his own, as the other channels have, so nobody
// else ever reads it.
std::string& Chat::words() {
  // A key that isn't there yet gets an empty string, so there is always something to refer to. The
  // reference belongs to the channel and partner of this moment; ask again after changing either.
  return unsent_[{channel_, channel_ == Channel::Private ? siliaoTarSID : ""}];
}

void Chat::showLine() {
  // The bracketed prompt is only displayed, not stored, so words() stays empty until something is
  // typed.
  inputLine().setText(words().empty() ? "[" + prompt() + "]" : words());
}

// False, with a toast, during the wait between two lines. Otherwise clears the placeholder, which
// is any text that begins with "[".
bool Chat::mayWrite() {
  if (daojishi_num > 0) {
    showToast("qv_ac_545");
    return false;
  }
  if (words().starts_with('[')) words().clear();
  // With nothing typed, this takes the prompt that showLine had put there off the line.
  inputLine().setText(words());
  return true;
}

void Chat::showchat() {
  closeEntry();
  if (!SpekChange() || !mayWrite()) return;
  const bool named = channel_ == Channel::Private && !siliaoTarSID.empty();
  const ui::TextEntry entry{.title = named ? "[" + prompt() + "]" : prompt(),
                            .maxnum = LONGEST_LINE,
                            .type = "war",
                            .initstr = words()};
  // The callback stores the text under whatever channel and partner are set when it runs, which is
  // why the entry has to be closed before either changes.
  entry_ = display::Watch(ui::QVChatWindow::open(owner_, entry, [this](const std::string& text) {
    words() = text;
    showLine();
  }));
}

void Chat::reopenEntry() {
  // Checks the wait itself, because showchat would answer with a toast that the player didn't ask
  // for.
  if (daojishi_num == 0 && owner_.visible()) showchat();
}

void Chat::closeEntry() {
  if (entry_) entry_->finish();
}

void Chat::onFasongClick() {
  closeEntry();
  if (!SpekChange() || !mayWrite()) return;
  // A refused line stays in its place for another attempt, since it is cleared only after sending.
  if (words().empty()) return showToast("qv_ac_546");
  if (channel_ == Channel::Private && siliaoTarName.empty()) return showToast("qv_ac_547");
  if (channel_ == Channel::Guild && info().clanid == 0) return showToast("qv_ac_548");
  send(words());
  log_.addSelfText(channel_, words(), siliaoTarName);
  words().clear();
  inputLine().setText("");
  if (channel_ == Channel::World) tasks::send_task_word();
  // Starts the wait and labels the button at once instead of leaving it unchanged until the next
  // tick.
  daojishi_num = WAIT;
  sendButton().text(std::to_string(WAIT) + "s");
}

// The text is sent unescaped. For a guild line, the digest is computed without the guild's id.
void Chat::send(const std::string& text) const {
  const model::UserInfo& me = info();
  const std::string& server = core::Game::getInstance().serverid;
  const std::string guild = std::to_string(me.clanid);
  using core::join;
  // Joined with commas like the line itself, so the sender fills four of its fields: name, level,
  // strength and head picture.
  const std::string sender =
      join({me.myName, std::to_string(me.level), std::to_string(me.zhanli), me.headUrl}, ",");
  const std::string head = join(
      {me.sid, me.chenghao1, me.chenghao2, me.chenghao3, me.chenghao4, std::to_string(me.zhenying)},
      "|");
  // The text follows the six fields of the head after a bar. The digest covers this payload
  // followed by the salt and the server's id, in that order.
  const std::string payload = head + "|" + text;
  const std::string digest =
      platform::md5(payload + core::PublicData::getInstance().chatSalt() + server);
  const std::string to = channel_ == Channel::Private ? siliaoTarSID : "0";
  const std::string line =
      channel_ == Channel::Guild
          ? join({"bpmsg", server, to, sender, guild, join({head, guild, text}, "|"), digest}, ",")
          : join({"semsg", server, to, sender, payload, digest}, ",");
  actions::VadodiCenter::getInstance().sendLabaMessage(line, me.sid);
}

void Chat::tick() {
  // After WAIT is set to 5, the ticks show 4s down to 0s, and the one after that restores the
  // label. The player may already write while 0s is shown.
  sendButton().text(daojishi_num > 0 ? std::to_string(--daojishi_num) + "s"
                                     : Language::getstr("qv_ac_576"));
}

void Chat::onOstrelMessageFn(const core::Fields& message) {
  const std::vector<std::string>& settings = core::PublicData::getInstance().setArr;
  // With this setting on, the message is dropped before it reaches the log. The size is checked
  // first because the list may be shorter.
  if (settings.size() > CHAT_CLOSED && settings[CHAT_CLOSED] == "1") return;
  const std::string line = message.text("msg");
  // The code is the number before the first bar; a line without one is read whole. Codes 1 and 5
  // are logged without raising the red dot.
  const std::int32_t code = core::toInteger(line.substr(0, line.find('|')));
  if (code != 1 && code != 5 && !SpekChange()) redQImg->show();
  log_.addWordText(line);
}

}  // namespace battle
