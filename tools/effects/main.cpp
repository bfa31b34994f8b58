// Draws the effects of a run to one picture, to judge them by eye: a row for each, a moment in each column.
//
//   effects_tool OUT.png [option ...] NAME [NAME ...]
//
// NAME is a template below Prefabs/Common; a folder there stands for all in it. What flies is followed.
//   at=.05,.15,.4          the moments, in seconds
//   on=monsters/trolls_heavy   who it is played on
//   ends=.5                when it is told to end
//   far=7                  how far the view is; 7 shows all as large as the game does
#include <fmt/format.h>

#include <cstdio>
#include <cstdlib>

#include "engine/assets/Assets.h"
#include "engine/assets/Models.h"
#include "engine/core/Text.h"
#include "engine/core/Time.h"
#include "engine/data/Folders.h"
#include "engine/render/device/Screen.h"
#include "engine/render/device/Window.h"
#include "engine/render/drawing/Renderer.h"
#include "engine/render/seen/CameraView.h"
#include "engine/render/seen/ModelView.h"
#include "engine/render/shapes/Figure.h"
#include "engine/scene/World.h"
#include "game/Components.h"
#include "game/assets/ResourceManager.h"
#include "game/presentation/effects/ParticlesControl.h"

namespace {

using engine::Vector3;

// The size of one picture in the sheet, in pixels. The screen and the target get the same size.
constexpr int cellWidth = 360, cellHeight = 270;
constexpr double frame = 1.0 / 60;
const std::string folder = "Prefabs/Common/";

struct Wish {
  std::string file;
  std::string model = "monsters/goblin_melee";
  std::vector<float> moments{0.05f, 0.15f, 0.35f, 0.7f};
  // The default end is later than any usual moment, so without ends= no effect is told to stop.
  float end = 1e6f, distance = 7;
  std::vector<std::string> names;
};

// Options apply to all names, wherever they stand among them. A word that is neither an option nor
// a folder is taken as a name, and a wrong one is only noticed in Play.
Wish Read(int count, char** words, const engine::Assets& assets) {
  // The count includes the program itself, so this asks for the picture and at least one more
  // word.
  if (count < 3)
    throw std::invalid_argument("effects_tool OUT.png [at=SECONDS,...] [on=MODEL] [ends=SECONDS] NAME ...");
  Wish wish{.file = words[1]};
  for (int i = 2; i < count; ++i) {
    const std::string_view word = words[i];
    if (word.starts_with("on=")) {
      wish.model = word.substr(3);
    } else if (word.starts_with("ends=")) {
      wish.end = engine::ReadText<float>(word.substr(5));
    } else if (word.starts_with("far=")) {
      wish.distance = engine::ReadText<float>(word.substr(4));
    } else if (word.starts_with("at=")) {
      // The given moments replace the default ones instead of adding to them.
      wish.moments.clear();
      for (std::string_view moment : engine::Split(word.substr(3), ','))
        wish.moments.push_back(engine::ReadText<float>(moment));
    } else if (auto inside = assets.TemplatesBelow(folder + std::string(word)); !inside.empty()) {
      // The paths are cut to what a user would write, because Play puts the folder in front again.
      for (const std::string& path : inside) wish.names.push_back(path.substr(folder.size()));
    } else {
      wish.names.emplace_back(word);
    }
  }
  return wish;
}

// A floor in the colours of the mineshaft, with somebody on it.
class Stage {
 public:
  Stage(engine::Assets& assets, const Wish& wish) : resources(assets), wish(wish), slabs(Floor()) {
    world.Main().AddObject("Floor").Add<engine::ModelView>().SetModel(slabs);
    auto& body = victim.Add<engine::ModelView>();
    body.SetModel(engine::Models::Shipped().Get(wish.model));
    body.rim = 1;
    // The camera keeps this rotation; See only moves it.
    eye.SetRotation(engine::Rotation::Euler(55, 0, 0));
    eye.Add<engine::CameraView>().fieldOfView = 30;
  }

  void Draw() {
    const engine::Window window("effects", {64, 64});
    engine::Renderer renderer;
    // One target of the size of a cell serves all pictures, and Keep copies each of them to its
    // place in the sheet.
    engine::Target target(cellWidth, cellHeight);
    engine::Image sheet(cellWidth * static_cast<int>(wish.moments.size()),
                        cellHeight * static_cast<int>(wish.names.size()));
    // Rows count from the bottom, so the first name gets the highest: with three names they are 2,
    // 1 and 0.
    int row = static_cast<int>(wish.names.size());
    for (const std::string& name : wish.names) Play(name, --row, sheet, {renderer, target});
    sheet.WritePng(wish.file);
  }

 private:
  struct Painting {
    engine::Renderer& renderer;
    engine::Target& target;
  };

  static engine::Model Floor() {
    std::vector<engine::Solid> slabs;
    for (int i = 0; i < 144; ++i) {
      // Twelve by twelve slabs around the origin, 1.5 apart and 1.44 wide, which leaves joints of
      // 0.06. They are 0.4 high with their centre at -0.2, so the top of the floor is at height 0.
      const Vector3 place{(i % 12 - 5.5f) * 1.5f, -0.2f, (i / 12 - 5.5f) * 1.5f};
      slabs.push_back(engine::Solid::Box({1.44f, 0.4f, 1.44f}, 0.045f)
                          .Painted(engine::Colour::FromHex(i % 2 ? "#4F5971" : "#485268"))
                          .Placed(engine::Matrix::Placed(place, {})));
    }
    return engine::Model(engine::MeshOf(slabs, {.variation = 0.02f, .atFeet = 1, .atHeight = 1}));
  }

  // Plays one effect from start to end and keeps a picture at each moment. The world and the
  // victim are shared by all rows, so whatever is changed here must be set again or ended for the
  // next name.
  void Play(const std::string& name, int row, engine::Image& sheet, Painting painting) {
    auto* effect = resources.GetFromPool<presentation::ParticlesControl>(folder + name);
    if (!effect) throw std::invalid_argument(fmt::format("There are no particles \"{}\"", name));
    const bool flies = effect->IsProjectile();
    // An effect that follows its target is tied to the victim. One that flies gets no target,
    // because Fly moves it.
    effect->Init(effect->FollowTarget() && !flies ? &victim : nullptr, {}, {}, 1);
    effect->TakeColoursOf(victim);
    effect->Play();
    // Set for each name, since the victim hidden for a projectile must be back for the next
    // effect.
    victim.SetActive(!flies);

    float age = 0;
    bool isEnded = false;
    int column = 0;
    // Age runs on from one moment to the next, so the moments must ascend. An earlier one after a
    // later one would show the later state again.
    for (float moment : wish.moments) {
      // Moments are rounded up to whole frames: at=.04 is seen after three of them, at an age of
      // .05.
      for (; age < moment; age += frame) {
        // Moved before the world's frame, so that this frame already has the new place. After its
        // end the shot stays where it is.
        if (flies && effect->Owner().ActiveSelf() && !isEnded) Fly(effect->Owner(), age);
        // The exchange makes sure that Stop is called only once.
        if (age >= wish.end && !std::exchange(isEnded, true)) effect->Stop();
        world.Frame(frame);
      }
      See(flies ? effect->Owner().Position() : Vector3{0, 0.6f, 0});
      Keep(painting, sheet, cellWidth * column++, cellHeight * row);
    }
    // Otherwise an effect that still runs would show up in the pictures of the next row.
    if (effect->Owner().ActiveSelf()) effect->StopImmediate();
  }

  // The place follows from the age alone: the shot starts 4.5 before the middle of the floor, is
  // above it at .3 seconds and 6 beyond it at .7.
  static void Fly(engine::Object& shot, float age) {
    constexpr float speed = 15;
    shot.SetRotation(engine::Rotation::Look({1, 0, 0.3f}));
    // Forward depends on the rotation, so that is set first.
    shot.SetPosition(shot.Forward() * (speed * (age - 0.3f)) + Vector3{0, 1, 0});
  }

  // Moves the camera back along its own view, which keeps the given point in the middle of the
  // picture.
  void See(Vector3 what) {
    eye.SetPosition(what - eye.Forward() * wish.distance);
    eye.Need<engine::CameraView>().focus = what;
  }

  static void Keep(Painting painting, engine::Image& sheet, int left, int bottom) {
    engine::DrawList list;
    engine::ShowScenes(list);
    list.light.vignette = 0;
    list.lamps.push_back({Vector3{0, 2.8f, -0.4f}, engine::Colour::FromHex("#FFC084"), 1.25f, 6.5f});
    painting.renderer.Draw(list, painting.target);
    const engine::Image cell = painting.target.Read();
    for (int y = 0; y < cellHeight; ++y) {
      for (int x = 0; x < cellWidth; ++x) sheet.At(left + x, bottom + y) = cell.At(x, y);
    }
  }

  assets::ResourceManager resources;
  // Only a reference: the wish must outlive the stage, as the local one in main does.
  const Wish& wish;
  engine::Model slabs;
  // Must be declared before the victim and the camera, which are created in it, and after the
  // slabs, which are then destroyed later than the scene that shows them.
  engine::World world{true};
  engine::Object& victim = world.Main().AddObject("Victim");
  engine::Object& eye = world.Main().AddObject("Camera");
};

}  // namespace

int main(int count, char** words) {
  // Must happen before Draw opens the window. The offscreen driver needs no display, and true
  // replaces a value that is already set.
  setenv("SDL_VIDEODRIVER", "offscreen", true);
  try {
    RegisterComponents();
    engine::Assets assets({engine::ContentFolder()});
    engine::Screen::Resize({cellWidth, cellHeight});
    const Wish wish = Read(count, words, assets);
    Stage(assets, wish).Draw();
    return 0;
  } catch (const std::exception& error) {
    fmt::print(stderr, "{}\n", error.what());
    return 1;
  }
}
