/*
 * Posts batches of records to topics and checks both the replies and the files that result. Each
 * value becomes one line of the file named after its topic, and reports are only accepted while
 * their folder exists.
 */
#include "tools/server/Receiver.h"

#include <gtest/gtest.h>

#include "engine/data/Files.h"
#include "tests/support/TempFolder.h"

TEST(ReceiverTest, ReportsAreAppendedToTheFileOfTheirTopic) {
  const TempFolder folder;
  const std::filesystem::path reports = folder.path / "reports";
  const server::Receiver receiver(reports);
  const std::string body = R"({"records": [{"value": {"n": 1}}, {"value": {"n": 2}}]})";
  EXPECT_EQ(receiver.Handle({.path = "topics/qir_1.4", .body = body}).status, 404);
  EXPECT_FALSE(exists(reports)) << "the owner of the server doesn't want any reports";

  create_directory(reports);
  const struct {
    const char* path;
    std::string body;
    int status;
  } cases[] = {
      {"topics/qir_1.4", body, 200},
      {"topics/qir_1.4", body, 200},
      {"topics/qir_1.4_errors_dev", body, 200},
      {"topics/", body, 404},
      {"topics/../key", body, 404},
      {"topics/any_name", body, 404},
      {"topics/qir_1.4", "{\"records\"", 400},
      {"topics/qir_1.4", R"({"records": [{"value": 1}, {}]})", 400},
  };
  // The cases build on each other: the first two go to the same topic, so its file must hold both
  // batches.
  for (const auto& [path, sent, status] : cases)
    EXPECT_EQ(receiver.Handle({.path = path, .body = sent}).status, status) << path << sent;
  const engine::Files files(reports);
  // The last batch has a valid first record, but nothing of it is here: one bad record rejects the
  // whole batch.
  EXPECT_EQ(files.Read("qir_1.4.jsonl"), "{\"n\":1}\n{\"n\":2}\n{\"n\":1}\n{\"n\":2}\n");
  EXPECT_EQ(files.Read("qir_1.4_errors_dev.jsonl"), "{\"n\":1}\n{\"n\":2}\n");
  // The refused topics have left no files behind.
  EXPECT_EQ(std::distance(std::filesystem::directory_iterator(reports), {}), 2);
}
