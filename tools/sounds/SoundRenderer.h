#pragma once
#include <functional>

#include "engine/audio/Recipe.h"
#include "engine/audio/Wave.h"

namespace sounds {

// Returns a note played by an instrument, in mono.
using PlayNote = std::function<const engine::Samples&(const std::string& instrument, int key)>;

// Each take of a sound has a slightly different pitch, and different levels of its layers.
engine::Samples Render(const engine::Recipe& recipe, int take, const PlayNote& playNote);

}  // namespace sounds
