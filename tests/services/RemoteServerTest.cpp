/*
 * Checks which addresses RemoteServer accepts: encrypted ones, and unencrypted ones only if the
 * host is this machine.
 */
#include "services/RemoteServer.h"

#include <gtest/gtest.h>

TEST(RemoteServerTest, UnencryptedRemoteAddressesAreRejected) {
  for (const char* address : {"https://king.test", "http://localhost:8080", "http://127.0.0.1/game/"})
    EXPECT_TRUE(services::RemoteServer(address).Address().ends_with('/'))
        << address << ": the paths of requests are appended to it";
  for (const char* address : {"http://king.test", "king.test", "http://localhost.king.test/",
                              "http://localhost:80@king.test/", "file:///etc", ""})
    EXPECT_THROW(services::RemoteServer{address}, std::runtime_error) << address;
}
