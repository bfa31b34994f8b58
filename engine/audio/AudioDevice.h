#pragma once
#include <cstdint>
#include <map>
#include <memory>

#include "engine/audio/Wave.h"

namespace engine {

// The speakers, or a recorder in their place: stereo output with reverb. Only one device can exist at a time. Opening
// it and loading sounds takes a while and can be done on any thread.
class AudioDevice {
 public:
  static std::unique_ptr<AudioDevice> Open(bool records);  // null if there is no sound output
  ~AudioDevice();
  AudioDevice(const AudioDevice&) = delete;

  struct How {
    float volume = 1, pitch = 1;
    float side = 0;  // -1 is left, 1 is right; ignored for stereo sounds
    float echo = 0;  // amount of reverb, from 0 to 1
  };

  uint32_t Keep(const Wave& wave);  // loads a sound and returns its ID for Start
  uint32_t Start(uint32_t kept, const How& how);
  uint32_t StartLoop(const std::filesystem::path& file, const How& how);  // streams the file
  void ReadOn();                                                          // call every frame; keeps the loops supplied
  void SetVolume(uint32_t playing, float volume);
  void Stop(uint32_t playing);
  void Pause(bool paused);
  void SetRoom(float seconds);  // length of the reverb
  bool IsThere() const;         // false once it has been unplugged

  Samples Record(size_t moments);  // renders this many stereo samples of the output, interleaved

 private:
  AudioDevice(void* device, void* context);

  struct Loop {
    WaveReader reader;
    std::vector<uint32_t> parts;  // queued buffers
  };

  uint32_t NewSource(const How& how);
  void Queue(uint32_t playing, Loop& loop, uint32_t part);

  void* device;
  void* context;
  std::map<uint32_t, Loop> loops;  // by the ID of their source
  uint32_t room = 0, echo = 0, send = 0;
};

}  // namespace engine
