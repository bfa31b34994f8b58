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
  SubscriberList* list = nullptr;  // none once the event is gone
  bool connected = true;
};

struct SubscriberList {
  std::vector<std::shared_ptr<Subscriber>> subscribers;
  int raising = 0;
  bool untidy = false;    // somebody left during a raise
  bool orphaned = false;  // the event went away during its own raise

  void Tidy();   // drops who is no longer connected
  void Leave();  // the last raise has ended
  ~SubscriberList();
};

// Keeps the list whole while it is walked.
struct Raising {
  SubscriberList& list;
  explicit Raising(SubscriberList& list) : list(list) { ++list.raising; }
  Raising(const Raising&) = delete;
  ~Raising() {
    if (--list.raising == 0 && (list.untidy || list.orphaned)) list.Leave();
  }
};

void LogHandlerError(std::exception_ptr error);

}  // namespace detail

// The bond between an event and one handler. It ends when this dies.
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

// Handlers are called in the order in which they connected. A raise calls those that were there when it began
// and are still connected; it may be nested, and handlers may connect, disconnect and destroy the event.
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

  // A handler may leave out the event's arguments.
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

  // An error of a handler reaches the caller; those after it are not called.
  void Raise(Args... args) const {
    if (!list) return;
    const detail::Raising raising(*list);
    const size_t count = raising.list.subscribers.size();
    for (size_t i = 0; i < count; ++i) {
      auto& subscriber = static_cast<Callable&>(*raising.list.subscribers[i]);
      if (subscriber.connected) subscriber.call(args...);
    }
  }

  // Errors are logged one by one, and the next handler is called all the same.
  void RaiseEach(Args... args) const {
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
    list->Tidy();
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

// Hears events for as long as it lives.
class Listener {
 public:
  template <class... Args, class Handler>
  void Listen(Event<Args...>& event, Handler handler) {
    Keep(event.Connect(std::move(handler)));
  }

  // Also delivers the current value, at once.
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
