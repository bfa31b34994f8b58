/*
 * Finds a sound device and replaces it when it is lost, as a state machine that moves on once per
 * Update. The other thread only runs Open, which reads the two constant members and returns a new
 * LoadedDevice. Update moves that result into `loaded`, so the two threads share nothing that
 * changes.
 */
#include "engine/audio/DeviceConnection.h"

#include "engine/core/Log.h"
#include "engine/data/Content.h"

namespace engine {

DeviceConnection::DeviceConnection(const Sounds& sounds, bool isRecording) : sounds(sounds), isRecording(isRecording) {
  StartOpening(State::Opening);
}

DeviceConnection::~DeviceConnection() {
  // The other thread still uses `this`. After get() the future is no longer valid, and waiting for
  // it then would be undefined.
  if (opening.valid()) opening.wait();
}

bool DeviceConnection::Update(double seconds) {
  switch (state) {
    case State::Opening:
    case State::Reopening: {
      if (isRecording) opening.wait();  // so that the recording contains every sound
      // A wait of zero seconds only asks for the status, so the frame isn't held up.
      const bool isReady = opening.wait_for(std::chrono::seconds(0)) == std::future_status::ready;
      if (!isReady) return false;

      loaded = opening.get();
      if (loaded.device) {
        state = State::Connected;
        return true;
      }
      if (state == State::Opening) {
        WriteLog(LogKind::Log, "No sound device found: the game will be silent");
        state = State::Missing;
      } else {
        WaitBeforeReopening();
      }
      return false;
    }

    case State::Connected:
      if (loaded.device->IsConnected()) return false;
      WriteLog(LogKind::Log, "The sound device was disconnected: looking for another one");
      // The IDs of the takes belong to this device, so they go with it.
      loaded = {};
      WaitBeforeReopening();
      return true;

    case State::Lost:
      untilReopening -= seconds;
      if (untilReopening <= 0) StartOpening(State::Reopening);
      return false;

    case State::Missing:
      return false;
  }
  return false;
}

void DeviceConnection::WaitBeforeReopening() {
  state = State::Lost;
  untilReopening = 2;  // a sound server needs a moment to restart
}

void DeviceConnection::StartOpening(State newState) {
  state = newState;
  opening = std::async(std::launch::async, [this] { return Open(); });
}

DeviceConnection::LoadedDevice DeviceConnection::Open() const {
  LoadedDevice result{.device = AudioDevice::Open(isRecording), .takes = {}};
  if (!result.device) return result;
  for (const auto& [name, sound] : sounds) {
    if (sound.recipe.isLoop) continue;
    // Creates the entry even if no take can be read, so that TakesOf returns an empty list instead
    // of throwing.
    std::vector<uint32_t>& ids = result.takes[name];
    for (const std::filesystem::path& file : sound.takes) {
      try {
        ids.push_back(result.device->Load(ReadWave(ContentFile(file))));
      } catch (...) {
        WriteException(std::current_exception(), "Can't load a sound");
      }
    }
  }
  return result;
}

}  // namespace engine
