/*
 * Converts between float samples, 16-bit waves and sound files, using libsndfile for the files.
 * WaveReader does all the reading: ReadWave asks it for exactly one pass, while a caller that
 * streams keeps calling Next. Files that can't be opened or written end in a std::runtime_error.
 */
#include "engine/audio/Wave.h"

#include <fmt/format.h>

#include <algorithm>
#include <cmath>

namespace engine {

// Clamping comes first because louder values wouldn't fit into 16 bits: 1.5 becomes 32767, and -1
// becomes -32767.
Wave::Wave(int channels, const Samples& values) : channels(channels), samples(values.size()) {
  std::ranges::transform(values, samples.begin(), [](float value) {
    return static_cast<int16_t>(std::lround(std::clamp(value, -1.0f, 1.0f) * 32767));
  });
}

// sf_open fills `info`, which must therefore be declared before `in`: members are initialised in
// that order.
WaveReader::WaveReader(const std::filesystem::path& file) : in(sf_open(file.c_str(), SFM_READ, &info), sf_close) {
  if (!std::filesystem::exists(file)) throw std::runtime_error(fmt::format("there is no file {}", file.string()));
  if (!in || info.frames == 0 || info.channels > 2 || info.samplerate != sampleRate)
    throw std::runtime_error(fmt::format("{} is damaged", file.string()));
}

// The length should be a multiple of the channels, as libsndfile reads whole frames. With a file
// of 1000 samples, a length of 2500 takes 1000, 1000 and 500, and the next call goes on from
// sample 500.
std::vector<int16_t> WaveReader::Next(size_t length) {
  std::vector<int16_t> samples(length);
  const auto read = [&](size_t done) {
    return static_cast<size_t>(sf_read_short(in.get(), samples.data() + done, static_cast<sf_count_t>(length - done)));
  };
  for (size_t done = 0; done < length;) {
    size_t count = read(done);
    if (count == 0) {
      sf_seek(in.get(), 0, SEEK_SET);
      count = read(done);
      if (count == 0) break;  // the file is damaged, so the rest is silent
    }
    done += count;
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
  const int format = file.extension() == ".ogg" ? SF_FORMAT_OGG | SF_FORMAT_VORBIS : SF_FORMAT_WAV | SF_FORMAT_PCM_16;
  SF_INFO info{.frames = 0, .samplerate = sampleRate, .channels = wave.channels, .format = format};
  std::unique_ptr<SNDFILE, int (*)(SNDFILE*)> out(sf_open(file.c_str(), SFM_WRITE, &info), sf_close);
  const auto fail = [&] { throw std::runtime_error(fmt::format("Can't write {}", file.string())); };
  if (!out) fail();
  double quality = 0.6;  // of 1, about 160 kbit/s; WAV files ignore it
  sf_command(out.get(), SFC_SET_VBR_ENCODING_QUALITY, &quality, sizeof quality);

  // In small parts, because the encoder needs a lot of stack for long ones.
  constexpr size_t partLength = 4096;
  // A part of 4096 samples is even, so it never splits a stereo pair.
  for (size_t done = 0; done < wave.samples.size(); done += partLength) {
    const auto count = static_cast<sf_count_t>(std::min(partLength, wave.samples.size() - done));
    if (sf_write_short(out.get(), wave.samples.data() + done, count) != count) fail();
  }
  // Closing by hand makes its result available, and release() keeps the pointer from closing the
  // file again.
  if (sf_close(out.release()) != 0) fail();  // writes the rest
}

std::string SoundFileName(const std::string& sound, int take) {
  return fmt::format("{}.{}.wav", sound, take);
}

// A gain of 1 is 0 dB, .5 is about -6 dB, and 0 gives minus infinity.
float GainToDecibels(float gain) {
  return 20 * std::log10(gain);
}
float DecibelsToGain(float decibels) {
  return std::pow(10.0f, decibels / 20);
}

}  // namespace engine
