#pragma once
#include <string>

#include "engine/core/Vector.h"

namespace engine {

// Keys, named as on an American keyboard. The values are the codes that USB keyboards send.
// clang-format off
enum class Key {
  None = 0,
  A = 4, B, C, D, E, F, G, H, I, J, K, L, M, N, O, P, Q, R, S, T, U, V, W, X, Y, Z,
  Digit1, Digit2, Digit3, Digit4, Digit5, Digit6, Digit7, Digit8, Digit9, Digit0,
  Enter, Escape, Backspace, Tab, Space, Minus, Equals, BackQuote = 53,
  F1 = 58, F2, F3, F4, F5, F6, F7, F8, F9, F10, F11, F12,
  Insert = 73, Home, PageUp, Delete, End, PageDown, Right, Left, Down, Up,
};
// clang-format on

// The state of the input devices, which stays the same throughout a frame.
//
// A key can only change once per frame. If it is pressed and released within the same frame, the release has to wait
// for the next one. Otherwise, a quick tap would be lost.
class Input {
 public:
  static bool WentDown(Key key);
  static bool Held(Key key);
  static bool Released(Key key);
  // True if Escape was released, but only for the first caller in each frame.
  static bool ConsumeEscape();
  // Typed text, for text fields. It includes editing keys as control characters; every press counts, and a held key
  // repeats.
  static const std::string& Typed();
  static constexpr char backspace = '\b', selectAll = '\1';

  // In screen pixels, from the bottom left.
  static Vector2 Pointer();
  static bool PointerWentDown();
  static bool PointerHeld();
  static bool PointerReleased();
  static float Wheel();  // notches; positive is away from the player

  // True if the player has pressed something in this frame. Only then is it certain that they are there.
  static bool IsUsed();

  // Input reported by the devices, or by a script.
  static void AddKey(Key key, bool down);
  static void AddPointer(Vector2 position);
  static void AddPress(bool down);  // of the mouse button
  static void AddSignOfLife();      // a press that has no effect, except that `IsUsed` returns true
  static void AddWheel(float notches);
  static void AddTyped(std::string text);
  static void Advance();  // call at the start of each frame
  static bool Pending();  // does a press or a release wait for the next frame?
};

}  // namespace engine
