#pragma once
#include <functional>

#include "engine/audio/Recipe.h"
#include "engine/audio/Wave.h"

namespace sounds {

// Gives a note of an instrument, one channel.
using PlayNote = std::function<const engine::Samples&(const std::string& instrument, int key)>;

// Takes of the same sound are each a little higher or lower, and their layers not equally loud.
engine::Samples Render(const engine::Recipe& recipe, int take, const PlayNote& playNote);

}  // namespace sounds
