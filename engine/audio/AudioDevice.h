#pragma once
#include <cstdint>
#include <map>
#include <memory>

#include "engine/audio/Wave.h"

namespace engine {

// The loudspeakers, or what stands in for them to be written down: two channels, in a room that echoes. Only one at a
// time; opening it and keeping sounds takes a while and may be done by any thread.
class AudioDevice {
 public:
  static std::unique_ptr<AudioDevice> Open(bool records);  // none where nothing can be heard
  ~AudioDevice();
  AudioDevice(const AudioDevice&) = delete;

  struct How {
    float volume = 1, pitch = 1;
    float side = 0;  // -1 is left; what has two channels stays as it is
    float echo = 0;  // 0 to 1
  };

  uint32_t Keep(const Wave& wave);  // to be played by this number from now on
  uint32_t Start(uint32_t kept, const How& how);
  uint32_t StartLoop(const std::filesystem::path& file, const How& how);  // which is read while it plays
  void ReadOn();                                                          // each frame, for the loops
  void SetVolume(uint32_t playing, float volume);
  void Stop(uint32_t playing);
  void Pause(bool paused);
  void SetRoom(float seconds);  // how long it echoes
  bool IsThere() const;         // false once it was unplugged

  Samples Record(size_t moments);  // what is heard next

 private:
  AudioDevice(void* device, void* context);

  struct Loop {
    WaveReader reader;
    std::vector<uint32_t> parts;  // that wait to be played
  };

  uint32_t NewSource(const How& how);
  void Queue(uint32_t playing, Loop& loop, uint32_t part);

  void* device;
  void* context;
  std::map<uint32_t, Loop> loops;  // by what plays them
  uint32_t room = 0, echo = 0, send = 0;
};

}  // namespace engine
