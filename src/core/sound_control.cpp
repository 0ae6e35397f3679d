#include "core/sound_control.h"

#include "core/fields.h"

namespace core {
namespace {

constexpr const char* SOUND_SETTING = "localsounddata";
constexpr const char* MUSIC_SETTING = "localmusicdata";
constexpr const char* OPEN = "open";

std::string file(const std::string& name) {
  return "./pro_res/sound/" + name + ".mp3";
}

}  // namespace

SoundControl::SoundControl(platform::Audio& audio, ClientData& storage)
    : Single("单例"), audio_(audio), storage_(storage) {}

// Stops all sound, because the handlers that run at a sound's end point to this object.
SoundControl::~SoundControl() {
  stopBgMusic();
  stopEffects();
}

void SoundControl::restoreSettings() {
  const auto wanted = [&](const char* setting) {
    const Fields stored(storage_.getObject(setting, false));
    return !stored.has("ob") || stored.text("ob") == OPEN;
  };
  soundSwitch(soundIsWanted_ = wanted(SOUND_SETTING));
  musicSwitch(musicIsWanted_ = wanted(MUSIC_SETTING));
}

void SoundControl::dispatchEvent(const SoundChangeEvent& request) {
  if (request.type == SoundChangeEvent::SOUND_CLOSE) return stopEffects();
  if (request.soundName != SOUND_WAR_OUT)
    playSound(request.soundName, request.unique, request.replay);
}

void SoundControl::playSound(const std::string& name, bool unique, bool loop) {
  if (!soundSwitch_ || name.empty()) return;
  if (unique) stopEffects();
  const auto place = effects_.insert(effects_.end(), 0);
  *place = audio_.playEffect({.file = file(name),
                              .repeats = loop ? platform::Audio::ENDLESSLY : 0,
                              .ended = [this, place] { effects_.erase(place); }});
  if (*place == 0) effects_.erase(place);
}

void SoundControl::stopEffects() {
  for (const int effect : effects_) audio_.stopEffect(effect);
  effects_.clear();
}

void SoundControl::playerOneMusic(const std::string& name) {
  if (!music_is_open_ || name.empty()) return;
  cur_bg_sound_ = name;
  startMusic(name);
}

void SoundControl::playWarMusic() {
  if (music_is_open_) startMusic(SOUND_WAR);
}

void SoundControl::startMusic(const std::string& name) {
  audio_.playMusic(file(name), [this, name] { startMusic(name); });
}

void SoundControl::soundSwitch(bool on) {
  soundSwitch_ = on && soundIsWanted_;
  if (!soundSwitch_) stopEffects();
}

void SoundControl::musicSwitch(bool on) {
  musicSwitch_ = music_is_open_ = on && musicIsWanted_;
  musicSwitch_ ? playerOneMusic(cur_bg_sound_) : stopBgMusic();
}

void SoundControl::AllmusicSwitch(bool on) {
  musicSwitch_ = on;
  on && !cur_bg_sound_.empty() ? startMusic(cur_bg_sound_) : stopBgMusic();
  music_is_open_ = false;
}

void SoundControl::SettingSoundOperateType(const std::string& choice) {
  storage_.setObject(SOUND_SETTING, {{"ob", choice}}, 0, false);
  soundIsWanted_ = choice == OPEN;
}

void SoundControl::SettingMusicOperateType(const std::string& choice) {
  storage_.setObject(MUSIC_SETTING, {{"ob", choice}}, 0, false);
  musicIsWanted_ = choice == OPEN;
}

}  // namespace core
