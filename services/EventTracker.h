#pragma once
#include <condition_variable>
#include <deque>
#include <future>
#include <memory>
#include <mutex>
#include <optional>
#include <string>
#include <thread>
#include <vector>

#include "engine/data/Files.h"
#include "engine/data/Http.h"
#include "engine/data/Json.h"

namespace engine {
class ServiceSettings;
}

namespace services {

struct Attributes {
  std::string json = "{}";  // a JSON object
};

// An analytics event. The receiver keeps a separate list of events for each topic.
struct TrackedEvent {
  std::string topic, name;
  int64_t timestamp = 0;  // Unix seconds
  Attributes attributes;
  MEMBERS(topic, name, timestamp, attributes)
};

// Sends analytics events to a receiver.
//
// The game tracks an event whenever something happens, and sometimes calls Flush. Then all events are sent, in batches:
// one batch has up to 500 events of the same topic, and the next one follows when the receiver has responded. If there
// is no response, the rest waits for the next flush.
//
// Until then, the events are also in a file, so that they survive a restart. A response of any kind removes them. Even
// rejected events aren't sent again. If the receiver never responds, only the last 10,000 events are kept.
//
// A worker thread does all this, so the game never has to wait.
class EventTracker {
 public:
  EventTracker(const engine::Files& files, std::string address, const std::string& authorization);
  ~EventTracker();  // gives pending requests another second

  void InstallContext(Attributes attributes);  // attributes that are added to all events from now on
  void Track(TrackedEvent event);
  void Flush();

 private:
  struct WaitingEvent {
    TrackedEvent event;
    bool isInBatch = false;  // has been sent, but there is no response yet
  };

  void Run();
  void Load();
  void ProcessEvents();
  void Save(std::vector<TrackedEvent> newEvents, const Attributes& common);
  void RewriteFile() const;
  void SendBatch();
  void FinishBatch(bool hasResponse);

  const engine::Files files;
  const std::string address;
  const std::vector<std::string> headers;
  engine::Http http;

  // Shared with the worker thread
  std::mutex mutex;
  Attributes commonAttributes;
  std::vector<TrackedEvent> tracked;  // events that the worker hasn't taken yet
  bool isFlushRequested = false;
  bool isStopping = false;
  std::condition_variable stopped;

  // Only used by the worker thread
  std::deque<WaitingEvent> waiting;  // the same events as in the file
  bool isFlushing = false;           // until all events are sent, or the receiver doesn't respond
  std::optional<std::future<engine::HttpResponse>> response;  // to the current batch
  std::thread worker{[this] { Run(); }};                      // declared last because it uses all the others
};

// Null if services.xml specifies no receiver. In that case it also deletes any events saved for an earlier receiver.
std::unique_ptr<EventTracker> MakeEventTracker(const engine::ServiceSettings& settings, const engine::Files& files);

}  // namespace services

template <>
struct engine::JsonForm<services::Attributes> {
  static void Read(const JsonValue& json, services::Attributes& attributes) { attributes.json = json.Source(); }
  static void Write(JsonWriter& json, const services::Attributes& attributes) { json.Source(attributes.json); }
};
