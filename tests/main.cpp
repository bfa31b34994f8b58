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

void JudgeLog(const engine::LogEntry& entry) {
  if (entry.kind == engine::LogKind::Log) return;
  if (HeardLog::current) {
    HeardLog::current->text += entry.text + '\n';
    return;
  }
  const auto announced = std::ranges::find_if(
      expected, [&](const std::string& text) { return entry.text.find(text) != std::string::npos; });
  if (announced == expected.end())
    ADD_FAILURE() << "Not expected in the log: " << entry.text;
  else
    expected.erase(announced);
}

// Also gives each test the texts it expects: a game that was played leaves its own behind.
class Judge : public testing::EmptyTestEventListener {
  void OnTestStart(const testing::TestInfo&) override {
    expected.clear();
    engine::SetLanguage(english);
  }
  void OnTestEnd(const testing::TestInfo&) override {
    for (const std::string& text : expected) ADD_FAILURE() << "Expected in the log, and never written: " << text;
    expected.clear();
  }

  const engine::Terms english = engine::ReadTerms(engine::ContentFolder() / "terms/English");
};

}  // namespace

void ExpectLog(std::string text) {
  expected.push_back(std::move(text));
}

int main(int argc, char** argv) {
  const TempFolder own;  // two runs at once don't disturb each other
  setenv("TMPDIR", own.path.c_str(), true);
  setenv("TEST_TMPDIR", own.path.c_str(), true);
  testing::InitGoogleTest(&argc, argv);
  testing::UnitTest::GetInstance()->listeners().Append(new Judge);
  const auto judging = engine::OnLog().Connect(JudgeLog);
  RegisterComponents();
  presentation::StringFromEnum::LoadJSON(presentation::StringFromEnum::MakeJSON());
  return RUN_ALL_TESTS();
}
