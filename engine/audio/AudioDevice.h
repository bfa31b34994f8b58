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
  static std::unique_ptr<AudioDevice> Open(bool isRecording);  // null if there is no sound output
  ~AudioDevice();
  AudioDevice(const AudioDevice&) = delete;

  struct PlaybackOptions {
    float volume = 1, pitch = 1;
    float pan = 0;     // -1 is left, 1 is right; ignored for stereo sounds
    float reverb = 0;  // amount of reverb, from 0 to 1
  };

  uint32_t Load(const Wave& wave);  // loads a sound and returns its ID for Start
  // Both return the ID of a source, for SetVolume and Stop. A loop is streamed from its file.
  uint32_t Start(uint32_t buffer, const PlaybackOptions& options);
  uint32_t StartLoop(const std::filesystem::path& file, const PlaybackOptions& options);
  void UpdateStreams();  // call every frame; keeps the loops supplied
  void SetVolume(uint32_t source, float volume);
  void Stop(uint32_t source);
  void Pause(bool paused);            // waits until the output has faded out, because a sudden end would click
  void SetReverbTime(float seconds);  // length of the reverb
  bool IsConnected() const;           // false once it has been unplugged

  Samples Record(size_t frames);  // renders this many stereo samples of the output, interleaved

 private:
  AudioDevice(void* device, void* context);

  struct Loop {
    WaveReader reader;
    std::vector<uint32_t> buffers;
  };

  uint32_t NewSource(const PlaybackOptions& options);
  void AddBuffer(uint32_t source, Loop& loop);
  void Queue(uint32_t source, Loop& loop, uint32_t buffer);  // fills the buffer with the next part of the loop

  void* device;
  void* context;
  std::map<uint32_t, Loop> loops;  // by the ID of their source
  uint32_t reverbSlot = 0, reverbEffect = 0, sendFilter = 0;
};

}  // namespace engine
