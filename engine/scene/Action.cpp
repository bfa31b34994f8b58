/*
 * Turns the text of a callback into a list of calls, which Run works through later. Read resolves
 * the components and functions at once, so a wrong name throws while the text is read, and Run
 * needs no lookup. Copy keeps the list but redirects its targets.
 */
#include "engine/scene/Action.h"

#include <fmt/format.h>

#include "engine/core/Log.h"
#include "engine/scene/Description.h"

namespace engine {

namespace {

Component* FindOn(const Object& object, std::string_view className) {
  const auto& all = object.Components();
  // Compares the name of the component's own class, so the name of a base class doesn't match. Of
  // several matches, the first wins.
  const auto found = std::ranges::find(all, className, [](auto& component) { return component->Class().Name(); });
  return found == all.end() ? nullptr : found->get();
}

Component* FindComponent(const Component& from, std::string_view path, std::string_view className) {
  if (!path.empty()) {
    // A path is final: if its object lacks the class, the parents aren't tried.
    const Object* object = detail::FindByPath(from, path);
    return object ? FindOn(*object, className) : nullptr;
  }
  for (const Object* object = &from.Owner(); object; object = object->Parent()) {
    if (Component* found = FindOn(*object, className)) return found;
  }
  return nullptr;
}

}  // namespace

void Action::Run() const {
  const std::vector<Call> pending = calls;  // a function may destroy the control that owns this action
  for (const Call& call : pending) {
    if (!call.target) continue;
    try {
      call.function->call(*call.target, call.text);
    } catch (...) {
      WriteException(std::current_exception(), call.function->name);
    }
  }
}

Action FieldForm<Action>::Read(const Component& from, std::string_view text) {
  Action action;
  for (std::string_view part : Split(text, ';')) {
    part = Trimmed(part);
    if (part.empty()) continue;
    // A colon counts only before the parenthesis, so the argument may contain one:
    // "Door:Lock.Open(a:b)" gives the path "Door", the class "Lock" and the text "a:b". It can't
    // contain a semicolon, because the split comes first.
    const std::string_view callee = part.substr(0, part.find('('));
    const size_t colon = callee.find(':');
    const bool hasPath = colon != std::string_view::npos;
    const std::string_view path = hasPath ? callee.substr(0, colon) : "";
    const std::string_view function = hasPath ? callee.substr(colon + 1) : callee;
    const size_t dot = function.find('.');
    if (dot == std::string_view::npos) {
      throw std::invalid_argument(fmt::format("expected \"Path:Class.Function(text)\", found \"{}\"", part));
    }
    const std::string_view className = function.substr(0, dot);
    Component* target = FindComponent(from, path, className);
    if (!target) detail::ReportMissingReference(from, path, className);  // throws
    const ContentFunction* found = target->Class().FindFunction(function.substr(dot + 1));
    if (!found) throw std::invalid_argument(fmt::format("{} has no function for \"{}\"", className, part));

    std::string argument;
    if (callee.size() < part.size()) argument = part.substr(callee.size() + 1, part.rfind(')') - callee.size() - 1);
    action.calls.push_back({target, found, std::move(argument)});
  }
  return action;
}

Action FieldForm<Action>::Copy(const Action& action) {
  Action copy = action;
  // The function stays the same, because it belongs to the class and not to one component.
  for (Action::Call& call : copy.calls) call.target = detail::CopyReference(call.target);
  return copy;
}

}  // namespace engine
