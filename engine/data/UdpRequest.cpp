/*
 * Sends one UDP packet to a host and returns the first reply, blocking the caller until then. It
 * resolves the name to IPv4 addresses, picks one, and connects a socket to it that has a time
 * limit. Any failure on the way throws an exception, and a lost packet isn't sent again.
 */
#include "engine/data/UdpRequest.h"

#include <fmt/format.h>
#include <netdb.h>
#include <sys/socket.h>
#include <unistd.h>

#include <cerrno>
#include <memory>
#include <random>
#include <stdexcept>
#include <system_error>
#include <vector>

namespace engine {

namespace {

struct Socket {
  Socket() : handle(socket(AF_INET, SOCK_DGRAM | SOCK_CLOEXEC, 0)) {}
  Socket(const Socket&) = delete;
  ~Socket() { close(handle); }
  const int handle;
};

// Must directly follow the system call, because another call could overwrite errno.
void Check(bool success, const std::string& host) {
  if (!success) throw std::system_error(errno, std::generic_category(), host);
}

}  // namespace

std::string SendUdpRequest(const std::string& host, int port, std::string_view request, std::chrono::seconds timeout) {
  addrinfo hints{.ai_family = AF_INET, .ai_socktype = SOCK_DGRAM};
  addrinfo* found = nullptr;
  if (const int error = getaddrinfo(host.c_str(), std::to_string(port).c_str(), &hints, &found))
    throw std::runtime_error(fmt::format("{}: {}", host, gai_strerror(error)));
  // The chosen address is part of this list, so the list has to live until connect is done.
  const std::unique_ptr<addrinfo, void (*)(addrinfo*)> holder(found, freeaddrinfo);
  std::vector<const addrinfo*> addresses;
  for (const addrinfo* next = found; next; next = next->ai_next) addresses.push_back(next);
  // A random choice, so a new call after a timeout may reach another server.
  const addrinfo& address = *addresses[std::random_device()() % addresses.size()];

  const Socket socket;
  // Limits sending and receiving separately, so both together can take twice as long. Zero would
  // mean no limit.
  const timeval limit{.tv_sec = timeout.count()};
  Check(setsockopt(socket.handle, SOL_SOCKET, SO_SNDTIMEO, &limit, sizeof limit) == 0, host);
  Check(setsockopt(socket.handle, SOL_SOCKET, SO_RCVTIMEO, &limit, sizeof limit) == 0, host);
  // This sends nothing over UDP. It sets the destination for send, and makes recv ignore packets
  // from other addresses.
  Check(connect(socket.handle, address.ai_addr, address.ai_addrlen) == 0, host);
  Check(send(socket.handle, request.data(), request.size(), 0) == static_cast<ssize_t>(request.size()), host);

  std::string reply(1024, '\0');
  // A reply of more than 1024 bytes is cut off. After a timeout, the result is -1, and Check
  // throws.
  const ssize_t size = recv(socket.handle, reply.data(), reply.size(), 0);
  Check(size >= 0, host);
  reply.resize(static_cast<size_t>(size));
  return reply;
}

}  // namespace engine
