#include "tools/server/PublicServer.h"

#include <gtest/gtest.h>

#include "engine/data/Json.h"
#include "game/online/Messages.h"
#include "tests/support/ReadOnlyFolder.h"
#include "tests/support/TempFolder.h"

TEST(PublicServerTest, RequestFailsIfItCantBeSaved) {
  const TempFolder folder;
  const engine::DateTime now(2026, 5, 1);
  const services::Request registration{
      .path = "registration", .body = engine::ToWire(online::RegistrationRequest{}), .id = "first"};
  services::Reply reply;
  {
    server::PublicServer server(folder.path);
    {
      const ReadOnlyFolder full(folder.path);
      reply = server.Handle(registration, now);
      EXPECT_EQ(reply.status, 500);
      EXPECT_NE(reply.body.find(folder.path.string()), std::string::npos) << "the reason, which the server logs";
    }
    reply = server.Handle(registration, now);
    EXPECT_EQ(reply.status, 200) << "a retry succeeds";
  }
  const std::string key = engine::FromWire<online::RegistrationResponse>(reply.body).authToken;
  server::PublicServer server(folder.path);
  EXPECT_EQ(server.Handle({.path = "sync", .body = "{}", .key = key}, now).status, 200);
}
