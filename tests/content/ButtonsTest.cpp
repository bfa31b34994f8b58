#include <set>

#include "engine/assets/Assets.h"
#include "engine/data/Folders.h"
#include "game/Components.h"
#include "game/flow/States.h"
#include "game/ui/windows/UIView.h"
#include "tests/support/TestWorld.h"

namespace {

std::set<std::string> NamedInContent() {
  engine::Assets assets({engine::ContentFolder()});
  std::set<std::string> names;
  const auto read = [&](const engine::Object& object) {
    for (const ui::UIView* view : object.AllInSubtree<ui::UIView>()) names.insert(view->ViewName());
  };
  for (const std::string& path : assets.TemplatesIn("")) read(*assets.Template(path));
  for (const std::string& name : assets.SceneNames()) {
    engine::Scene scene(name);  // its objects stay inactive
    assets.BuildScene(name, scene);
    for (const auto& root : scene.Roots()) read(*root);
  }
  names.erase("");  // from templates for repeated items, whose copies get their names at runtime
  return names;
}

}  // namespace

// States react to buttons by name, so a misspelt name would make a button do nothing.
TEST(ButtonsTest, ContentAndFlowStatesNameTheSameButtons) {
  TestWorld world;
  RegisterComponents();
  std::set<std::string> handled;
  for (const flow::StateRow& state : flow::stateRows) {
    for (const flow::StateRow* row = &state; row; row = row->base)
      for (const auto& [view, event] : row->buttons) handled.emplace(view);
  }
  EXPECT_EQ(NamedInContent(), handled);
}
