/*
 * Checks that ServiceSettings reads attributes by tag and name from services.xml when it is
 * constructed, and that a missing file or attribute gives an empty string.
 */
#include "engine/data/ServiceSettings.h"

#include "tests/support/TempFolder.h"

TEST(ServiceSettingsTest, ValuesAreReadFromTheFileIfItExists) {
  const TempFolder temporary;
  const engine::Files files(temporary.path);
  EXPECT_EQ(engine::ServiceSettings(files).Get("TimeServer", "host"), "");

  files.Replace("services.xml", "<services>\n  <TimeServer host=\"time.example.org\"/>\n</services>");
  EXPECT_EQ(engine::ServiceSettings(files).Get("TimeServer", "host"), "time.example.org");
  EXPECT_EQ(engine::ServiceSettings(files).Get("TimeServer", "port"), "");

  files.Replace("services.xml", "<services><Page name=\"b\"/><Page name=\"a\"/></services>");
  const auto pages = engine::ServiceSettings(files).All("Page");
  ASSERT_EQ(pages.size(), 2u);
  EXPECT_EQ(pages[0].at("name"), "b") << "in the order of the file";

  files.Replace("services.xml", "<services>\n  <TimeServer host=");
  try {
    engine::ServiceSettings broken(files);
    FAIL() << "a broken file was accepted";
  } catch (const std::runtime_error& error) {
    EXPECT_NE(std::string(error.what()).find("services.xml:2:"), std::string::npos) << error.what();
  }
}
