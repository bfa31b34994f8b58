#include "engine/audio/Wave.h"

#include <fmt/format.h>

#include <algorithm>
#include <array>
#include <cmath>
#include <cstring>

namespace engine {

namespace {

struct Header {
  std::array<char, 4> riff{'R', 'I', 'F', 'F'};
  uint32_t remainingSize = 0;  // of everything after this field, in bytes
  std::array<char, 8> kind{'W', 'A', 'V', 'E', 'f', 'm', 't', ' '};
  uint32_t formatSize = 16;
  uint16_t format = 1;  // PCM
  uint16_t channels = 0;
  uint32_t rate = sampleRate;
  uint32_t bytesPerSecond = 0;
  uint16_t bytesPerFrame = 0, bits = 16;
  std::array<char, 4> data{'d', 'a', 't', 'a'};
  uint32_t size = 0;
};
static_assert(sizeof(Header) == 44);

Header HeaderOf(size_t channels, size_t count) {
  const auto size = static_cast<uint32_t>(count * sizeof(int16_t));
  Header header;
  header.remainingSize = 36 + size;
  header.channels = static_cast<uint16_t>(channels);
  header.bytesPerFrame = static_cast<uint16_t>(channels * sizeof(int16_t));
  header.bytesPerSecond = sampleRate * header.bytesPerFrame;
  header.size = size;
  return header;
}

}  // namespace

Wave::Wave(int channels, const Samples& values) : channels(channels), samples(values.size()) {
  std::ranges::transform(values, samples.begin(), [](float value) {
    return static_cast<int16_t>(std::lround(std::clamp(value, -1.0f, 1.0f) * 32767));
  });
}

WaveReader::WaveReader(const std::filesystem::path& file) : in(file, std::ios::binary) {
  if (!in) throw std::runtime_error(fmt::format("there is no file {}", file.string()));
  Header header;
  in.read(reinterpret_cast<char*>(&header), sizeof(header));
  channels = header.channels == 2 ? 2 : 1;
  count = (std::filesystem::file_size(file) - sizeof(header)) / sizeof(int16_t);
  const Header expected = HeaderOf(static_cast<size_t>(channels), count);
  if (!in || count == 0 || std::memcmp(&header, &expected, sizeof(header)) != 0)
    throw std::runtime_error(fmt::format("{} is damaged", file.string()));
}

std::vector<int16_t> WaveReader::Next(size_t length) {
  std::vector<int16_t> samples(length);
  for (size_t done = 0; done < length;) {
    const size_t now = std::min(length - done, count - position);
    in.read(reinterpret_cast<char*>(samples.data() + done), static_cast<std::streamsize>(now * sizeof(int16_t)));
    done += now;
    position += now;
    if (position < count) continue;
    in.clear();
    in.seekg(sizeof(Header));
    position = 0;
  }
  return samples;
}

Wave ReadWave(const std::filesystem::path& file) {
  WaveReader reader(file);
  Wave wave;
  wave.channels = reader.Channels();
  wave.samples = reader.Next(reader.Count());
  return wave;
}

void WriteWave(const std::filesystem::path& file, const Wave& wave) {
  std::ofstream out(file, std::ios::binary);
  const Header header = HeaderOf(static_cast<size_t>(wave.channels), wave.samples.size());
  out.write(reinterpret_cast<const char*>(&header), sizeof(header));
  out.write(reinterpret_cast<const char*>(wave.samples.data()), header.size);
  if (!out.flush()) throw std::runtime_error(fmt::format("Can't write {}", file.string()));
}

std::string SoundFileName(const std::string& sound, int take) {
  return fmt::format("{}.{}.wav", sound, take);
}

float GainToDecibels(float gain) {
  return 20 * std::log10(gain);
}
float DecibelsToGain(float decibels) {
  return std::pow(10.0f, decibels / 20);
}

}  // namespace engine
