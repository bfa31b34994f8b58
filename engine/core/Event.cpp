#include "engine/core/Event.h"

#include "engine/core/Log.h"

namespace engine {

namespace detail {

SubscriberList::~SubscriberList() {
  for (auto& subscriber : subscribers) subscriber->list = nullptr;
}

void SubscriberList::RemoveDisconnected() {
  hasDisconnected = raising > 0;  // handlers must not be destroyed while they may be running
  if (hasDisconnected) return;
  // Destroying a handler may disconnect others, so destroy the handlers only after the list is up to date.
  std::vector<std::shared_ptr<Subscriber>> removed;
  std::erase_if(subscribers, [&](auto& subscriber) {
    if (subscriber->connected) return false;
    subscriber->list = nullptr;  // the connection may outlive the event
    removed.push_back(std::move(subscriber));
    return true;
  });
}

void SubscriberList::FinishRaise() {
  if (orphaned)
    delete this;
  else
    RemoveDisconnected();
}

void LogHandlerError(std::exception_ptr error) {
  WriteException(error, "An event handler failed");
}

}  // namespace detail

void Connection::Disconnect() {
  if (!subscriber) return;
  const auto disconnected = std::move(subscriber);
  disconnected->connected = false;
  if (disconnected->list) disconnected->list->RemoveDisconnected();
}

void Listener::Keep(Connection connection) {
  // Remove dead connections before the vector would have to grow.
  if (connections.size() == connections.capacity()) {
    std::erase_if(connections, [](const Connection& old) { return !old.Connected(); });
  }
  connections.push_back(std::move(connection));
}

}  // namespace engine
