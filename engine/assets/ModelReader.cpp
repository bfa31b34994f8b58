/*
 * Reads the text of a model into a ModelDraft, one line at a time, and has the draft finished into
 * a ModelSource. ReadLine decides whether a line begins a part, changes a setting, adds shapes or
 * inserts a model; shapes go to the part that was begun last. Another model is read by a Reader of
 * its own, which points back to its user, so the chain of pointers shows which models are still
 * being read.
 */
#include "engine/assets/ModelReader.h"

#include <fmt/format.h>

#include <algorithm>

#include "engine/assets/ModelDraft.h"
#include "engine/assets/ShapeReader.h"
#include "engine/core/Random.h"
#include "engine/core/TextLine.h"
#include "engine/data/Content.h"

namespace engine {

namespace fs = std::filesystem;

namespace {

// Reads a single file. If it mentions another model, that is read by another reader.
class Reader {
 public:
  // `user` reads the model that mentions this one. It is null for the first model.
  Reader(const fs::path& folder, std::string_view path, const Reader* user) : folder(folder), path(path), user(user) {}
  ModelDraft Read();

 private:
  void ReadLine(TextLine& line, int lineNumber);
  void ReadPart(TextLine& line);
  bool ReadSetting(TextLine& line);
  void ReadShapes(std::string_view kind, int count, TextLine& line, int lineNumber);
  void InsertModel(std::string_view otherPath, const ShapeOptions& options);

  void Add(Solid solid, const ShapeOptions& options);
  // Returns the draft before Finish. InsertModel finishes it at once, but "like" needs it
  // unfinished: left parts are then mirrored from the right ones that this file has replaced.
  ModelDraft ReadOther(std::string_view otherPath) const { return Reader(folder, otherPath, this).Read(); }

  // Refers to the argument of ReadModel, which outlives all readers, as they exist only during
  // that call.
  const fs::path& folder;
  const std::string path;
  const Reader* user;
  ModelDraft model;
  // A name and not a pointer, because the parts move in memory when the list grows or "like"
  // replaces the model.
  std::string currentPart = "root";
};

ModelDraft Reader::Read() {
  const fs::path file = ContentFile(folder / (path + ".txt"));
  if (!fs::exists(file)) throw std::invalid_argument(fmt::format("there is no model \"{}\"", path));
  // Follows the users up to the first model. If a mentions b and b mentions a, the second reader
  // of a finds the first one here. Using a model twice side by side is fine, since its first
  // reader is gone by then.
  for (const Reader* other = user; other; other = other->user) {
    if (other->path == path) throw std::invalid_argument(fmt::format("the model \"{}\" contains itself", path));
  }
  ReadLines(file, [this](TextLine& line, int lineNumber) { ReadLine(line, lineNumber); });
  // Moves the model out, so Read can be called only once per reader.
  return std::move(model);
}

void Reader::ReadLine(TextLine& line, int lineNumber) {
  const bool beginsPart = line.TakeColon();
  if (beginsPart) return ReadPart(line);
  if (ReadSetting(line)) return;

  const int count = ReadCopies(line);
  const std::string_view shapeOrPath = line.Word("a shape");
  // The slash alone tells a path from a shape, so a model directly in the folder can be named by
  // "like" but not inserted.
  const bool isPath = shapeOrPath.find('/') != shapeOrPath.npos;
  if (!isPath) return ReadShapes(shapeOrPath, count, line, lineNumber);
  if (count > 1) throw std::invalid_argument("only shapes can have several copies, not models");
  InsertModel(shapeOrPath, ReadShapeOptions(line));
}

void Reader::ReadPart(TextLine& line) {
  ModelDraft::Part part;
  part.name = line.Word("the name of a part");
  if (line.Take("in"))
    part.parent = line.Word("the name of the parent part");
  else if (part.name == "body" || part.name.starts_with("leg"))
    part.parent = "root";
  else
    part.parent = model.Find("body") ? "body" : "root";

  const ShapeOptions options = ReadShapeOptions(line);
  part.joint = options.position;
  part.rotation = Rotation::Euler(options.angles);
  part.scale = options.scale;

  // Must come before the move, which takes the name away.
  currentPart = part.name;
  model.AddOrReplace(std::move(part));
}

// Returns false if the line is something else.
bool Reader::ReadSetting(TextLine& line) {
  if (line.Take("height")) {
    model.shading.height = line.Number();
  } else if (line.Take("scale")) {
    model.scale = line.Number();
  } else if (line.Take("like")) {
    model = ReadOther(line.Word("the path of a model"));  // replaces everything above this line
  } else if (line.Take("without")) {
    while (!line.AtEnd()) model.Remove(line.Word("a part"));
  } else if (line.Take("repaint")) {
    const std::string_view oldColour = line.Word("a colour");
    const ShapeOptions look = ReadShapeOptions(line);
    // Affects what has been read so far; shapes below this line may use the old colour again.
    if (!model.Repaint(Colour::FromHex(oldColour), look.colour, look.glow)) {
      throw std::invalid_argument(fmt::format("nothing has the colour {}", oldColour));
    }
  } else {
    return false;
  }
  return true;
}

void Reader::ReadShapes(std::string_view kind, int count, TextLine& line, int lineNumber) {
  ShapeOptions options;
  // Also fills in the options from the rest of the line. Without a result, the word is no known
  // shape.
  const std::optional<Solid> shape = ReadShape(kind, line, options);
  if (!shape) {
    throw std::invalid_argument(
        fmt::format("expected box, cyl, ball, gem, ring, plate, a part that ends in \":\" or the path of a model, "
                    "found \"{}\"",
                    kind));
  }

  Random random(lineNumber);  // scatters the copies in the same way whenever the file is read
  const auto randomOffset = [&](float spread) { return spread == 0 ? 0 : random.Range(-spread, spread); };
  for (int i = 0; i < count; ++i) {
    Vector3 offset;
    // Separate statements fix the order of the draws. As function arguments, they could be
    // evaluated in any order and scatter the copies differently.
    offset.x = randomOffset(options.spread.x);
    offset.y = randomOffset(options.spread.y);
    offset.z = randomOffset(options.spread.z);
    Add(shape->Transformed(options.Transform(offset)).Painted(options.colour, options.glow), options);
  }
}

void Reader::InsertModel(std::string_view otherPath, const ShapeOptions& options) {
  // Finished first, so that the left parts are inserted too. Only solids are taken over, not the
  // shading, and they all join the current part.
  const ModelSource inserted = ReadOther(otherPath).Finish();
  std::vector<Matrix> transforms;  // of its parts
  PlaceParts(inserted.Skeleton(), {}, options.Transform(), transforms);
  for (size_t part = 0; part < inserted.parts.size(); ++part) {
    for (const Solid& solid : inserted.parts[part].solids) {
      Solid placed = solid.Transformed(transforms[part]);
      // Shapes keep the marker noColour until a model is inserted with a colour; those with their
      // own colour ignore it.
      if (placed.colour == ShapeOptions::noColour) placed.colour = options.colour;
      Add(std::move(placed), options);
    }
  }
}

void Reader::Add(Solid solid, const ShapeOptions& options) {
  // Throws if "without" or "like" has removed the current part and no new one was begun.
  std::vector<Solid>& solids = model.Need(currentPart).solids;
  if (options.isMirrored) solids.push_back(solid.Mirrored());
  solids.push_back(std::move(solid));
}

}  // namespace

// Errors from models inside this one also pass through here, so the message begins with the path
// that was requested.
ModelSource ReadModel(const fs::path& folder, std::string_view path) {
  try {
    return Reader(folder, path, nullptr).Read().Finish();
  } catch (const std::exception& error) {
    throw std::runtime_error(fmt::format("model \"{}\": {}", path, error.what()));
  }
}

}  // namespace engine
