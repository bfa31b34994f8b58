#include "engine/assets/ModelReader.h"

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
struct TextModel {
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

class Reader {
 public:
  explicit Reader(fs::path folder) : folder(std::move(folder)) {}

  TextModel Read(std::string_view path) {
    const fs::path file = ContentFile(folder / (std::string(path) + ".txt"));
    if (!fs::exists(file)) throw std::invalid_argument(fmt::format("there is no model \"{}\"", path));
    if (!beingRead.insert(std::string(path)).second) {
      throw std::invalid_argument(fmt::format("the model \"{}\" contains itself", path));
    }

    TextModel model;
    std::string currentPart = "root";
    ReadLines(file, [&](TextLine& line, int lineNumber) { ReadLine(line, model, currentPart, lineNumber); });
    beingRead.erase(std::string(path));
    return model;
  }

 private:
  void ReadLine(TextLine& line, TextModel& model, std::string& currentPart, int lineNumber) {
    if (line.TakeColon()) {
      currentPart = ReadPart(line, model);
      return;
    }
    if (ReadSetting(line, model)) return;

    std::vector<Solid>& solids = model.Need(currentPart).solids;
    const int count = ReadCopies(line);
    const std::string_view kind = line.Word("a shape");
    ShapeOptions options;
    if (kind.find('/') != kind.npos) {
      if (count > 1) throw std::invalid_argument("only shapes can have several copies, not models");
      options = ReadShapeOptions(line);
      AddModel(Read(kind), options, solids);
    } else if (const std::optional<Solid> solid = ReadShape(kind, line, options)) {
      Random scatter(lineNumber);  // always scatters the copies in the same way
      for (int i = 0; i < count; ++i) AddShape(*solid, options, scatter, solids);
    } else {
      throw std::invalid_argument(
          fmt::format("expected box, cyl, ball, gem, ring, plate, a part that ends in \":\" or the path of a model, "
                      "found \"{}\"",
                      kind));
    }
  }

  bool ReadSetting(TextLine& line, TextModel& model) {
    if (line.Take("height")) {
      model.shading.height = line.Number();
    } else if (line.Take("scale")) {
      model.scale = line.Number();
    } else if (line.Take("like")) {
      model = Read(line.Word("the path of a model"));
    } else if (line.Take("without")) {
      while (!line.AtEnd()) RemovePart(model, line.Word("a part"));
    } else if (line.Take("repaint")) {
      const std::string_view from = line.Word("a colour");
      if (!Repaint(model, Colour::FromHex(from), ReadShapeOptions(line)))
        throw std::invalid_argument(fmt::format("nothing has the colour {}", from));
    } else {
      return false;
    }
    return true;
  }

  static std::string ReadPart(TextLine& line, TextModel& model) {
    TextPart part;
    part.name = line.Word("the name of a part");
    if (line.Take("in")) {
      part.parent = line.Word("the name of the parent part");
    } else {
      part.parent = part.name == "body" || part.name.starts_with("leg") || !model.Find("body") ? "root" : "body";
    }
    const ShapeOptions options = ReadShapeOptions(line);
    part.joint = options.position;
    part.rotation = Rotation::Euler(options.angles);
    part.scale = options.scale;

    const std::string name = part.name;
    if (TextPart* existing = model.Find(name)) {
      *existing = std::move(part);
    } else {
      model.parts.push_back(std::move(part));
    }
    return name;
  }

  static void RemovePart(TextModel& model, std::string_view name) {
    if (&model.Need(name) == &model.parts.front()) throw std::invalid_argument("the root of a model can't be removed");
    std::set<std::string, std::less<>> removed{std::string(name)};
    // Repeat until no more attached parts are found, whatever their order.
    for (size_t before = 0; before != removed.size();) {
      before = removed.size();
      for (const TextPart& part : model.parts) {
        if (removed.contains(part.parent)) removed.insert(part.name);
      }
    }
    std::erase_if(model.parts, [&](const TextPart& part) { return removed.contains(part.name); });
  }

  static bool Repaint(TextModel& model, Colour from, const ShapeOptions& to) {
    bool isFound = false;
    for (TextPart& part : model.parts) {
      for (Solid& solid : part.solids) {
        if (solid.colour != from) continue;
        isFound = true;
        solid.colour = to.colour;
        solid.glow = std::max(solid.glow, to.glow);
      }
    }
    return isFound;
  }

  static void AddShape(const Solid& shape, const ShapeOptions& options, Random& scatter, std::vector<Solid>& solids) {
    const auto offset = [&](float spread) { return spread == 0 ? 0 : scatter.Range(-spread, spread); };
    const Vector3& spread = options.spread;
    const Vector3 shift{offset(spread.x), offset(spread.y), offset(spread.z)};
    Add(shape.Transformed(options.Transform(shift)).Painted(options.colour, options.glow), options.isMirrored, solids);
  }

  static void Add(Solid solid, bool isMirrored, std::vector<Solid>& solids) {
    if (isMirrored) solids.push_back(solid.Mirrored());
    solids.push_back(std::move(solid));
  }

  static void AddModel(TextModel model, const ShapeOptions& options, std::vector<Solid>& solids);

  fs::path folder;
  std::set<std::string, std::less<>> beingRead;  // paths, to detect models that contain themselves
};

// Building the model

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

ModelSource BuildModel(TextModel model) {
  for (size_t i = 0; i < model.parts.size(); ++i) {
    const TextPart& part = model.parts[i];
    if (part.name.ends_with('R') && !model.Find(Mirrored(part.name))) model.parts.push_back(Mirrored(part));
  }
  model.parts.front().scale = model.scale;

  ModelSource source;
  source.shading = model.shading;
  const auto indexOf = [&](std::string_view name) {
    const auto found = std::ranges::find(source.parts, name, &ModelSource::Part::name);
    return found == source.parts.end() ? -1 : static_cast<int>(found - source.parts.begin());
  };
  // Add parents before their children, whatever their order in the file.
  for (std::vector<TextPart> waiting = std::move(model.parts); !waiting.empty();) {
    const size_t before = waiting.size();
    std::erase_if(waiting, [&](TextPart& part) {
      const int parent = indexOf(part.parent);
      if (parent < 0 && part.name != "root") return false;
      source.parts.push_back({{part.name, parent, part.joint, part.rotation, part.scale}, std::move(part.solids)});
      return true;
    });
    if (waiting.size() == before) {
      const TextPart& orphan = waiting.front();
      throw std::runtime_error(
          fmt::format("the part \"{}\" is attached to \"{}\", which doesn't exist", orphan.name, orphan.parent));
    }
  }
  return source;
}

void Reader::AddModel(TextModel model, const ShapeOptions& options, std::vector<Solid>& solids) {
  const ModelSource source = BuildModel(std::move(model));
  std::vector<Matrix> transforms;
  PlaceParts(source.Skeleton(), {}, options.Transform(), transforms);
  for (size_t i = 0; i < source.parts.size(); ++i) {
    for (const Solid& solid : source.parts[i].solids) {
      Solid placed = solid.Transformed(transforms[i]);
      if (placed.colour == ShapeOptions::noColour) placed.colour = options.colour;
      Add(std::move(placed), options.isMirrored, solids);
    }
  }
}

}  // namespace

ModelSource ReadModel(const fs::path& folder, std::string_view path) {
  try {
    return BuildModel(Reader(folder).Read(path));
  } catch (const std::exception& error) {
    throw std::runtime_error(fmt::format("model \"{}\": {}", path, error.what()));
  }
}

}  // namespace engine
