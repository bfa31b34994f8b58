// Draws what the game shows, to judge it by eye.
#include <fmt/format.h>

#include <cstdlib>

#include "game/Components.h"
#include "tools/gallery/Pictures.h"

namespace {

constexpr const char* usage =
    "gallery_tool KIND OUT.png [option=value ...] NAME ...\n"
    "  models    below content/models, or a folder there. After a name, arm=0,0,30 turns a part of it, and\n"
    "            clip=biped/walk@.25 shows it in the middle of a movement. Options: turn=-25 pitch=12 columns=5\n"
    "  effects   templates below Prefabs/Common, or a folder there. What flies is followed. Options:\n"
    "            at=.05,.15,.4 (the moments, in seconds) on=monsters/trolls_heavy (who it is played on)\n"
    "            ends=.5 (when it is told to end) distance=7 (shows all as large as the game does)\n"
    "  screen    a template, such as Prefabs/UI/Loading. Options: at=2 (seconds from its beginning)\n"
    "  rooms     drawings of rooms. Options: x=0 z=0 (the hero) turn=45 pitch=55 distance=14.5 columns=1\n"
    "            light=0 (which of the location's) clear=true (without fog). The folder of a location's built\n"
    "            rooms gives the beginning of a dungeon instead: seed=0 room=1 (where the hero is)\n"
    "All know width=1280 height=720 and open=true: then one sees through the picture where nothing stands.\n";

struct Kind {
  std::string_view name;
  engine::Image (*draw)(const gallery::Wish& wish);
  gallery::Wish usual;
  bool canPose = false;
};

const Kind kinds[] = {
    {"models", gallery::DrawModels, {.width = 1600, .height = 900, .turn = -25, .pitch = 12}, true},
    {"effects", gallery::DrawEffects, {.width = 360, .height = 270, .pitch = 55, .distance = 7}},
    {"screen", gallery::DrawScreen, {.at = {0}}},
    {"rooms", gallery::DrawRooms, {.turn = 45, .pitch = 55, .distance = 14.5f, .columns = 1}},
};

int Run(std::span<const char* const> words) {
  const auto kind = std::ranges::find(kinds, words.size() > 3 ? words[1] : std::string_view(), &Kind::name);
  if (kind == std::end(kinds)) {
    fmt::print(stderr, "{}", usage);
    return 2;
  }
  RegisterComponents();
  gallery::Wish wish = kind->usual;
  gallery::Read(words.subspan(3), kind->canPose, wish);
  kind->draw(wish).WritePng(words[2]);
  return 0;
}

}  // namespace

int main(int count, char** words) {
  setenv("SDL_VIDEODRIVER", "offscreen", true);
  try {
    return Run({words, static_cast<size_t>(count)});
  } catch (const std::exception& error) {
    fmt::print(stderr, "{}\n", error.what());
    return 1;
  }
}
