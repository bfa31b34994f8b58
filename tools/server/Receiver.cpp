#include "tools/server/Receiver.h"

#include <cctype>

#include "engine/data/Json.h"

namespace server {

namespace {

// The topic becomes a file name.
bool IsValidFileName(std::string_view topic) {
  return !topic.empty() && std::ranges::all_of(topic, [](unsigned char letter) {
    return std::isalnum(letter) || letter == '.' || letter == '_' || letter == '-';
  });
}

std::string LinesOf(const std::string& body) {
  const engine::JsonDocument document(body);
  const auto records = document.Root().Member("records");
  if (!records) throw engine::JsonError("there are no records");
  engine::JsonList list(*records);
  std::string lines;
  while (const auto record = list.Next()) {
    const auto value = record->Member("value");
    if (!value) throw engine::JsonError("a record has no value");
    lines += value->Source() + '\n';
  }
  return lines;
}

}  // namespace

services::Reply Receiver::Handle(const services::Request& request) const {
  const std::string topic = request.path.substr(prefix.size());
  if (!IsValidFileName(topic)) return {404, ""};
  try {
    files.Append(topic + ".jsonl", LinesOf(request.body));
    return {};
  } catch (const engine::JsonError& error) {
    return {400, error.what()};
  } catch (const engine::FileError& error) {
    return {500, error.what()};
  }
}

}  // namespace server
