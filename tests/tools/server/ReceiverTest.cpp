#include "tools/server/Receiver.h"

#include <gtest/gtest.h>

#include "tests/support/TempFolder.h"

TEST(ReceiverTest, ReportsAreAppendedToTheFileOfTheirTopic) {
  const TempFolder folder;
  const engine::Files files(folder.path / "reports");
  const server::Receiver receiver(files);
  const std::string body = R"({"records": [{"value": {"n": 1}}, {"value": {"n": 2}}]})";
  const struct {
    const char* path;
    std::string body;
    int status;
  } cases[] = {
      {"topics/play", body, 200},
      {"topics/play", body, 200},
      {"topics/", body, 404},
      {"topics/../key", body, 404},
      {"topics/play", "{\"records\"", 400},
      {"topics/play", R"({"records": [{"value": 1}, {}]})", 400},
  };
  for (const auto& [path, sent, status] : cases)
    EXPECT_EQ(receiver.Handle({.path = path, .body = sent}).status, status) << path << sent;
  EXPECT_EQ(files.Read("play.jsonl"), "{\"n\":1}\n{\"n\":2}\n{\"n\":1}\n{\"n\":2}\n");
  EXPECT_EQ(std::distance(std::filesystem::directory_iterator(files.Folder()), {}), 1);
}
