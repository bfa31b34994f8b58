/*
 * Turns the text of a model into a Figure in two stages. Reader collects the lines in a Sheet,
 * whose parts name their parents and may come in any order. Stand then adds the missing left parts
 * and replaces the parents' names by indices. A line with a path runs both stages for another
 * model and puts the resulting solids into the current part, while "like" runs only the first
 * stage and continues from that Sheet. Nested reads share one Reader, whose set of open paths
 * stops a model from containing itself.
 */
#include "engine/assets/FigureReader.h"

#include <set>

#include "engine/assets/ShapeReader.h"
#include "engine/core/Random.h"
#include "engine/core/Text.h"
#include "engine/core/TextLine.h"
#include "engine/data/Content.h"

namespace engine {

namespace fs = std::filesystem;

namespace {

struct TextPart {
  std::string name, parent;
  Vector3 joint;
  Rotation rotation;
  float scale = 1;
  std::vector<Solid> solids;
};

// A model as written in its file, before any parts are mirrored.
struct Sheet {
  float scale = 1;
  Shading shading;
  // The root must stay in front: Drop recognises it by this place, and Stand gives the scale of
  // the whole model to the first part.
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

class Reader {
 public:
  explicit Reader(fs::path folder) : folder(std::move(folder)) {}

  Sheet Read(std::string_view path) {
    const fs::path file = ContentFile(folder / (std::string(path) + ".txt"));
    if (!fs::exists(file)) throw std::invalid_argument(fmt::format("there is no model \"{}\"", path));
    // If a contains b and b contains a, the second insertion of a fails, which ends the recursion.
    if (!open.insert(std::string(path)).second) {
      throw std::invalid_argument(fmt::format("the model \"{}\" contains itself", path));
    }

    Sheet sheet;
    std::string current = "root";
    ReadLines(file, [&](TextLine& line, int number) { ReadLine(line, sheet, current, number); });
    // Closed again, so that a model may be used several times side by side.
    open.erase(std::string(path));
    return sheet;
  }

 private:
  void ReadLine(TextLine& line, Sheet& sheet, std::string& current, int number) {
    // Checked before the settings, so a line with a colon at its end begins a part even if its
    // first word is "scale".
    if (line.EndsWithColon()) {
      current = ReadPart(line, sheet);
      return;
    }
    if (ReadSetting(line, sheet)) return;

    // Looked up by name for each line, as the list of parts may have grown or been replaced since
    // the last one. This throws if "without" or "like" has removed the current part.
    std::vector<Solid>& solids = sheet.Need(current).solids;
    const int count = ReadCopies(line);
    const std::string_view kind = line.Word("a shape");
    ShapeOptions options;
    if (kind.find('/') != kind.npos) {
      options = ReadShapeOptions(line);
      AddModel(Read(kind), options, solids);
    } else if (const std::optional<Solid> solid = ReadShape(kind, line, options)) {
      // With the line number as the seed, scattered copies land in the same places whenever the
      // file is read, but not if lines are inserted above.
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
      // Discards all that was read so far, including height and scale. The copy has not been
      // through Stand, so if it has a legR but no legL, a legR defined below determines both legs.
      sheet = Read(line.Word("the path of a model"));
    } else if (line.Take("without")) {
      while (!line.AtEnd()) Drop(sheet, line.Word("a part"));
    } else if (line.Take("repaint")) {
      const Colour from = Colour::FromHex(line.Word("a colour"));
      const ShapeOptions to = ReadShapeOptions(line);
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
      part.parent = line.Word("the name of the parent part");
    } else {
      // Depends on the order of the lines: an armR above the line of the body is attached to the
      // root, one below it to the body.
      part.parent = part.name == "body" || part.name.starts_with("leg") || !sheet.Find("body") ? "root" : "body";
    }
    const ShapeOptions options = ReadShapeOptions(line);
    part.joint = options.place;
    part.rotation = Rotation::Euler(options.angles);
    part.scale = options.scale;

    const std::string name = part.name;
    // A known part loses its old shapes but keeps its place in the list, so even a line for "root"
    // leaves the root in front.
    if (TextPart* known = sheet.Find(name)) {
      *known = std::move(part);
    } else {
      sheet.parts.push_back(std::move(part));
    }
    return name;
  }

  static void Drop(Sheet& sheet, std::string_view name) {
    if (&sheet.Need(name) == &sheet.parts.front()) throw std::invalid_argument("the root of a model can't be removed");
    std::set<std::string, std::less<>> gone{std::string(name)};
    // Repeats until a pass finds nothing new, as children may stand before their parents. With
    // shield in axe, axe in armR, and armR dropped, the first pass finds axe and the second the
    // shield listed above it.
    for (size_t before = 0; before != gone.size();) {
      before = gone.size();
      for (const TextPart& part : sheet.parts) {
        if (gone.contains(part.parent)) gone.insert(part.name);
      }
    }
    std::erase_if(sheet.parts, [&](const TextPart& part) { return gone.contains(part.name); });
  }

  static void Repaint(std::vector<Solid>& solids, Colour from, const ShapeOptions& to) {
    for (Solid& solid : solids) {
      if (solid.colour != from) continue;
      solid.colour = to.colour;
      // Keeps the stronger glow: with e.8, a glow of .5 becomes .8, while 1.2 stays.
      solid.glow = std::max(solid.glow, to.glow);
    }
  }

  static void AddShape(const Solid& shape, const ShapeOptions& options, Random& scatter, std::vector<Solid>& solids) {
    const auto within = [&](float reach) { return reach == 0 ? 0 : scatter.Range(-reach, reach); };
    const Vector3& reach = options.spread;
    // Braces guarantee that x is drawn before y and z. An axis without spread draws no number.
    const Vector3 shift{within(reach.x), within(reach.y), within(reach.z)};
    Add(shape.Placed(options.Place(shift)).Painted(options.colour, options.glow), options.isMirrored, solids);
  }

  static void Add(Solid solid, bool isMirrored, std::vector<Solid>& solids) {
    // The shape has already been placed, so it is mirrored within its part and not about its own
    // centre: one at x = .2 gets a twin at x = -.2.
    if (isMirrored) solids.push_back(solid.Mirrored());
    solids.push_back(std::move(solid));
  }

  static void AddModel(Sheet model, const ShapeOptions& options, std::vector<Solid>& solids);

  fs::path folder;
  std::set<std::string, std::less<>> open;
};

// Building the figure

std::string Mirrored(std::string name) {
  if (name.ends_with('R')) name.back() = 'L';
  return name;
}

// A reflection in x keeps turns about the x axis and reverses those about y and z, hence the signs
// in the quaternion. A joint at .2 .44 0 moves to -.2 .44 0, and a parent armR becomes armL, while
// "body" stays.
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
  // Waits until all lines are read, since a legL may follow its legR. The loop also visits the
  // parts that it adds, but their names end in L, so they add no more.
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
  // Add parents before their children, whatever their order in the file.
  for (std::vector<TextPart> waiting = std::move(sheet.parts); !waiting.empty();) {
    const size_t before = waiting.size();
    // Parts added earlier in the same pass already count as parents. Each pass must place at least
    // one part; otherwise a parent is missing or parts are attached in a circle.
    std::erase_if(waiting, [&](TextPart& part) {
      const int parent = indexOf(part.parent);
      if (parent < 0 && part.name != "root") return false;
      figure.parts.push_back({{part.name, parent, part.joint, part.rotation, part.scale}, std::move(part.solids)});
      return true;
    });
    if (waiting.size() == before) {
      const TextPart& lost = waiting.front();
      throw std::runtime_error(
          fmt::format("the part \"{}\" is attached to \"{}\", which doesn't exist", lost.name, lost.parent));
    }
  }
  return figure;
}

// Flattens the other model: its parts are placed by their joints and become plain solids of the
// current part. Its scale takes effect through the root, but its shading is not used.
void Reader::AddModel(Sheet model, const ShapeOptions& options, std::vector<Solid>& solids) {
  const Figure figure = Stand(std::move(model));
  std::vector<Matrix> places;
  PlaceParts(figure.Skeleton(), {}, options.Place(), places);
  for (size_t i = 0; i < figure.parts.size(); ++i) {
    for (const Solid& solid : figure.parts[i].solids) {
      Solid placed = solid.Placed(places[i]);
      if (placed.colour == ShapeOptions::noColour) placed.colour = options.colour;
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
