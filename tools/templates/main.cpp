// Reads all templates and scenes, and prints what is wrong with them. The build runs it, so that mistakes are found
// before anybody opens the window that contains them.
#include <fmt/format.h>

#include <set>

#include "engine/assets/Assets.h"
#include "engine/core/Log.h"
#include "engine/data/Folders.h"
#include "game/Components.h"
#include "tests/support/TestWorld.h"

int main() {
  TestWorld world;
  RegisterComponents();
  engine::Assets assets({engine::ContentFolder()});

  std::set<std::string> faults;  // a fault in a template is found again in each of its copies
  const auto check = [&](auto read) {
    try {
      read();
    } catch (...) {
      faults.insert(engine::MessageOf(std::current_exception()));
    }
  };
  for (const std::string& path : assets.TemplatesIn("")) check([&] { assets.Template(path); });
  for (const std::string& name : assets.SceneNames()) {
    engine::Scene scene(name);
    check([&] { assets.BuildScene(name, scene); });
  }
  for (const std::string& fault : faults) fmt::print(stderr, "{}\n", fault);
  return faults.empty() ? 0 : 1;
}
