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
// The game tracks an event whenever something happens. The event waits until the next flush, also in a file, so that it
// survives a restart. At most 10,000 events wait. After that, the oldest are dropped.
//
// Sometimes, the game calls Flush. Then all waiting events are sent, in batches of up to 500 events of the same topic:
// - When the receiver has responded, the events of this batch are removed, and the next batch is sent. This is so for
//   every response. Even rejected events aren't sent again.
// - If the receiver doesn't respond, the flush ends. All remaining events wait for the next one.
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
  bool isFlushRequested = false;      // the worker hasn't noticed yet
  bool isStopping = false;
  std::condition_variable stopped;

  // Only used by the worker thread
  std::deque<WaitingEvent> waiting;  // the same events as in the file
  bool isFlushing = false;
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
