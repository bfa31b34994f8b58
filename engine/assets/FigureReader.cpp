#include "engine/assets/FigureReader.h"

#include <set>

#include "engine/core/Random.h"
#include "engine/core/Text.h"
#include "engine/core/TextLine.h"

namespace engine {

namespace fs = std::filesystem;

namespace {

constexpr Colour noColour{1, 1, 1, 0};  // of shapes that take the one of whoever includes them

struct TextPart {
  std::string name, parent;
  Vector3 joint;
  Rotation rotation;
  float scale = 1;
  std::vector<Solid> solids;
};

// A model as it is written: sides that mirror others are not there yet.
struct Sheet {
  float scale = 1;
  Shading shading;
  std::vector<TextPart> parts{{"root"}};

  TextPart* Find(std::string_view name) {
    auto found = std::ranges::find(parts, name, &TextPart::name);
    return found == parts.end() ? nullptr : &*found;
  }
  TextPart& Need(std::string_view name) {
    if (TextPart* part = Find(name)) return *part;
    throw std::invalid_argument(fmt::format("there is no part \"{}\"", name));
  }
};

struct Options {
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

int Within(int lowest, int highest, const char* what, int number) {
  if (number < lowest || number > highest)
    throw std::invalid_argument(fmt::format("expected {} to {} {}, found {}", lowest, highest, what, number));
  return number;
}

int Sides(std::optional<int> given, int usual) {
  return Within(3, 64, "sides", given.value_or(usual));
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

Options ReadOptions(TextLine& line) {
  Options options;
  while (!line.AtEnd()) {
    const std::string_view word = line.Peek();
    const auto is = [&](std::string_view sign) {
      if (!word.starts_with(sign)) return false;
      line.Skip(sign.size());
      return true;
    };
    if (word.starts_with('#')) {
      options.colour = Colour::FromHex(line.Word("a colour"));
    } else if (line.Take("m")) {
      options.isMirrored = true;
    } else if (is("@")) {
      options.place = line.Vector();
    } else if (is("arc")) {
      options.arc = ReadArc(line.Word("an arc"));
    } else if (is("ph")) {
      options.phase = line.Number();
    } else if (is("p")) {
      options.outline = ReadOutline(line);
    } else if (is("r")) {
      options.angles = line.Vector();
    } else if (is("s")) {
      options.spread = line.Vector();
    } else if (is("x")) {
      options.scale = line.Number();
    } else if (is("e")) {
      options.glow = line.Number();
    } else if (is("n")) {
      options.sides = ReadText<int>(line.Word("a number of sides"));
    } else if (is("q")) {
      options.tubeSides = ReadText<int>(line.Word("a number of sides"));
    } else if (is("t")) {
      options.top = ReadTop(line.Word("the size of the top"));
    } else if (is("b")) {
      options.bevel = line.Number();
    } else if (is("k")) {
      options.waist = line.Number();
    } else {
      throw std::invalid_argument(fmt::format("expected an option like @x y z, n6 or #RRGGBB, found \"{}\"", word));
    }
  }
  return options;
}

// The shape's sizes come first, then its options.
std::optional<Solid> ReadShape(std::string_view kind, TextLine& line, Options& options) {
  if (kind == "box") {
    const Vector3 size = line.Vector();
    options = ReadOptions(line);
    const float bevel = options.bevel.value_or(0.14f * std::min({size.x, size.y, size.z}));
    return Solid::Box(size, bevel, options.top);
  }
  if (kind == "cyl") {
    const Vector3 size = line.Vector();
    options = ReadOptions(line);
    return Solid::Cylinder(size.x, size.y, size.z, Sides(options.sides, 8), options.phase.value_or(0.5f));
  }
  if (kind == "ball") {
    const Vector3 radii = line.Vector();
    options = ReadOptions(line);
    return Solid::Ball(radii, options.sides != 0);
  }
  if (kind == "gem") {
    const Vector3 radii = line.Vector();
    options = ReadOptions(line);
    return Solid::Gem(radii, Sides(options.sides, 6), options.waist.value_or(0.15f), options.phase.value_or(0));
  }
  if (kind == "ring") {
    const float radius = line.Number(), tube = line.Number();
    options = ReadOptions(line);
    return Solid::Ring(radius, tube, Sides(options.sides, 12), Sides(options.tubeSides, 6), options.arc.x,
                       options.arc.y);
  }
  if (kind == "plate") {
    const float thickness = line.Number();
    options = ReadOptions(line);
    if (options.outline.empty()) throw std::invalid_argument("expected the outline of the plate: p0,0 1,0 ...");
    return Solid::Plate(thickness, options.outline);
  }
  return {};
}

// "9x" before a shape.
int ReadCount(TextLine& line) {
  const std::string_view word = line.Peek();
  if (word.size() < 2 || !word.ends_with('x') || word.find_first_not_of("0123456789") != word.size() - 1) return 1;
  line.Word("a count");
  return Within(1, 100, "copies", ReadText<int>(word.substr(0, word.size() - 1)));
}

class Reader {
 public:
  explicit Reader(fs::path folder) : folder(std::move(folder)) {}

  Sheet Read(std::string_view path) {
    const fs::path file = folder / (std::string(path) + ".txt");
    if (!fs::exists(file)) throw std::invalid_argument(fmt::format("there is no model \"{}\"", path));
    if (!open.insert(std::string(path)).second) {
      throw std::invalid_argument(fmt::format("the model \"{}\" holds itself", path));
    }

    Sheet sheet;
    std::string current = "root";
    ReadLines(file, [&](TextLine& line, int number) { ReadLine(line, sheet, current, number); });
    open.erase(std::string(path));
    return sheet;
  }

 private:
  void ReadLine(TextLine& line, Sheet& sheet, std::string& current, int number) {
    if (line.EndsWithColon()) {
      current = ReadPart(line, sheet);
      return;
    }
    if (ReadSetting(line, sheet)) return;

    std::vector<Solid>& solids = sheet.Need(current).solids;
    const int count = ReadCount(line);
    const std::string_view kind = line.Word("a shape");
    Options options;
    if (kind.find('/') != kind.npos) {
      options = ReadOptions(line);
      AddModel(Read(kind), options, solids);
    } else if (const std::optional<Solid> solid = ReadShape(kind, line, options)) {
      Random scatter(number);
      for (int i = 0; i < count; ++i) AddShape(*solid, options, scatter, solids);
    } else {
      throw std::invalid_argument(
          fmt::format("expected box, cyl, ball, gem, ring, plate, a part that ends in \":\" or the path of a model, "
                      "found \"{}\"",
                      kind));
    }
  }

  bool ReadSetting(TextLine& line, Sheet& sheet) {
    if (line.Take("height")) {
      sheet.shading.height = line.Number();
    } else if (line.Take("scale")) {
      sheet.scale = line.Number();
    } else if (line.Take("like")) {
      sheet = Read(line.Word("the path of a model"));
    } else if (line.Take("without")) {
      while (!line.AtEnd()) Drop(sheet, line.Word("a part"));
    } else if (line.Take("repaint")) {
      const Colour from = Colour::FromHex(line.Word("a colour"));
      const Options to = ReadOptions(line);
      for (TextPart& part : sheet.parts) Repaint(part.solids, from, to);
    } else {
      return false;
    }
    return true;
  }

  static std::string ReadPart(TextLine& line, Sheet& sheet) {
    TextPart part;
    part.name = line.Word("the name of a part");
    if (line.Take("in")) {
      part.parent = line.Word("the part that carries it");
    } else {
      part.parent = part.name == "body" || part.name.starts_with("leg") || !sheet.Find("body") ? "root" : "body";
    }
    const Options options = ReadOptions(line);
    part.joint = options.place;
    part.rotation = Rotation::Euler(options.angles);
    part.scale = options.scale;

    const std::string name = part.name;
    if (TextPart* known = sheet.Find(name)) {
      *known = std::move(part);
    } else {
      sheet.parts.push_back(std::move(part));
    }
    return name;
  }

  static void Drop(Sheet& sheet, std::string_view name) {
    if (&sheet.Need(name) == &sheet.parts.front()) throw std::invalid_argument("a model cannot do without its root");
    std::set<std::string, std::less<>> gone{std::string(name)};
    for (size_t before = 0; before != gone.size();) {
      before = gone.size();
      for (const TextPart& part : sheet.parts) {
        if (gone.contains(part.parent)) gone.insert(part.name);
      }
    }
    std::erase_if(sheet.parts, [&](const TextPart& part) { return gone.contains(part.name); });
  }

  static void Repaint(std::vector<Solid>& solids, Colour from, const Options& to) {
    for (Solid& solid : solids) {
      if (solid.colour != from) continue;
      solid.colour = to.colour;
      solid.glow = std::max(solid.glow, to.glow);
    }
  }

  static void AddShape(const Solid& shape, const Options& options, Random& scatter, std::vector<Solid>& solids) {
    const auto within = [&](float reach) { return reach == 0 ? 0 : scatter.Range(-reach, reach); };
    const Vector3& reach = options.spread;
    const Vector3 shift{within(reach.x), within(reach.y), within(reach.z)};
    Add(shape.Placed(options.Place(shift)).Painted(options.colour, options.glow), options.isMirrored, solids);
  }

  static void Add(Solid solid, bool isMirrored, std::vector<Solid>& solids) {
    if (isMirrored) solids.push_back(solid.Mirrored());
    solids.push_back(std::move(solid));
  }

  static void AddModel(Sheet model, const Options& options, std::vector<Solid>& solids);

  fs::path folder;
  std::set<std::string, std::less<>> open;
};

// ---- from what is written to what stands

std::string Mirrored(std::string name) {
  if (name.ends_with('R')) name.back() = 'L';
  return name;
}

TextPart Mirrored(const TextPart& part) {
  const Rotation r = part.rotation;
  TextPart mirrored{Mirrored(part.name),
                    Mirrored(part.parent),
                    {-part.joint.x, part.joint.y, part.joint.z},
                    {r.x, -r.y, -r.z, r.w},
                    part.scale};
  for (const Solid& solid : part.solids) mirrored.solids.push_back(solid.Mirrored());
  return mirrored;
}

Figure Stand(Sheet sheet) {
  for (size_t i = 0; i < sheet.parts.size(); ++i) {
    const TextPart& part = sheet.parts[i];
    if (part.name.ends_with('R') && !sheet.Find(Mirrored(part.name))) sheet.parts.push_back(Mirrored(part));
  }
  sheet.parts.front().scale = sheet.scale;

  Figure figure;
  figure.shading = sheet.shading;
  const auto indexOf = [&](std::string_view name) {
    const auto found = std::ranges::find(figure.parts, name, &Figure::Part::name);
    return found == figure.parts.end() ? -1 : static_cast<int>(found - figure.parts.begin());
  };
  // Parents first, whatever the order in which they are written.
  for (std::vector<TextPart> waiting = std::move(sheet.parts); !waiting.empty();) {
    const size_t before = waiting.size();
    std::erase_if(waiting, [&](TextPart& part) {
      const int parent = indexOf(part.parent);
      if (parent < 0 && part.name != "root") return false;
      figure.parts.push_back({{part.name, parent, part.joint, part.rotation, part.scale}, std::move(part.solids)});
      return true;
    });
    if (waiting.size() == before) {
      const TextPart& lost = waiting.front();
      throw std::runtime_error(
          fmt::format("the part \"{}\" stands on \"{}\", which there isn't", lost.name, lost.parent));
    }
  }
  return figure;
}

void Reader::AddModel(Sheet model, const Options& options, std::vector<Solid>& solids) {
  const Figure figure = Stand(std::move(model));
  std::vector<Matrix> places;
  PlaceParts(figure.Skeleton(), {}, options.Place(), places);
  for (size_t i = 0; i < figure.parts.size(); ++i) {
    for (const Solid& solid : figure.parts[i].solids) {
      Solid placed = solid.Placed(places[i]);
      if (placed.colour == noColour) placed.colour = options.colour;
      Add(std::move(placed), options.isMirrored, solids);
    }
  }
}

}  // namespace

Figure ReadFigure(const fs::path& folder, std::string_view path) {
  try {
    return Stand(Reader(folder).Read(path));
  } catch (const std::exception& error) {
    throw std::runtime_error(fmt::format("model \"{}\": {}", path, error.what()));
  }
}

}  // namespace engine
