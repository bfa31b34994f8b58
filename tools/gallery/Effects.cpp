/*
 * Plays particle effects in a small test world and draws them at chosen moments, as a sheet with a
 * row for each effect and a column for each moment. DrawEffects turns folders into lists of
 * effects and hands them to a Stage, which steps its world frame by frame and copies one rendered
 * picture after another into the sheet. The effects share the world, the creature and the camera,
 * so one that is still active after its last picture is stopped before the next begins.
 */
#include <fmt/format.h>

#include "engine/assets/Assets.h"
#include "engine/assets/Models.h"
#include "engine/core/Text.h"
#include "engine/core/Time.h"
#include "engine/data/Folders.h"
#include "engine/render/components/CameraView.h"
#include "engine/render/components/ModelView.h"
#include "engine/render/device/Screen.h"
#include "engine/render/shapes/ModelSource.h"
#include "game/assets/Templates.h"
#include "game/presentation/effects/ParticlesControl.h"
#include "tests/support/TestWorld.h"
#include "tools/gallery/OffscreenRenderer.h"
#include "tools/gallery/Pictures.h"

namespace gallery {

using engine::Vector3;

namespace {

constexpr double frame = 1.0 / 60;
const std::string folder = "Prefabs/Common/";

// Replaces a folder with all templates in it.
std::vector<std::string> ExpandFolders(const std::vector<Subject>& subjects, const engine::Assets& assets) {
  std::vector<std::string> paths;
  for (const Subject& subject : subjects) {
    auto inside = assets.TemplatesIn(folder + subject.name);
    // A name that has no templates inside it is taken as an effect itself; if it isn't one either,
    // Play throws.
    if (inside.empty()) inside = {folder + subject.name};
    paths.insert(paths.end(), inside.begin(), inside.end());
  }
  return paths;
}

// A floor in the colours of the mineshaft, with a creature on it.
class Stage {
 public:
  Stage(engine::Assets& assets, const RenderOptions& options) : templates(assets), options(options), slabs(Floor()) {
    if (!options.transparent) world.Main().AddObject("Floor").Add<engine::ModelView>().SetModel(slabs);
    auto& body = victim.Add<engine::ModelView>();
    body.SetModel(engine::Models::Shipped().Get(options.on));
    body.rim = 1;
    camera.SetRotation(engine::Rotation::Euler(options.pitch, options.turn, 0));
    camera.Add<engine::CameraView>().fieldOfView = 30;
  }

  engine::Image Draw(const std::vector<std::string>& effects) {
    engine::Image sheet(options.width * static_cast<int>(options.at.size()),
                        options.height * static_cast<int>(effects.size()));
    int bottom = sheet.height;  // pictures start at the bottom, but the first effect is at the top
    for (const std::string& path : effects) {
      bottom -= options.height;
      Play(path, sheet, bottom);
    }
    return sheet;
  }

 private:
  static engine::Model Floor() {
    std::vector<engine::Solid> slabs;
    for (int i = 0; i < 144; ++i) {
      // The slabs are 0.4 high and centred at -0.2, so their tops lie at 0. They are 1.44 wide but
      // 1.5 apart, which leaves joints of 0.06; the centres run from -8.25 to 8.25.
      const Vector3 position{(i % 12 - 5.5f) * 1.5f, -0.2f, (i / 12 - 5.5f) * 1.5f};
      slabs.push_back(engine::Solid::Box({1.44f, 0.4f, 1.44f}, 0.045f)
                          .Painted(engine::Colour::FromHex(i % 2 ? "#4F5971" : "#485268"))
                          .Transformed(engine::Matrix::FromTransform(position, {})));
    }
    return engine::Model(engine::MeshOf(slabs, {.variation = 0.02f, .atFeet = 1, .atHeight = 1}));
  }

  // Draws the effect's moments side by side.
  void Play(const std::string& path, engine::Image& sheet, int bottom) {
    auto* effect = templates.GetFromPool<presentation::ParticlesControl>(path);
    if (!effect) throw std::invalid_argument(fmt::format("There is no effect \"{}\"", path));
    const bool isProjectile = effect->IsProjectile();
    // An effect that follows its target is bound to the creature. Projectiles start at the origin
    // even if they follow something, because Fly moves them.
    if (effect->FollowTarget() && !isProjectile)
      effect->Init(victim, {});
    else
      effect->Init(engine::Vector3{}, {});
    effect->CopyColoursFrom(victim);
    effect->Play();
    victim.SetActive(!isProjectile);

    float age = 0;
    bool isStopped = false;
    int left = 0;
    for (float time : options.at) {
      // The age carries on from one moment to the next, so the moments should ascend: one that
      // isn't later than the last shows the same state again.
      for (; age < time; age += frame) {
        if (isProjectile && effect->Owner().ActiveSelf() && !isStopped) Fly(effect->Owner(), age);
        if (age >= options.ends && !isStopped) {
          effect->Stop();
          isStopped = true;
        }
        world.Frames();
      }
      FocusOn(isProjectile ? effect->Owner().Position() : Vector3{0, 0.6f, 0});
      CopyToSheet(sheet, left, bottom);
      left += options.width;
    }
    if (effect->Owner().ActiveSelf()) effect->StopImmediate();
  }

  static void Fly(engine::Object& shot, float age) {
    constexpr float speed = 15, middleAfter = 0.3f;  // seconds until it passes the middle of the floor
    shot.SetRotation(engine::Rotation::Look({1, 0, 0.3f}));
    // At age 0 the shot is at 15 * (0 - 0.3) = -4.5, so 4.5 metres before the middle, and at 0.7
    // it is 6 metres past it, 1 metre above the floor.
    shot.SetPosition(shot.Forward() * (speed * (age - middleAfter)) + Vector3{0, 1, 0});
  }

  void FocusOn(Vector3 target) {
    // Backing away along the view direction keeps the target in the centre of the picture,
    // whatever the turn and pitch.
    camera.SetPosition(target - camera.Forward() * options.distance);
    camera.Need<engine::CameraView>().focus = target;
  }

  void CopyToSheet(engine::Image& sheet, int left, int bottom) {
    engine::DrawList list;
    engine::BuildDrawList(list);
    list.light.vignette = 0;
    list.lamps.push_back({Vector3{0, 2.8f, -0.4f}, engine::Colour::FromHex("#FFC084"), 1.25f, 6.5f});
    renderer.Draw(list);
    const engine::Image cell = renderer.Read();
    for (int y = 0; y < cell.height; ++y) {
      for (int x = 0; x < cell.width; ++x) sheet.At(left + x, bottom + y) = cell.At(x, y);
    }
  }

  assets::Templates templates;
  const RenderOptions& options;
  OffscreenRenderer renderer{options.width, options.height, options.transparent};
  engine::Model slabs;
  TestWorld world;
  // Members are initialised in the order in which they are declared, so the world has to stand
  // above the objects that are taken from it.
  engine::Object& victim = world.Main().AddObject("Victim");
  engine::Object& camera = world.Main().AddObject("Camera");
};

}  // namespace

engine::Image DrawEffects(const RenderOptions& options) {
  engine::Assets assets({engine::ContentFolder()});
  engine::Screen::Resize({static_cast<float>(options.width), static_cast<float>(options.height)});
  return Stage(assets, options).Draw(ExpandFolders(options.subjects, assets));
}

}  // namespace gallery
