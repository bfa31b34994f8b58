#pragma once
#include <concepts>
#include <exception>
#include <functional>
#include <memory>
#include <utility>
#include <vector>

namespace engine {

namespace detail {

struct SubscriberList;

// A handler that is connected to an event.
struct Subscriber {
  virtual ~Subscriber() = default;
  SubscriberList* list = nullptr;  // null once it is disconnected; then it is never called again
};

// The handlers of an event. They can disconnect themselves and even destroy the event while it is being raised. Then
// the list has to stay as it is until the last handler has returned.
struct SubscriberList {
  std::vector<std::shared_ptr<Subscriber>> subscribers;
  int raises = 0;                 // raises that are running. There are several if a handler raises the event again
  bool hasDisconnected = false;   // some subscribers have to be removed
  bool isEventDestroyed = false;  // the list has to be deleted

  ~SubscriberList();
  void CleanUp();  // does both as soon as no raise is running. Call it whenever one of these members has changed
};

// Exists while an event is being raised.
struct Raising {
  SubscriberList& list;
  explicit Raising(SubscriberList& list) : list(list) { ++list.raises; }
  Raising(const Raising&) = delete;
  ~Raising() {
    --list.raises;
    list.CleanUp();
  }
};

void LogHandlerError(std::exception_ptr error);

}  // namespace detail

// Connects a handler to an event. Disconnects it when destroyed.
class [[nodiscard]] Connection {
 public:
  Connection() = default;
  explicit Connection(std::shared_ptr<detail::Subscriber> subscriber) : subscriber(std::move(subscriber)) {}
  Connection(Connection&&) noexcept = default;
  Connection& operator=(Connection&& other) noexcept {
    if (this != &other) Disconnect();
    subscriber = std::move(other.subscriber);
    return *this;
  }
  ~Connection() { Disconnect(); }

  void Disconnect();
  bool Connected() const { return subscriber && subscriber->list; }

 private:
  std::shared_ptr<detail::Subscriber> subscriber;
};

// Handlers are called in the order in which they were connected. Raise only calls handlers that were connected before
// it started and still are. Raises may be nested, and handlers may connect, disconnect and even destroy the event.
template <class... Args>
class Event {
 public:
  Event() = default;
  Event(Event&& other) noexcept : list(std::exchange(other.list, nullptr)) {}
  Event& operator=(Event&& other) noexcept {
    std::swap(list, other.list);  // `other` destroys the old list
    return *this;
  }
  ~Event() {
    if (!list) return;
    list->isEventDestroyed = true;
    list->CleanUp();
  }

  // A handler takes either all of the event's arguments or none.
  template <class Handler>
  Connection Connect(Handler handler) {
    auto subscriber = std::make_shared<Callable>();
    if constexpr (std::invocable<Handler&, Args...>) {
      subscriber->call = std::move(handler);
    } else {
      subscriber->call = [handler = std::move(handler)](Args...) mutable { handler(); };
    }
    if (!list) list = new detail::SubscriberList;
    subscriber->list = list;
    list->subscribers.push_back(subscriber);
    return Connection(std::move(subscriber));
  }

  // An exception in a handler propagates to the caller, and the remaining handlers are not called.
  void Raise(Args... args) const {
    CallEach([&](Callable& handler) { handler.call(args...); });
  }

  // Logs exceptions thrown by handlers and carries on with the next handler.
  void RaiseSafely(Args... args) const {
    CallEach([&](Callable& handler) {
      try {
        handler.call(args...);
      } catch (...) {
        detail::LogHandlerError(std::current_exception());
      }
    });
  }

 private:
  struct Callable : detail::Subscriber {
    std::function<void(Args...)> call;
  };

  template <class Call>
  void CallEach(Call call) const {
    if (!list) return;
    const detail::Raising raising(*list);
    const auto& subscribers = raising.list.subscribers;  // a handler may destroy this event, but not the list
    const size_t count = subscribers.size();             // handlers connected from now on aren't called
    for (size_t i = 0; i < count; ++i) {
      auto& handler = static_cast<Callable&>(*subscribers[i]);
      if (handler.list) call(handler);
    }
  }

  detail::SubscriberList* list = nullptr;
};

// Holds connections to events and disconnects them when destroyed.
class Listener {
 public:
  template <class... Args, class Handler>
  void Listen(Event<Args...>& event, Handler handler) {
    Keep(event.Connect(std::move(handler)));
  }

  void StopListening() { connections.clear(); }

 private:
  void Keep(Connection connection);

  std::vector<Connection> connections;
};

}  // namespace engine
