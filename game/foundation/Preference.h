#pragma once
#include <string>

namespace foundation {

enum class Kept {
  Plain,
  Secret,  // unreadable in the file
};

// One value of the settings store. It is read and written there at each use; `SavePreferences` brings it to the disk.
template <class T>
class Preference {
 public:
  Preference(std::string key, T fallback = {}, Kept kept = Kept::Plain)
      : key(std::move(key)), fallback(std::move(fallback)), kept(kept) {}

  // The fallback when nothing is stored, and, with an error in the log, for a number that cannot be read.
  T Get() const;
  void Set(const T& value) const;

 private:
  std::string key;
  T fallback;
  Kept kept;
};

bool SavePreferences();  // on the disk when it returns; false if that cannot be

}  // namespace foundation
