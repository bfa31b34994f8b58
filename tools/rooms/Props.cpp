#include "tools/rooms/Props.h"

#include <filesystem>
#include <map>

#include "engine/data/Folders.h"

namespace rooms {

const Props& PropsOf(config::LevelClass theme) {
  using enum config::LevelClass;
  static const std::map<config::LevelClass, Props> props = {
      {Mineshaft,
       {{"Crystal", "Lantern"},
        {"Barrel", "Crate", "Ore", "Rocks"},
        {"Cart", "BigRocks"},
        {},
        {"walls/mineshaft/tools", "walls/mineshaft/vein", "walls/mineshaft/boards"},
        {"Rocks"}}},
      {Catacomb,
       {{"Candles"}, {"Urn", "Urn", "Bones"}, {"Sarcophagus", "Coffin", "BrokenPillar"}, {"Banner"}, {}, {"Bones"}}},
      {Sewers,
       {{"Mushrooms"},
        {"Barrel", "Barrel", "Mushrooms"},
        {"Pipe", "StandingPipe"},
        {},
        {"walls/sewers/outlet"},
        {"Grate", "Mushrooms"}}},
      {IceCave,
       {{"Crystal"},
        {"Icicles", "Crate", "Snow"},
        {"IceWall", "IceBlock"},
        {},
        {"walls/icecave/icicles"},
        {"Snow", "Icicles"}}},
      {Plains, {{"Campfire", "Fireflies"}, {"Stump", "Rocks", "Bush"}, {"BigRocks"}, {}, {}, {"Bush", "Rocks"}}}};
  return props.at(theme);
}

std::string FindDecoration(config::LevelClass theme, const std::string& name) {
  for (const std::string& folder : {std::string(engine::NameOf(theme)) + "/", std::string()}) {
    const std::string path = "Prefabs/Levels/Decoration/" + folder + name;
    if (exists(engine::ContentFolder() / "templates" / (path + ".xml"))) return path;
  }
  return {};
}

engine::Vector2 FootprintOf(const std::string& name) {
  static const std::map<std::string, engine::Vector2> footprints = {{"BigRocks", {1.6f, 1.4f}},
                                                                    {"BossBrazier", {1, 1}},
                                                                    {"Brazier", {1, 1}},
                                                                    {"BrokenPillar", {1.4f, 1.3f}},
                                                                    {"Cart", {1.5f, 1.8f}},
                                                                    {"Coffin", {1.2f, 1.9f}},
                                                                    {"IceBlock", {1.2f, 1.2f}},
                                                                    {"IceWall", {2, 1}},
                                                                    {"Pillar", {1.2f, 1.2f}},
                                                                    {"Pipe", {1.2f, 1.4f}},
                                                                    {"Sarcophagus", {1.4f, 2.4f}},
                                                                    {"Skull", {2, 2.3f}},
                                                                    {"StandingPipe", {0.8f, 0.8f}},
                                                                    {"Statue", {1.5f, 1.5f}},
                                                                    {"Toad", {1.9f, 2.2f}},
                                                                    {"Winch", {2, 2}}};
  const auto found = footprints.find(name);
  return found == footprints.end() ? engine::Vector2() : found->second;
}

}  // namespace rooms
