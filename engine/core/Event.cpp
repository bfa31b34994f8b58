#include "engine/core/Event.h"

#include "engine/core/Log.h"

namespace engine {

namespace detail {

SubscriberList::~SubscriberList() {
  for (auto& subscriber : subscribers) subscriber->list = nullptr;
}

void SubscriberList::Tidy() {
  untidy = raising > 0;  // a handler that runs stays whole until the raise ends
  if (untidy) return;
  // What a handler held may disconnect others while it goes, so it goes last.
  std::vector<std::shared_ptr<Subscriber>> gone;
  std::erase_if(subscribers, [&](auto& subscriber) {
    if (subscriber->connected) return false;
    subscriber->list = nullptr;  // its connection may outlive the event
    gone.push_back(std::move(subscriber));
    return true;
  });
}

void SubscriberList::Leave() {
  if (orphaned)
    delete this;
  else
    Tidy();
}

void LogHandlerError(std::exception_ptr error) {
  WriteException(error, "An event's handler failed");
}

}  // namespace detail

void Connection::Disconnect() {
  if (!subscriber) return;
  const auto leaving = std::move(subscriber);
  leaving->connected = false;
  if (leaving->list) leaving->list->Tidy();
}

void Listener::Keep(Connection connection) {
  // Connections whose event is gone are dropped before the list would grow.
  if (connections.size() == connections.capacity()) {
    std::erase_if(connections, [](const Connection& old) { return !old.Connected(); });
  }
  connections.push_back(std::move(connection));
}

}  // namespace engine
