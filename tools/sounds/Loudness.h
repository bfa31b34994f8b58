#pragma once
#include "engine/audio/Wave.h"

namespace sounds {

float Peak(const engine::Samples& samples);  // the largest of them

// The others are for two channels.
double Loudness(const engine::Samples& samples);           // LUFS, as EBU R128 has it
double TruePeak(const engine::Samples& samples);           // dB, between the samples, too
void TakeOutBelow(float pitch, engine::Samples& samples);  // Hz, as a small loudspeaker does

}  // namespace sounds
