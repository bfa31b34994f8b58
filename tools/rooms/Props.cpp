/*
 * Holds the tables that say which decorations belong to a theme, where their templates are and how
 * much floor they block. PropsOf gives the names for a theme, FindDecoration turns such a name
 * into the path of a template, and FootprintOf gives its size. The names connect the three, so one
 * that is spelled differently in a table is not found there.
 */
#include "tools/rooms/Props.h"

#include <filesystem>
#include <map>

#include "engine/data/Folders.h"

namespace rooms {

namespace {

// Separate from the map below because EmberDelve and OldMineshaft start from a copy of it, as
// Ossuary does from catacomb. A change here therefore changes those themes too.
const Props mineshaft{.lights = {"Crystal", "Lantern"},
                      .heap = {"Barrel", "Crate", "Ore", "Rocks"},
                      .large = {"Cart", "BigRocks"},
                      .onWalls = {"walls/mineshaft/tools", "walls/mineshaft/vein", "walls/mineshaft/boards"},
                      .scattered = {"Rocks"}};
// Urn is two of the three entries of the heap, so it is chosen two times in three. Lists that
// aren't named here, such as onWalls, stay empty.
const Props catacomb{.lights = {"Candles"},
                     .heap = {"Urn", "Urn", "Bones"},
                     .large = {"Sarcophagus", "Coffin", "BrokenPillar"},
                     .hanging = {"Banner"},
                     .scattered = {"Bones"}};

// For a theme with the rooms of another one. Only the models on its walls may differ from the original: everything else
// must be in the same places, or the fights would change.
Props WithOnWalls(Props props, std::vector<std::string> onWalls) {
  // The props were passed by value, so this changes a copy and leaves the original theme as it is.
  props.onWalls = std::move(onWalls);
  return props;
}

}  // namespace

const Props& PropsOf(config::Theme theme) {
  using enum config::Theme;
  // Built at the first call and kept until the program ends, so the returned references stay
  // valid. It copies mineshaft and catacomb, which must be initialised by then: don't call this
  // while another file's globals are being initialised.
  static const std::map<config::Theme, Props> props = {
      {Mineshaft, mineshaft},
      {Catacomb, catacomb},
      {Sewers,
       {.lights = {"Mushrooms"},
        .heap = {"Barrel", "Barrel", "Mushrooms"},
        .large = {"Pipe", "StandingPipe"},
        .onWalls = {"walls/sewers/outlet"},
        .scattered = {"Grate", "Mushrooms"}}},
      {IceCave,
       {.lights = {"Crystal"},
        .heap = {"Icicles", "Crate", "Snow"},
        .large = {"IceWall", "IceBlock"},
        .onWalls = {"walls/icecave/icicles"},
        .scattered = {"Snow", "Icicles"}}},
      {EmberDelve, WithOnWalls(mineshaft, {"walls/emberdelve/crack", "walls/emberdelve/tools"})},
      {Ossuary, WithOnWalls(catacomb, {"walls/ossuary/skulls"})},
      {SunkenMarket,
       {.lights = {"Campfire", "Lanterns"},
        .heap = {"Barrel", "Crate", "Basket"},
        .large = {"Stall"},
        .scattered = {"Basket", "Rope"}}},
      {OldMineshaft, WithOnWalls(mineshaft, {"walls/oldmineshaft/banner", "walls/oldmineshaft/shield"})},
      {Plains,
       {.lights = {"Campfire", "Fireflies"},
        .heap = {"Stump", "Rocks", "Bush"},
        .large = {"BigRocks"},
        .scattered = {"Bush", "Rocks"}}}};
  const auto found = props.find(theme);
  if (found == props.end())
    throw std::invalid_argument(fmt::format("There are no props for {}", engine::NameOf(theme)));
  return found->second;
}

std::string FindDecoration(config::Theme theme, const std::string& name) {
  // The theme's own folder comes first, so its template wins over a shared one of the same name.
  // The empty string stands for the shared folder: DoorMist is looked up in the folder of the
  // theme and then directly in Decoration.
  for (const std::string& folder : {std::string(engine::NameOf(theme)) + "/", std::string()}) {
    const std::string path = "Prefabs/Levels/Decoration/" + folder + name;
    // Looks for the file on disk, but returns the path without the templates folder and the
    // extension, the form in which templates are requested elsewhere.
    if (exists(engine::ContentFolder() / "templates" / (path + ".xml"))) return path;
  }
  return {};
}

engine::Vector2 FootprintOf(const std::string& name) {
  // Width and depth before any rotation: a Cart takes 1.5 by 1.8. Each name listed as large in the
  // props above has an entry here.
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
                                                                    {"Stall", {1.6f, 1.4f}},
                                                                    {"StandingPipe", {0.8f, 0.8f}},
                                                                    {"Statue", {1.5f, 1.5f}},
                                                                    {"Toad", {1.9f, 2.2f}},
                                                                    {"Winch", {2, 2}}};
  // Unlike a theme without props, an unknown name is no error. A new decoration that should block
  // the floor needs an entry, or it counts as a small one with a footprint of zero.
  const auto found = footprints.find(name);
  return found == footprints.end() ? engine::Vector2() : found->second;
}

}  // namespace rooms
