#include <fmt/format.h>

#include "engine/assets/Assets.h"
#include "engine/assets/Models.h"
#include "engine/core/Text.h"
#include "engine/core/Time.h"
#include "engine/data/Folders.h"
#include "engine/render/device/Screen.h"
#include "engine/render/seen/CameraView.h"
#include "engine/render/seen/ModelView.h"
#include "engine/render/shapes/Figure.h"
#include "engine/scene/World.h"
#include "game/assets/ResourceManager.h"
#include "game/presentation/effects/ParticlesControl.h"
#include "tools/gallery/Easel.h"
#include "tools/gallery/Pictures.h"

namespace gallery {

using engine::Vector3;

namespace {

constexpr double frame = 1.0 / 60;
const std::string folder = "Prefabs/Common/";

// Replaces a folder with all templates in it.
std::vector<std::string> Unfolded(const std::vector<Exhibit>& exhibits, const engine::Assets& assets) {
  std::vector<std::string> paths;
  for (const Exhibit& one : exhibits) {
    auto inside = assets.TemplatesBelow(folder + one.name);
    if (inside.empty()) inside = {folder + one.name};
    paths.insert(paths.end(), inside.begin(), inside.end());
  }
  return paths;
}

// A floor in the colours of the mineshaft, with a creature on it.
class Stage {
 public:
  Stage(engine::Assets& assets, const Wish& wish) : resources(assets), wish(wish), slabs(Floor()) {
    if (!wish.open) world.Main().AddObject("Floor").Add<engine::ModelView>().SetModel(slabs);
    auto& body = victim.Add<engine::ModelView>();
    body.SetModel(engine::Models::Shipped().Get(wish.on));
    body.rim = 1;
    eye.SetRotation(engine::Rotation::Euler(wish.pitch, wish.turn, 0));
    eye.Add<engine::CameraView>().fieldOfView = 30;
  }

  engine::Image Draw(const std::vector<std::string>& effects) {
    engine::Image sheet(wish.width * static_cast<int>(wish.at.size()), wish.height * static_cast<int>(effects.size()));
    int row = static_cast<int>(effects.size());
    for (const std::string& path : effects) Play(path, --row, sheet);
    return sheet;
  }

 private:
  static engine::Model Floor() {
    std::vector<engine::Solid> slabs;
    for (int i = 0; i < 144; ++i) {
      const Vector3 place{(i % 12 - 5.5f) * 1.5f, -0.2f, (i / 12 - 5.5f) * 1.5f};
      slabs.push_back(engine::Solid::Box({1.44f, 0.4f, 1.44f}, 0.045f)
                          .Painted(engine::Colour::FromHex(i % 2 ? "#4F5971" : "#485268"))
                          .Placed(engine::Matrix::Placed(place, {})));
    }
    return engine::Model(engine::MeshOf(slabs, {.variation = 0.02f, .atFeet = 1, .atHeight = 1}));
  }

  void Play(const std::string& path, int row, engine::Image& sheet) {
    auto* effect = resources.GetFromPool<presentation::ParticlesControl>(path);
    if (!effect) throw std::invalid_argument(fmt::format("There is no effect \"{}\"", path));
    const bool flies = effect->IsProjectile();
    effect->Init(effect->FollowTarget() && !flies ? &victim : nullptr, {}, {}, 1);
    effect->TakeColoursOf(victim);
    effect->Play();
    victim.SetActive(!flies);

    float age = 0;
    bool isEnded = false;
    int column = 0;
    for (float moment : wish.at) {
      for (; age < moment; age += frame) {
        if (flies && effect->Owner().ActiveSelf() && !isEnded) Fly(effect->Owner(), age);
        if (age >= wish.ends && !std::exchange(isEnded, true)) effect->Stop();
        world.Frame(frame);
      }
      See(flies ? effect->Owner().Position() : Vector3{0, 0.6f, 0});
      Keep(sheet, wish.width * column++, wish.height * row);
    }
    if (effect->Owner().ActiveSelf()) effect->StopImmediate();
  }

  static void Fly(engine::Object& shot, float age) {
    constexpr float speed = 15;
    shot.SetRotation(engine::Rotation::Look({1, 0, 0.3f}));
    shot.SetPosition(shot.Forward() * (speed * (age - 0.3f)) + Vector3{0, 1, 0});
  }

  void See(Vector3 what) {
    eye.SetPosition(what - eye.Forward() * wish.distance);
    eye.Need<engine::CameraView>().focus = what;
  }

  void Keep(engine::Image& sheet, int left, int bottom) {
    engine::DrawList list;
    engine::ShowScenes(list);
    list.light.vignette = 0;
    list.lamps.push_back({Vector3{0, 2.8f, -0.4f}, engine::Colour::FromHex("#FFC084"), 1.25f, 6.5f});
    easel.Draw(list);
    const engine::Image cell = easel.Read();
    for (int y = 0; y < cell.height; ++y) {
      for (int x = 0; x < cell.width; ++x) sheet.At(left + x, bottom + y) = cell.At(x, y);
    }
  }

  assets::ResourceManager resources;
  const Wish& wish;
  Easel easel{wish.width, wish.height, wish.open};
  engine::Model slabs;
  engine::World world{true};
  engine::Object& victim = world.Main().AddObject("Victim");
  engine::Object& eye = world.Main().AddObject("Camera");
};

}  // namespace

engine::Image DrawEffects(const Wish& wish) {
  engine::Assets assets({engine::ContentFolder()});
  engine::Screen::Resize({static_cast<float>(wish.width), static_cast<float>(wish.height)});
  return Stage(assets, wish).Draw(Unfolded(wish.exhibits, assets));
}

}  // namespace gallery
