/*
 * Plays music and effects through SDL_mixer, with all state in one `Mixer`. SDL reports the end of
 * a sound on its own thread, where the callbacks do no more than post a message to the inbox. The
 * message then finds the handler, clears it and calls it. Messages hold the mixer weakly, so one
 * that arrives after the mixer is gone does nothing.
 */
#include "platform/audio.h"

#include <SDL.h>
#include <SDL_mixer.h>
#include <algorithm>
#include <atomic>
#include <cmath>
#include <map>
#include <utility>

#include "platform/files.h"
#include "platform/inbox.h"
#include "platform/log.h"

namespace platform {
namespace {

void complain(const std::string& file, const std::string& bytes) {
  log("cannot play ", file, ": ", bytes.empty() ? "missing or empty" : SDL_GetError());
}

}  // namespace

struct Audio::Mixer : std::enable_shared_from_this<Mixer> {
  template <class Sound, void (*FREE)(Sound*)>
  struct Free {
    void operator()(Sound* sound) const { FREE(sound); }
  };
  struct Music {
    std::string bytes;  // read while it plays
    // Declared after `bytes`, so it is destroyed first, while the bytes that it reads are still
    // there.
    std::unique_ptr<Mix_Music, Free<Mix_Music, Mix_FreeMusic>> sound;
  };
  using Chunk = std::unique_ptr<Mix_Chunk, Free<Mix_Chunk, Mix_FreeChunk>>;

  // A channel is taken until the end of its effect has been delivered, so that an end that comes
  // late can't be taken for that of the next effect.
  struct Channel {
    int effect = 0;  // none
    Ended ended;
  };

  const Files& files;
  Inbox& inbox;
  // The pieces keep the address of their `bytes`, so this has to be a container that doesn't move
  // its elements, as a map is.
  std::map<std::string, Music> pieces;
  std::map<std::string, Chunk> chunks;
  std::atomic<int> musicNumber = 0;
  Ended musicEnded;
  std::vector<Channel> channels;
  int lastEffect = 0;
  bool paused = false;

  Mixer(const Files& soundFiles, Inbox& mainThread) : files(soundFiles), inbox(mainThread) {}
  ~Mixer();
  void open(Output output);
  bool openDevice();

  Mix_Music* music(const std::string& file);
  Mix_Chunk* chunk(const std::string& file);
  int freeChannel();

  // SDL calls these on a thread of its own, and passes no user pointer: hence `current`.
  static inline Mixer* current = nullptr;
  static void musicFinished();
  static void channelFinished(int channel);
};

// Kept apart from the constructor, because `weak_from_this` gives nothing until a shared pointer
// owns the mixer. `current` has to be set before the callbacks are hooked in.
void Audio::Mixer::open(Output output) {
  current = this;
  if (output == Output::Silence || !openDevice()) {
    // SDL's dummy driver plays in real time, so the handlers for a sound's end still come on time.
    SDL_SetHintWithPriority(SDL_HINT_AUDIODRIVER, "dummy", SDL_HINT_OVERRIDE);
    openDevice();
    SDL_ResetHint(SDL_HINT_AUDIODRIVER);
  }
  Mix_HookMusicFinished(musicFinished);
  Mix_ChannelFinished(channelFinished);
}

bool Audio::Mixer::openDevice() {
  constexpr int FREQUENCY = 44100;
  constexpr int STEREO = 2;
  constexpr int SAMPLES = 1024;  // a touch is heard within a fortieth of a second
  if (SDL_InitSubSystem(SDL_INIT_AUDIO) == 0) {
    // Asked for a device that isn't there, some systems fill the error output.
    if (SDL_GetNumAudioDevices(0) == 0)
      SDL_SetError("none found");
    else if (Mix_OpenAudio(FREQUENCY, MIX_DEFAULT_FORMAT, STEREO, SAMPLES) == 0)
      return true;
    // SDL chooses its driver when the subsystem starts, so it has to be shut down here for a
    // second try to get the dummy driver.
    SDL_QuitSubSystem(SDL_INIT_AUDIO);
  }
  log("no sound device: ", SDL_GetError());
  return false;
}

// The callbacks go first, so that halting doesn't call them. The maps are emptied by hand because
// their own destruction would come only after this body, when the mixer is already closed.
Audio::Mixer::~Mixer() {
  Mix_HookMusicFinished(nullptr);
  Mix_ChannelFinished(nullptr);
  Mix_HaltMusic();
  Mix_HaltChannel(-1);
  pieces.clear();
  chunks.clear();
  Mix_CloseAudio();
  Mix_Quit();
  SDL_QuitSubSystem(SDL_INIT_AUDIO);
}

// Stopping a piece also gets here. If piece 1 is stopped and piece 2 started, the message carries
// 1, finds 2 and leaves the new handler alone.
void Audio::Mixer::musicFinished() {
  current->inbox.post([weak = current->weak_from_this(), number = current->musicNumber.load()] {
    const auto mixer = weak.lock();
    if (!mixer || mixer->musicNumber != number) return;
    if (const Ended ended = std::exchange(mixer->musicEnded, nullptr)) ended();
  });
}

void Audio::Mixer::channelFinished(int channel) {
  current->inbox.post([weak = current->weak_from_this(), channel] {
    const auto mixer = weak.lock();
    if (!mixer) return;
    // Frees the channel and moves the handler out before calling it, so that the handler can start
    // another effect, even if that makes `channels` grow.
    if (const Ended ended = std::exchange(mixer->channels[channel], {}).ended) ended();
  });
}

// A file that can't be played keeps its empty entry, so it is read and logged once only.
Mix_Music* Audio::Mixer::music(const std::string& file) {
  const auto [place, first] = pieces.try_emplace(file);
  auto& [bytes, sound] = place->second;
  if (first) {
    bytes = files.read(Folder::Application, file).value_or("");
    sound.reset(Mix_LoadMUS_RW(SDL_RWFromConstMem(bytes.data(), int(bytes.size())), 1));
    if (!sound) complain(file, bytes);
  }
  return sound.get();
}

Mix_Chunk* Audio::Mixer::chunk(const std::string& file) {
  const auto [place, first] = chunks.try_emplace(file);
  if (first) {
    const std::string bytes = files.read(Folder::Application, file).value_or("");
    place->second.reset(Mix_LoadWAV_RW(SDL_RWFromConstMem(bytes.data(), int(bytes.size())), 1));
    if (!place->second) complain(file, bytes);
  }
  return place->second.get();
}

// With all 8 channels taken, `place` is 8, the first of the new ones after the growth to 16. It is
// worked out first, because `resize` invalidates the iterator.
int Audio::Mixer::freeChannel() {
  const auto free = std::find_if(channels.begin(), channels.end(),
                                 [](const Channel& channel) { return channel.effect == 0; });
  const int place = int(free - channels.begin());
  if (free == channels.end()) {
    channels.resize(channels.size() + 8);
    Mix_AllocateChannels(int(channels.size()));
  }
  return place;
}

Audio::Audio(const Files& files, Inbox& inbox, Output output)
    : mixer_(std::make_shared<Mixer>(files, inbox)) {
  mixer_->open(output);
}

Audio::~Audio() = default;

void Audio::playMusic(const std::string& file, Ended ended) {
  stopMusic();
  Mix_Music* const music = mixer_->music(file);
  if (!music) return;
  ++mixer_->musicNumber;
  mixer_->musicEnded = std::move(ended);
  Mix_PlayMusic(music, 0);
  if (mixer_->paused) Mix_PauseMusic();
}

void Audio::stopMusic() {
  mixer_->musicEnded = nullptr;
  Mix_HaltMusic();
}

int Audio::playEffect(Effect effect) {
  Mix_Chunk* const chunk = mixer_->chunk(effect.file);
  if (!chunk) return 0;
  const int channel = mixer_->freeChannel();
  // A channel keeps the volume of its last effect, so it is set anew each time; 0.5 gives 64 of
  // 128. A negative value would only ask SDL_mixer for the current volume, hence the clamp.
  Mix_Volume(channel, int(std::lround(std::clamp(effect.volume, 0.0, 1.0) * MIX_MAX_VOLUME)));
  if (Mix_PlayChannel(channel, chunk, effect.repeats) < 0) return 0;
  if (mixer_->paused) Mix_Pause(channel);
  mixer_->channels[channel] = {++mixer_->lastEffect, std::move(effect.ended)};
  return mixer_->lastEffect;
}

void Audio::stopEffect(int number) {
  auto& channels = mixer_->channels;
  const auto channel = std::find_if(channels.begin(), channels.end(), [&](const auto& candidate) {
    return number != 0 && candidate.effect == number;
  });
  if (channel == channels.end()) return;
  // Drops only the handler. `effect` stays, and with it the claim on the channel, until the
  // message from `channelFinished` arrives.
  channel->ended = nullptr;
  Mix_HaltChannel(int(channel - channels.begin()));
}

void Audio::pause() {
  // Pausing reaches only what is playing now; `playMusic` and `playEffect` look at this flag to
  // pause what they start.
  mixer_->paused = true;
  Mix_PauseMusic();
  Mix_Pause(-1);
}

void Audio::resume() {
  mixer_->paused = false;
  Mix_ResumeMusic();
  Mix_Resume(-1);
}

}  // namespace platform
