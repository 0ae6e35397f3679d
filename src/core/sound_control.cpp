/*
 * Plays effects and music through sets that are found by name and share one audio device and one
 * storage. The default set must exist before others can be made on request, and it owns those.
 * Each set tracks its own running effects, which may overlap, whereas music belongs to the set
 * that last started a track. The player's stored choice limits what `soundSwitch` and
 * `musicSwitch` can turn on.
 */
#include "core/sound_control.h"

#include <stdexcept>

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

SoundControl::SoundControl(const std::string& name, platform::Audio& audio, ClientData& storage)
    : audio_(audio), storage_(storage) {
  // A second set of the same name is refused, so a name always leads to one object.
  if (!sets_.emplace(name, this).second) throw std::logic_error("单例");
}

// Stops all sound, because the handlers that run at a sound's end point to this object.
SoundControl::~SoundControl() {
  stopBgMusic();
  stopEffects();
  std::erase_if(sets_, [this](const auto& set) { return set.second == this; });
}

SoundControl& SoundControl::getInstance(const std::string& name) {
  if (const auto set = sets_.find(name); set != sets_.end()) return *set->second;
  if (name == DEFAULT) throw std::logic_error("there is no SoundControl");
  SoundControl& game = getInstance();
  game.others_.emplace_back(new SoundControl(name, game.audio_, game.storage_));
  return *game.others_.back();
}

void SoundControl::SoundSwitchAll(bool on) {
  for (const auto& [name, set] : sets_) set->soundSwitch(on);
}

void SoundControl::MusicSwitchAll(bool on) {
  for (const auto& [name, set] : sets_) set->musicSwitch(on);
}

void SoundControl::restoreSettings() {
  const auto wanted = [&](const char* setting) {
    const Fields stored(storage_.getObject(setting, false));
    // Without a stored choice, sound and music count as wanted.
    return !stored.has("ob") || stored.text("ob") == OPEN;
  };
  soundSwitch(soundIsWanted_ = wanted(SOUND_SETTING));
  musicSwitch(musicIsWanted_ = wanted(MUSIC_SETTING));
}

void SoundControl::dispatchEvent(const SoundChangeEvent& request) {
  if (request.type == SoundChangeEvent::SOUND_CLOSE) return stopEffects();
  if (request.soundName != SOUND_WAR_OUT) playSound(request.soundName, request.replay);
}

void SoundControl::playSound(const std::string& name, bool loop) {
  if (!soundSwitch_ || name.empty()) return;
  // The entry is made before the effect starts, because the end handler needs its position to
  // remove it. Until the handle is known it holds 0.
  const auto place = effects_.insert(effects_.end(), 0);
  *place = audio_.playEffect({.file = file(name),
                              .repeats = loop ? platform::Audio::ENDLESSLY : 0,
                              .ended = [this, place] { effects_.erase(place); }});
  if (*place == 0) effects_.erase(place);
}

void SoundControl::stopEffects() {
  // `stopEffect` mustn't call the `ended` handler, which would erase the entry being visited.
  for (const int effect : effects_) audio_.stopEffect(effect);
  effects_.clear();
}

void SoundControl::playerOneMusic(const std::string& name) {
  if (!music_is_open_ || name.empty()) return;
  // Remembered so that `musicSwitch` can start the same track again.
  cur_bg_sound_ = name;
  startMusic(name);
}

// Leaves `cur_bg_sound_` alone, so switching music on later brings back the background track, not
// this one.
void SoundControl::playWarMusic() {
  if (music_is_open_) startMusic(SOUND_WAR);
}

// A set whose music has given way to another's mustn't stop that one.
void SoundControl::stopBgMusic() {
  if (musician_ == this) audio_.stopMusic();
}

void SoundControl::startMusic(const std::string& name) {
  musician_ = this;
  // Music loops by starting itself again at its end.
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

// Ignores the player's choice and leaves `music_is_open_` false: the current track goes on, but
// requests for other music do nothing until `musicSwitch` opens it again.
void SoundControl::AllmusicSwitch(bool on) {
  musicSwitch_ = on;
  on && !cur_bg_sound_.empty() ? startMusic(cur_bg_sound_) : stopBgMusic();
  music_is_open_ = false;
}

// Only records the choice; what is playing changes with the next call of `soundSwitch`.
void SoundControl::SettingSoundOperateType(const std::string& choice) {
  storage_.setObject(SOUND_SETTING, {{"ob", choice}}, 0, false);
  soundIsWanted_ = choice == OPEN;
}

void SoundControl::SettingMusicOperateType(const std::string& choice) {
  storage_.setObject(MUSIC_SETTING, {{"ob", choice}}, 0, false);
  musicIsWanted_ = choice == OPEN;
}

}  // namespace core
