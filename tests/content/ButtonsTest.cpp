/*
 * Collects the events that EventSender views in templates and scenes send, and the events in the
 * transitions of the flow states, then expects each sent event among the handled ones. The reverse
 * isn't checked, so a transition without a button is fine.
 */
#include <set>

#include "engine/assets/Assets.h"
#include "engine/core/Enumeration.h"
#include "engine/data/Folders.h"
#include "game/Components.h"
#include "game/flow/States.h"
#include "game/ui/windows/EventSender.h"
#include "tests/support/TestWorld.h"

namespace {

std::set<app::Event> SentByButtons() {
  engine::Assets assets({engine::ContentFolder()});
  std::set<app::Event> events;
  const auto read = [&](const engine::Object& object) {
    for (const ui::EventSender* view : object.AllInSubtree<ui::EventSender>()) events.insert(view->EventToSend());
  };
  for (const std::string& path : assets.TemplatesIn("")) read(*assets.Template(path));
  for (const std::string& name : assets.SceneNames()) {
    engine::Scene scene(name);  // its objects stay inactive
    assets.BuildScene(name, scene);
    for (const auto& root : scene.Roots()) read(*root);
  }
  return events;
}

}  // namespace

// Otherwise, a button would do nothing.
TEST(ButtonsTest, FlowStatesHandleWhatButtonsSend) {
  TestWorld world;
  RegisterComponents();
  std::set<app::Event> handled;
  for (const flow::StateRow& state : flow::stateRows) {
    // A state also counts as handling the transitions of the rows it is based on, up to the row
    // without a base.
    for (const flow::StateRow* row = &state; row; row = row->base)
      for (const flow::Transition& transition : row->transitions) handled.insert(transition.event);
  }
  const std::set<app::Event> sent = SentByButtons();
  // Without this, a search that finds no buttons would pass, as the loop below would check
  // nothing.
  EXPECT_GT(sent.size(), 10u);
  for (const app::Event event : sent) EXPECT_TRUE(handled.contains(event)) << engine::NameOf(event);
}
