/*
 * Appends the records of a report to the file of its topic. Handle first looks the topic up in the
 * game's own list, so the file is named after an entry there, with or without the developer
 * suffix. LinesOf then goes through the whole body before the file is touched: one record without
 * a value rejects the report, and nothing of it is stored.
 */
#include "tools/server/Receiver.h"

#include <algorithm>

#include "engine/data/Files.h"
#include "engine/data/Json.h"
#include "game/online/ReportTopics.h"

namespace server {

namespace {

bool IsTopicOfGame(std::string_view topic) {
  if (topic.ends_with(online::developerSuffix)) topic.remove_suffix(online::developerSuffix.size());
  return std::ranges::find(online::reportTopics, topic) != std::end(online::reportTopics);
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
  // An error while looking for the folder counts as a missing folder, so it gives a 404 too.
  std::error_code ignored;
  if (!IsTopicOfGame(topic) || !exists(folder, ignored))
    return {404, "not a topic of the game, or there is no folder for reports"};
  try {
    engine::Files(folder).Append(topic + ".jsonl", LinesOf(request.body));
    return {};
  } catch (const engine::JsonError& error) {
    return {400, error.what()};
  } catch (const engine::FileError& error) {
    return {500, error.what()};
  }
}

}  // namespace server
