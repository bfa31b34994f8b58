#include "game/presentation/texts/StringFromEnum.h"

#include <algorithm>
#include <typeindex>

#include "engine/core/Ref.h"
#include "engine/core/TypeName.h"
#include "engine/data/Json.h"
#include "game/foundation/Log.h"

namespace presentation {

namespace {

// Keyed by the member's number in decimal digits, as in the content.
using Texts = engine::OrderedMap<std::string, std::string>;

struct Enumeration {
  std::type_index type;
  std::string key;
  Texts names;  // in the program
  Texts texts;  // in the content
};

std::vector<Enumeration> registered;
bool isLoaded = false;

const Enumeration* Find(const std::type_info& type) {
  const auto found = std::ranges::find(registered, std::type_index(type), &Enumeration::type);
  return found == registered.end() ? nullptr : &*found;
}

}  // namespace

// If two members share a number, the first one provides the text.
void StringFromEnum::Add(const std::type_info& type, std::string key, const Names& names) {
  if (Find(type)) return;
  if (std::ranges::find(registered, key, &Enumeration::key) != registered.end())
    return LOG_ERROR("StringFromEnum: the enumeration {} is registered twice", engine::TypeName(type));
  Texts texts;
  for (const auto& [number, name] : names) {
    const std::string digits = std::to_string(number);
    if (!texts.Contains(digits)) texts.Add(digits, std::string(name));
  }
  registered.push_back({type, std::move(key), std::move(texts), {}});
}

std::string StringFromEnum::MakeJSON() {
  engine::JsonWriter json(2);
  json.BeginObject();
  for (const Enumeration& enumeration : registered) {
    json.Name(enumeration.key);
    engine::Write(json, enumeration.names);
  }
  json.EndObject();
  return json.Take();
}

void StringFromEnum::LoadJSON(std::string_view json) {
  const auto loaded = engine::FromJson<engine::OrderedMap<std::string, Texts>>(json);
  isLoaded = true;
  for (Enumeration& enumeration : registered) {
    enumeration.texts.Clear();
    if (const Texts* texts = loaded.Find(enumeration.key)) {
      for (const auto& [number, name] : enumeration.names) enumeration.texts.Add(number, texts->At(number));
    } else {
      LOG_ERROR("StringFromEnum: the file lacks the enumeration {}", enumeration.key);
    }
  }
}

std::string StringFromEnum::TextOf(const std::type_info& type, int number) {
  if (!isLoaded) throw engine::MissingObject("StringFromEnum: nothing has been loaded yet");
  const Enumeration* enumeration = Find(type);
  if (!enumeration) {
    LOG_ERROR("StringFromEnum: the enumeration {} isn't registered", engine::TypeName(type));
    return {};
  }
  if (const std::string* text = enumeration->texts.Find(std::to_string(number))) return *text;
  throw std::out_of_range(fmt::format("StringFromEnum: \"{}\" has no value \"{}\"", enumeration->key, number));
}

}  // namespace presentation
