/*
 * Sends requests straight to the server's Handle, without a network, and checks the status of each
 * reply. The limits on saves must stop costly requests and still let the largest honest save pass.
 * The other tests are about state on the disk: a server is destroyed and another one is opened on
 * the same folder, which must still know the key that a registration returned.
 */
#include "tools/server/PublicServer.h"

#include <gtest/gtest.h>

#include <limits>

#include "engine/data/Json.h"
#include "game/model/save/Save.h"
#include "game/online/Messages.h"
#include "tests/support/ReadOnlyFolder.h"
#include "tests/support/TempFolder.h"

namespace {

// Passed to each call, so that no result depends on the clock.
const engine::DateTime now(2026, 5, 1);

// The save travels as a string inside the JSON of the body. The id is the same each time, so
// sending the request again is a retry.
services::Request Registration(const std::optional<std::string>& save = {}) {
  return {.path = "registration", .body = engine::ToWire(online::RegistrationRequest{.playerSave = save}), .id = "one"};
}

// Both heroes own something of everything, and the player has bought a pack of crystals five times a week.
std::string SaveAfterTenYears() {
  model::save::PlayerSave save;
  save.characters.resize(2);
  for (model::save::Hero& hero : save.characters) hero.stash.resources.assign(700, model::save::Gem());
  save.grantedRewards.assign(500, "season-drow_female-1767225600-stars@12345678");
  save.grantedPurchases.assign(2600, std::string(32, 'x'));
  return engine::ToJson(save);
}

// A count of 3 gives {"chs":[{},{},{}]}. Each further hero costs 3 bytes of text, so 50,000 of
// them fit into about 150 kB but become 50,000 objects in memory.
std::string SaveWithHeroes(int count) {
  std::string heroes = "{}";
  for (int i = 1; i < count; ++i) heroes += ",{}";
  return "{\"chs\":[" + heroes + "]}";
}

std::string SaveWithTimers(int count) {
  model::save::PlayerSave save;
  for (int i = 0; i < count; ++i) save.playerTimers.Add(std::to_string(i), now);
  return engine::ToJson(save);
}

}  // namespace

TEST(PublicServerTest, RequestsThatWouldKeepOthersWaitingAreRejected) {
  // 413 is about the length alone: the spaces after the last save leave its JSON valid. The saves
  // with status 400 are refused for what they contain.
  const struct {
    const char* what;
    std::string save;
    int status;
  } cases[] = {
      {"the largest save of an honest player", SaveAfterTenYears(), 200},
      {"a small save that needs much memory", SaveWithHeroes(50'000), 400},
      {"a map with thousands of entries, which may have the same hash", SaveWithTimers(2000), 400},
      {"a save that is too large", SaveWithHeroes(1) + std::string(300'000, ' '), 413},
  };
  const TempFolder folder;
  server::PublicServer server(folder.path);
  for (const auto& [what, save, status] : cases)
    EXPECT_EQ(server.Handle(Registration(save), now).status, status) << what;
}

TEST(PublicServerTest, RegistrationCantPassForADownload) {
  const TempFolder folder;
  services::Request request = Registration();
  request.path = "registration?/../content/";
  EXPECT_EQ(server::PublicServer(folder.path).Handle(request, now).status, 404);
}

TEST(PublicServerTest, LastSpaceOnTheDiskIsKeptForKnownPlayers) {
  const TempFolder folder;
  create_directory(folder.path / "reports");
  // This server has its usual limit and is gone after this line, so the next one can know the
  // player only from the folder.
  const services::Reply registered = server::PublicServer(folder.path).Handle(Registration(), now);
  const std::string key = engine::FromWire<online::RegistrationResponse>(registered.body).authToken;

  // No disk has this much free space, so the server acts as if its reserve had been reached.
  constexpr auto moreThanThereIs = std::numeric_limits<std::uintmax_t>::max();
  server::PublicServer server(folder.path, moreThanThereIs);
  EXPECT_EQ(server.Handle(Registration(), now).status, 500);
  EXPECT_EQ(server.Handle({.path = "topics/qir_1.4", .body = R"({"records": []})"}, now).status, 500);
  EXPECT_EQ(server.Handle({.path = "session/end", .body = "{}", .key = key}, now).status, 200);
}

TEST(PublicServerTest, RequestFailsIfItCantBeSaved) {
  const TempFolder folder;
  const services::Request registration = Registration();
  services::Reply reply;
  {
    server::PublicServer server(folder.path);
    {
      // Lasts until the end of the inner block, so the folder can be written again when the
      // request is retried on the same server.
      const ReadOnlyFolder full(folder.path);
      reply = server.Handle(registration, now);
      EXPECT_EQ(reply.status, 500);
      EXPECT_NE(reply.body.find(folder.path.string()), std::string::npos) << "the reason, which the server logs";
    }
    reply = server.Handle(registration, now);
    EXPECT_EQ(reply.status, 200) << "a retry succeeds";
  }
  const std::string key = engine::FromWire<online::RegistrationResponse>(reply.body).authToken;
  // The first server is gone by now. That the key works here proves that the retry was saved and
  // not just answered.
  server::PublicServer server(folder.path);
  EXPECT_EQ(server.Handle({.path = "sync", .body = "{}", .key = key}, now).status, 200);
}
