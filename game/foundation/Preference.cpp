/*
 * Stores typed values as text in the current settings and reads them back, with the storage kind
 * choosing between secret and plain entries. An empty text counts as nothing stored, so a saved
 * empty string reads back as the fallback. Reading and writing both look up the current settings
 * on each call, so no value is cached here.
 */
#include "game/foundation/Preference.h"

#include "engine/core/Text.h"
#include "engine/data/Settings.h"
#include "game/foundation/Log.h"

namespace foundation {

namespace {

template <class T>
std::string ToText(const T& value) {
  if constexpr (std::is_same_v<T, bool>)
    return value ? "True" : "False";
  else
    return fmt::format("{}", value);
}

template <class T>
T FromText(const std::string& key, const std::string& text, const T& fallback) {
  // Strings skip the comma replacement, which would turn "a,b" into "a.b".
  if constexpr (std::is_same_v<T, std::string>) {
    return text;
  } else {
    try {
      return engine::ReadText<T>(engine::Replaced(text, ",", "."));  // some locales write 64,5
    } catch (const std::exception&) {
      LOG_ERROR("Exception while converting {} Player Pref", key);
      return fallback;
    }
  }
}

}  // namespace

template <class T>
T Preference<T>::Get() const {
  const engine::Settings& settings = engine::Settings::Current();
  const std::string text = storage == Storage::Encrypted ? settings.GetSecret(key) : settings.Get(key);
  return text.empty() ? fallback : FromText(key, text, fallback);
}

template <class T>
void Preference<T>::Set(const T& value) const {
  engine::Settings& settings = engine::Settings::Current();
  if (storage == Storage::Encrypted)
    settings.SetSecret(key, ToText(value));
  else
    settings.Set(key, ToText(value));
}

// The template bodies are in this file, so a new value type needs its own line here to link.
template class Preference<bool>;
template class Preference<int>;
template class Preference<int64_t>;
template class Preference<float>;
template class Preference<std::string>;

bool SavePreferences() {
  return engine::Settings::Current().Flush();
}

}  // namespace foundation
