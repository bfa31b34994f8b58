#pragma once
#include <filesystem>

// Intercepts how this program accesses the files in one folder. Counts the changes there: each write, and each file
// that is created, truncated, renamed or deleted.
namespace runs::Disk {

enum class Fault {
  None,
  Stop,  // the program is killed instead of making the change
  Fill,  // the disk is full from then on
};

void Watch(const std::filesystem::path& folder, Fault fault = Fault::None, int change = 0);
int Changes();

}  // namespace runs::Disk
