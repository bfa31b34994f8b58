#pragma once
#include "engine/audio/Wave.h"

namespace sounds {

float Peak(const engine::Samples& samples);  // the largest absolute value

// These expect two interleaved channels.
double Loudness(const engine::Samples& samples);           // LUFS, as defined by EBU R128
double TruePeak(const engine::Samples& samples);           // dB, including peaks between the samples
void HighPass(float frequency, engine::Samples& samples);  // `frequency` in Hz

}  // namespace sounds
