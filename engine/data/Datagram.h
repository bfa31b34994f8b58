#pragma once
#include <chrono>
#include <string>
#include <string_view>

namespace engine {

// Sends one datagram over IPv4 and waits for the answer, up to 1 KB. For worker threads; every failure is an error. Of
// several addresses that a host has, chance takes one.
std::string AskByDatagram(const std::string& host, int port, std::string_view request, std::chrono::seconds patience);

}  // namespace engine
