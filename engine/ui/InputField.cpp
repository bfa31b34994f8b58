/*
 * Lets the player edit one line of text. Each update of a focused field passes the typed letters
 * to HandleLetter, which writes, erases or selects; UpdateDisplay then brings the label, frame and
 * placeholder in line. Edits go through SetText, which raises onChange. The field that last got
 * the focus is kept per world, so that IsAnyFocused can tell other code that keys are text.
 */
#include "engine/ui/InputField.h"

#include "engine/core/PerWorld.h"
#include "engine/core/Text.h"
#include "engine/core/Time.h"
#include "engine/input/Input.h"
#include "engine/scene/Description.h"
#include "engine/ui/Panel.h"

namespace engine {

namespace {

PerWorld<Ref<InputField>> lastFocused;  // it may have lost the focus since

// Encodes one code point as UTF-8, with six bits in each byte after the first. For example, 0xE9
// is below 0x800 and becomes 0xC3 0xA9.
std::string Encoded(char32_t letter) {
  const auto tail = [&](int shift) { return static_cast<char>(0x80 | (letter >> shift & 0x3F)); };
  if (letter < 0x80) return {static_cast<char>(letter)};
  if (letter < 0x800) return {static_cast<char>(0xC0 | letter >> 6), tail(0)};
  if (letter < 0x10000) return {static_cast<char>(0xE0 | letter >> 12), tail(6), tail(0)};
  return {static_cast<char>(0xF0 | letter >> 18), tail(12), tail(6), tail(0)};
}

}  // namespace

void InputField::Describe(Description<InputField>& d) {
  d.Inherit<Pressable>();
  FIELDS(text, maxLength, label);
  OPTIONAL_FIELDS(placeholder);
}

void InputField::SetText(std::string value) {
  // An equal value raises no event, so a listener that writes the same text back doesn't cause a
  // loop.
  if (value == text) return;
  text = std::move(value);
  onChange.RaiseSafely(text);
}

void InputField::SetFocused(bool value) {
  focused = value;
  allSelected = false;
  if (!focused) return;
  *lastFocused = this;
  focusFrame = Time::Frame();
}

bool InputField::IsAnyFocused() {
  return *lastFocused && (*lastFocused)->focused;
}

void InputField::OnUpdate() {
  Pressable::OnUpdate();
  if (focused) {
    for (char32_t letter : DecodeUtf8(Input::Typed())) HandleLetter(letter);
  }
  // Runs without the focus too, to take away the caret and the golden edge.
  UpdateDisplay();
}

// Ends the input with Enter. Done late, so that the same Enter doesn't also press a button.
void InputField::OnLateUpdate() {
  const bool hasJustBegun = focusFrame == Time::Frame();
  if (hasJustBegun) return;  // the Enter that has begun the input must not end it
  if (!focused || !Input::WentDown(Key::Enter)) return;
  focused = false;
  onEntered.RaiseSafely();
}

void InputField::OnDisable() {
  Pressable::OnDisable();
  focused = false;
}

// Handles a letter or an editing key.
void InputField::HandleLetter(char32_t letter) {
  if (letter == Input::selectAll) {
    allSelected = true;
    return;
  }

  // Any input ends the selection, even a control character that changes no text, so the old state
  // is needed below.
  const bool replacesAll = allSelected;
  allSelected = false;
  if (letter == Input::backspace) {
    if (replacesAll)
      SetText("");
    else
      EraseLast();
  } else if (letter >= ' ') {
    // A selected text counts as empty, so a full field still accepts the letter that replaces it.
    Write(letter, replacesAll ? "" : text);
  }
}

void InputField::Write(char32_t letter, const std::string& oldText) {
  // Counts code points, not bytes, which is what maxLength limits.
  const auto length = static_cast<int>(DecodeUtf8(oldText).size());
  if (maxLength > 0 && length >= maxLength) return;
  SetText(oldText + Encoded(letter));
}

void InputField::EraseLast() {
  if (text.empty()) return;
  // Steps back over the continuation bytes (10xxxxxx) to the start of the last code point. With
  // the bytes 61 C3 A9, `end` goes from 2 to 1, and 61 remains.
  size_t end = text.size() - 1;
  while (end > 0 && (text[end] & 0xC0) == 0x80) --end;
  SetText(text.substr(0, end));
}

// Updates what is visible. The caret blinks once per second.
void InputField::UpdateDisplay() {
  static const Colour gold = Colour::FromHex("#F0C469");
  if (Panel* frame = Owner().Get<Panel>()) frame->SetEdge(focused ? gold : colours::clear);
  label->SetTint(focused && allSelected ? gold : colours::white);
  const bool showsPlaceholder = placeholder && text.empty();
  const bool showsCaret = focused && !showsPlaceholder && std::fmod(Time::RealNow(), 1.0) < 0.5;
  if (label->Text().size() != text.size() + showsCaret || !label->Text().starts_with(text)) {
    label->SetText(showsCaret ? text + "|" : text);
  }
  if (placeholder) placeholder->SetEnabled(showsPlaceholder);
}

}  // namespace engine
