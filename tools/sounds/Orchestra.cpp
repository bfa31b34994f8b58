/*
 * Plays scores and single notes with FluidSynth, using the presets of two soundfonts. The
 * constructor lists the presets by name, and SelectInstrument puts one of them on channel 0, the
 * only channel in use. Play gives each part a new Synth, turns its notes into events sorted by
 * time, and renders the sound between them piece by piece. PlayNote works with the Synth that is
 * there at the moment and keeps its results, so a note is rendered once.
 */
#include "tools/sounds/Orchestra.h"

#include <fluidsynth.h>
#include <fmt/format.h>

#include <algorithm>
#include <cmath>

#include "engine/core/Text.h"
#include "tools/sounds/Loudness.h"

namespace sounds {

namespace {

constexpr const char* fonts[] = {SOUNDFONT, NOISES};
constexpr double maxTail = 6;      // seconds for which a piece may ring out after its end
constexpr double longestNote = 4;  // seconds
// About -70 dB. PlayNote cuts off what is quieter at both ends of a note.
constexpr float silent = 0.0003f;
constexpr int panControl = 10, reverbControl = 91;

// Turns 0 to 1 into the range of a MIDI controller: 0.5 becomes 64. Values outside end up at 0 or
// 127.
int Control(float value) {
  return std::clamp(static_cast<int>(std::lround(value * 127)), 0, 127);
}

struct NoteEvent {
  size_t frame;
  int velocity;  // 0 ends the note; sorted before notes that start at the same moment
  int key;
};

std::vector<NoteEvent> NoteEventsOf(const Score& score, size_t part, double beat) {
  std::vector<NoteEvent> events;
  for (const Note& note : score.notes) {
    if (note.part != part) continue;
    events.push_back({static_cast<size_t>(note.at * beat), note.velocity, note.key});
    events.push_back({static_cast<size_t>((note.at + note.length) * beat), 0, note.key});
  }
  // If a key is repeated without a gap, the old note has to end first. Otherwise its end would
  // silence the new one.
  std::ranges::stable_sort(events, {},
                           [](const NoteEvent& event) { return std::pair(event.frame, event.velocity > 0); });
  return events;
}

}  // namespace

class Orchestra::Synth {
 public:
  Synth() {
    fluid_settings_setnum(settings, "synth.sample-rate", engine::sampleRate);
    fluid_settings_setnum(settings, "synth.gain", 0.5);
    // Samples are loaded when an instrument is selected. This keeps it cheap to create a Synth for
    // each part.
    fluid_settings_setint(settings, "synth.dynamic-sample-loading", 1);
    fluid_settings_setint(settings, "synth.chorus.active", 0);
    fluid_settings_setnum(settings, "synth.reverb.room-size", 0.75);
    fluid_settings_setnum(settings, "synth.reverb.level", 0.6);
    synth = new_fluid_synth(settings);
    for (const char* file : fonts) {
      if (fluid_synth_sfload(synth, file, 0) == FLUID_FAILED)
        throw std::runtime_error(fmt::format("Can't read the soundfont {}", file));
    }
  }
  ~Synth() {
    // The synthesiser uses the settings, so it has to go first.
    delete_fluid_synth(synth);
    delete_fluid_settings(settings);
  }

  // `until` counts frames from the beginning of `samples`, not from their current end. If that
  // point has already been reached, nothing is added.
  void Render(engine::Samples& samples, size_t until) {  // stereo
    const size_t begin = samples.size(), frames = until > begin / 2 ? until - begin / 2 : 0;
    samples.resize(begin + frames * 2);
    if (frames == 0) return;
    // Left and right go to neighbouring positions, each two apart, so the channels are
    // interleaved.
    fluid_synth_write_float(synth, static_cast<int>(frames), samples.data(), static_cast<int>(begin), 2, samples.data(),
                            static_cast<int>(begin) + 1, 2);
  }

  fluid_settings_t* settings = new_fluid_settings();
  fluid_synth_t* synth;
};

Orchestra::Orchestra() {
  fluid_set_log_function(FLUID_WARN, nullptr, nullptr);
  synth = std::make_unique<Synth>();
  // FluidSynth puts the font loaded last at index 0, hence the countdown. try_emplace keeps the
  // first entry, so if both fonts have an instrument of the same name, the one from the first font
  // wins.
  for (int i = fluid_synth_sfcount(synth->synth) - 1; i >= 0; --i) {  // in the order in which they were loaded
    fluid_sfont_t* font = fluid_synth_get_sfont(synth->synth, static_cast<unsigned>(i));
    fluid_sfont_iteration_start(font);
    while (fluid_preset_t* preset = fluid_sfont_iteration_next(font)) {
      const std::string name = engine::Replaced(engine::Lowered(fluid_preset_get_name(preset)), " ", "_");
      instruments.try_emplace(
          name, Instrument{fluid_sfont_get_id(font), fluid_preset_get_banknum(preset), fluid_preset_get_num(preset)});
    }
  }
}

Orchestra::~Orchestra() = default;

void Orchestra::SelectInstrument(const std::string& name) {
  const auto found = instruments.find(name);
  if (found == instruments.end()) throw std::runtime_error(fmt::format("there is no instrument \"{}\"", name));
  // The ids come from the first Synth. They also fit the later ones, because each loads the same
  // files in the same order.
  const auto& [font, bank, program] = found->second;
  fluid_synth_program_select(synth->synth, 0, font, bank, program);
}

std::vector<std::string> Orchestra::Instruments() const {
  std::vector<std::string> names;
  for (const auto& [name, instrument] : instruments) names.push_back(name);
  return names;
}

// Each part is rendered alone and scaled to the loudness that the score asks for: at the same velocity, some
// instruments are far louder than others.
engine::Samples Orchestra::Play(const Score& score) {
  engine::Samples all;
  for (size_t i = 0; i < score.parts.size(); ++i) {
    const engine::Samples part = PlayPart(score, i);
    // A part measured at -30 LUFS that should have -18 is raised by 12 dB.
    const float factor = engine::DecibelsToGain(score.parts[i].loudness - static_cast<float>(Loudness(part)));
    // PlayPart cuts all parts to the length of the score, so this only has an effect for the first
    // one.
    all.resize(part.size());
    for (size_t sample = 0; sample < all.size(); ++sample) all[sample] += factor * part[sample];
  }
  return all;
}

// Notes that ring out after the end are mixed into the beginning, because the piece loops.
engine::Samples Orchestra::PlayPart(const Score& score, size_t index) {
  const Part& part = score.parts[index];
  // Resetting the synthesiser instead would decode the default instruments of all channels.
  synth = std::make_unique<Synth>();
  SelectInstrument(part.instrument);
  // Pan goes from -1 to 1: 0 becomes 0.5 and then 64, the centre.
  fluid_synth_cc(synth->synth, 0, panControl, Control((part.pan + 1) / 2));
  fluid_synth_cc(synth->synth, 0, reverbControl, Control(part.reverb));

  // Frames per beat: at tempo 120, half a second.
  const double beat = 60 / static_cast<double>(score.tempo) * engine::sampleRate;
  engine::Samples samples;
  for (const auto& [frame, velocity, key] : NoteEventsOf(score, index, beat)) {
    // The sound up to the event has to be rendered before the event changes the state of the
    // synthesiser.
    synth->Render(samples, frame);
    if (velocity > 0)
      fluid_synth_noteon(synth->synth, 0, key, velocity);
    else
      fluid_synth_noteoff(synth->synth, 0, key);
  }
  const auto length = static_cast<size_t>(score.length * beat);
  synth->Render(samples, length + static_cast<size_t>(maxTail * engine::sampleRate));
  for (size_t i = length * 2; i < samples.size(); ++i) samples[i - length * 2] += samples[i];
  samples.resize(length * 2);
  return samples;
}

// The reference stays valid when more notes are added, because a map doesn't move its entries.
const engine::Samples& Orchestra::PlayNote(const std::string& instrument, int key) {
  const auto [entry, isNew] = notes.try_emplace({instrument, key});
  engine::Samples& note = entry->second;
  if (!isNew) return note;
  SelectInstrument(instrument);
  fluid_synth_cc(synth->synth, 0, reverbControl, 0);
  fluid_synth_noteon(synth->synth, 0, key, 110);
  engine::Samples stereo;
  synth->Render(stereo, static_cast<size_t>(longestNote * engine::sampleRate));
  // Otherwise the note would still ring in the next one.
  fluid_synth_all_sounds_off(synth->synth, 0);

  for (size_t i = 0; i < stereo.size(); i += 2) note.push_back((stereo[i] + stereo[i + 1]) / 2);
  const auto isHeard = [](float sample) { return std::abs(sample) > silent; };
  const auto first = std::ranges::find_if(note, isHeard);
  // This also guarantees that the loop below finds a sample to stop at, and that the peak isn't
  // zero.
  if (first == note.end()) throw std::runtime_error(fmt::format("{} has no key {}", instrument, key));
  note.erase(note.begin(), first);
  while (!isHeard(note.back())) note.pop_back();
  const float peak = Peak(note);
  for (float& sample : note) sample /= peak;
  return note;
}

}  // namespace sounds
