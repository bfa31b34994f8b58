#include <gtest/gtest.h>

#include "engine/core/Log.h"
#include "engine/data/Folders.h"
#include "engine/data/Localisation.h"
#include "engine/data/Terms.h"
#include "game/Components.h"
#include "game/presentation/texts/StringFromEnum.h"
#include "tests/support/ExpectLog.h"
#include "tests/support/TempFolder.h"

namespace {

std::vector<std::string> expected;

void CheckLogEntry(const engine::LogEntry& entry) {
  if (entry.kind == engine::LogKind::Log) return;
  if (LogCapture::current) {
    LogCapture::current->text += entry.text + '\n';
    return;
  }
  const auto announced = std::ranges::find_if(
      expected, [&](const std::string& text) { return entry.text.find(text) != std::string::npos; });
  if (announced == expected.end())
    ADD_FAILURE() << "Unexpected log entry: " << entry.text;
  else
    expected.erase(announced);
}

// Also restores the English texts before each test, because tests that play the game replace them.
class LogChecker : public testing::EmptyTestEventListener {
  void OnTestStart(const testing::TestInfo&) override {
    expected.clear();
    engine::SetLanguage(english);
  }
  void OnTestEnd(const testing::TestInfo&) override {
    for (const std::string& text : expected) ADD_FAILURE() << "Missing log entry: " << text;
    expected.clear();
  }

  const engine::Terms english = engine::ReadTerms(engine::ContentFolder() / "terms/English");
};

}  // namespace

void ExpectLog(std::string text) {
  expected.push_back(std::move(text));
}

int main(int argc, char** argv) {
  const TempFolder tempFolder;  // lets several test runs work in parallel
  setenv("TMPDIR", tempFolder.path.c_str(), true);
  setenv("TEST_TMPDIR", tempFolder.path.c_str(), true);
  setenv("ALSOFT_DRIVERS", "null", true);  // a silent sound device, which works on any machine
  testing::InitGoogleTest(&argc, argv);
  testing::UnitTest::GetInstance()->listeners().Append(new LogChecker);
  const auto connection = engine::OnLog().Connect(CheckLogEntry);
  RegisterComponents();
  // The names of enumeration members, which the game reads from its built content.
  presentation::StringFromEnum::LoadJSON(presentation::StringFromEnum::MakeJSON());
  return RUN_ALL_TESTS();
}
