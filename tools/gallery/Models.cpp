#include "engine/assets/Models.h"

#include <fmt/format.h>

#include "engine/animation/Clip.h"
#include "engine/core/Text.h"
#include "engine/data/Folders.h"
#include "tools/gallery/Easel.h"
#include "tools/gallery/Pictures.h"

namespace gallery {

using namespace engine;

namespace {

// Replaces a folder with all models in it. If a model has the same name as the folder, the folder's must end in "/".
std::vector<Exhibit> Unfolded(const std::vector<Exhibit>& wished, const Models& models) {
  std::vector<Exhibit> exhibits;
  for (const Exhibit& one : wished) {
    const std::string folder = one.name.ends_with('/') ? one.name : one.name + "/";
    const auto paths = models.Paths();
    const bool isModel = std::ranges::find(paths, one.name) != paths.end();
    const size_t before = exhibits.size();
    for (const std::string& path : paths)
      if (!isModel && path.starts_with(folder)) exhibits.push_back({path, one.options});
    if (exhibits.size() == before) exhibits.push_back(one);
  }
  return exhibits;
}

Vector3 ReadAngles(std::string_view text) {
  const auto parts = Split(text, ',');
  if (parts.size() != 3) throw std::invalid_argument(fmt::format("Expected three angles, not \"{}\"", text));
  return {ReadText<float>(parts[0]), ReadText<float>(parts[1]), ReadText<float>(parts[2])};
}

void TakeClip(const Model& model, std::string_view text, std::vector<PartPose>& pose) {
  const size_t at = text.find('@');
  const float time = at == text.npos ? 0 : ReadText<float>(text.substr(at + 1));
  ReadClip(ContentFolder() / "animations" / fmt::format("{}.txt", text.substr(0, at)))
      .Pose(model.Skeleton(), time, pose);
}

std::vector<PartPose> PoseOf(const Model& model, const Exhibit& exhibit) {
  std::vector<PartPose> pose(model.Skeleton().size());
  for (const auto& [name, value] : exhibit.options)
    if (name == "clip") TakeClip(model, value, pose);
  for (const auto& [name, value] : exhibit.options) {
    if (name == "clip") continue;
    const int part = FindPart(model.Skeleton(), name);
    if (part < 0) throw std::invalid_argument(fmt::format("{} has no part \"{}\"", exhibit.name, name));
    pose[static_cast<size_t>(part)].turn = Rotation::Euler(ReadAngles(value));
  }
  return pose;
}

// Bounds of the model in its pose.
Box BoundsOf(const Model& model, const std::vector<Matrix>& places) {
  Vector3 low{1e9f, 1e9f, 1e9f}, high = -low;
  for (int part = 0; part < model.Parts(); ++part) {
    const Box& box = model.Bounds(part);
    for (int corner = 0; corner < 8; ++corner) {
      const Vector3 side{corner & 1 ? 0.5f : -0.5f, corner & 2 ? 0.5f : -0.5f, corner & 4 ? 0.5f : -0.5f};
      const Vector3 p = places[static_cast<size_t>(part)].Point(
          box.centre + Vector3{box.size.x * side.x, box.size.y * side.y, box.size.z * side.z});
      low = {std::min(low.x, p.x), std::min(low.y, p.y), std::min(low.z, p.z)};
      high = {std::max(high.x, p.x), std::max(high.y, p.y), std::max(high.z, p.z)};
    }
  }
  return Box::Between(low, high);
}

// Each model fills a cell of 1 x 1, whatever its size.
struct Grid {
  Grid(int count, int wished) : columns(wished ? wished : static_cast<int>(std::ceil(std::sqrt(count * 1.6f)))) {
    rows = (count + columns - 1) / columns;
  }

  Vector3 Cell(int i) const { return {i % columns - (columns - 1) * 0.5f, (rows - 1) * 0.5f - i / columns, 0}; }

  int columns, rows;
};

void SetUp(const Wish& wish, const Grid& grid, DrawList& list) {
  list.light.vignette = 0;
  list.light.fogStart = 1000, list.light.fogEnd = 2000;
  list.light.towardsSun = {-0.5f, 1, -0.55f};
  list.light.rimStrength = 0.6f;
  list.camera.rotation = Rotation::Euler(wish.pitch, 0, 0);
  list.camera.fieldOfView = 10;
  list.camera.size = {static_cast<float>(wish.width), static_cast<float>(wish.height)};
  list.camera.farthest = 300;
  const float height = std::max(static_cast<float>(grid.rows), grid.columns * list.camera.size.y / list.camera.size.x);
  list.camera.position = list.camera.rotation * Vector3{0, 0, -height * 0.5f / std::tan(5 * degreesToRadians)};
  list.lamps.push_back({{0, 1, -grid.columns * 1.0f}, Colour::FromHex("#FFDDB4"), 1.2f, grid.columns * 3.0f});
}

void Show(const Exhibit& exhibit, const Model& model, const Wish& wish, Vector3 cell, DrawList& list) {
  const std::vector<PartPose> pose = PoseOf(model, exhibit);
  std::vector<Matrix> places;
  const Rotation turned = Rotation::Euler(0, 180 + wish.turn, 0);
  PlaceParts(model.Skeleton(), pose, Matrix::Placed({}, turned), places);
  const Box box = BoundsOf(model, places);

  const float scale = 1.15f / std::max(box.size.x, box.size.y + box.size.z * std::sin(wish.pitch * degreesToRadians));
  const Vector3 middle = list.camera.rotation * cell;
  PlaceParts(model.Skeleton(), pose, Matrix::Placed(middle - box.centre * scale, turned, one * scale), places);
  list.Add(model, places, {.rim = 1, .castsShadow = false});
  fmt::print("{}: {} triangles, {:.2f} x {:.2f} x {:.2f}, lowest point at {:.2f}\n", exhibit.name, model.Triangles(),
             box.size.x, box.size.y, box.size.z, box.Min().y);
}

}  // namespace

Image DrawModels(const Wish& wish) {
  Easel easel(wish.width, wish.height, wish.open);
  Models models(ContentFolder() / "models");
  const std::vector<Exhibit> exhibits = Unfolded(wish.exhibits, models);
  const Grid grid(static_cast<int>(exhibits.size()), wish.columns);
  DrawList list;
  SetUp(wish, grid, list);
  int cell = 0;
  for (const Exhibit& exhibit : exhibits) Show(exhibit, models.Get(exhibit.name), wish, grid.Cell(cell++), list);
  easel.Draw(list);
  return easel.Read();
}

}  // namespace gallery
