#pragma once
#include <string>

#include "engine/core/Vector.h"

namespace engine {

// Keys by their place on the keyboard, in the numbers that keyboards themselves use.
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

// The player's devices as they stand throughout this frame. A press or release that would undo an earlier one of the
// same frame waits for the next, so that a quick tap is never lost.
class Input {
 public:
  static bool WentDown(Key key);
  static bool Held(Key key);
  static bool Released(Key key);
  // Escape was released. Only the first to ask in a frame gets it.
  static bool TakeEscape();
  // Letters, for text fields. The keys that change a text stand among them: each press counts, and a held one repeats.
  static const std::string& Typed();
  static constexpr char eraseLast = '\b', chooseAll = '\1';

  // In pixels of the screen, from the bottom left.
  static Vector2 Pointer();
  static bool PointerWentDown();
  static bool PointerHeld();
  static bool PointerReleased();
  static float Wheel();  // notches, away from the player is up

  // What the devices, or a script, report.
  static void AddKey(Key key, bool down);
  static void AddPointer(Vector2 position);
  static void AddPress(bool down);
  static void AddWheel(float notches);
  static void AddTyped(std::string text);
  static void Advance();  // at the start of a frame
  static bool Pending();  // some of it waits for the next frame
};

}  // namespace engine
