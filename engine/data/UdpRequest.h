#pragma once
#include <chrono>
#include <string>
#include <string_view>

namespace engine {

// Sends one UDP datagram over IPv4 and blocks until the reply arrives (up to 1 KB), so use it on worker threads only.
// Throws on any failure. If the host has several addresses, it picks one at random.
std::string SendUdpRequest(const std::string& host, int port, std::string_view request, std::chrono::seconds timeout);

}  // namespace engine
