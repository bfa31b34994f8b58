#pragma once
#include <cstdint>
#include <filesystem>
#include <string>
#include <vector>

namespace engine {

constexpr int sampleRate = 48000;
using Samples = std::vector<float>;  // -1 to 1

// Sound as a WAV file holds it. Two channels take turns, left before right.
struct Wave {
  int channels = 1;
  std::vector<int16_t> samples;

  Wave() = default;
  Wave(int channels, const Samples& samples);
};

Wave ReadWave(const std::filesystem::path& file);  // only what `WriteWave` has written
void WriteWave(const std::filesystem::path& file, const Wave& wave);
std::string FileOf(const std::string& sound, int take);  // takes are counted from 1

float Decibels(float factor);
float FactorOf(float decibels);

}  // namespace engine
