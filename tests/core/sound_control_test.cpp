/*
 * Plays real sounds into a silent output and checks when music and effects start, repeat and stop.
 * The mixer runs on its own while the device is resumed; that a sound has ended reaches
 * SoundControl only through inbox.deliver(). Tests therefore resume, wait for the mixer, pause
 * again and then deliver, which keeps the counts steady while they are checked. Settings go
 * through ClientData, so a second set of sounds can pick them up.
 */
#include "core/sound_control.h"

#include <SDL_mixer.h>
#include <gtest/gtest.h>
#include <thread>

#include "platform/inbox.h"
#include "platform/log.h"
#include "support/folders.h"
#include "support/temporary_folder.h"

namespace core {
namespace {

using namespace std::chrono_literals;

struct SoundControlTest : testing::Test {
  TemporaryFolder folder;
  platform::Inbox inbox;
  platform::Files files{folder.path, folder.path / "kept", inbox};
  platform::VirtualClock clock;
  // Storage and audio stand before sounds, which is built on both and has to go before them.
  ClientData storage{clock, files, [] { return std::nullopt; }};
  platform::Audio audio{files, inbox, platform::Audio::Output::Silence};
  SoundControl sounds{audio, storage};
  std::vector<std::string> missing;  // sounds that were wanted and have no file

  SoundControlTest() {
    platform::setLogSink([this](std::string_view line) { missing.emplace_back(line); });
    audio.pause();
    const auto chime =  // a fifth of a second
        tests::sourceFolder() / "tests/platform/sounds/chime.mp3";
    std::filesystem::create_directories(folder.path / "pro_res/sound");
    // Just these two sounds get a file. A request for SOUND_BG would leave a line in missing,
    // which a test below relies on.
    for (const char* name : {SoundControl::SOUND_LOADING, SoundControl::SOUND_OPENWIN})
      std::filesystem::copy(chime, folder.path / "pro_res/sound" / (std::string(name) + ".mp3"));
  }
  ~SoundControlTest() override { platform::setLogSink({}); }

  // Counted as playing while the device is paused: then nothing ends by itself.
  bool musicPlays() { return Mix_PlayingMusic() == 1; }
  // With -1 the mixer counts the busy channels; music isn't among them.
  int effects() { return Mix_Playing(-1); }
  template <class Condition>
  void wait(Condition until) {
    // Gives up after about ten seconds, and the check below then fails instead of hanging the run.
    for (int i = 0; i < 2000 && !until(); ++i) std::this_thread::sleep_for(5ms);
    EXPECT_TRUE(until());
  }
};

TEST_F(SoundControlTest, MusicGoesRoundUntilItIsStopped) {
  sounds.playerOneMusic(SoundControl::SOUND_LOADING);
  for (int round = 0; round < 2; ++round) {
    audio.resume();
    wait([&] { return !musicPlays(); });
    audio.pause();
    // Delivery is what starts the music again. The device is paused by then, so the new round
    // can't end before it is seen.
    inbox.deliver();
    EXPECT_TRUE(musicPlays());
  }
  audio.resume();
  wait([&] { return !musicPlays(); });
  // The notice of the end is still in the inbox. Delivered after the stop, it must not start
  // another round.
  sounds.stopBgMusic();  // it has ended, and nobody was told yet
  inbox.deliver();
  EXPECT_FALSE(musicPlays());
}

TEST_F(SoundControlTest, MusicThatIsOffAtTheEntryIsTheOldOneWhenItIsSwitchedOn) {
  sounds.playerOneMusic(SoundControl::SOUND_LOADING);
  sounds.SettingMusicOperateType("close");
  // The switch alone doesn't help while the stored setting is closed.
  sounds.musicSwitch(true);
  EXPECT_FALSE(sounds.musicSwitch());
  EXPECT_FALSE(musicPlays());
  // Asked for while music is off, this isn't remembered: opening the setting brings back the
  // loading music. Had this one been tried, its missing file would have been logged.
  sounds.playerOneMusic(SoundControl::SOUND_BG);
  sounds.SettingMusicOperateType("open");
  sounds.musicSwitch(true);
  EXPECT_TRUE(musicPlays());

  sounds.AllmusicSwitch(false);
  sounds.playerOneMusic(SoundControl::SOUND_BG);
  EXPECT_FALSE(musicPlays());
  sounds.restoreSettings();
  EXPECT_TRUE(musicPlays());
  EXPECT_EQ(missing, std::vector<std::string>{}) << "the game's own music was never asked for";
}

TEST_F(SoundControlTest, EffectsSoundTogetherUntilAllAreClosed) {
  sounds.playSound(SoundControl::SOUND_OPENWIN);
  // The true makes this one repeat, so after the wait it is the one that is left and the first has
  // run out.
  sounds.playSound(SoundControl::SOUND_OPENWIN, true);
  EXPECT_EQ(effects(), 2);
  audio.resume();
  wait([&] { return effects() == 1; });
  inbox.deliver();
  audio.pause();
  sounds.dispatchEvent({SoundControl::SOUND_OPENWIN});
  EXPECT_EQ(effects(), 2) << "a tap doesn't cut off what is playing";
  sounds.playerOneMusic(SoundControl::SOUND_LOADING);
  // Closing ends the repeating effect as well but doesn't touch the music.
  sounds.dispatchEvent({.soundName = "", .type = SoundChangeEvent::SOUND_CLOSE});
  EXPECT_EQ(effects(), 0);
  EXPECT_TRUE(musicPlays());
}

TEST_F(SoundControlTest, ASetOfItsOwnHasTheSettingsButItsOwnSwitches) {
  sounds.restoreSettings();
  EXPECT_TRUE(sounds.soundSwitch() && sounds.musicSwitch());
  sounds.SettingSoundOperateType("close");
  SoundControl& other = SoundControl::getInstance("other");
  EXPECT_EQ(&SoundControl::getInstance("other"), &other);
  // The new set reads the stored settings here: sound closed, music open.
  other.restoreSettings();
  EXPECT_FALSE(other.soundSwitch()) << "the setting was stored";
  EXPECT_TRUE(other.musicSwitch());
  other.playSound(SoundControl::SOUND_OPENWIN);
  EXPECT_EQ(effects(), 0);

  sounds.playSound(SoundControl::SOUND_OPENWIN, true);
  sounds.playerOneMusic(SoundControl::SOUND_LOADING);
  // Each set has its own music switch, so this leaves the other set's music playing.
  other.musicSwitch(false);
  EXPECT_TRUE(musicPlays());
  SoundControl::SoundSwitchAll(true);
  EXPECT_EQ(effects(), 0) << "while the setting is closed, every set is silent";
  // The call for all sets does reach the music that the first set started.
  SoundControl::MusicSwitchAll(false);
  EXPECT_FALSE(musicPlays());
}

}  // namespace
}  // namespace core
