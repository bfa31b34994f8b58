#include "engine/core/Event.h"

#include "engine/core/Log.h"

namespace engine {

namespace detail {

SubscriberList::~SubscriberList() {
  for (auto& subscriber : subscribers) subscriber->list = nullptr;
}

void SubscriberList::CleanUp() {
  if (raises > 0) return;
  if (isEventDestroyed) {
    delete this;
    return;
  }
  if (!hasDisconnected) return;
  hasDisconnected = false;

  // Destroying a handler may disconnect others, so take all of them out of the list before destroying the first.
  std::vector<std::shared_ptr<Subscriber>> removed;
  for (auto& subscriber : subscribers) {
    if (!subscriber->list) removed.push_back(subscriber);
  }
  std::erase_if(subscribers, [](auto& subscriber) { return !subscriber->list; });
}

void LogHandlerError(std::exception_ptr error) {
  WriteException(error, "An event handler failed");
}

}  // namespace detail

void Connection::Disconnect() {
  // The handler may own this connection. So keep the handler until the end of this function.
  const auto disconnected = std::move(subscriber);
  if (!disconnected || !disconnected->list) return;
  detail::SubscriberList* list = std::exchange(disconnected->list, nullptr);
  list->hasDisconnected = true;
  list->CleanUp();
}

void Listener::Keep(Connection connection) {
  // Remove dead connections before the vector would have to grow.
  if (connections.size() == connections.capacity()) {
    std::erase_if(connections, [](const Connection& old) { return !old.Connected(); });
  }
  connections.push_back(std::move(connection));
}

}  // namespace engine
