#pragma once
#include <filesystem>

// Stands between this program and the files of one folder. It counts what changes there: each write, and each file that
// is made, cut, renamed or deleted.
namespace runs::Disk {

enum class Fault {
  None,
  Stop,  // the program is killed in place of the change
  Fill,  // there is no room from then on
};

void Watch(const std::filesystem::path& folder, Fault fault = Fault::None, int change = 0);
int Changes();

}  // namespace runs::Disk
