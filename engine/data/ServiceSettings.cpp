#include "engine/data/ServiceSettings.h"

#include <fmt/format.h>

#include <pugixml.hpp>

namespace engine {

ServiceSettings::ServiceSettings(const Files& files) {
  constexpr const char* name = "services.xml";
  if (!files.Exists(name)) return;
  const std::string text = files.Read(name);
  pugi::xml_document document;
  if (const auto result = document.load_string(text.c_str()); !result) {
    const auto line =
        std::count(text.begin(), text.begin() + std::min<ptrdiff_t>(result.offset, std::ssize(text)), '\n');
    throw std::runtime_error(
        fmt::format("{}:{}: {}", (files.Folder() / name).string(), line + 1, result.description()));
  }
  for (const pugi::xml_node service : document.document_element().children()) {
    for (const pugi::xml_attribute attribute : service.attributes())
      values[fmt::format("{}.{}", service.name(), attribute.name())] = attribute.value();
  }
}

std::string ServiceSettings::Get(std::string_view service, std::string_view attribute) const {
  const auto found = values.find(fmt::format("{}.{}", service, attribute));
  return found == values.end() ? std::string() : found->second;
}

}  // namespace engine
