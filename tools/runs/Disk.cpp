/*
 * Defines the system's file functions anew, so that changes in one folder can be counted and made
 * to fail. Watch chooses the folder and the fault, Open remembers which descriptors belong to the
 * folder, and the other functions count a change before they pass it on to the kernel. They use
 * syscall, because calling the function of the same name would end up here again.
 */
#include "tools/runs/Disk.h"

#include <fcntl.h>
#include <sys/syscall.h>
#include <unistd.h>

#include <array>
#include <atomic>
#include <cerrno>
#include <csignal>
#include <cstdarg>
#include <cstdio>
#include <string>
#include <string_view>

namespace runs::Disk {

namespace {

std::string watched;
Fault fault = Fault::None;
int faultyChange = 0;
// Atomic, because several threads may write files at once, and each change needs its own number.
std::atomic<int> changes;
std::array<std::atomic<bool>, 4096> isWatched;  // by file descriptor

bool IsWatched(int file) {
  return file >= 0 && static_cast<size_t>(file) < isWatched.size() && isWatched[static_cast<size_t>(file)];
}
void SetWatched(int file, bool value) {
  if (file >= 0 && static_cast<size_t>(file) < isWatched.size()) isWatched[static_cast<size_t>(file)] = value;
}
bool IsWatched(const char* path) {
  // Without the first check, an empty folder would match all paths, as any text starts with an
  // empty one. Paths are compared as text, so a relative path doesn't match an absolute folder.
  return !watched.empty() && std::string_view(path).starts_with(watched);
}

// Counts a change, and returns its number. Doesn't return if the program is to be killed instead.
int CountChange() {
  const int change = ++changes;
  // Runs before the system call, so the change itself isn't made. SIGKILL can't be handled, so no
  // destructor runs and no buffer is flushed.
  if (fault == Fault::Stop && change == faultyChange) kill(getpid(), SIGKILL);
  return change;
}

// Counts a write. Returns false if the disk is full.
bool CountWrite() {
  const int change = CountChange();
  // With faultyChange 5, the writes among the changes 1 to 4 succeed, and those from 5 on fail.
  // Only writes need space here; files can still be opened, renamed and deleted.
  if (fault != Fault::Fill || change < faultyChange) return true;
  errno = ENOSPC;
  return false;
}

int Open(const char* path, int flags, mode_t mode) {
  const bool isInFolder = IsWatched(path);
  if (isInFolder && (flags & (O_CREAT | O_TRUNC))) CountChange();
  const int file = static_cast<int>(syscall(SYS_openat, AT_FDCWD, path, flags, mode));
  SetWatched(file, isInFolder);
  return file;
}

mode_t ModeOf(int flags, va_list& more) {
  // The caller passes a mode only along with O_CREAT. Reading an argument that wasn't passed would
  // be undefined.
  return flags & O_CREAT ? va_arg(more, mode_t) : 0;
}

}  // namespace

// Call this before the files are opened, since a descriptor is marked only when it is opened.
void Watch(const std::filesystem::path& folder, Fault newFault, int change) {
  watched = folder.string();
  fault = newFault;
  faultyChange = change;
  changes = 0;
}

int Changes() {
  return changes;
}

}  // namespace runs::Disk

// These replace the system's functions for the game and its libraries.
using namespace runs::Disk;

extern "C" {

int open(const char* path, int flags, ...) {
  va_list more;
  va_start(more, flags);
  const mode_t mode = ModeOf(flags, more);
  va_end(more);
  return Open(path, flags, mode);
}
int open64(const char* path, int flags, ...) {
  va_list more;
  va_start(more, flags);
  const mode_t mode = ModeOf(flags, more);
  va_end(more);
  return Open(path, flags, mode);
}
int close(int file) {
  // Cleared before the file is closed, because another thread may get the same descriptor right
  // afterwards.
  SetWatched(file, false);
  return static_cast<int>(syscall(SYS_close, file));
}
ssize_t write(int file, const void* bytes, size_t count) {
  if (IsWatched(file) && !CountWrite()) return -1;
  return syscall(SYS_write, file, bytes, count);
}
ssize_t pwrite64(int file, const void* bytes, size_t count, off64_t offset) {
  if (IsWatched(file) && !CountWrite()) return -1;
  return syscall(SYS_pwrite64, file, bytes, count, offset);
}
int ftruncate64(int file, off64_t size) noexcept {
  if (IsWatched(file)) CountChange();
  return static_cast<int>(syscall(SYS_ftruncate, file, size));
}
int unlink(const char* path) noexcept {
  if (IsWatched(path)) CountChange();
  return static_cast<int>(syscall(SYS_unlink, path));
}
int rename(const char* from, const char* to) noexcept {
  if (IsWatched(to)) CountChange();
  return static_cast<int>(syscall(SYS_rename, from, to));
}

}  // extern "C"
