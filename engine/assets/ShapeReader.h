#pragma once
#include <optional>
#include <string_view>
#include <vector>

#include "engine/core/TextLine.h"
#include "engine/render/shapes/Solid.h"

namespace engine {

// The shapes in the text of a model, and what may stand behind them. FigureReader.h shows all of it.
struct ShapeOptions {
  static constexpr Colour noColour{1, 1, 1, 0};  // of shapes that take the one of whoever includes them

  Vector3 place, angles, spread;
  float scale = 1, glow = 0;
  Colour colour = noColour;
  bool isMirrored = false;
  std::optional<int> sides, tubeSides;
  std::optional<float> bevel, waist, phase;
  Vector2 top{1, 1}, arc{0, 360};
  std::vector<Vector2> outline;

  Matrix Place(Vector3 shift = {}) const { return Matrix::Placed(place + shift, Rotation::Euler(angles), one * scale); }
};

int ReadCopies(TextLine& line);  // "9x" before a shape
ShapeOptions ReadShapeOptions(TextLine& line);
// The shape's sizes come first, then its options. None of an unknown kind.
std::optional<Solid> ReadShape(std::string_view kind, TextLine& line, ShapeOptions& options);

}  // namespace engine
