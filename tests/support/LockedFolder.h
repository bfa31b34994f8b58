#pragma once
#include <linux/capability.h>
#include <sys/stat.h>
#include <sys/syscall.h>
#include <unistd.h>

#include <filesystem>

// While this exists, file permissions apply to root as well.
class OrdinaryUser {
 public:
  OrdinaryUser() {
    syscall(SYS_capget, &header, powers);
    __user_cap_data_struct fewer[2] = {powers[0], powers[1]};
    fewer[0].effective &= ~(1u << CAP_DAC_OVERRIDE | 1u << CAP_DAC_READ_SEARCH);
    syscall(SYS_capset, &header, fewer);
  }
  OrdinaryUser(const OrdinaryUser&) = delete;
  ~OrdinaryUser() { syscall(SYS_capset, &header, powers); }

 private:
  __user_cap_header_struct header{_LINUX_CAPABILITY_VERSION_3, 0};
  __user_cap_data_struct powers[2]{};
};

// Makes a folder and the files in it read-only while this exists.
class LockedFolder {
 public:
  explicit LockedFolder(std::filesystem::path folder) : folder(std::move(folder)) { Allow(S_IRUSR | S_IXUSR); }
  LockedFolder(const LockedFolder&) = delete;
  ~LockedFolder() { Allow(S_IRWXU); }

 private:
  void Allow(mode_t mode) const {
    chmod(folder.c_str(), mode);
    for (const auto& file : std::filesystem::directory_iterator(folder)) chmod(file.path().c_str(), mode);
  }

  const OrdinaryUser user;
  const std::filesystem::path folder;
};
