#include "tools/templates/Check.h"

#include "engine/assets/Assets.h"
#include "engine/core/Log.h"
#include "engine/data/Folders.h"
#include "game/Components.h"
#include "tests/support/TestWorld.h"

namespace templates {

std::set<std::string> FindFaults() {
  TestWorld world;
  RegisterComponents();
  engine::Assets assets({engine::ContentFolder()});
  const auto paths = assets.TemplatesIn("");
  const auto scenes = assets.SceneNames();
  if (paths.empty() || scenes.empty()) return {"There are no templates or no scenes"};

  std::set<std::string> faults;  // a fault in a template is found again in each of its copies
  const auto check = [&](auto read) {
    try {
      read();
    } catch (...) {
      faults.insert(engine::MessageOf(std::current_exception()));
    }
  };
  for (const std::string& path : paths) check([&] { assets.Template(path); });
  for (const std::string& name : scenes) {
    engine::Scene scene(name);  // its objects stay inactive
    check([&] { assets.BuildScene(name, scene); });
  }
  return faults;
}

}  // namespace templates
