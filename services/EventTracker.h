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
  std::string json = "{}";  // an object of names and values
};

// Something that happened, for those who want to know. Each topic is a list of its own at the receiver.
struct TrackedEvent {
  std::string topic, name;
  int64_t timestamp = 0;  // Unix seconds
  Attributes attributes;
  MEMBERS(topic, name, timestamp, attributes)
};

// Brings what happened to a receiver that somebody has set up. An event is written to a file at once, and stays there
// until the receiver has answered, whatever it says: what it refuses is gone. While nobody answers, the last 10,000 are
// kept. One worker writes and sends; the game waits for nothing.
class EventTracker {
 public:
  EventTracker(const engine::Files& files, std::string address, const std::string& authorization);
  ~EventTracker();  // what is on its way has another second

  void InstallContext(Attributes attributes);  // of every event from now on, behind its own
  void Track(TrackedEvent event);
  void Flush();  // sends all that waits, in order

 private:
  struct Waiting {
    int64_t number = 0;
    TrackedEvent event;
  };
  struct Batch {
    std::string topic;
    int64_t last = 0;  // its events end with this number
    std::future<engine::HttpAnswer> answer;
  };

  void Run();
  void Load();
  void Work();
  void Keep(std::vector<TrackedEvent> news, const Attributes& context);
  void Rewrite() const;
  void Send();
  void End(Batch ended);

  const engine::Files files;
  const std::string address;
  const std::vector<std::string> headers;
  engine::Http http;

  std::mutex mutex;
  Attributes context;
  std::vector<TrackedEvent> tracked;  // by the game, until the worker takes them
  bool isFlushWanted = false, isEnding = false;
  std::condition_variable ending;

  // The worker's own
  std::deque<Waiting> waiting;  // as in the file
  int64_t lastNumber = 0;
  bool isFlushing = false;
  std::optional<Batch> sent;
  std::thread worker{[this] { Run(); }};  // last, for it uses all the others
};

// None unless services.xml names a receiver. What waited for an earlier one is deleted then.
std::unique_ptr<EventTracker> MakeEventTracker(const engine::ServiceSettings& settings, const engine::Files& files);

}  // namespace services

template <>
struct engine::JsonForm<services::Attributes> {
  static void Read(const JsonValue& json, services::Attributes& attributes) { attributes.json = json.Source(); }
  static void Write(JsonWriter& json, const services::Attributes& attributes) { json.Source(attributes.json); }
};
