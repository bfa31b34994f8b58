#include "engine/audio/AudioDevice.h"

#include <AL/al.h>
#include <AL/alc.h>
#include <AL/alext.h>

#include <chrono>
#include <cmath>
#include <thread>

namespace engine {

namespace {

template <class F>
F DeviceFunction(ALCdevice* device, const char* name) {
  return reinterpret_cast<F>(alcGetProcAddress(device, name));
}

template <class F>
F EffectFunction(const char* name) {
  return reinterpret_cast<F>(alGetProcAddress(name));
}

ALCdevice* OpenRecorder() {
  const auto open = DeviceFunction<LPALCLOOPBACKOPENDEVICESOFT>(nullptr, "alcLoopbackOpenDeviceSOFT");
  return open ? open(nullptr) : nullptr;
}

constexpr ALCint recorderSettings[] = {ALC_FORMAT_CHANNELS_SOFT, ALC_STEREO_SOFT, ALC_FORMAT_TYPE_SOFT,
                                       ALC_FLOAT_SOFT,           ALC_FREQUENCY,   sampleRate,
                                       ALC_OUTPUT_LIMITER_SOFT,  ALC_TRUE,        0};
constexpr ALCint speakerSettings[] = {ALC_HRTF_SOFT, ALC_FALSE, ALC_FREQUENCY, sampleRate, ALC_OUTPUT_LIMITER_SOFT,
                                      ALC_TRUE,      0};
constexpr float outputGain = 1;       // dB: sounds leave each other enough headroom, and the limiter handles the rest
constexpr size_t queuedBuffers = 16;  // 4 s in all: a frame that loads a scene takes long
constexpr int bufferLength = sampleRate / 4;
constexpr std::chrono::milliseconds bufferedTime{100};  // already sent to the speakers, but not audible yet
constexpr float defaultReverbTime = 1.6f;               // seconds of reverb

void Fill(ALuint buffer, const Wave& wave) {
  alBufferData(buffer, wave.channels == 2 ? AL_FORMAT_STEREO16 : AL_FORMAT_MONO16, wave.samples.data(),
               static_cast<ALsizei>(wave.samples.size() * sizeof(int16_t)), sampleRate);
}

}  // namespace

std::unique_ptr<AudioDevice> AudioDevice::Open(bool isRecording) {
  ALCdevice* device = isRecording ? OpenRecorder() : alcOpenDevice(nullptr);
  if (!device) return nullptr;
  ALCcontext* context = alcCreateContext(device, isRecording ? recorderSettings : speakerSettings);
  if (!context || !alcMakeContextCurrent(context)) {
    if (context) alcDestroyContext(context);
    alcCloseDevice(device);
    return nullptr;
  }
  return std::unique_ptr<AudioDevice>(new AudioDevice(device, context));
}

AudioDevice::AudioDevice(void* device, void* context) : device(device), context(context) {
  alListenerf(AL_GAIN, DecibelsToGain(outputGain));
  if (!alcIsExtensionPresent(static_cast<ALCdevice*>(device), ALC_EXT_EFX_NAME)) return;
  EffectFunction<LPALGENAUXILIARYEFFECTSLOTS>("alGenAuxiliaryEffectSlots")(1, &reverbSlot);
  EffectFunction<LPALGENEFFECTS>("alGenEffects")(1, &reverbEffect);
  EffectFunction<LPALEFFECTI>("alEffecti")(reverbEffect, AL_EFFECT_TYPE, AL_EFFECT_REVERB);
  EffectFunction<LPALGENFILTERS>("alGenFilters")(1, &sendFilter);
  EffectFunction<LPALFILTERI>("alFilteri")(sendFilter, AL_FILTER_TYPE, AL_FILTER_LOWPASS);
  SetReverbTime(defaultReverbTime);
}

AudioDevice::~AudioDevice() {
  alcMakeContextCurrent(nullptr);
  alcDestroyContext(static_cast<ALCcontext*>(context));
  alcCloseDevice(static_cast<ALCdevice*>(device));
}

uint32_t AudioDevice::Load(const Wave& wave) {
  ALuint buffer = 0;
  alGenBuffers(1, &buffer);
  Fill(buffer, wave);
  return buffer;
}

uint32_t AudioDevice::NewSource(const PlaybackOptions& options) {
  ALuint source = 0;
  alGenSources(1, &source);
  alSourcei(source, AL_SOURCE_RELATIVE, AL_TRUE);
  alSourcei(source, AL_DIRECT_CHANNELS_SOFT, AL_TRUE);  // the channels of a stereo sound go straight to their speakers
  alSource3f(source, AL_POSITION, options.pan, 0, -std::sqrt(1 - options.pan * options.pan));
  alSourcef(source, AL_GAIN, options.volume);
  alSourcef(source, AL_PITCH, options.pitch);
  if (reverbSlot && options.reverb > 0) {
    static const auto setFilter = EffectFunction<LPALFILTERF>("alFilterf");
    setFilter(sendFilter, AL_LOWPASS_GAIN, options.reverb);  // the source copies the filter, so all can share it
    alSource3i(source, AL_AUXILIARY_SEND_FILTER, static_cast<ALint>(reverbSlot), 0, static_cast<ALint>(sendFilter));
  }
  return source;
}

uint32_t AudioDevice::Start(uint32_t buffer, const PlaybackOptions& options) {
  const uint32_t source = NewSource(options);
  alSourcei(source, AL_BUFFER, static_cast<ALint>(buffer));
  alSourcePlay(source);
  return source;
}

uint32_t AudioDevice::StartLoop(const std::filesystem::path& file, const PlaybackOptions& options) {
  WaveReader reader(file);
  const uint32_t source = NewSource(options);
  Loop& loop = loops.emplace(source, Loop{std::move(reader), {}}).first->second;
  for (int i = 0; i < 2; ++i) AddBuffer(source, loop);
  alSourcePlay(source);
  return source;
}

void AudioDevice::AddBuffer(uint32_t source, Loop& loop) {
  ALuint buffer = 0;
  alGenBuffers(1, &buffer);
  loop.buffers.push_back(buffer);
  Queue(source, loop, buffer);
}

void AudioDevice::Queue(uint32_t source, Loop& loop, uint32_t buffer) {
  Wave next;
  next.channels = loop.reader.Channels();
  next.samples = loop.reader.Next(static_cast<size_t>(bufferLength * next.channels));
  Fill(buffer, next);
  alSourceQueueBuffers(source, 1, &buffer);
}

void AudioDevice::UpdateStreams() {
  for (auto& [source, loop] : loops) {
    ALint played = 0, state = 0;
    alGetSourcei(source, AL_BUFFERS_PROCESSED, &played);
    for (; played > 0; --played) {
      ALuint buffer = 0;
      alSourceUnqueueBuffers(source, 1, &buffer);
      Queue(source, loop, buffer);
    }
    // The queue grows by one buffer per frame, because decoding all of them takes most of a frame.
    if (loop.buffers.size() < queuedBuffers) AddBuffer(source, loop);
    alGetSourcei(source, AL_SOURCE_STATE, &state);
    if (state == AL_STOPPED) alSourcePlay(source);  // the queue ran empty during a very long frame
  }
}

void AudioDevice::SetVolume(uint32_t source, float volume) {
  alSourcef(source, AL_GAIN, volume);
}

void AudioDevice::Stop(uint32_t source) {
  alSourceStop(source);
  alDeleteSources(1, &source);
  if (const auto loop = loops.extract(source))
    alDeleteBuffers(static_cast<ALsizei>(loop.mapped().buffers.size()), loop.mapped().buffers.data());
}

void AudioDevice::Pause(bool paused) {
  alListenerf(AL_GAIN, paused ? 0 : DecibelsToGain(outputGain));
  if (paused) std::this_thread::sleep_for(bufferedTime);
  const char* name = paused ? "alcDevicePauseSOFT" : "alcDeviceResumeSOFT";
  auto* opened = static_cast<ALCdevice*>(device);
  if (const auto change = DeviceFunction<LPALCDEVICEPAUSESOFT>(opened, name)) change(opened);
}

void AudioDevice::SetReverbTime(float seconds) {
  if (!reverbSlot) return;
  static const auto setEffect = EffectFunction<LPALEFFECTF>("alEffectf");
  static const auto setSlot = EffectFunction<LPALAUXILIARYEFFECTSLOTI>("alAuxiliaryEffectSloti");
  setEffect(reverbEffect, AL_REVERB_DECAY_TIME, seconds);
  setSlot(reverbSlot, AL_EFFECTSLOT_EFFECT, static_cast<ALint>(reverbEffect));
}

bool AudioDevice::IsConnected() const {
  ALCint isConnected = ALC_TRUE;
  auto* opened = static_cast<ALCdevice*>(device);
  if (alcIsExtensionPresent(opened, "ALC_EXT_disconnect")) alcGetIntegerv(opened, ALC_CONNECTED, 1, &isConnected);
  return isConnected;
}

Samples AudioDevice::Record(size_t frames) {
  Samples samples(frames * 2);
  auto* recorder = static_cast<ALCdevice*>(device);
  const auto render = DeviceFunction<LPALCRENDERSAMPLESSOFT>(recorder, "alcRenderSamplesSOFT");
  render(recorder, samples.data(), static_cast<ALCsizei>(frames));
  return samples;
}

}  // namespace engine
