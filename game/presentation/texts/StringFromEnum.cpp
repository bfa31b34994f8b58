/*
 * Turns a member of an enumeration into its text by looking up the member's number in loaded
 * content. Registration records the names that the program knows, MakeJSON writes them out by key
 * and number, and LoadJSON fills the same shared records from such a file. An enumeration has to
 * be registered before LoadJSON runs, because loading only fills records that already exist.
 */
#include "game/presentation/texts/StringFromEnum.h"

#include <algorithm>
#include <typeindex>

#include "engine/core/Ref.h"
#include "engine/core/TypeName.h"
#include "engine/data/Json.h"
#include "game/foundation/Log.h"

namespace presentation {

namespace {

// By the number of the member, which is written in decimal digits because JSON only allows texts as keys.
using Texts = engine::OrderedMap<std::string, std::string>;

struct Enumeration {
  std::type_index type;
  std::string key;
  Texts names;  // of the members in the program
  Texts texts;  // from the content; empty until LoadJSON
};

// Add may move the elements, so a pointer from Find holds only until the next registration.
std::vector<Enumeration> registered;
bool isLoaded = false;

const Enumeration* Find(const std::type_info& type) {
  const auto found = std::ranges::find(registered, std::type_index(type), &Enumeration::type);
  return found == registered.end() ? nullptr : &*found;
}

}  // namespace

void StringFromEnum::Add(const std::type_info& type, std::string key, const Names& names) {
  // A second registration of the same type changes nothing, even if it comes with another key.
  const bool isRegistered = Find(type);
  if (isRegistered) return;
  const bool isKeyTaken = std::ranges::find(registered, key, &Enumeration::key) != registered.end();
  if (isKeyTaken) return LOG_ERROR("StringFromEnum: {} has the key of another enumeration", engine::TypeName(type));

  Enumeration& added = registered.emplace_back(Enumeration{.type = type, .key = std::move(key)});
  for (const auto& [number, name] : names) {
    const std::string digits = std::to_string(number);
    if (!added.names.Contains(digits)) added.names.Add(digits, std::string(name));  // the first if two share a number
  }
}

std::string StringFromEnum::MakeJSON() {
  engine::JsonWriter json(2);
  json.BeginObject();
  for (const Enumeration& enumeration : registered) {
    json.Key(enumeration.key);
    engine::Write(json, enumeration.names);
  }
  json.EndObject();
  return json.Take();
}

void StringFromEnum::LoadJSON(std::string_view json) {
  // Parsed before anything is changed: if this throws, the earlier texts and isLoaded stay as they
  // were.
  const auto content = engine::FromJson<engine::OrderedMap<std::string, Texts>>(json);
  for (Enumeration& enumeration : registered) {
    const Texts* texts = content.Find(enumeration.key);
    if (!texts) LOG_ERROR("StringFromEnum: the file lacks the enumeration {}", enumeration.key);
    // Replaces the texts of an earlier load. If the key is missing, none remain, and TextOf throws
    // for each member.
    enumeration.texts = texts ? *texts : Texts();
  }
  isLoaded = true;
}

std::string StringFromEnum::TextOf(const std::type_info& type, int number) {
  if (!isLoaded) throw engine::MissingObject("StringFromEnum: nothing has been loaded yet");
  const Enumeration* enumeration = Find(type);
  // An unregistered enumeration gives an empty text, while an unknown number in a registered one
  // throws.
  if (!enumeration) {
    LOG_ERROR("StringFromEnum: the enumeration {} isn't registered", engine::TypeName(type));
    return {};
  }
  if (const std::string* text = enumeration->texts.Find(std::to_string(number))) return *text;
  throw std::out_of_range(fmt::format("StringFromEnum: \"{}\" has no value \"{}\"", enumeration->key, number));
}

}  // namespace presentation
