#include "engine/input/Input.h"

#include <algorithm>
#include <bitset>

#include "engine/core/PerWorld.h"

namespace engine {

namespace {

constexpr size_t keyCount = 128;
constexpr Key pointerKey{1};  // the mouse button is tracked like a key

struct Report {
  enum class Kind { Press, Move, Wheel, Text } kind;
  Key key = Key::None;
  bool down = false;
  Vector2 position;
  float wheel = 0;
  std::string text;
};

// The state in this frame, and what has been reported since its start.
struct Devices {
  std::bitset<keyCount> held, wentDown, released;
  Vector2 pointer;
  float wheel = 0;
  std::string typed;
  bool escapeConsumed = false, isUsed = false;

  // Each frame begins by applying these in their order, up to the first one that has to wait. All after it wait as
  // well.
  std::vector<Report> reports;
  bool Apply(const Report& report);  // returns false if the report has to wait for the next frame
};
PerWorld<Devices> devices;

size_t IndexOf(Key key) {
  return static_cast<size_t>(key) % keyCount;
}

bool Devices::Apply(const Report& report) {
  const size_t key = IndexOf(report.key);
  switch (report.kind) {
    case Report::Kind::Press:
      if (held[key] == report.down) return true;  // no change
      if (wentDown[key] || released[key]) return false;
      held[key] = report.down;
      if (report.down)
        wentDown[key] = true;
      else
        released[key] = true;
      return true;
    case Report::Kind::Move:
      // A press must be handled where the pointer was at that moment, so later moves wait.
      if (wentDown[IndexOf(pointerKey)] || released[IndexOf(pointerKey)]) return false;
      pointer = report.position;
      return true;
    case Report::Kind::Wheel:
      wheel += report.wheel;
      return true;
    case Report::Kind::Text:
      typed += report.text;
      return true;
  }
  return true;
}

// Without a player, something that was put on the keyboard goes on typing, the mouse may still tremble, and its wheel
// may turn. When the window loses the focus, all keys are released.
bool IsByPlayer(const Report& report) {
  return report.kind == Report::Kind::Press && report.down;
}

}  // namespace

bool Input::WentDown(Key key) {
  return key != Key::None && devices->wentDown[IndexOf(key)];
}
bool Input::Held(Key key) {
  return key != Key::None && devices->held[IndexOf(key)];
}
bool Input::Released(Key key) {
  return key != Key::None && devices->released[IndexOf(key)];
}

bool Input::ConsumeEscape() {
  return Released(Key::Escape) && !std::exchange(devices->escapeConsumed, true);
}

const std::string& Input::Typed() {
  return devices->typed;
}

Vector2 Input::Pointer() {
  return devices->pointer;
}
bool Input::PointerWentDown() {
  return WentDown(pointerKey);
}
bool Input::PointerHeld() {
  return Held(pointerKey);
}
bool Input::PointerReleased() {
  return Released(pointerKey);
}
float Input::Wheel() {
  return devices->wheel;
}

bool Input::IsUsed() {
  return devices->isUsed;
}

// If a key is tapped faster than frames are drawn, extra taps are dropped: if each of them waited for its own frame,
// the game would fall further and further behind the player. So a press is dropped while another one is waiting, and
// its release is dropped as well.
void Input::AddKey(Key key, bool down) {
  bool isPressWaiting = false, isReleaseLast = false;
  for (const Report& report : devices->reports) {
    if (report.key != key) continue;
    isPressWaiting |= report.down;
    isReleaseLast = !report.down;
  }
  const bool isExtraPress = down && isPressWaiting;
  const bool wasPressDropped = !down && isReleaseLast;
  if (isExtraPress || wasPressDropped) return;
  devices->reports.push_back({.kind = Report::Kind::Press, .key = key, .down = down});
}
void Input::AddPointer(Vector2 position) {
  devices->reports.push_back({.kind = Report::Kind::Move, .position = position});
}
// Unlike those of keys, extra clicks wait for their own frames, because each may be somewhere else.
void Input::AddPress(bool down) {
  devices->reports.push_back({.kind = Report::Kind::Press, .key = pointerKey, .down = down});
}
void Input::AddSignOfLife() {
  AddKey(Key::None, true);
}
void Input::AddWheel(float notches) {
  devices->reports.push_back({.kind = Report::Kind::Wheel, .wheel = notches});
}
void Input::AddTyped(std::string text) {
  devices->reports.push_back({.kind = Report::Kind::Text, .text = std::move(text)});
}

void Input::Advance() {
  Devices& now = *devices;
  now.wentDown.reset();
  now.released.reset();
  now.wheel = 0;
  now.typed.clear();
  now.escapeConsumed = false;
  size_t applied = 0;
  while (applied < now.reports.size() && now.Apply(now.reports[applied])) ++applied;
  now.isUsed = std::any_of(now.reports.begin(), now.reports.begin() + static_cast<std::ptrdiff_t>(applied), IsByPlayer);
  now.reports.erase(now.reports.begin(), now.reports.begin() + static_cast<std::ptrdiff_t>(applied));
}

bool Input::Pending() {
  return std::ranges::any_of(devices->reports, [](const Report& report) { return report.kind == Report::Kind::Press; });
}

}  // namespace engine
