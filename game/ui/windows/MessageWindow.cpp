#include "game/ui/windows/MessageWindow.h"

#include "engine/data/Localisation.h"
#include "engine/scene/Description.h"
#include "engine/ui/Hotkey.h"
#include "game/foundation/Log.h"

namespace ui {

using engine::Translate;

namespace {
struct TextRoom {
  float minHeight;
  float margins;  // above and below, with the title and the buttons
};
constexpr TextRoom belowTitle{.minHeight = 72, .margins = 156}, withoutTitle{.minHeight = 88, .margins = 102};
}  // namespace

void MessageWindow::Describe(engine::Description<MessageWindow>& d) {
  FIELDS(content, title, description, confirm, cancel, confirmText, cancelText);
  FUNCTIONS(PressYes, PressNo);
}

void MessageWindow::Show(Message newMessage) {
  EndWithoutAnswer();  // if the window still shows another message
  message = std::move(newMessage);
  hasEnded = false;
  if (!message.onConfirm && !message.onCancel) {
    LOG_ERROR("Message window without a button: set OnConfirm, OnCancel or both");
  }
}

void MessageWindow::Refresh() {
  title->Owner().SetActive(!message.title.empty());
  title->SetText(Translate(message.title));
  description->SetText(Translate(message.description));
  const TextRoom& room = message.title.empty() ? withoutTitle : belowTitle;
  // The text may contain a long folder path.
  description->SetHeight(std::max(room.minHeight, description->ContentSize().y));
  content->SetSize({content->Size().x, room.margins + description->Size().y});

  confirm->Owner().SetActive(message.onConfirm != nullptr);
  confirm->SetStyle(message.isDangerous ? engine::PanelStyle::Danger : engine::PanelStyle::Main);
  confirm->Owner().Need<engine::Hotkey>().SetKey(message.isDangerous ? engine::Key::None : engine::Key::Enter);
  confirmText->SetStyle(message.isDangerous ? engine::LabelStyle::Button : engine::LabelStyle::Main);
  confirmText->SetText(Translate(message.confirmButtonText));
  cancel->Owner().SetActive(message.onCancel != nullptr);
  cancel->SetFlexible({message.onConfirm ? 0.0f : 1.0f, 0});  // a single button fills the row
  cancelText->SetText(Translate(message.cancelButtonText));
}

void MessageWindow::PressYes() {
  Answer(message.onConfirm);
}
void MessageWindow::PressNo() {
  Answer(message.onCancel);
}
void MessageWindow::Leave() {
  Answer(message.onClose);
}

// The action may show another message in this window. Then the window has to stay open. That message also replaces the
// member `message`, which is why `action` is a copy.
void MessageWindow::Answer(std::function<void()> action) {
  hasEnded = true;
  if (action) action();
  const bool showsAnother = !hasEnded;
  if (!showsAnother) Close();
}

void MessageWindow::EndWithoutAnswer() {
  if (hasEnded) return;
  hasEnded = true;
  const std::function<void()> onClose = message.onClose;  // a copy, because it may show another message as well
  if (onClose) onClose();
}

}  // namespace ui
