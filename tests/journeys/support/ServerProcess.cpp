#include "tests/journeys/support/ServerProcess.h"

#include <arpa/inet.h>
#include <fcntl.h>
#include <sys/wait.h>
#include <unistd.h>

#include <csignal>
#include <stdexcept>

namespace {

sockaddr_in LocalAddress(int port) {
  return {.sin_family = AF_INET, .sin_port = htons(static_cast<uint16_t>(port)), .sin_addr = {htonl(INADDR_LOOPBACK)}};
}

bool IsFree(int port) {
  const int handle = socket(AF_INET, SOCK_STREAM, 0);
  const sockaddr_in address = LocalAddress(port);
  const bool isFree = bind(handle, reinterpret_cast<const sockaddr*>(&address), sizeof address) == 0;
  close(handle);
  return isFree;
}

// A port that stays free until the server takes it, and while the server is stopped: concurrent tests start their
// search elsewhere, and the system itself only hands out higher ports.
int FreePort() {
  constexpr int lowest = 10'000, count = 20'000, spacing = 16;
  int port = lowest + getpid() * spacing % count;
  while (!IsFree(port)) ++port;
  return port;
}

bool Listens(int port) {
  const int handle = socket(AF_INET, SOCK_STREAM, 0);
  const sockaddr_in address = LocalAddress(port);
  const bool isConnected = connect(handle, reinterpret_cast<const sockaddr*>(&address), sizeof address) == 0;
  close(handle);
  return isConnected;
}

}  // namespace

ServerProcess::ServerProcess() : port(FreePort()) {
  Start();
}

void ServerProcess::Start() {
  const std::string program = std::filesystem::read_symlink("/proc/self/exe").parent_path() / "server_tool";
  const std::string portText = std::to_string(port), folder = this->folder.path;
  process = fork();
  if (process == 0) {
    dup2(open("/dev/null", O_WRONLY), STDOUT_FILENO);
    execl(program.c_str(), program.c_str(), portText.c_str(), folder.c_str(), nullptr);
    _exit(127);
  }
  constexpr int maxTries = 60'000;  // a minute or more, because the machine may be busy
  for (int tries = 0; !Listens(port); ++tries) {
    if (tries == maxTries || waitpid(process, nullptr, WNOHANG) != 0)
      throw std::runtime_error(program + " didn't start");
    usleep(1000);
  }
}

void ServerProcess::Stop() {
  if (process <= 0) return;
  kill(process, SIGTERM);
  waitpid(std::exchange(process, 0), nullptr, 0);
}
