// Draws models to a picture, to judge them by eye.
//
//   gallery_tool OUT.png [option ...] PATH [part=x,y,z ...] [PATH ...]
//
// PATH is a model below content/models, or a folder there: then all in it are drawn. They stand side by side, each with
// its face to the viewer. Angles after a path pose its parts, and clip=biped/walk@.25 shows it in the middle of a
// movement. Options:
//   size=1600,900   of the picture            pitch=12   how far the view looks down
//   turn=-25        of each model             columns=5  in a row
#include <fmt/format.h>

#include <cstdlib>

#include "engine/animation/Clip.h"
#include "engine/assets/Models.h"
#include "engine/core/Text.h"
#include "engine/data/Folders.h"
#include "engine/render/device/Image.h"
#include "engine/render/device/Window.h"
#include "engine/render/drawing/Renderer.h"

using namespace engine;

namespace {

struct Exhibit {
  std::string path;
  std::vector<std::pair<std::string, Vector3>> pose;
  std::string clip;
  float time = 0;
};

struct Wish {
  std::string file;
  Vector2 size{1600, 900};
  float pitch = 12, turn = -25;
  int columns = 0;
  std::vector<Exhibit> exhibits;
};

std::vector<float> Numbers(std::string_view text) {
  std::vector<float> numbers;
  for (std::string_view number : Split(text, ',')) numbers.push_back(ReadText<float>(number));
  return numbers;
}

void Read(std::string_view word, const Models& models, Wish& wish) {
  const size_t sign = word.find('=');
  if (sign == word.npos) {
    const std::string folder = std::string(word) + "/";
    const size_t before = wish.exhibits.size();
    for (const std::string& path : models.Paths()) {
      if (path.starts_with(folder)) wish.exhibits.push_back({path, {}});
    }
    if (wish.exhibits.size() == before) wish.exhibits.push_back({std::string(word), {}});
    return;
  }
  const std::string_view name = word.substr(0, sign);
  if (name == "clip") {
    const auto parts = Split(word.substr(sign + 1), '@');
    wish.exhibits.back().clip = parts.at(0);
    wish.exhibits.back().time = ReadText<float>(parts.at(1));
    return;
  }
  const std::vector<float> value = Numbers(word.substr(sign + 1));
  if (name == "size") {
    wish.size = {value.at(0), value.at(1)};
  } else if (name == "pitch") {
    wish.pitch = value.at(0);
  } else if (name == "turn") {
    wish.turn = value.at(0);
  } else if (name == "columns") {
    wish.columns = static_cast<int>(value.at(0));
  } else {
    wish.exhibits.back().pose.push_back({std::string(name), {value.at(0), value.at(1), value.at(2)}});
  }
}

std::vector<PartPose> PoseOf(const Model& model, const Exhibit& exhibit) {
  std::vector<PartPose> pose(model.Skeleton().size());
  if (!exhibit.clip.empty())
    ReadClip(ContentFolder() / "animations" / (exhibit.clip + ".txt")).Pose(model.Skeleton(), exhibit.time, pose);
  for (auto& [name, angles] : exhibit.pose) {
    const int part = FindPart(model.Skeleton(), name);
    if (part < 0) throw std::invalid_argument(fmt::format("{} has no part \"{}\"", exhibit.path, name));
    pose[static_cast<size_t>(part)].turn = Rotation::Euler(angles);
  }
  return pose;
}

// The corners of a model as it stands.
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

// Every model fills a cell of 1 x 1, whatever its size.
struct Grid {
  explicit Grid(const Wish& wish) : count(static_cast<int>(wish.exhibits.size())) {
    columns = wish.columns ? wish.columns : static_cast<int>(std::ceil(std::sqrt(count * 1.6f)));
    rows = (count + columns - 1) / columns;
  }

  Vector3 Cell(int i) const { return {i % columns - (columns - 1) * 0.5f, (rows - 1) * 0.5f - i / columns, 0}; }

  int count, columns, rows;
};

void SetUp(const Wish& wish, const Grid& grid, DrawList& list) {
  list.light.vignette = 0;
  list.light.fogStart = 1000, list.light.fogEnd = 2000;
  list.light.towardsSun = {-0.5f, 1, -0.55f};
  list.light.rimStrength = 0.6f;
  list.camera.rotation = Rotation::Euler(wish.pitch, 0, 0);
  list.camera.fieldOfView = 10;
  list.camera.size = wish.size;
  list.camera.farthest = 300;
  const float height = std::max(static_cast<float>(grid.rows), grid.columns * wish.size.y / wish.size.x);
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
  fmt::print("{}: {} triangles, {:.2f} x {:.2f} x {:.2f}, from {:.2f} up\n", exhibit.path, model.Triangles(),
             box.size.x, box.size.y, box.size.z, box.Min().y);
}

void Draw(const Wish& wish, Models& models) {
  Window window("Gallery", {64, 64});
  Renderer renderer;
  Target target(static_cast<int>(wish.size.x), static_cast<int>(wish.size.y));

  const Grid grid(wish);
  DrawList list;
  SetUp(wish, grid, list);
  for (int i = 0; i < grid.count; ++i) {
    const Exhibit& exhibit = wish.exhibits[static_cast<size_t>(i)];
    Show(exhibit, models.Get(exhibit.path), wish, grid.Cell(i), list);
  }

  renderer.Clear(target, Colour::FromHex("#2A3350"));
  renderer.Draw(list, target);
  target.Read().WritePng(wish.file);
}

}  // namespace

int main(int count, char** words) {
  setenv("SDL_VIDEODRIVER", "offscreen", true);
  try {
    if (count < 3) throw std::invalid_argument("usage: gallery_tool OUT.png [option ...] PATH [part=x,y,z ...] ...");
    Models models(ContentFolder() / "models");
    Wish wish;
    wish.file = words[1];
    for (int i = 2; i < count; ++i) Read(words[i], models, wish);
    Draw(wish, models);
    return 0;
  } catch (const std::exception& error) {
    fmt::print(stderr, "{}\n", error.what());
    return 1;
  }
}
