#pragma once
#include <sys/types.h>

#include <string>

#include "tests/support/TempFolder.h"

// A game server in a process of its own, as somebody runs it for his players. Stopped and started again, it has its old
// port and folder.
class ServerProcess {
 public:
  ServerProcess();
  ~ServerProcess() { Stop(); }

  void Start();  // it listens when this returns
  void Stop();
  std::string Address() const { return "http://localhost:" + std::to_string(port); }

  const TempFolder Folder;

 private:
  int port = 0;
  pid_t process = 0;
};
