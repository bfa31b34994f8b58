/*
 * Cuts text into pieces and converts them to values. In the detail functions, single numbers go
 * through ReadNumber and vectors through ReadNumbers, which splits them with Words and reads each
 * word in turn. Malformed numbers and booleans throw std::invalid_argument with the text quoted.
 * Trimmed, Words and Split return views into the caller's text, so that text must outlive the
 * results.
 */
#include "engine/core/Text.h"

#include <fmt/format.h>

#include <charconv>
#include <cmath>
#include <stdexcept>

namespace engine {

namespace {

bool IsBlank(char c) {
  return c == ' ' || c == '\t' || c == '\n' || c == '\r';
}

template <class T>
void ReadNumber(std::string_view text, T& value) {
  std::string_view digits = Trimmed(text);
  // from_chars doesn't accept a leading plus sign.
  if (digits.starts_with('+')) digits.remove_prefix(1);
  const auto [end, error] = std::from_chars(digits.data(), digits.data() + digits.size(), value);
  // Parsing must reach the end, so "12px" fails. from_chars accepts "inf" and "nan" for
  // floating-point types, which isfinite then rejects.
  if (error != std::errc{} || end != digits.data() + digits.size() || !std::isfinite(value)) {
    const char* kind = std::is_integral_v<T> ? "whole number" : "number";
    throw std::invalid_argument(fmt::format("expected a {}, found \"{}\"", kind, text));
  }
}

void ReadNumbers(std::string_view text, std::initializer_list<float*> values) {
  const auto words = Words(text);
  // This check also keeps `word` from running past the last word below.
  if (words.size() != values.size()) {
    throw std::invalid_argument(fmt::format("expected {} numbers, found \"{}\"", values.size(), text));
  }
  auto word = words.begin();
  for (float* value : values) ReadNumber(*word++, *value);
}

}  // namespace

std::string_view Trimmed(std::string_view text) {
  while (!text.empty() && IsBlank(text.front())) text.remove_prefix(1);
  while (!text.empty() && IsBlank(text.back())) text.remove_suffix(1);
  return text;
}

std::vector<std::string_view> Words(std::string_view text) {
  std::vector<std::string_view> words;
  // Trimming first drops the blanks before the next word, so several blanks in a row don't produce
  // empty words.
  while (!(text = Trimmed(text)).empty()) {
    const auto end = std::find_if(text.begin(), text.end(), IsBlank);
    words.emplace_back(text.begin(), end);
    text.remove_prefix(words.back().size());
  }
  return words;
}

std::vector<std::string_view> Split(std::string_view text, char separator) {
  std::vector<std::string_view> parts;
  for (size_t end; (end = text.find(separator)) != std::string_view::npos; text.remove_prefix(end + 1)) {
    parts.push_back(text.substr(0, end));
  }
  // The rest after the last separator is a part too, so "a;" split at ';' gives "a" and "", and
  // empty text gives one empty part.
  parts.push_back(text);
  return parts;
}

std::string Lowered(std::string_view text) {
  std::string lowered(text);
  for (char& c : lowered) {
    if (c >= 'A' && c <= 'Z') c = static_cast<char>(c - 'A' + 'a');
  }
  return lowered;
}

std::string Replaced(std::string text, std::string_view from, std::string_view to) {
  // The search continues behind the inserted text, so replacing "a" with "aa" doesn't match its
  // own output.
  for (size_t position = 0; (position = text.find(from, position)) != std::string::npos; position += to.size()) {
    text.replace(position, from.size(), to);
  }
  return text;
}

// The first byte of a letter says how many more follow: 0xxxxxxx none, 110xxxxx one, 1110xxxx two, 11110xxx three.
// These are 10xxxxxx. All x together are the letter.
std::u32string DecodeUtf8(std::string_view utf8) {
  std::u32string text;
  for (size_t i = 0; i < utf8.size();) {
    const auto lead = static_cast<unsigned char>(utf8[i++]);
    const int more = lead >= 0xF0 ? 3 : lead >= 0xE0 ? 2 : lead >= 0xC0 ? 1 : 0;
    // The mask keeps the x bits of the first byte: with two more bytes, 0x3F >> 2 is 0x0F. So E2
    // 82 AC becomes 2, then 0x82, then 0x20AC.
    char32_t letter = more ? lead & (0x3F >> more) : lead;
    for (int k = 0; k < more && i < utf8.size(); ++k) letter = letter << 6 | (utf8[i++] & 0x3F);
    text += letter;
  }
  return text;
}

namespace detail {

void ReadValue(std::string_view text, bool& value) {
  const std::string word = Lowered(Trimmed(text));
  if (word != "true" && word != "false") {
    throw std::invalid_argument(fmt::format("expected true or false, found \"{}\"", text));
  }
  value = word == "true";
}
void ReadValue(std::string_view text, int& value) {
  ReadNumber(text, value);
}
void ReadValue(std::string_view text, int64_t& value) {
  ReadNumber(text, value);
}
void ReadValue(std::string_view text, float& value) {
  ReadNumber(text, value);
}
void ReadValue(std::string_view text, double& value) {
  ReadNumber(text, value);
}
void ReadValue(std::string_view text, std::string& value) {
  // Kept as it is, including blanks at either end.
  value = text;
}
void ReadValue(std::string_view text, Vector2& value) {
  ReadNumbers(text, {&value.x, &value.y});
}
void ReadValue(std::string_view text, Vector3& value) {
  ReadNumbers(text, {&value.x, &value.y, &value.z});
}
void ReadValue(std::string_view text, Colour& value) {
  value = Colour::FromHex(Trimmed(text));
}

}  // namespace detail

}  // namespace engine
