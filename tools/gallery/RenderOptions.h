#pragma once
#include <span>
#include <string>
#include <vector>

#include "engine/core/Record.h"

namespace gallery {

// Something to draw, with options that apply only to it: arm=0,0,30 after a model turns its arm.
struct Subject {
  std::string name;
  std::vector<std::pair<std::string, std::string>> options;
};

// How to draw things. Each kind of picture has its own defaults, and ignores the options that it doesn't need.
struct RenderOptions {
  int width = 1280, height = 720;
  bool transparent = false;  // transparent background

  float turn = 0, pitch = 0, distance = 0;  // of the camera; degrees and metres
  int columns = 0;                          // cells per row; for models, 0 means as many as look good

  std::vector<float> at = {0.05f, 0.15f, 0.35f, 0.7f};  // moments to draw, in seconds
  std::string on = "monsters/goblin_melee";             // the model that an effect is played on
  float ends = 1e6f;                                    // when the effect is stopped, in seconds

  float x = 0, z = 0;      // the hero's position, from the centre of the room
  int seed = 0, room = 1;  // of a dungeon, and which room on its main path the hero is in
  int light = 0;           // which of the theme's lights
  bool clear = false;      // without fog
  SOME_MEMBERS(width, height, transparent, turn, pitch, distance, columns, at, on, ends, x, z, seed, room, light, clear)

  std::vector<Subject> subjects;
};

// Parses the command line: each word is option=value or something to draw. If `canPose`, other options belong to the
// last thing named before them.
void Read(std::span<const char* const> words, bool canPose, RenderOptions& options);

}  // namespace gallery
