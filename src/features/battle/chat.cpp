#include "features/battle/chat.h"

#include "actions/message_hub.h"
#include "actions/steps.h"
#include "core/game.h"
#include "core/home_events.h"
#include "core/language.h"
#include "core/public_data.h"
#include "features/tasks/commands.h"
#include "platform/digest.h"

namespace battle {
namespace {

using actions::info;
using core::Language;

constexpr double INPUT_BAR = 92;
constexpr int WAIT = 5, LONGEST_LINE = 50;
constexpr std::size_t CHAT_CLOSED = 4;  // its place among the idle settings

void showToast(const char* key) {
  core::alertWindowQV(Language::getstr(key));
}

}  // namespace

void Chat::build(double scalingHeight) {
  boxHeight_ = scalingHeight - 40;
  infotext = &owner_.ui<ui::BrelPanel>("scalingWin")
                  ->add<ui::BrelNewText>(1000, boxHeight_, 0x663300, ui::NO_OUTLINE, 37);
  infotext->setName("infotext");
  infotext->moveTo(40, 20);
  infotext->setAlign(display::HAlign::Left, display::VAlign::WARTEXT);
  infotext->setLineGap(13);
  // So wide that it closes to a dark ground, on which white can be read.
  infotext->setRim({.colour = 0x3A2412, .reachX = 8, .reachY = 6, .onlyLight = true});
  addSenderArea(scalingHeight);
  owner_.ui("panel_spek")->setY(-INPUT_BAR);
  redQImg = &owner_.ui<ui::BrelNewButton>("btn_spekAll")->add<ui::RedDot>(204, -12);
  redQImg->setName("redQImg");
  owner_.setTexts({{"btn_fasong", "qv_ac_576"}});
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
  owner_.addListener(log_.changed, [this](Channel channel) {
    if (channel == channel_) UpdateInfo();
  });
}

// A tap on the left half of the log, where the names stand, lists those who have written.
void Chat::addSenderArea(double stripHeight) {
  auto& root = *owner_.ui<ui::BrelPanel>("rootWin");
  const display::DisplayObject& strip = *owner_.ui("scalingWin");
  auto& liaotian_bg =
      root.add(std::make_unique<ui::BrelCover>(540, std::max(stripHeight - 110, 0.0)),
               root.indexOf(strip) + 1);  // the cover lies below the chest
  liaotian_bg.setName("liaotian_bg");
  liaotian_bg.setAlpha(0);
  liaotian_bg.moveTo(strip.x(), strip.y());
  owner_.onTap(liaotian_bg, [this] {
    if (SpekChange()) core::openWindow("qvliaotianlistwin", log_.senders(channel_));
  });
}

void Chat::select(Channel channel) {
  channel_ = channel;
  if (SpekChange())
    redQImg->show(false);
  else
    closeEntry();
  owner_.ui("panel_spek")->setVisible(SpekChange());
  infotext->setHeight(boxHeight_ - (SpekChange() ? INPUT_BAR : 0));
  showPlaceholder();
  UpdateInfo();
}

void Chat::setInfoVise(bool visible) {
  InfoVise = visible;
  if (!visible) {
    closeEntry();
    infotext->setText("");
  }
  showPlaceholder();
  UpdateInfo();
}

// A chat without a line says so; the battle log begins at once.
void Chat::UpdateInfo() {
  if (!InfoVise) return;
  constexpr const char* EMPTY[] = {nullptr, "war_chat_world", "war_chat_private", "war_chat_guild"};
  const char* empty = log_.isEmpty(channel_) ? EMPTY[static_cast<int>(channel_) - 1] : nullptr;
  infotext->setMarkup(empty
                          ? "<font color='#6e5033' size='35'>" + Language::getstr(empty) + "</font>"
                          : log_.text(channel_));
}

void Chat::setPartner(const core::Fields& player) {
  actions::take(player, "sid", siliaoTarSID);
  actions::take(player, "name", siliaoTarName);
}

std::string Chat::prompt() const {
  if (channel_ == Channel::Private && !siliaoTarSID.empty())
    return Language::getstr("qv_ac_580", {{"name", siliaoTarName}});
  constexpr const char* KEYS[] = {"qv_ac_595", "qv_ac_582", "qv_ac_581", "qv_ac_583"};
  return Language::getstr(KEYS[static_cast<int>(channel_) - 1]);
}

void Chat::showPlaceholder() {
  inputLine().setText("[" + prompt() + "]");
}

// False, with a toast, during the wait between two lines. Otherwise clears the placeholder, which
// is any text that begins with "[".
bool Chat::mayWrite() {
  if (daojishi_num > 0) {
    showToast("qv_ac_545");
    return false;
  }
  if (inputLine().text().starts_with('[')) inputLine().setText("");
  return true;
}

void Chat::showchat() {
  if (!SpekChange() || !mayWrite()) return;
  closeEntry();
  const bool named = channel_ == Channel::Private && !siliaoTarSID.empty();
  const ui::TextEntry entry{.title = named ? "[" + prompt() + "]" : prompt(),
                            .maxnum = LONGEST_LINE,
                            .type = "war",
                            .initstr = inputLine().text()};
  entry_ = display::Watch(ui::QVChatWindow::open(owner_, entry, [this](const std::string& text) {
    text.empty() ? showPlaceholder() : inputLine().setText(text);
  }));
}

void Chat::reopenEntry() {
  closeEntry();
  if (daojishi_num == 0 && owner_.visible()) showchat();
}

void Chat::closeEntry() {
  if (entry_) entry_->dispose();
}

void Chat::onFasongClick() {
  if (!SpekChange() || !mayWrite()) return;
  const std::string text = inputLine().text();
  if (text.empty()) return showToast("qv_ac_546");
  if (channel_ == Channel::Private && siliaoTarName.empty()) return showToast("qv_ac_547");
  send(text);
  log_.addSelfText(channel_, text, siliaoTarName);
  inputLine().setText("");
  if (channel_ == Channel::World) tasks::send_task_word();
  daojishi_num = WAIT;
  sendButton().text(std::to_string(WAIT) + "s");
}

// The text is sent unescaped. For a guild line, the digest is computed without the guild's id.
void Chat::send(const std::string& text) const {
  const model::UserInfo& me = info();
  const std::string& server = core::Game::getInstance().serverid;
  const std::string guild = std::to_string(me.clanid);
  using core::join;
  const std::string sender =
      join({me.myName, std::to_string(me.level), std::to_string(me.zhanli), me.headUrl}, ",");
  const std::string head = join(
      {me.sid, me.chenghao1, me.chenghao2, me.chenghao3, me.chenghao4, std::to_string(me.zhenying)},
      "|");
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
  sendButton().text(daojishi_num > 0 ? std::to_string(--daojishi_num) + "s"
                                     : Language::getstr("qv_ac_576"));
}

void Chat::onOstrelMessageFn(const core::Fields& message) {
  const std::vector<std::string>& settings = core::PublicData::getInstance().setArr;
  if (settings.size() > CHAT_CLOSED && settings[CHAT_CLOSED] == "1") return;
  const std::string line = message.text("msg");
  const std::int32_t code = core::toInteger(line.substr(0, line.find('|')));
  if (code != 1 && code != 5 && !SpekChange()) redQImg->show();
  log_.addWordText(line);
}

}  // namespace battle
