#include "engine/audio/AudioDevice.h"

#include <AL/al.h>
#include <AL/alc.h>
#include <AL/alext.h>

#include <algorithm>

namespace engine {

namespace {

template <class F>
F Extension(ALCdevice* device, const char* name) {
  return reinterpret_cast<F>(alcGetProcAddress(device, name));
}

ALCdevice* OpenRecorder() {
  const auto open = Extension<LPALCLOOPBACKOPENDEVICESOFT>(nullptr, "alcLoopbackOpenDeviceSOFT");
  return open ? open(nullptr) : nullptr;
}

constexpr ALCint recorderSettings[] = {
    ALC_FORMAT_CHANNELS_SOFT, ALC_MONO_SOFT, ALC_FORMAT_TYPE_SOFT, ALC_FLOAT_SOFT, ALC_FREQUENCY, sampleRate, 0};
constexpr ALCint speakerSettings[] = {ALC_HRTF_SOFT, ALC_FALSE, 0};  // nothing here has a place in the room

}  // namespace

std::unique_ptr<AudioDevice> AudioDevice::Open(bool records) {
  ALCdevice* device = records ? OpenRecorder() : alcOpenDevice(nullptr);
  if (!device) return nullptr;
  ALCcontext* context = alcCreateContext(device, records ? recorderSettings : speakerSettings);
  if (!context || !alcMakeContextCurrent(context)) {
    if (context) alcDestroyContext(context);
    alcCloseDevice(device);
    return nullptr;
  }
  return std::unique_ptr<AudioDevice>(new AudioDevice(device, context));
}

AudioDevice::~AudioDevice() {
  alcMakeContextCurrent(nullptr);
  alcDestroyContext(static_cast<ALCcontext*>(context));
  alcCloseDevice(static_cast<ALCdevice*>(device));
}

uint32_t AudioDevice::Keep(const Samples& samples) {
  std::vector<int16_t> whole(samples.size());
  std::ranges::transform(samples, whole.begin(), [](float sample) { return static_cast<int16_t>(sample * 32767); });
  ALuint kept = 0;
  alGenBuffers(1, &kept);
  alBufferData(kept, AL_FORMAT_MONO16, whole.data(), static_cast<ALsizei>(whole.size() * sizeof(int16_t)), sampleRate);
  return kept;
}

uint32_t AudioDevice::Start(uint32_t kept, bool loops, float volume, float pitch) {
  ALuint playing = 0;
  alGenSources(1, &playing);
  alSourcei(playing, AL_SOURCE_RELATIVE, AL_TRUE);
  alSourcei(playing, AL_BUFFER, static_cast<ALint>(kept));
  alSourcei(playing, AL_LOOPING, loops ? AL_TRUE : AL_FALSE);
  alSourcef(playing, AL_GAIN, volume);
  alSourcef(playing, AL_PITCH, pitch);
  alSourcePlay(playing);
  return playing;
}

void AudioDevice::SetVolume(uint32_t playing, float volume) {
  alSourcef(playing, AL_GAIN, volume);
}

void AudioDevice::Stop(uint32_t playing) {
  alSourceStop(playing);
  alDeleteSources(1, &playing);
}

void AudioDevice::Pause(bool paused) {
  const char* name = paused ? "alcDevicePauseSOFT" : "alcDeviceResumeSOFT";
  auto* opened = static_cast<ALCdevice*>(device);
  if (const auto change = Extension<LPALCDEVICEPAUSESOFT>(opened, name)) change(opened);
}

Samples AudioDevice::Record(size_t count) {
  Samples heard(count);
  auto* recorder = static_cast<ALCdevice*>(device);
  const auto render = Extension<LPALCRENDERSAMPLESSOFT>(recorder, "alcRenderSamplesSOFT");
  render(recorder, heard.data(), static_cast<ALCsizei>(count));
  return heard;
}

}  // namespace engine
