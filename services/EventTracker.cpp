#include "services/EventTracker.h"

#include <algorithm>

#include "engine/core/Text.h"
#include "engine/data/ServiceSettings.h"

using namespace std::chrono_literals;

namespace services {

namespace {

constexpr const char* buffer = "eventsbuffer.log";  // one line per event
constexpr size_t longestBatch = 500, mostWaiting = 10'000;
constexpr auto breath = 100ms;  // how often the worker checks for new events

void Write(engine::JsonWriter& json, const TrackedEvent& event) {
  const engine::JsonDocument attributes(event.attributes.json);  // throws on invalid JSON before anything is written
  json.BeginObject();
  json.Name("value");
  json.BeginObject();
  json.Name("event_name");
  json.Text(event.name);
  json.Name("timestamp");
  json.Integer(event.timestamp);
  engine::JsonObject members(attributes.Root());
  while (const auto member = members.Next()) {
    json.Name(member->first);
    json.Source(member->second.Source());
  }
  json.EndObject();
  json.EndObject();
}

// Ignores file errors, because events that can't be saved can still be sent.
template <class Work>
void IfDiskAllows(Work work) {
  try {
    work();
  } catch (const engine::FileError&) {
  }
}

// Merges two JSON objects.
std::string Joined(std::string first, const std::string& second) {
  if (first == "{}" || second == "{}") return first == "{}" ? second : first;
  first.back() = ',';
  return first + second.substr(1);
}

std::vector<std::string> HeadersWith(const std::string& authorization) {
  std::vector<std::string> headers{
      "Content-Type: application/vnd.kafka.json.v2+json",
      "Accept: application/vnd.kafka.v2+json, application/vnd.kafka+json, application/json"};
  if (!authorization.empty()) headers.push_back("Authorization: " + authorization);
  return headers;
}

}  // namespace

EventTracker::EventTracker(const engine::Files& files, std::string address, const std::string& authorization)
    : files(files.Folder(), engine::Disk::DontWait),
      address(engine::SafeAddress(std::move(address))),
      headers(HeadersWith(authorization)) {}

EventTracker::~EventTracker() {
  {
    const std::lock_guard lock(mutex);
    isEnding = true;
  }
  ending.notify_one();
  worker.join();
}

void EventTracker::InstallContext(Attributes attributes) {
  const std::lock_guard lock(mutex);
  context = std::move(attributes);
}

void EventTracker::Track(TrackedEvent event) {
  const std::lock_guard lock(mutex);
  tracked.push_back(std::move(event));
}

void EventTracker::Flush() {
  const std::lock_guard lock(mutex);
  isFlushWanted = true;
}

// Worker thread

void EventTracker::Run() {
  Load();
  std::unique_lock lock(mutex);
  while (!isEnding) {
    lock.unlock();
    Work();
    lock.lock();
    ending.wait_for(lock, breath, [this] { return isEnding; });
  }
  lock.unlock();
  const auto end = std::chrono::steady_clock::now() + 1s;
  do Work();
  while (sent && sent->answer.wait_until(end) == std::future_status::ready);
}

// Skips truncated and unreadable lines without losing the others.
void EventTracker::Load() {
  std::string text;
  IfDiskAllows([&] { text = files.Exists(buffer) ? files.Read(buffer) : ""; });
  for (const std::string_view line : engine::Split(text, '\n')) {
    try {
      if (!line.empty()) waiting.push_back({++lastNumber, engine::FromJson<TrackedEvent>(line)});
    } catch (const engine::JsonError&) {
    }
  }
  if (!text.empty() && !text.ends_with('\n')) Rewrite();
}

void EventTracker::Work() {
  std::vector<TrackedEvent> news;
  Attributes common;
  {
    const std::lock_guard lock(mutex);
    news.swap(tracked);
    common = context;
    isFlushing = std::exchange(isFlushWanted, false) || isFlushing;
  }
  if (!news.empty()) Keep(std::move(news), common);
  if (sent && sent->answer.wait_for(0s) == std::future_status::ready) End(*std::exchange(sent, {}));
  if (isFlushing && !sent) Send();
}

void EventTracker::Keep(std::vector<TrackedEvent> news, const Attributes& context) {
  std::string lines;
  for (TrackedEvent& event : news) {
    event.attributes.json = Joined(event.attributes.json, context.json);
    lines += engine::ToJson(event) + '\n';
    waiting.push_back({++lastNumber, std::move(event)});
  }
  IfDiskAllows([&] { files.Append(buffer, lines); });
  if (waiting.size() <= mostWaiting) return;
  waiting.erase(waiting.begin(), waiting.end() - (mostWaiting - longestBatch));
  Rewrite();
}

void EventTracker::Rewrite() const {
  std::string lines;
  for (const Waiting& each : waiting) lines += engine::ToJson(each.event) + '\n';
  IfDiskAllows([&] { files.Replace(buffer, lines); });
}

// Sends the next batch of events. All of them belong to the same topic.
void EventTracker::Send() {
  isFlushing = !waiting.empty();
  if (!isFlushing) return;
  Batch batch{.topic = waiting.front().event.topic};
  engine::JsonWriter json;
  json.BeginObject();
  json.Name("records");
  json.BeginList();
  size_t count = 0;
  for (const Waiting& each : waiting) {
    if (each.event.topic != batch.topic) continue;
    try {
      Write(json, each.event);
    } catch (const engine::JsonError&) {  // skip it; the receiver couldn't read it either
    }
    batch.last = each.number;
    if (++count == longestBatch) break;
  }
  json.EndList();
  json.EndObject();
  batch.answer =
      http.Send({.url = address + "topics/" + batch.topic, .body = json.Take(), .headers = headers, .patience = 5s});
  sent = std::move(batch);
}

void EventTracker::End(Batch ended) {
  isFlushing = ended.answer.get().status != 0;
  if (!isFlushing) return;  // no response, so keep the events
  std::erase_if(waiting,
                [&](const Waiting& each) { return each.number <= ended.last && each.event.topic == ended.topic; });
  Rewrite();
}

std::unique_ptr<EventTracker> MakeEventTracker(const engine::ServiceSettings& settings, const engine::Files& files) {
  const std::string address = settings.Get("Reports", "address");
  if (!address.empty()) return std::make_unique<EventTracker>(files, address, settings.Get("Reports", "authorization"));
  IfDiskAllows([&] { files.Delete(buffer); });
  return nullptr;
}

}  // namespace services
