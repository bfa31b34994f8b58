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

struct Subscriber {
  virtual ~Subscriber() = default;
  SubscriberList* list = nullptr;  // null after the event was destroyed or this handler removed
  bool connected = true;
};

struct SubscriberList {
  std::vector<std::shared_ptr<Subscriber>> subscribers;
  int raising = 0;               // how many nested raises are running
  bool hasDisconnected = false;  // a handler was disconnected during a raise
  bool orphaned = false;         // the event was destroyed during a raise

  void RemoveDisconnected();  // during a raise, only marks the list
  void FinishRaise();         // called when the outermost raise ends
  ~SubscriberList();
};

// Keeps the list intact while it is being iterated.
struct Raising {
  SubscriberList& list;
  explicit Raising(SubscriberList& list) : list(list) { ++list.raising; }
  Raising(const Raising&) = delete;
  ~Raising() {
    if (--list.raising == 0 && (list.hasDisconnected || list.orphaned)) list.FinishRaise();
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
  bool Connected() const { return subscriber && subscriber->connected && subscriber->list; }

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
    std::swap(list, other.list);
    return *this;
  }
  ~Event() { Drop(); }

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
    if (!list) return;
    const detail::Raising raising(*list);
    const size_t count = raising.list.subscribers.size();
    for (size_t i = 0; i < count; ++i) {
      auto& subscriber = static_cast<Callable&>(*raising.list.subscribers[i]);
      if (subscriber.connected) subscriber.call(args...);
    }
  }

  // Logs exceptions thrown by handlers and carries on with the next handler.
  void RaiseSafely(Args... args) const {
    if (!list) return;
    const detail::Raising raising(*list);
    const size_t count = raising.list.subscribers.size();
    for (size_t i = 0; i < count; ++i) {
      auto& subscriber = static_cast<Callable&>(*raising.list.subscribers[i]);
      if (!subscriber.connected) continue;
      try {
        subscriber.call(args...);
      } catch (...) {
        detail::LogHandlerError(std::current_exception());
      }
    }
  }

  void DisconnectAll() {
    if (!list) return;
    for (auto& subscriber : list->subscribers) subscriber->connected = false;
    list->RemoveDisconnected();
  }

 private:
  struct Callable : detail::Subscriber {
    std::function<void(Args...)> call;
  };

  void Drop() {
    if (!list) return;
    list->orphaned = true;
    for (auto& subscriber : list->subscribers) subscriber->list = nullptr;
    if (list->raising == 0) delete list;
    list = nullptr;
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

  // Also calls the handler immediately with the current value.
  template <class Observable, class Handler>
  void Watch(Observable& item, Handler handler) {
    Keep(item.OnChange.Connect([&item, handler]() mutable { handler(item.Value()); }));
    handler(item.Value());
  }

  void StopListening() { connections.clear(); }

 private:
  void Keep(Connection connection);

  std::vector<Connection> connections;
};

}  // namespace engine
