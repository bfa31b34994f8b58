/*
 * Takes write permission from a folder for the lifetime of an object, even when the process is
 * root. The folder guard holds the capability guard as its first member, so capabilities drop
 * before the first chmod and return after the last.
 */
#pragma once
#include <linux/capability.h>
#include <sys/stat.h>
#include <sys/syscall.h>
#include <unistd.h>

#include <filesystem>

// While this exists, file permissions apply to root as well.
class WithoutRootPrivileges {
 public:
  WithoutRootPrivileges() {
    syscall(SYS_capget, &header, capabilities);
    __user_cap_data_struct reduced[2] = {capabilities[0], capabilities[1]};
    // Only the effective set shrinks. The permitted set stays, which lets the destructor raise
    // both again.
    reduced[0].effective &= ~(1u << CAP_DAC_OVERRIDE | 1u << CAP_DAC_READ_SEARCH);
    syscall(SYS_capset, &header, reduced);
  }
  WithoutRootPrivileges(const WithoutRootPrivileges&) = delete;
  ~WithoutRootPrivileges() { syscall(SYS_capset, &header, capabilities); }

 private:
  __user_cap_header_struct header{_LINUX_CAPABILITY_VERSION_3, 0};
  __user_cap_data_struct capabilities[2]{};
};

// Makes a folder and the files in it read-only while this exists.
class ReadOnlyFolder {
 public:
  explicit ReadOnlyFolder(std::filesystem::path folder) : folder(std::move(folder)) { SetMode(S_IRUSR | S_IXUSR); }
  ReadOnlyFolder(const ReadOnlyFolder&) = delete;
  ~ReadOnlyFolder() { SetMode(S_IRWXU); }

 private:
  // Covers the folder and its direct entries, not what lies deeper.
  void SetMode(mode_t mode) const {
    chmod(folder.c_str(), mode);
    for (const auto& file : std::filesystem::directory_iterator(folder)) chmod(file.path().c_str(), mode);
  }

  const WithoutRootPrivileges withoutPrivileges;
  const std::filesystem::path folder;
};
