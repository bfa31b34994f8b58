#pragma once
#include <future>
#include <map>
#include <string>
#include <vector>

#include "engine/audio/AudioDevice.h"
#include "engine/audio/Sound.h"

namespace engine {

// Connects the game to a sound device, and loads the sounds into it. That takes a while, so another thread does it.
//
// If there is no device at the start, the game stays silent. But if the device is disconnected later, this looks for
// another one until it finds one.
class DeviceConnection {
 public:
  DeviceConnection(const Sounds& sounds, bool isRecording);  // `sounds` must outlive it
  ~DeviceConnection();
  DeviceConnection(const DeviceConnection&) = delete;

  // Call every frame. Returns true if the device was just connected or disconnected.
  bool Update(double seconds);

  AudioDevice* Device() const { return loaded.device.get(); }  // null while there is none
  // The device's IDs for the takes of a sound, without those that can't be read. Not for loops, which aren't loaded:
  // the device reads their files while it plays them.
  const std::vector<uint32_t>& TakesOf(const std::string& sound) const { return loaded.takes.at(sound); }

 private:
  enum class State {
    Opening,    // the other thread is looking for the first device
    Connected,  // there is a device
    Missing,    // there was no device at the start, and this has given up
    Lost,       // the device was disconnected, and this waits before it looks for another one
    Reopening,  // the other thread is looking for another one
  };
  struct LoadedDevice {
    std::unique_ptr<AudioDevice> device;  // null if none was found
    std::map<std::string, std::vector<uint32_t>> takes;
  };

  void StartOpening(State newState);
  LoadedDevice Open() const;  // runs on the other thread
  void WaitBeforeReopening();

  const Sounds& sounds;
  const bool isRecording;

  State state = State::Opening;
  LoadedDevice loaded;
  std::future<LoadedDevice> opening;  // the result of the other thread
  double untilReopening = 0;          // seconds, while the device is lost
};

}  // namespace engine
