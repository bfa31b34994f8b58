#include "services/EventTracker.h"

#include <algorithm>

#include "engine/core/Text.h"
#include "engine/data/ServiceSettings.h"

using namespace std::chrono_literals;

namespace services {

namespace {

constexpr const char* bufferFile = "eventsbuffer.log";  // one line per event
constexpr size_t maxBatchSize = 500, maxWaiting = 10'000;
constexpr auto pollInterval = 100ms;  // how often the worker checks for new events

// Throws a JsonError if the attributes aren't valid JSON.
void Write(engine::JsonWriter& json, const TrackedEvent& event) {
  const engine::JsonDocument attributes(event.attributes.json);  // throws before anything is written
  json.BeginObject();
  json.Key("value");
  json.BeginObject();
  json.Key("event_name");
  json.Text(event.name);
  json.Key("timestamp");
  json.Integer(event.timestamp);
  engine::JsonObject members(attributes.Root());
  while (const auto member = members.Next()) {
    json.Key(member->first);
    json.Source(member->second.Source());
  }
  json.EndObject();
  json.EndObject();
}

// Ignores file errors, because events that can't be saved can still be sent.
template <class Work>
void IgnoreFileErrors(Work work) {
  try {
    work();
  } catch (const engine::FileError&) {
  }
}

// Merges two JSON objects.
std::string Merged(std::string first, const std::string& second) {
  if (first == "{}") return second;
  if (second == "{}") return first;
  first.back() = ',';  // instead of the closing brace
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
    isStopping = true;
  }
  stopped.notify_one();
  worker.join();
}

void EventTracker::InstallContext(Attributes attributes) {
  const std::lock_guard lock(mutex);
  commonAttributes = std::move(attributes);
}

void EventTracker::Track(TrackedEvent event) {
  const std::lock_guard lock(mutex);
  tracked.push_back(std::move(event));
}

void EventTracker::Flush() {
  const std::lock_guard lock(mutex);
  isFlushRequested = true;
}

// Worker thread

void EventTracker::Run() {
  Load();
  std::unique_lock lock(mutex);
  while (!isStopping) {
    lock.unlock();
    ProcessEvents();
    lock.lock();
    stopped.wait_for(lock, pollInterval, [this] { return isStopping; });
  }
  lock.unlock();

  // The game is closing. Save the last events. If a flush is going on, the receiver has another second to respond.
  const auto end = std::chrono::steady_clock::now() + 1s;
  ProcessEvents();
  while (response && response->wait_until(end) == std::future_status::ready) ProcessEvents();
}

// Skips truncated and unreadable lines without losing the others.
void EventTracker::Load() {
  std::string text;
  IgnoreFileErrors([&] { text = files.Exists(bufferFile) ? files.Read(bufferFile) : ""; });
  for (const std::string_view line : engine::Split(text, '\n')) {
    try {
      if (!line.empty()) waiting.push_back({.event = engine::FromJson<TrackedEvent>(line)});
    } catch (const engine::JsonError&) {
    }
  }
  // The next event would be appended to a truncated line, and be lost with it.
  const bool isTruncated = !text.empty() && !text.ends_with('\n');
  if (isTruncated) RewriteFile();
}

// Does whatever is possible now, without waiting.
void EventTracker::ProcessEvents() {
  std::vector<TrackedEvent> newEvents;
  Attributes common;
  {
    const std::lock_guard lock(mutex);
    newEvents.swap(tracked);
    common = commonAttributes;
    if (isFlushRequested) isFlushing = true;
    isFlushRequested = false;
  }
  if (!newEvents.empty()) Save(std::move(newEvents), common);

  if (response && response->wait_for(0s) == std::future_status::ready) {
    const bool hasResponse = response->get().status != 0;
    response.reset();
    FinishBatch(hasResponse);
    if (!hasResponse) isFlushing = false;
  }
  if (waiting.empty()) isFlushing = false;

  const bool canSendNext = isFlushing && !response;
  if (canSendNext) SendBatch();
}

void EventTracker::Save(std::vector<TrackedEvent> newEvents, const Attributes& common) {
  std::string lines;
  for (TrackedEvent& event : newEvents) {
    event.attributes.json = Merged(event.attributes.json, common.json);
    lines += engine::ToJson(event) + '\n';
    waiting.push_back({.event = std::move(event)});
  }
  IgnoreFileErrors([&] { files.Append(bufferFile, lines); });

  if (waiting.size() <= maxWaiting) return;
  // Drop more events than necessary. Otherwise, the file would have to be rewritten for each new event from now on.
  const size_t kept = maxWaiting - maxBatchSize;
  waiting.erase(waiting.begin(), waiting.end() - kept);
  RewriteFile();
}

void EventTracker::RewriteFile() const {
  std::string lines;
  for (const WaitingEvent& each : waiting) lines += engine::ToJson(each.event) + '\n';
  IgnoreFileErrors([&] { files.Replace(bufferFile, lines); });
}

// Sends the oldest event, along with others of the same topic.
void EventTracker::SendBatch() {
  const std::string topic = waiting.front().event.topic;
  engine::JsonWriter json;
  json.BeginObject();
  json.Key("records");
  json.BeginList();
  size_t count = 0;
  for (WaitingEvent& each : waiting) {
    if (each.event.topic != topic) continue;
    each.isInBatch = true;
    try {
      Write(json, each.event);
    } catch (const engine::JsonError&) {  // leave it out, but count it as sent, because it can never be sent
    }
    if (++count == maxBatchSize) break;
  }
  json.EndList();
  json.EndObject();
  response = http.Send({.url = address + "topics/" + topic, .body = json.Take(), .headers = headers, .timeout = 5s});
}

void EventTracker::FinishBatch(bool hasResponse) {
  if (hasResponse) {
    std::erase_if(waiting, [](const WaitingEvent& each) { return each.isInBatch; });
    RewriteFile();
  } else {
    for (WaitingEvent& each : waiting) each.isInBatch = false;
  }
}

std::unique_ptr<EventTracker> MakeEventTracker(const engine::ServiceSettings& settings, const engine::Files& files) {
  const std::string address = settings.Get("Reports", "address");
  if (!address.empty()) return std::make_unique<EventTracker>(files, address, settings.Get("Reports", "authorization"));
  IgnoreFileErrors([&] { files.Delete(bufferFile); });
  return nullptr;
}

}  // namespace services
