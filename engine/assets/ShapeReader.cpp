#include "engine/assets/ShapeReader.h"

#include <fmt/format.h>

#include <algorithm>
#include <stdexcept>

#include "engine/core/Text.h"

namespace engine {

namespace {

int CheckRange(int lowest, int highest, const char* what, int number) {
  if (number < lowest || number > highest)
    throw std::invalid_argument(fmt::format("expected {} to {} {}, found {}", lowest, highest, what, number));
  return number;
}

int Sides(std::optional<int> given, int defaultSides) {
  return CheckRange(3, 64, "sides", given.value_or(defaultSides));
}

Vector2 ReadTop(std::string_view text) {
  const auto sizes = Split(text, '/');
  const float x = ReadText<float>(sizes[0]);
  return {x, sizes.size() > 1 ? ReadText<float>(sizes[1]) : x};
}

Vector2 ReadArc(std::string_view text) {
  const size_t dots = text.find("..");
  if (dots == text.npos) throw std::invalid_argument(fmt::format("expected an arc like 0..90, found \"{}\"", text));
  return {ReadText<float>(text.substr(0, dots)), ReadText<float>(text.substr(dots + 2))};
}

std::vector<Vector2> ReadOutline(TextLine& line) {
  std::vector<Vector2> outline;
  while (line.Peek().find(',') != std::string_view::npos) {
    const auto numbers = Split(line.Word("a point"), ',');
    outline.push_back({ReadText<float>(numbers[0]), ReadText<float>(numbers[1])});
  }
  if (outline.size() < 3) throw std::invalid_argument("expected an outline of at least three points like 0,1");
  return outline;
}

}  // namespace

int ReadCopies(TextLine& line) {
  const std::string_view word = line.Peek();
  if (word.size() < 2 || !word.ends_with('x') || word.find_first_not_of("0123456789") != word.size() - 1) return 1;
  line.Word("a count");
  return CheckRange(1, 100, "copies", ReadText<int>(word.substr(0, word.size() - 1)));
}

ShapeOptions ReadShapeOptions(TextLine& line) {
  ShapeOptions options;
  while (!line.AtEnd()) {
    const std::string_view word = line.Peek();
    const auto takePrefix = [&](std::string_view prefix) {
      if (!word.starts_with(prefix)) return false;
      line.Skip(prefix.size());
      return true;
    };
    if (word.starts_with('#')) {
      options.colour = Colour::FromHex(line.Word("a colour"));
    } else if (line.Take("m")) {
      options.isMirrored = true;
    } else if (takePrefix("@")) {
      options.position = line.Vector();
    } else if (takePrefix("arc")) {
      options.arc = ReadArc(line.Word("an arc"));
    } else if (takePrefix("ph")) {
      options.phase = line.Number();
    } else if (takePrefix("p")) {
      options.outline = ReadOutline(line);
    } else if (takePrefix("r")) {
      options.angles = line.Vector();
    } else if (takePrefix("s")) {
      options.spread = line.Vector();
    } else if (takePrefix("x")) {
      options.scale = line.Number();
    } else if (takePrefix("e")) {
      options.glow = line.Number();
    } else if (takePrefix("n")) {
      options.sides = ReadText<int>(line.Word("a number of sides"));
    } else if (takePrefix("q")) {
      options.tubeSides = ReadText<int>(line.Word("a number of sides"));
    } else if (takePrefix("t")) {
      options.top = ReadTop(line.Word("the size of the top"));
    } else if (takePrefix("b")) {
      options.bevel = line.Number();
    } else if (takePrefix("k")) {
      options.waist = line.Number();
    } else {
      throw std::invalid_argument(fmt::format("expected an option like @x y z, n6 or #RRGGBB, found \"{}\"", word));
    }
  }
  return options;
}

std::optional<Solid> ReadShape(std::string_view kind, TextLine& line, ShapeOptions& options) {
  if (kind == "box") {
    const Vector3 size = line.Vector();
    options = ReadShapeOptions(line);
    const float bevel = options.bevel.value_or(0.14f * std::min({size.x, size.y, size.z}));
    return Solid::Box(size, bevel, options.top);
  }
  if (kind == "cyl") {
    const Vector3 size = line.Vector();
    options = ReadShapeOptions(line);
    return Solid::Cylinder(size.x, size.y, size.z, Sides(options.sides, 8), options.phase.value_or(0.5f));
  }
  if (kind == "ball") {
    const Vector3 radii = line.Vector();
    options = ReadShapeOptions(line);
    const bool isFine = options.sides != 0;  // "n0" makes it coarser
    return Solid::Ball(radii, isFine);
  }
  if (kind == "gem") {
    const Vector3 radii = line.Vector();
    options = ReadShapeOptions(line);
    return Solid::Gem(radii, Sides(options.sides, 6), options.waist.value_or(0.15f), options.phase.value_or(0));
  }
  if (kind == "ring") {
    const float radius = line.Number(), tubeRadius = line.Number();
    options = ReadShapeOptions(line);
    return Solid::Ring(radius, tubeRadius, Sides(options.sides, 12), Sides(options.tubeSides, 6), options.arc.x,
                       options.arc.y);
  }
  if (kind == "plate") {
    const float thickness = line.Number();
    options = ReadShapeOptions(line);
    if (options.outline.empty()) throw std::invalid_argument("expected the outline of the plate: p0,0 1,0 ...");
    return Solid::Plate(thickness, options.outline);
  }
  return {};
}

}  // namespace engine
