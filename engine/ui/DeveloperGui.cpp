/*
 * Runs Dear ImGui on top of the engine's own input and painter. Each time the interface has been
 * painted, Paint() forwards the input, lets the listeners of onShow build their widgets, and turns
 * ImGui's draw lists into clipped triangles. The result also decides whether the game's interface
 * gets the pointer and hotkeys. The widget functions are thin wrappers around ImGui calls that
 * work on its current context, so they belong inside an onShow listener, between NewFrame and
 * Render.
 */
#include "engine/ui/DeveloperGui.h"

#include <imgui.h>
#include <imgui_stdlib.h>

#include <vector>

#include "engine/core/Log.h"
#include "engine/core/Time.h"
#include "engine/input/Input.h"
#include "engine/render/device/Screen.h"
#include "engine/render/drawing/Painter.h"
#include "engine/ui/Interface.h"

namespace engine {

namespace {

// Printable characters don't come through this table; ForwardInput() passes them on as UTF-8 text.
constexpr std::pair<ImGuiKey, Key> keys[] = {
    {ImGuiKey_Tab, Key::Tab},     {ImGuiKey_LeftArrow, Key::Left}, {ImGuiKey_RightArrow, Key::Right},
    {ImGuiKey_UpArrow, Key::Up},  {ImGuiKey_DownArrow, Key::Down}, {ImGuiKey_Home, Key::Home},
    {ImGuiKey_End, Key::End},     {ImGuiKey_Delete, Key::Delete},  {ImGuiKey_Backspace, Key::Backspace},
    {ImGuiKey_Enter, Key::Enter}, {ImGuiKey_Escape, Key::Escape},
};

#if IMGUI_VERSION_NUM < 18700  // Debian 12
void SetKey(ImGuiIO& io, ImGuiKey key, bool isHeld) {
  io.KeyMap[key] = key;  // the index in KeysDown, which could be any number
  io.KeysDown[key] = isHeld;
}
#else
void SetKey(ImGuiIO& io, ImGuiKey key, bool isHeld) {
  io.AddKeyEvent(key, isHeld);
}
#endif

// Asking for the pixels makes ImGui build the atlas. The buffer stays the property of the atlas,
// so it is copied into the image before the alpha is multiplied in.
std::unique_ptr<Texture> DrawLetters(ImFontAtlas& fonts) {
  unsigned char* pixels = nullptr;
  Image image;
  fonts.GetTexDataAsRGBA32(&pixels, &image.width, &image.height);
  const auto* first = reinterpret_cast<const uint32_t*>(pixels);
  image.pixels.assign(first, first + static_cast<size_t>(image.width) * static_cast<size_t>(image.height));
  image.Premultiply();
  return std::make_unique<Texture>(std::move(image));
}

// ImGui's colours have separate alpha, so they are unpacked to floats from 0 to 1 and packed again
// in the painter's premultiplied form.
uint32_t Premultiplied(ImU32 colour) {
  const ImVec4 channels = ImGui::ColorConvertU32ToFloat4(colour);
  return Painter::Premultiplied({channels.x, channels.y, channels.z, channels.w});
}

// ImGui uses pixels from the top left, the painter uses canvas units from the bottom left.
void PaintList(const ImDrawList& list, const Texture& letters, Painter& painter) {
  const float pixel = painter.UnitsPerPixel(), height = painter.Size().y;
  std::vector<PaintVertex> corners;
  for (const ImDrawCmd& command : list.CmdBuffer) {
    corners.clear();
    // The painter takes plain triangles, so the indices are resolved here: three consecutive
    // corners form a triangle, and a shared vertex is copied for each use.
    for (unsigned i = 0; i < command.ElemCount; ++i) {
      const ImDrawVert& from = list.VtxBuffer[list.IdxBuffer[static_cast<int>(command.IdxOffset + i)]];
      corners.push_back({.position = {from.pos.x * pixel, height - from.pos.y * pixel},
                         .texel = {from.uv.x, from.uv.y},
                         .colour = Premultiplied(from.col)});
    }
    const ImVec4& clip = command.ClipRect;
    // ClipRect holds left, top, right and bottom. After the flip, the bottom edge becomes the y of
    // the rectangle: with 1 unit per pixel and a height of 720, (10, 20, 110, 70) becomes x 10, y
    // 650, width 100 and height 50.
    painter.PushClip({clip.x * pixel, height - clip.w * pixel, (clip.z - clip.x) * pixel, (clip.w - clip.y) * pixel});
    painter.Triangles(corners, &letters);
    painter.PopClip();
  }
}

}  // namespace

DeveloperGui::DeveloperGui() {
  ImGui::CreateContext();
  ImGuiIO& io = ImGui::GetIO();
  // Without a file name, ImGui neither loads nor saves window positions, so each run starts with
  // the default ones.
  io.IniFilename = nullptr;
  letters = DrawLetters(*io.Fonts);  // also builds the fonts, which ImGui needs in its first frame
  onPaint = Interface::Current().onPainted.Connect([this](Painter& painter) { Paint(painter); });
}

DeveloperGui::~DeveloperGui() {
  ImGui::DestroyContext();
}

void DeveloperGui::ForwardInput() {
  ImGuiIO& io = ImGui::GetIO();
  const Vector2 size = Screen::Size();
  io.DisplaySize = {size.x, size.y};
  // The pointer is measured from the bottom, but ImGui counts from the top.
  io.MousePos = {Input::Pointer().x, size.y - Input::Pointer().y};
  io.MouseDown[0] = Input::PointerHeld();
  for (const auto& [name, key] : keys) SetKey(io, name, Input::Held(key));

  // A fast display paints several times in each world frame, but what was typed in that frame only counts once.
  const bool isNewFrame = std::exchange(latestFrame, Time::Frame()) != Time::Frame();
  constexpr float almostNone = 1e-6f;  // ImGui doesn't accept 0
  // ImGui's clock advances by a fixed step for each world frame it sees, not by real time.
  // Repeated paints in the same frame add next to nothing, and also no wheel movement or text.
  io.DeltaTime = isNewFrame ? 1.0f / 60 : almostNone;
  io.MouseWheel = isNewFrame ? Input::Wheel() : 0;
  if (isNewFrame) io.AddInputCharactersUTF8(Input::Typed().c_str());
}

void DeveloperGui::Paint(Painter& painter) {
  // The order matters: NewFrame reads the input, widgets can only be built before Render, and the
  // draw data is complete only after it.
  ForwardInput();
  ImGui::NewFrame();
  onShow.RaiseSafely();
  ImGui::Render();
  const ImDrawData& data = *ImGui::GetDrawData();
  for (int i = 0; i < data.CmdListsCount; ++i) PaintList(*data.CmdLists[i], *letters, painter);

  // The pointer is taken if a listener asked for it through the member of the same name, or if
  // ImGui wants it, for example because it is over a window.
  const bool takesPointer = this->takesPointer || ImGui::GetIO().WantCaptureMouse;
  // The interface is told only when the state changes, not on every paint.
  if (std::exchange(hasPointer, takesPointer) != takesPointer) Interface::Current().SetPointerEnabled(!takesPointer);
  Interface::Current().areHotkeysEnabled = !ImGui::GetIO().WantTextInput;
}

// Widgets

static constexpr float widestText = 1200;  // pixels; longer text is wrapped

DeveloperGui::Window::Window(const char* title, Vector2 position) {
  // The position counts only when the window first appears, so that it can be dragged elsewhere
  // afterwards.
  ImGui::SetNextWindowPos({position.x, position.y}, ImGuiCond_FirstUseEver);
  isOpen = ImGui::Begin(title, nullptr, ImGuiWindowFlags_AlwaysAutoResize);
}
DeveloperGui::Window::~Window() {
  // ImGui requires End after each Begin, even if that returned false for a collapsed window, so
  // this doesn't depend on isOpen.
  ImGui::End();
}

DeveloperGui::IdScope::IdScope(const void* subject) {
  ImGui::PushID(subject);
}
DeveloperGui::IdScope::~IdScope() {
  ImGui::PopID();
}

bool DeveloperGui::Button(const std::string& text, bool isChosen) {
  // A chosen button permanently has the colour of a pressed one. The push and the pop depend on
  // the same flag, which keeps ImGui's style stack balanced.
  if (isChosen) ImGui::PushStyleColor(ImGuiCol_Button, ImGui::GetColorU32(ImGuiCol_ButtonActive));
  const bool isPressed = ImGui::Button(text.c_str());
  if (isChosen) ImGui::PopStyleColor();
  return isPressed;
}

bool DeveloperGui::Button(const std::string& text, Colour colour) {
  ImGui::PushStyleColor(ImGuiCol_Button, colour.ToBytes());
  const bool isPressed = ImGui::Button(text.c_str());
  ImGui::PopStyleColor();
  return isPressed;
}

bool DeveloperGui::Toggle(const char* label, bool& value) {
  return ImGui::Checkbox(label, &value);
}

// Only the part of the label before "[" identifies the slider, so that the rest can show the value.
bool DeveloperGui::Slider(const std::string& label, float& value, float low, float high) {
  // ImGui takes the ID from "###" onwards, so "Speed [3]" and "Speed [4]" both end in "###Speed "
  // and a drag continues while the text changes. Without a bracket, the whole label is the ID. The
  // empty format hides ImGui's own number.
  return ImGui::SliderFloat((label + "###" + label.substr(0, label.find('['))).c_str(), &value, low, high, "");
}

bool DeveloperGui::Field(const char* label, float& value) {
  ImGui::SetNextItemWidth(100);
  return ImGui::InputFloat(label, &value);
}
bool DeveloperGui::Field(const char* label, int& value) {
  ImGui::SetNextItemWidth(100);
  // A step of 0 leaves out the plus and minus buttons.
  return ImGui::InputInt(label, &value, 0);
}
bool DeveloperGui::Field(const char* label, std::string& value) {
  ImGui::SetNextItemWidth(200);
  return ImGui::InputText(label, &value);
}

bool DeveloperGui::Choice(const char* id, std::span<const std::string> names, int& chosen, int perRow) {
  bool isUsed = false;
  // Lets two choices in one window offer the same names without sharing button IDs.
  ImGui::PushID(id);
  for (int i = 0; i < static_cast<int>(names.size()); ++i) {
    // With 5 names and 2 per row, the rows are 0 and 1, 2 and 3, then 4. `perRow` must not be 0.
    if (i % perRow != 0) ImGui::SameLine();
    if (!Button(names[static_cast<size_t>(i)], i == chosen)) continue;
    // Pressing the option that is already chosen counts as use too, so the result doesn't prove a
    // change.
    chosen = i;
    isUsed = true;
  }
  ImGui::PopID();
  return isUsed;
}

bool DeveloperGui::Section(const std::string& title) {
  return ImGui::CollapsingHeader(title.c_str());
}
void DeveloperGui::Text(const std::string& text, Colour colour) {
  ImGui::PushTextWrapPos(widestText);
  ImGui::PushStyleColor(ImGuiCol_Text, colour.ToBytes());
  // Printed as it is, so a percent sign in the text has no special meaning.
  ImGui::TextUnformatted(text.c_str());
  ImGui::PopStyleColor();
  ImGui::PopTextWrapPos();
}
void DeveloperGui::SameLine() {
  ImGui::SameLine();
}

}  // namespace engine
