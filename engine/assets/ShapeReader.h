#pragma once
#include <optional>
#include <string_view>
#include <vector>

#include "engine/core/TextLine.h"
#include "engine/render/shapes/Solid.h"

namespace engine {

// Parses the shapes in a model file and their options. ModelReader.h describes the format.
struct ShapeOptions {
  static constexpr Colour noColour{1, 1, 1, 0};  // for shapes whose colour is chosen where their model is inserted

  Vector3 position, angles, spread;
  float scale = 1, glow = 0;
  Colour colour = noColour;
  bool isMirrored = false;
  std::optional<int> sides, tubeSides;
  std::optional<float> bevel, waist, phase;
  Vector2 top{1, 1}, arc{0, 360};
  std::vector<Vector2> outline;

  Matrix Transform(Vector3 shift = {}) const {
    return Matrix::FromTransform(position + shift, Rotation::Euler(angles), one * scale);
  }
};

int ReadCopies(TextLine& line);  // the "9x" before a shape, otherwise 1
ShapeOptions ReadShapeOptions(TextLine& line);
// Reads the sizes of the shape, then its options. Empty if the kind is unknown.
std::optional<Solid> ReadShape(std::string_view kind, TextLine& line, ShapeOptions& options);

}  // namespace engine
