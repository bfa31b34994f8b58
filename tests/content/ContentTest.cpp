#include "engine/assets/Assets.h"
#include "engine/core/Log.h"
#include "engine/data/Folders.h"
#include "game/Components.h"
#include "tests/support/TestWorld.h"

namespace {

std::string ErrorOf(auto read) {
  try {
    read();
    return "";
  } catch (...) {
    return engine::MessageOf(std::current_exception());
  }
}

}  // namespace

// Unknown components and fields, and children that are asked for and missing, are errors of the reading.
TEST(Content, CanBeReadToTheLastTemplateAndScene) {
  TestWorld world;
  RegisterComponents();
  engine::Assets assets({engine::ContentFolder()});
  const auto templates = assets.TemplatesBelow("");
  const auto scenes = assets.SceneNames();
  ASSERT_FALSE(templates.empty() || scenes.empty());
  for (const std::string& path : templates) EXPECT_EQ(ErrorOf([&] { assets.Template(path); }), "");
  for (const std::string& name : scenes) {
    engine::Scene scene(name, false);
    EXPECT_EQ(ErrorOf([&] { assets.BuildScene(name, scene); }), "");
  }
}
