/*
 * Plays short real sounds through SDL_mixer and checks when their ends are told, how loud they are
 * and what happens when something can't be played. An end is put into the inbox and reaches its
 * callback when the test calls deliver(), so a test can stop or replace a sound between its end
 * and the telling. These tests run in real time, and their limits leave room around the chime's
 * fifth of a second.
 */
#include "platform/audio.h"

#include <SDL_mixer.h>
#include <atomic>
#include <fstream>
#include <gtest/gtest.h>
#include <thread>

#include "platform/clock.h"
#include "platform/files.h"
#include "platform/inbox.h"
#include "platform/log.h"
#include "support/environment.h"
#include "support/folders.h"
#include "support/temporary_folder.h"

namespace platform {
namespace {

// At namespace scope because the mixer's hook is a plain function without captures, and atomic
// because the hook runs on the audio thread.
std::atomic<int> loudest;

struct AudioTest : testing::Test {
  TemporaryFolder folder;
  Inbox inbox;
  Files files{folder.path, folder.path, inbox};
  std::vector<std::string> lines;
  SystemClock clock;
  const std::string chime = "chime.mp3";  // a fifth of a second
  std::string heard;

  AudioTest() {
    const auto sounds = tests::sourceFolder() / "tests/platform/sounds";
    std::filesystem::copy(sounds / chime, folder.path / chime);
    setLogSink([this](std::string_view line) { lines.emplace_back(line); });
  }
  // The sink captures this, so it has to be gone before lines is.
  ~AudioTest() override { setLogSink({}); }

  // Gives a callback that adds the name and a space to heard, so heard also shows the order of the
  // ends.
  Audio::Ended hear(std::string name) {
    return [this, name] { heard += name + " "; };
  }
  void wait(Duration time) { std::this_thread::sleep_for(time); }
  // Delivers until heard is exactly the expected text and returns the time that took. After ten
  // seconds it gives up and fails instead of hanging.
  Duration until(const std::string& expected) {
    const Duration start = clock.now();
    while (heard != expected && clock.now() - start < 10s) {
      wait(2ms);
      inbox.deliver();
    }
    EXPECT_EQ(heard, expected);
    return clock.now() - start;
  }
};

TEST_F(AudioTest, MusicTellsItsEndAndCanBeginAgain) {
  Audio audio(files, inbox, Audio::Output::Silence);
  int rounds = 0;
  // Starts the same file again from inside its own end callback. With the first call outside, the
  // chime plays three times, about 600 ms, and the third end says "done".
  const std::function<void()> round = [&] {
    if (++rounds < 3)
      audio.playMusic(chime, round);
    else
      heard = "done";
  };
  audio.playMusic(chime, round);
  EXPECT_GT(until("done"), 400ms);
  EXPECT_EQ(lines, std::vector<std::string>{});
}

TEST_F(AudioTest, WhatWasStoppedOrReplacedSaysNothingMore) {
  Audio audio(files, inbox, Audio::Output::Silence);
  audio.playMusic(chime, hear("first"));
  const int effect = audio.playEffect({.file = chime, .ended = hear("stopped")});
  wait(500ms);  // both have ended, and nobody was told yet
  // The end of "first" already lies in the inbox, but being replaced silences it; the same goes
  // for the stopped effect.
  audio.playMusic(chime, hear("second"));
  audio.stopEffect(effect);
  audio.playEffect({.file = chime, .ended = hear("next")});
  // The old number must not stop "next", even if that plays on the same mixer channel.
  audio.stopEffect(effect);
  inbox.deliver();
  EXPECT_EQ(heard, "");
  audio.stopMusic();
  until("next ");
  // Leaves time for a late word from the stopped music.
  wait(100ms);
  inbox.deliver();
  EXPECT_EQ(heard, "next ");
}

TEST_F(AudioTest, ManyEffectsSoundTogetherEachAsOftenAsAsked) {
  Audio audio(files, inbox, Audio::Output::Silence);
  // Repeats come on top of the first playing: 2 means three times, about 600 ms.
  audio.playEffect({.file = chime, .repeats = 2, .ended = hear("thrice")});
  const int endless = audio.playEffect({.file = chime, .repeats = Audio::ENDLESSLY});
  int ended = 0;
  // Thirty is more than the eight channels SDL_mixer starts with, so more have to be made.
  for (int count = 0; count < 30; ++count)
    EXPECT_GT(audio.playEffect({.file = chime, .ended = [&] { ++ended; }}), 0);
  EXPECT_GT(until("thrice "), 500ms);
  EXPECT_EQ(ended, 30);
  // With -1 the mixer counts all sounding channels, and the endless effect alone is left.
  EXPECT_EQ(Mix_Playing(-1), 1);
  audio.stopEffect(endless);
  EXPECT_EQ(Mix_Playing(-1), 0);
}

TEST_F(AudioTest, IsAsLoudAsAskedAndSilentWhilePaused) {
  Audio audio(files, inbox, Audio::Output::Silence);
  Mix_SetPostMix(
      [](void*, Uint8* stream, int length) {
        const auto* samples = reinterpret_cast<const Sint16*>(stream);
        // The length is in bytes and a sample has two, hence the half.
        for (int i = 0; i < length / 2; ++i) loudest = std::max<int>(loudest, samples[i]);
      },
      nullptr);
  const auto peak = [&](double volume) {
    loudest = 0;
    heard.clear();
    audio.playEffect({.file = chime, .volume = volume, .ended = hear("end")});
    until("end ");
    return loudest.load();
  };
  const int full = peak(1);
  EXPECT_GT(full, 8000);
  // A quarter of the volume gives a quarter of the peak, within 2% of the full one: for 8000 that
  // is 2000 give or take 160.
  EXPECT_NEAR(peak(0.25), full / 4, full / 50);

  heard.clear();
  audio.playMusic(chime, hear("music"));
  audio.pause();
  // Begun during the pause, it has to wait as well. It plays twice, so after resume() the music
  // ends first.
  audio.playEffect({.file = chime, .repeats = 1, .ended = hear("effect")});
  // Lets what was already on its way to the output run out before the measuring starts.
  wait(100ms);
  loudest = 0;
  wait(300ms);
  inbox.deliver();
  EXPECT_EQ(loudest, 0);
  EXPECT_EQ(heard, "");
  audio.resume();
  until("music effect ");
}

TEST_F(AudioTest, AFileThatCannotBePlayedIsNamedOnce) {
  std::ofstream(folder.path / "damaged.mp3") << "this is no sound";
  std::ofstream(folder.path / "empty.mp3");
  Audio audio(files, inbox, Audio::Output::Silence);
  for (const std::string file : {"missing.mp3", "damaged.mp3", "empty.mp3"}) {
    // The second try must fail just as quietly: 0 for a number, no callback and no further line in
    // the log.
    for (int time = 0; time < 2; ++time)
      EXPECT_EQ(audio.playEffect({.file = file, .ended = hear("nothing")}), 0);
    ASSERT_EQ(lines.size(), 1u) << file;
    EXPECT_NE(lines[0].find(file), std::string::npos) << lines[0];
    audio.playMusic(file, hear("nothing"));
    // Drops whatever playMusic() logged, so that the next file starts its count from nothing.
    lines.clear();
  }
  inbox.deliver();
  EXPECT_EQ(heard, "");
}

TEST_F(AudioTest, EverySoundOfTheGameCanBePlayed) {
  struct Range {
    double shortest, longest;  // seconds
  };
  constexpr Range PIECE{60, 240};
  constexpr Range EFFECT{0.1, 3};
  const std::map<std::string, Range> sounds{{"denglu", PIECE},
                                            {"changjing", PIECE},
                                            {"sound_war", PIECE},
                                            {"buttonMusic", EFFECT},
                                            {"upgradeMusic", EFFECT},
                                            {"sound_shengji", EFFECT},
                                            {"baoshixiangqian", EFFECT},
                                            {"baoshixiangqianshibai", EFFECT},
                                            {"baoshishengjisucess", EFFECT}};
  const Files game{tests::builtFolder(), folder.path, inbox};
  Audio audio(game, inbox, Audio::Output::Silence);
  // Counts along with the mixer's channels, taking it that each new effect sits on the next one.
  int channel = 0;
  for (const auto& [name, range] : sounds) {
    ASSERT_GT(audio.playEffect({.file = "sound/" + name + ".mp3"}), 0) << name;
    // 44100 samples for each of two sides at two bytes make 176,400 bytes a second, so an effect
    // of 3 seconds unpacks to 529,200.
    constexpr double BYTES_A_SECOND = 44100 * 2 * sizeof(Sint16);
    const double seconds = Mix_GetChunk(channel++)->alen / BYTES_A_SECOND;
    EXPECT_GE(seconds, range.shortest) << name;
    EXPECT_LE(seconds, range.longest) << name;
  }
}

TEST_F(AudioTest, WithoutADeviceAllGoesOnInSilence) {
  // Set before Audio is made, because SDL chooses its driver when the sound is opened.
  const EnvironmentValue driver{"SDL_AUDIODRIVER", "disk"};  // it fails, for want of a folder
  const EnvironmentValue file{"SDL_DISKAUDIOFILE", "/nowhere/sound"};
  Audio audio(files, inbox, Audio::Output::Device);
  ASSERT_EQ(lines.size(), 1u);
  EXPECT_NE(lines[0].find("no sound device"), std::string::npos) << lines[0];
  audio.playEffect({.file = chime, .ended = hear("end")});
  // The end is still told after about the chime's length, not at once, so a game that waits for it
  // keeps its pace.
  EXPECT_GT(until("end "), 150ms);
}

}  // namespace
}  // namespace platform
