/*
 * Draws models side by side in one picture and prints the size and triangle count of each.
 * DrawModels expands folders into subjects, lays out a grid for their number, and sets up the
 * light and a camera that sees the whole grid. Show then poses each model, measures it and adds it
 * to the shared draw list, scaled to its cell. The camera has to be set up before that, since Show
 * turns the cells with its rotation. The list is drawn once, at the end.
 */
#include "engine/assets/Models.h"

#include <fmt/format.h>

#include "engine/animation/Clip.h"
#include "engine/core/Text.h"
#include "engine/data/Folders.h"
#include "tools/gallery/OffscreenRenderer.h"
#include "tools/gallery/Pictures.h"

namespace gallery {

using namespace engine;

namespace {

// Replaces a folder with all models in it. If there is a model of the same name, only a name that ends in "/" means the
// folder.
std::vector<Subject> ExpandFolders(const std::vector<Subject>& requested, const Models& models) {
  std::vector<Subject> subjects;
  for (const Subject& subject : requested) {
    const std::string folder = subject.name.ends_with('/') ? subject.name : subject.name + "/";
    const auto paths = models.Paths();
    const bool isModel = std::ranges::find(paths, subject.name) != paths.end();
    const size_t before = subjects.size();
    for (const std::string& path : paths)
      if (!isModel && path.starts_with(folder)) subjects.push_back({path, subject.options});
    // A name that added nothing stays as it is: a single model, or something that Models::Get will
    // have to deal with.
    if (subjects.size() == before) subjects.push_back(subject);
  }
  return subjects;
}

Vector3 ReadAngles(std::string_view text) {
  const auto parts = Split(text, ',');
  if (parts.size() != 3) throw std::invalid_argument(fmt::format("Expected three angles, not \"{}\"", text));
  return {ReadText<float>(parts[0]), ReadText<float>(parts[1]), ReadText<float>(parts[2])};
}

void ApplyClip(const Model& model, std::string_view text, std::vector<PartPose>& pose) {
  const size_t at = text.find('@');
  const float time = at == text.npos ? 0 : ReadText<float>(text.substr(at + 1));
  ReadClip(ContentFolder() / "animations" / fmt::format("{}.txt", text.substr(0, at)))
      .Pose(model.Skeleton(), time, pose);
}

std::vector<PartPose> PoseOf(const Model& model, const Subject& subject) {
  std::vector<PartPose> pose(model.Skeleton().size());
  // Clips are applied in a first pass, so that the turns set in the second replace those of the
  // clip, whatever the order of the options.
  for (const auto& [name, value] : subject.options)
    if (name == "clip") ApplyClip(model, value, pose);
  for (const auto& [name, value] : subject.options) {
    if (name == "clip") continue;
    const int part = FindPart(model.Skeleton(), name);
    if (part < 0) throw std::invalid_argument(fmt::format("{} has no part \"{}\"", subject.name, name));
    pose[static_cast<size_t>(part)].turn = Rotation::Euler(ReadAngles(value));
  }
  return pose;
}

// Bounds of the model in its pose.
Box BoundsOf(const Model& model, const std::vector<Matrix>& transforms) {
  Vector3 low{1e9f, 1e9f, 1e9f}, high = -low;
  for (int part = 0; part < model.PartCount(); ++part) {
    const Box& box = model.Bounds(part);
    for (int corner = 0; corner < 8; ++corner) {
      // Each bit of the corner picks a side on one axis: 5 is binary 101, so +x, -y, +z.
      const Vector3 side{corner & 1 ? 0.5f : -0.5f, corner & 2 ? 0.5f : -0.5f, corner & 4 ? 0.5f : -0.5f};
      const Vector3 point = transforms[static_cast<size_t>(part)].TransformPoint(
          box.centre + Vector3{box.size.x * side.x, box.size.y * side.y, box.size.z * side.z});
      low = {std::min(low.x, point.x), std::min(low.y, point.y), std::min(low.z, point.z)};
      high = {std::max(high.x, point.x), std::max(high.y, point.y), std::max(high.z, point.z)};
    }
  }
  return Box::Between(low, high);
}

// Each model fills a cell of 1 x 1, whatever its size.
struct Grid {
  Grid(int count, int requestedColumns) : columns(requestedColumns) {
    constexpr float shape = 1.6f;  // columns per row, to fill a wide picture
    // Ten models give sqrt(10 * 1.6) = 4 columns and, rounded up, (10 + 3) / 4 = 3 rows.
    if (columns == 0) columns = std::min(count, static_cast<int>(std::ceil(std::sqrt(count * shape))));
    rows = (count + columns - 1) / columns;
  }

  // The grid is centred on the origin, with the first cell at the top left: in 4 columns and 3
  // rows, cell 0 is at (-1.5, 1) and cell 9 at (-0.5, -1).
  Vector3 Cell(int i) const { return {i % columns - (columns - 1) * 0.5f, (rows - 1) * 0.5f - i / columns, 0}; }

  int columns, rows;
};

void SetUp(const RenderOptions& options, const Grid& grid, DrawList& list) {
  list.light.vignette = 0;
  list.light.fogStart = 1000, list.light.fogEnd = 2000;
  list.light.towardsSun = {-0.5f, 1, -0.55f};
  list.light.rimStrength = 0.6f;
  list.camera.rotation = Rotation::Euler(options.pitch, 0, 0);
  list.camera.fieldOfView = 10;
  list.camera.size = {static_cast<float>(options.width), static_cast<float>(options.height)};
  list.camera.farPlane = 300;
  constexpr float margin = 1.08f;  // some models are a little larger than their cells
  // The view must hold all rows and also all columns: 4 x 3 cells at 1280 x 720 need max(3, 4 *
  // 0.5625) = 3, with the margin 3.24, which puts the camera about 18.5 away.
  const float height =
      margin * std::max(static_cast<float>(grid.rows), grid.columns * list.camera.size.y / list.camera.size.x);
  const float distance = height * 0.5f / std::tan(list.camera.fieldOfView / 2 * degreesToRadians);
  list.camera.position = list.camera.rotation * Vector3{0, 0, -distance};
  list.lamps.push_back({{0, 1, -grid.columns * 1.0f}, Colour::FromHex("#FFDDB4"), 1.2f, grid.columns * 3.0f});
}

void Show(const Subject& subject, const Model& model, const RenderOptions& options, Vector3 cell, DrawList& list) {
  const std::vector<PartPose> pose = PoseOf(model, subject);
  std::vector<Matrix> transforms;
  const Rotation rotation = Rotation::Euler(0, 180 + options.turn, 0);
  // The parts are placed twice: here at full size around the origin, to measure the posed model,
  // and below with the scale and offset that follow from it.
  PlaceParts(model.Skeleton(), pose, Matrix::FromTransform({}, rotation), transforms);
  const Box box = BoundsOf(model, transforms);

  constexpr float size = 1.15f;  // more than a cell, because the boxes around the parts are larger than the model
  // Seen from above, depth adds to the height: a model 2 high and 1 deep at a pitch of 30 degrees
  // counts as 2.5 and, unless it is wider than that, is scaled by 1.15 / 2.5 = 0.46.
  const float height = box.size.y + box.size.z * std::sin(options.pitch * degreesToRadians);
  const float scale = size / std::max(box.size.x, height);
  const Vector3 middle = list.camera.rotation * cell;
  PlaceParts(model.Skeleton(), pose, Matrix::FromTransform(middle - box.centre * scale, rotation, one * scale),
             transforms);
  list.Add(model, transforms, {.rim = 1, .castsShadow = false});
  fmt::print("{}: {} triangles, {:.2f} x {:.2f} x {:.2f}, lowest point at {:.2f}\n", subject.name,
             model.TriangleCount(), box.size.x, box.size.y, box.size.z, box.Min().y);
}

}  // namespace

Image DrawModels(const RenderOptions& options) {
  OffscreenRenderer renderer(options.width, options.height, options.transparent);
  Models models(ContentFolder() / "models");
  const std::vector<Subject> subjects = ExpandFolders(options.subjects, models);
  const Grid grid(static_cast<int>(subjects.size()), options.columns);
  DrawList list;
  SetUp(options, grid, list);
  int cell = 0;
  for (const Subject& subject : subjects) Show(subject, models.Get(subject.name), options, grid.Cell(cell++), list);
  renderer.Draw(list);
  return renderer.Read();
}

}  // namespace gallery
