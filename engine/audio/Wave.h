#pragma once
#include <cstdint>
#include <filesystem>
#include <fstream>
#include <string>
#include <vector>

namespace engine {

constexpr int sampleRate = 48000;
using Samples = std::vector<float>;  // from -1 to 1

// A sound in the form stored in WAV files. Stereo samples are interleaved, left before right.
struct Wave {
  int channels = 1;
  std::vector<int16_t> samples;

  Wave() = default;
  Wave(int channels, const Samples& samples);
};

// Streams a file written by `WriteWave`. It never ends: the last sample is followed by the first.
class WaveReader {
 public:
  explicit WaveReader(const std::filesystem::path& file);
  int Channels() const { return channels; }
  size_t Count() const { return count; }
  std::vector<int16_t> Next(size_t length);  // in samples

 private:
  std::ifstream in;
  int channels = 1;
  size_t count = 0, position = 0;  // in samples
};

Wave ReadWave(const std::filesystem::path& file);
void WriteWave(const std::filesystem::path& file, const Wave& wave);
std::string SoundFileName(const std::string& sound, int take);  // takes are numbered from 1

float GainToDecibels(float gain);
float DecibelsToGain(float decibels);

}  // namespace engine
