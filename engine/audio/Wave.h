#pragma once
#include <sndfile.h>

#include <cstdint>
#include <filesystem>
#include <memory>
#include <string>
#include <vector>

namespace engine {

constexpr int sampleRate = 48000;
using Samples = std::vector<float>;  // from -1 to 1

// A sound as it is sent to the sound device. Stereo samples are interleaved, left before right.
struct Wave {
  int channels = 1;
  std::vector<int16_t> samples;

  Wave() = default;
  Wave(int channels, const Samples& samples);
};

// Streams a sound file. It never ends: the last sample is followed by the first.
class WaveReader {
 public:
  explicit WaveReader(const std::filesystem::path& file);
  int Channels() const { return info.channels; }
  size_t Count() const { return static_cast<size_t>(info.frames * info.channels); }  // in samples
  std::vector<int16_t> Next(size_t length);                                          // in samples

 private:
  SF_INFO info{};
  std::unique_ptr<SNDFILE, int (*)(SNDFILE*)> in;
};

Wave ReadWave(const std::filesystem::path& file);
void WriteWave(const std::filesystem::path& file, const Wave& wave);  // as WAV, or compressed if it ends in .ogg
std::string SoundFileName(const std::string& sound, int take);        // takes are numbered from 1

float GainToDecibels(float gain);
float DecibelsToGain(float decibels);

}  // namespace engine
