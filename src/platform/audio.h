#pragma once

#include <functional>
#include <memory>
#include <string>

namespace platform {

class Files;
class Inbox;

// Plays the application's sound files (MP3): one piece of music and any number of effects. Each
// file is loaded once, when it is first wanted. Where the device has no sound, playing takes the
// same time and calls the same handlers, in silence. What can't be played is left out, with a line
// in the log.
class Audio {
 public:
  enum class Output { Device, Silence };
  // Called on the main thread when something has come to its end, never when it was stopped.
  using Ended = std::function<void()>;

  Audio(const Files& files, Inbox& inbox, Output output);
  ~Audio();
  Audio(const Audio&) = delete;
  Audio& operator=(const Audio&) = delete;

  // Plays it once from its beginning, in place of any other.
  void playMusic(const std::string& file, Ended ended);
  void stopMusic();

  static constexpr int ENDLESSLY = -1;
  struct Effect {
    std::string file;
    int repeats = 0;
    double volume = 1;
    Ended ended = {};
  };
  int playEffect(Effect effect);  // gives its number, or 0 where there is nothing to hear
  void stopEffect(int number);    // does nothing to one that has ended

  void pause();  // pauses all sound, including what is started before `resume`
  void resume();

 private:
  struct Mixer;
  std::shared_ptr<Mixer> mixer_;
};

}  // namespace platform
