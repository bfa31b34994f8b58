#pragma once
#include <sys/resource.h>

#include <csignal>

// While this exists, this program can't write to any file, as if all disks were full.
class FullDisk {
 public:
  FullDisk() {
    std::signal(SIGXFSZ, SIG_IGN);  // the write fails instead
    getrlimit(RLIMIT_FSIZE, &original);
    const rlimit none{.rlim_cur = 0, .rlim_max = original.rlim_max};
    setrlimit(RLIMIT_FSIZE, &none);
  }
  FullDisk(const FullDisk&) = delete;
  ~FullDisk() { setrlimit(RLIMIT_FSIZE, &original); }

 private:
  rlimit original{};
};
