#pragma once
#include <string>

namespace foundation {

enum class Storage {
  Plain,
  Encrypted,
};

// A single value in the settings store. Each use reads or writes the store; `SavePreferences` writes the store to disk.
template <class T>
class Preference {
 public:
  Preference(std::string key, T fallback = {}, Storage storage = Storage::Plain)
      : key(std::move(key)), fallback(std::move(fallback)), storage(storage) {}

  // Returns the fallback if nothing is stored or, after logging an error, if the stored number can't be read.
  T Get() const;
  void Set(const T& value) const;

 private:
  std::string key;
  T fallback;
  Storage storage;
};

bool SavePreferences();  // blocks until written to disk; false if that fails

}  // namespace foundation
