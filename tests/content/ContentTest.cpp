/*
 * Expects the template checker to find no faults, then writes a few broken templates and compares
 * the errors that reading them gives.
 */
#include <fstream>

#include <gmock/gmock.h>

#include "engine/assets/Assets.h"
#include "engine/core/Log.h"
#include "game/Components.h"
#include "tests/support/TempFolder.h"
#include "tests/support/TestWorld.h"
#include "tools/templates/Check.h"

namespace {

// Gives an empty text if nothing is thrown. That contains none of the expected faults, so a broken
// template that is read without complaint fails the test.
std::string ErrorOf(auto read) {
  try {
    read();
    return "";
  } catch (...) {
    return engine::MessageOf(std::current_exception());
  }
}

}  // namespace

TEST(ContentTest, EveryTemplateAndSceneCanBeRead) {
  EXPECT_THAT(templates::FindFaults(), testing::IsEmpty());
}

// Otherwise an unknown name would just show or play nothing.
TEST(ContentTest, UnknownTextsIconsAndSoundsAreErrors) {
  TestWorld world;
  RegisterComponents();
  const struct {
    const char *component, *fault;
  } cases[] = {
      {R"(<LabelTerm term="hall_of_kigns"/>)", R"(Wrong.xml:1: LabelTerm.term: there is no text "hall_of_kigns")"},
      {R"(<Icon icon="glod"/>)", R"(Wrong.xml:1: Icon.icon: there is no icon "glod")"},
      {R"(<PlaySoundOnClick eventKey="Bell"/>)", R"(PlaySoundOnClick.eventKey: there is no sound "Bell")"},
  };
  for (const auto& [component, fault] : cases) {
    TempFolder folder;
    create_directory(folder.path / "templates");
    std::ofstream(folder.path / "templates/Wrong.xml") << "<object>" << component << "</object>";
    engine::Assets assets({folder.path});
    // Only part of the message is compared: the fault of the sound, for example, is listed without
    // file and line.
    EXPECT_THAT(ErrorOf([&] { assets.Template("Wrong"); }), testing::HasSubstr(fault));
  }
}
