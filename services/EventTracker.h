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

// Sends analytics events to a receiver. Events are saved to a file until the receiver responds, whatever its response:
// rejected events are lost. Without a response, the last 10,000 events are kept. A worker thread does all writing and
// sending, so the game never has to wait.
class EventTracker {
 public:
  EventTracker(const engine::Files& files, std::string address, const std::string& authorization);
  ~EventTracker();  // gives pending requests another second

  void InstallContext(Attributes attributes);  // added after the attributes of every event that is saved from now on
  void Track(TrackedEvent event);
  void Flush();  // sends all waiting events in order

 private:
  struct QueuedEvent {
    int64_t number = 0;
    TrackedEvent event;
  };
  struct Batch {
    std::string topic;
    int64_t last = 0;  // the number of its last event
    std::future<engine::HttpResponse> response;
  };

  void Run();
  void Load();
  void ProcessEvents();
  void Save(std::vector<TrackedEvent> newEvents, const Attributes& common);
  void RewriteFile() const;
  void Send();
  void FinishBatch(Batch batch);

  const engine::Files files;
  const std::string address;
  const std::vector<std::string> headers;
  engine::Http http;

  std::mutex mutex;
  Attributes context;
  std::vector<TrackedEvent> tracked;  // new events that the worker hasn't taken yet
  bool isFlushRequested = false, isStopping = false;
  std::condition_variable stopped;

  // Only used by the worker thread
  std::deque<QueuedEvent> waiting;  // the same events as in the file
  int64_t lastNumber = 0;
  bool isFlushing = false;
  std::optional<Batch> pendingBatch;
  std::thread worker{[this] { Run(); }};  // declared last because it uses all the others
};

// Null if services.xml specifies no receiver. In that case it also deletes any events saved for an earlier receiver.
std::unique_ptr<EventTracker> MakeEventTracker(const engine::ServiceSettings& settings, const engine::Files& files);

}  // namespace services

template <>
struct engine::JsonForm<services::Attributes> {
  static void Read(const JsonValue& json, services::Attributes& attributes) { attributes.json = json.Source(); }
  static void Write(JsonWriter& json, const services::Attributes& attributes) { json.Source(attributes.json); }
};
