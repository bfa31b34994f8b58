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
void IgnoreFileErrors(Work work) {
  try {
    work();
  } catch (const engine::FileError&) {
  }
}

// Merges two JSON objects.
std::string Merged(std::string first, const std::string& second) {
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
    isStopping = true;
  }
  stopped.notify_one();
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
  const auto end = std::chrono::steady_clock::now() + 1s;
  do {
    ProcessEvents();
  } while (pendingBatch && pendingBatch->response.wait_until(end) == std::future_status::ready);
}

// Skips truncated and unreadable lines without losing the others.
void EventTracker::Load() {
  std::string text;
  IgnoreFileErrors([&] { text = files.Exists(bufferFile) ? files.Read(bufferFile) : ""; });
  for (const std::string_view line : engine::Split(text, '\n')) {
    try {
      if (!line.empty()) waiting.push_back({++lastNumber, engine::FromJson<TrackedEvent>(line)});
    } catch (const engine::JsonError&) {
    }
  }
  if (!text.empty() && !text.ends_with('\n')) RewriteFile();
}

void EventTracker::ProcessEvents() {
  std::vector<TrackedEvent> newEvents;
  Attributes common;
  {
    const std::lock_guard lock(mutex);
    newEvents.swap(tracked);
    common = context;
    isFlushing = std::exchange(isFlushRequested, false) || isFlushing;
  }
  if (!newEvents.empty()) Save(std::move(newEvents), common);
  if (pendingBatch && pendingBatch->response.wait_for(0s) == std::future_status::ready)
    FinishBatch(*std::exchange(pendingBatch, {}));
  if (isFlushing && !pendingBatch) Send();
}

void EventTracker::Save(std::vector<TrackedEvent> newEvents, const Attributes& common) {
  std::string lines;
  for (TrackedEvent& event : newEvents) {
    event.attributes.json = Merged(event.attributes.json, common.json);
    lines += engine::ToJson(event) + '\n';
    waiting.push_back({++lastNumber, std::move(event)});
  }
  IgnoreFileErrors([&] { files.Append(bufferFile, lines); });
  if (waiting.size() <= maxWaiting) return;
  const size_t kept = maxWaiting - maxBatchSize;  // leaves room, so that the file isn't rewritten for each event
  waiting.erase(waiting.begin(), waiting.end() - kept);
  RewriteFile();
}

void EventTracker::RewriteFile() const {
  std::string lines;
  for (const QueuedEvent& queued : waiting) lines += engine::ToJson(queued.event) + '\n';
  IgnoreFileErrors([&] { files.Replace(bufferFile, lines); });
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
  for (const QueuedEvent& queued : waiting) {
    if (queued.event.topic != batch.topic) continue;
    try {
      Write(json, queued.event);
    } catch (const engine::JsonError&) {  // skip it; the receiver couldn't read it either
    }
    batch.last = queued.number;
    if (++count == maxBatchSize) break;
  }
  json.EndList();
  json.EndObject();
  batch.response =
      http.Send({.url = address + "topics/" + batch.topic, .body = json.Take(), .headers = headers, .timeout = 5s});
  pendingBatch = std::move(batch);
}

void EventTracker::FinishBatch(Batch batch) {
  isFlushing = batch.response.get().status != 0;  // without a response, the events wait for the next flush
  if (!isFlushing) return;
  std::erase_if(waiting, [&](const QueuedEvent& queued) {
    return queued.number <= batch.last && queued.event.topic == batch.topic;
  });
  RewriteFile();
}

std::unique_ptr<EventTracker> MakeEventTracker(const engine::ServiceSettings& settings, const engine::Files& files) {
  const std::string address = settings.Get("Reports", "address");
  if (!address.empty()) return std::make_unique<EventTracker>(files, address, settings.Get("Reports", "authorization"));
  IgnoreFileErrors([&] { files.Delete(bufferFile); });
  return nullptr;
}

}  // namespace services
