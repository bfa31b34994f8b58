// Renders what the game shows, so that you can judge it by eye.
#include <fmt/format.h>

#include <cstdlib>

#include "game/Components.h"
#include "tools/gallery/Pictures.h"

namespace {

constexpr const char* usage =
    "gallery_tool KIND OUT.png [option=value ...] NAME ...\n"
    "  models    models below content/models, or a folder of them. After a name, arm=0,0,30 rotates a part, and\n"
    "            clip=biped/walk@.25 shows a moment of an animation. Options: turn=-25 pitch=12 columns=5\n"
    "  effects   templates below Prefabs/Common, or a folder of them. The camera follows projectiles. Options:\n"
    "            at=.05,.15,.4 (the moments to draw, in seconds) on=monsters/trolls_heavy (the target)\n"
    "            ends=.5 (when to stop the effect) distance=7 (7 shows it as large as in the game)\n"
    "  rooms     room blueprints. Options: x=0 z=0 (position of the hero) turn=45 pitch=55 distance=14.5 columns=1\n"
    "            light=0 (which of the theme's lights) clear=true (no fog). With the folder of a theme's built\n"
    "            rooms, it shows the beginning of a dungeon instead: seed=0 room=1 (the hero's room)\n"
    "All kinds support width=1280 height=720 and transparent=true.\n";

// What is typed as KIND, the function that draws it, and the options that hold until the command
// line changes them.
struct Kind {
  std::string_view name;
  engine::Image (*draw)(const gallery::RenderOptions& options);
  gallery::RenderOptions defaults;
  bool canPose = false;
};

// Options that a row leaves out keep the defaults of their type. Only models can pose, so for the
// other kinds an unknown option is an error even after a name.
const Kind kinds[] = {
    {.name = "models",
     .draw = gallery::DrawModels,
     .defaults = {.width = 1600, .height = 900, .turn = -25, .pitch = 12},
     .canPose = true},
    {.name = "effects",
     .draw = gallery::DrawEffects,
     .defaults = {.width = 360, .height = 270, .pitch = 55, .distance = 7}},
    {.name = "rooms",
     .draw = gallery::DrawRooms,
     .defaults = {.turn = 45, .pitch = 55, .distance = 14.5f, .columns = 1}},
};

int Run(std::span<const char* const> words) {
  // With fewer than four words the name stays empty and matches no kind, so the usage appears.
  // Past this check, words[1] and words[2] exist.
  const auto kind = std::ranges::find(kinds, words.size() > 3 ? words[1] : std::string_view(), &Kind::name);
  if (kind == std::end(kinds)) {
    fmt::print(stderr, "{}", usage);
    return 2;
  }
  RegisterComponents();
  // A copy, because the table is constant.
  gallery::RenderOptions options = kind->defaults;
  gallery::Read(words.subspan(3), kind->canPose, options);
  // Four words can still lack a name, as in "models out.png turn=5".
  if (options.subjects.empty()) throw std::invalid_argument("Expected a NAME to draw after the options");
  // The file is written after drawing has succeeded.
  kind->draw(options).WritePng(words[2]);
  return 0;
}

}  // namespace

int main(int count, char** arguments) {
  // SDL reads this when its video starts, so it has to be set before anything is drawn. The last
  // argument replaces a value that the environment already has.
  setenv("SDL_VIDEODRIVER", "offscreen", true);
  try {
    return Run({arguments, static_cast<size_t>(count)});
  } catch (const std::exception& error) {
    fmt::print(stderr, "{}\n", error.what());
    return 1;
  }
}
