/*
 * Reads services.xml once, in the constructor, into a list of element names with their attributes,
 * and answers later queries from that list. It keeps repeated names and the order of the file, so
 * All can return several entries for a service, and Get searches what All returns.
 */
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
    // The parser reports an offset, so the line is found by counting the line breaks before it.
    // The offset is limited to the length of the text, so that the count can't run past its end.
    const auto line =
        std::count(text.begin(), text.begin() + std::min<ptrdiff_t>(result.offset, std::ssize(text)), '\n');
    throw std::runtime_error(
        fmt::format("{}:{}: {}", (files.Folder() / name).string(), line + 1, result.description()));
  }
  for (const pugi::xml_node service : document.document_element().children()) {
    Attributes& attributes = services.emplace_back(service.name(), Attributes()).second;
    for (const pugi::xml_attribute attribute : service.attributes()) attributes[attribute.name()] = attribute.value();
  }
}

std::string ServiceSettings::Get(std::string_view service, std::string_view attribute) const {
  // The first entry that has the attribute wins; entries of this service without it are skipped.
  for (const Attributes& attributes : All(service)) {
    const auto found = attributes.find(std::string(attribute));
    if (found != attributes.end()) return found->second;
  }
  return {};
}

std::vector<ServiceSettings::Attributes> ServiceSettings::All(std::string_view service) const {
  std::vector<Attributes> found;
  for (const auto& [name, attributes] : services)
    if (name == service) found.push_back(attributes);
  return found;
}

}  // namespace engine
