#pragma once
#include <cstdint>
#include <memory>

#include "engine/audio/Recipe.h"

namespace engine {

// The loudspeakers, or what stands in for them to be written down. Only one at a time; opening it takes a while and may
// be done by any thread.
class AudioDevice {
 public:
  static std::unique_ptr<AudioDevice> Open(bool records);  // none where nothing can be heard
  ~AudioDevice();
  AudioDevice(const AudioDevice&) = delete;

  uint32_t Keep(const Samples& samples);  // to be played by this number from now on
  uint32_t Start(uint32_t kept, bool loops, float volume, float pitch);
  void SetVolume(uint32_t playing, float volume);
  void Stop(uint32_t playing);
  void Pause(bool paused);

  Samples Record(size_t count);  // what is heard next

 private:
  AudioDevice(void* device, void* context) : device(device), context(context) {}

  void* device;
  void* context;
};

}  // namespace engine
