#include "engine/audio/AudioDevice.h"

#include <AL/al.h>
#include <AL/alc.h>
#include <AL/alext.h>

#include <cmath>

namespace engine {

namespace {

template <class F>
F Extension(ALCdevice* device, const char* name) {
  return reinterpret_cast<F>(alcGetProcAddress(device, name));
}

template <class F>
F Effects(const char* name) {
  return reinterpret_cast<F>(alGetProcAddress(name));
}

ALCdevice* OpenRecorder() {
  const auto open = Extension<LPALCLOOPBACKOPENDEVICESOFT>(nullptr, "alcLoopbackOpenDeviceSOFT");
  return open ? open(nullptr) : nullptr;
}

constexpr ALCint recorderSettings[] = {ALC_FORMAT_CHANNELS_SOFT, ALC_STEREO_SOFT, ALC_FORMAT_TYPE_SOFT,
                                       ALC_FLOAT_SOFT,           ALC_FREQUENCY,   sampleRate,
                                       ALC_OUTPUT_LIMITER_SOFT,  ALC_TRUE,        0};
constexpr ALCint speakerSettings[] = {ALC_HRTF_SOFT, ALC_FALSE, ALC_FREQUENCY, sampleRate, ALC_OUTPUT_LIMITER_SOFT,
                                      ALC_TRUE,      0};
constexpr float output = 1;  // dB: sounds leave each other enough headroom, and the limiter handles the rest
constexpr int partsAhead = 16, partLength = sampleRate / 4;  // 4 s in all: a frame that loads a level takes long
constexpr float usualRoom = 1.6f;                            // seconds of reverb

void Fill(ALuint buffer, const Wave& wave) {
  alBufferData(buffer, wave.channels == 2 ? AL_FORMAT_STEREO16 : AL_FORMAT_MONO16, wave.samples.data(),
               static_cast<ALsizei>(wave.samples.size() * sizeof(int16_t)), sampleRate);
}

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

AudioDevice::AudioDevice(void* device, void* context) : device(device), context(context) {
  alListenerf(AL_GAIN, FactorOf(output));
  if (!alcIsExtensionPresent(static_cast<ALCdevice*>(device), ALC_EXT_EFX_NAME)) return;
  Effects<LPALGENAUXILIARYEFFECTSLOTS>("alGenAuxiliaryEffectSlots")(1, &room);
  Effects<LPALGENEFFECTS>("alGenEffects")(1, &echo);
  Effects<LPALEFFECTI>("alEffecti")(echo, AL_EFFECT_TYPE, AL_EFFECT_REVERB);
  Effects<LPALGENFILTERS>("alGenFilters")(1, &send);
  Effects<LPALFILTERI>("alFilteri")(send, AL_FILTER_TYPE, AL_FILTER_LOWPASS);
  SetRoom(usualRoom);
}

AudioDevice::~AudioDevice() {
  alcMakeContextCurrent(nullptr);
  alcDestroyContext(static_cast<ALCcontext*>(context));
  alcCloseDevice(static_cast<ALCdevice*>(device));
}

uint32_t AudioDevice::Keep(const Wave& wave) {
  ALuint kept = 0;
  alGenBuffers(1, &kept);
  Fill(kept, wave);
  return kept;
}

uint32_t AudioDevice::NewSource(const How& how) {
  ALuint playing = 0;
  alGenSources(1, &playing);
  alSourcei(playing, AL_SOURCE_RELATIVE, AL_TRUE);
  alSourcei(playing, AL_DIRECT_CHANNELS_SOFT, AL_TRUE);  // the channels of a stereo sound go straight to their speakers
  alSource3f(playing, AL_POSITION, how.side, 0, -std::sqrt(1 - how.side * how.side));
  alSourcef(playing, AL_GAIN, how.volume);
  alSourcef(playing, AL_PITCH, how.pitch);
  if (room && how.echo > 0) {
    static const auto setFilter = Effects<LPALFILTERF>("alFilterf");
    setFilter(send, AL_LOWPASS_GAIN, how.echo);
    alSource3i(playing, AL_AUXILIARY_SEND_FILTER, static_cast<ALint>(room), 0, static_cast<ALint>(send));
  }
  return playing;
}

uint32_t AudioDevice::Start(uint32_t kept, const How& how) {
  const uint32_t playing = NewSource(how);
  alSourcei(playing, AL_BUFFER, static_cast<ALint>(kept));
  alSourcePlay(playing);
  return playing;
}

uint32_t AudioDevice::StartLoop(const std::filesystem::path& file, const How& how) {
  WaveReader reader(file);
  const uint32_t playing = NewSource(how);
  Loop& loop = loops.emplace(playing, Loop{std::move(reader), std::vector<uint32_t>(partsAhead)}).first->second;
  alGenBuffers(partsAhead, loop.parts.data());
  for (const uint32_t part : loop.parts) Queue(playing, loop, part);
  alSourcePlay(playing);
  return playing;
}

void AudioDevice::Queue(uint32_t playing, Loop& loop, uint32_t part) {
  Wave next;
  next.channels = loop.reader.Channels();
  next.samples = loop.reader.Next(static_cast<size_t>(partLength * next.channels));
  Fill(part, next);
  alSourceQueueBuffers(playing, 1, &part);
}

void AudioDevice::ReadOn() {
  for (auto& [playing, loop] : loops) {
    ALint played = 0, state = 0;
    alGetSourcei(playing, AL_BUFFERS_PROCESSED, &played);
    for (; played > 0; --played) {
      ALuint part = 0;
      alSourceUnqueueBuffers(playing, 1, &part);
      Queue(playing, loop, part);
    }
    alGetSourcei(playing, AL_SOURCE_STATE, &state);
    if (state == AL_STOPPED) alSourcePlay(playing);  // the queue ran empty during a very long frame
  }
}

void AudioDevice::SetVolume(uint32_t playing, float volume) {
  alSourcef(playing, AL_GAIN, volume);
}

void AudioDevice::Stop(uint32_t playing) {
  alSourceStop(playing);
  alDeleteSources(1, &playing);
  if (const auto loop = loops.extract(playing)) alDeleteBuffers(partsAhead, loop.mapped().parts.data());
}

void AudioDevice::Pause(bool paused) {
  const char* name = paused ? "alcDevicePauseSOFT" : "alcDeviceResumeSOFT";
  auto* opened = static_cast<ALCdevice*>(device);
  if (const auto change = Extension<LPALCDEVICEPAUSESOFT>(opened, name)) change(opened);
}

void AudioDevice::SetRoom(float seconds) {
  if (!room) return;
  static const auto setEffect = Effects<LPALEFFECTF>("alEffectf");
  static const auto setSlot = Effects<LPALAUXILIARYEFFECTSLOTI>("alAuxiliaryEffectSloti");
  setEffect(echo, AL_REVERB_DECAY_TIME, seconds);
  setSlot(room, AL_EFFECTSLOT_EFFECT, static_cast<ALint>(echo));
}

bool AudioDevice::IsThere() const {
  ALCint isThere = ALC_TRUE;
  auto* opened = static_cast<ALCdevice*>(device);
  if (alcIsExtensionPresent(opened, "ALC_EXT_disconnect")) alcGetIntegerv(opened, ALC_CONNECTED, 1, &isThere);
  return isThere;
}

Samples AudioDevice::Record(size_t moments) {
  Samples heard(moments * 2);
  auto* recorder = static_cast<ALCdevice*>(device);
  const auto render = Extension<LPALCRENDERSAMPLESSOFT>(recorder, "alcRenderSamplesSOFT");
  render(recorder, heard.data(), static_cast<ALCsizei>(moments));
  return heard;
}

}  // namespace engine
