#pragma once
#include "engine/audio/Wave.h"

namespace sounds {

float Peak(const engine::Samples& samples);  // the largest absolute value

// The others expect two channels.
double Loudness(const engine::Samples& samples);           // LUFS, as defined by EBU R128
double TruePeak(const engine::Samples& samples);           // dB, including peaks between the samples
void TakeOutBelow(float pitch, engine::Samples& samples);  // high-pass filter; `pitch` in Hz

}  // namespace sounds
