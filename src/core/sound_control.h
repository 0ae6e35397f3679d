#pragma once

#include <list>
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "core/client_data.h"
#include "platform/audio.h"

namespace core {

// What a button or a window asks of the sounds.
struct SoundChangeEvent {
  static constexpr std::string_view SOUND_CHANGE = "SoundChange";
  static constexpr std::string_view SOUND_CLOSE = "SoundClose";  // ends all effects

  std::string soundName;
  bool replay = false;
  std::string_view type = SOUND_CHANGE;
};

// Music and effects by their names. Music and effects each have a stored setting ("open" or
// "close") and a switch for this run. A switch can't be turned on while its setting is "close", so
// change the setting first.
class SoundControl {
 public:
  static constexpr const char* DEFAULT = "default";

  SoundControl(platform::Audio& audio, ClientData& storage)
      : SoundControl(DEFAULT, audio, storage) {}
  ~SoundControl();
  SoundControl(const SoundControl&) = delete;
  SoundControl& operator=(const SoundControl&) = delete;

  // The game's sounds. Any other name stands for a set with switches of its own, which is made when
  // it is first asked for and lasts as long as the game's.
  static SoundControl& getInstance(const std::string& name = DEFAULT);
  static void SoundSwitchAll(bool on);  // switches the effects of every set
  static void MusicSwitchAll(bool on);

  void restoreSettings();  // loads the stored settings, and sets the switches from them

  void dispatchEvent(const SoundChangeEvent& request);
  void playSound(const std::string& name, bool loop = false);  // the effects already playing go on

  // Plays the music in a loop. While music is switched off, the call is ignored altogether.
  void playerOneMusic(const std::string& name);
  void playBgMusic() { playerOneMusic(SOUND_BG); }
  void playWarMusic();
  void stopBgMusic();

  bool soundSwitch() const { return soundSwitch_; }
  void soundSwitch(bool on);
  bool musicSwitch() const { return musicSwitch_; }
  void musicSwitch(bool on);     // turning it on restarts the music
  void AllmusicSwitch(bool on);  // also blocks new music until `musicSwitch(true)`

  void SettingSoundOperateType(const std::string& choice);  // "open" or "close"
  void SettingMusicOperateType(const std::string& choice);

  bool isEnterGame = false;  // the player is in the game

  static constexpr const char* SOUND_LOADING = "denglu";
  static constexpr const char* SOUND_BG = "changjing";
  static constexpr const char* SOUND_WAR = "sound_war";
  static constexpr const char* SOUND_OPENWIN = "buttonMusic";
  static constexpr const char* SOUND_LEVELUP = "upgradeMusic";
  static constexpr const char* SOUND_SHENGJI = "sound_shengji";
  static constexpr const char* SOUND_baoshi_shengji_success = "baoshishengjisucess";
  static constexpr const char* SOUND_baoshi_xiangqian = "baoshixiangqian";
  static constexpr const char* SOUND_baoshi_xiangqian_failed = "baoshixiangqianshibai";
  static constexpr const char* SOUND_WAR_OUT = "sound_war_out";
  static constexpr const char* SOUND_Get_Coin = "getMusic";
  static constexpr const char* SOUND_WAR_WIN = "sound_win";
  static constexpr const char* SOUND_WAR_LOSE = "sound_lose";
  static constexpr const char* SOUND_CG = "sound_piantou";
  static constexpr const char* SOUND_JIUGUAN = "sound_jiuguan";
  static constexpr const char* SOUND_CHUANCANG = "sound_cunzi";
  static constexpr const char* SOUND_HG = "sound_haigang";

 private:
  SoundControl(const std::string& name, platform::Audio& audio, ClientData& storage);
  void startMusic(const std::string& name);
  void stopEffects();

  static inline std::map<std::string, SoundControl*> sets_;
  static inline const SoundControl* musician_ = nullptr;  // whose music the device plays

  platform::Audio& audio_;
  ClientData& storage_;
  std::vector<std::unique_ptr<SoundControl>> others_;  // the game's set holds those made after it
  std::list<int> effects_;                             // the effects that are playing
  std::string cur_bg_sound_;
  bool soundIsWanted_ = true;  // what the stored settings say
  bool musicIsWanted_ = true;
  bool soundSwitch_ = true;
  bool musicSwitch_ = true;
  bool music_is_open_ = true;  // music may start
};

}  // namespace core
