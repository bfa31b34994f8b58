#include "engine/ui/InputField.h"

#include "engine/core/PerWorld.h"
#include "engine/core/Time.h"
#include "engine/input/Input.h"
#include "engine/scene/Description.h"
#include "engine/ui/Panel.h"

namespace engine {

namespace {

PerWorld<Ref<InputField>> last;  // the field in which the player last started typing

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
  FIELDS(text, longest, label);
  OPTIONAL_FIELDS(placeholder);
}

void InputField::SetText(std::string value) {
  if (value == text) return;
  text = std::move(value);
  OnChange.RaiseEach(text);
}

void InputField::SetWriting(bool value) {
  writing = value;
  allChosen = false;
  if (!writing) return;
  *last = this;
  began = Time::Frame();
}

bool InputField::IsAnyWriting() {
  return *last && (*last)->writing;
}

void InputField::OnUpdate() {
  Pressable::OnUpdate();
  if (writing) {
    for (char32_t letter : Decoded(Input::Typed())) Take(letter);
  }
  Show();
}

// Done late, so that the Enter that finishes the text doesn't also press a button. The Enter that started the field
// doesn't finish it again in the same frame.
void InputField::OnLateUpdate() {
  if (began == Time::Frame()) return;
  const bool pressedElsewhere = Input::PointerWentDown() && !IsPressed();
  const bool isEntered = writing && Input::WentDown(Key::Enter);
  if (isEntered || pressedElsewhere) writing = false;
  if (isEntered) OnEntered.RaiseEach();
}

void InputField::OnDisable() {
  Pressable::OnDisable();
  writing = false;
}

void InputField::Take(char32_t letter) {
  const bool replacesAll = std::exchange(allChosen, letter == Input::chooseAll);
  if (letter == Input::eraseLast) return replacesAll ? SetText("") : EraseLast();
  if (letter >= ' ') Write(letter, replacesAll ? "" : text);
}

void InputField::Write(char32_t letter, const std::string& before) {
  const auto length = static_cast<int>(Decoded(before).size());
  if (longest > 0 && length >= longest) return;
  if (Check) letter = Check(before, length, letter);
  if (letter) SetText(before + Encoded(letter));
}

void InputField::EraseLast() {
  if (text.empty()) return;
  size_t end = text.size() - 1;
  while (end > 0 && (text[end] & 0xC0) == 0x80) --end;
  SetText(text.substr(0, end));
}

// Updates what is visible. The caret blinks once per second.
void InputField::Show() {
  static const Colour gold = Colour::FromHex("#F0C469");
  if (Panel* frame = Owner().Get<Panel>()) frame->SetEdge(writing ? gold : colours::clear);
  label->SetTint(writing && allChosen ? gold : colours::white);
  const bool isAsking = placeholder && text.empty();
  const bool marked = writing && !isAsking && std::fmod(Time::RealNow(), 1.0) < 0.5;
  if (label->Text().size() != text.size() + marked || !label->Text().starts_with(text)) {
    label->SetText(marked ? text + "|" : text);
  }
  if (placeholder) placeholder->SetEnabled(isAsking);
}

}  // namespace engine
