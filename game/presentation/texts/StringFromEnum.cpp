#include "game/presentation/texts/StringFromEnum.h"

#include <algorithm>
#include <typeindex>

#include "engine/core/Ref.h"
#include "engine/core/TypeName.h"
#include "engine/data/Json.h"
#include "game/foundation/Log.h"

namespace presentation {

namespace {

// One text for each member. The key is the member's number in decimal digits, as in the content.
using Texts = engine::OrderedMap<std::string, std::string>;

struct Enumeration {
  std::type_index type;
  std::string key;
  Texts fromProgram;  // the names of the members
  Texts fromContent;  // what the game uses; empty until LoadJSON
};

std::vector<Enumeration> registered;
bool isLoaded = false;

const Enumeration* Find(const std::type_info& type) {
  const auto found = std::ranges::find(registered, std::type_index(type), &Enumeration::type);
  return found == registered.end() ? nullptr : &*found;
}

}  // namespace

void StringFromEnum::Add(const std::type_info& type, std::string key, const Names& names) {
  const bool isRegistered = Find(type);
  if (isRegistered) return;
  const bool isKeyTaken = std::ranges::find(registered, key, &Enumeration::key) != registered.end();
  if (isKeyTaken) return LOG_ERROR("StringFromEnum: the enumeration {} is registered twice", engine::TypeName(type));

  Texts texts;
  for (const auto& [number, name] : names) {
    const std::string digits = std::to_string(number);
    if (!texts.Contains(digits)) texts.Add(digits, std::string(name));  // of two members with this number, the first
  }
  registered.push_back({.type = type, .key = std::move(key), .fromProgram = std::move(texts)});
}

std::string StringFromEnum::MakeJSON() {
  engine::JsonWriter json(2);
  json.BeginObject();
  for (const Enumeration& enumeration : registered) {
    json.Key(enumeration.key);
    engine::Write(json, enumeration.fromProgram);
  }
  json.EndObject();
  return json.Take();
}

void StringFromEnum::LoadJSON(std::string_view json) {
  const auto loaded = engine::FromJson<engine::OrderedMap<std::string, Texts>>(json);
  isLoaded = true;
  for (Enumeration& enumeration : registered) {
    enumeration.fromContent.Clear();
    const Texts* texts = loaded.Find(enumeration.key);
    if (!texts) {
      LOG_ERROR("StringFromEnum: the file lacks the enumeration {}", enumeration.key);
      continue;
    }
    for (const auto& [number, name] : enumeration.fromProgram) enumeration.fromContent.Add(number, texts->At(number));
  }
}

std::string StringFromEnum::TextOf(const std::type_info& type, int number) {
  if (!isLoaded) throw engine::MissingObject("StringFromEnum: nothing has been loaded yet");
  const Enumeration* enumeration = Find(type);
  if (!enumeration) {
    LOG_ERROR("StringFromEnum: the enumeration {} isn't registered", engine::TypeName(type));
    return {};
  }
  if (const std::string* text = enumeration->fromContent.Find(std::to_string(number))) return *text;
  throw std::out_of_range(fmt::format("StringFromEnum: \"{}\" has no value \"{}\"", enumeration->key, number));
}

}  // namespace presentation
