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
  if (!message.OnConfirm && !message.OnCancel) {
    LOG_ERROR("Message window without a button: set OnConfirm, OnCancel or both");
  }
}

void MessageWindow::Refresh() {
  title->Owner().SetActive(!message.Title.empty());
  title->SetText(Translate(message.Title));
  description->SetText(Translate(message.Description));
  const TextRoom& room = message.Title.empty() ? withoutTitle : belowTitle;
  // The text may contain a long folder path.
  description->SetHeight(std::max(room.minHeight, description->ContentSize().y));
  content->SetSize({content->Size().x, room.margins + description->Size().y});

  confirm->Owner().SetActive(message.OnConfirm != nullptr);
  confirm->SetStyle(message.isDangerous ? engine::PanelStyle::Danger : engine::PanelStyle::Main);
  confirm->Owner().Need<engine::Hotkey>().SetKey(message.isDangerous ? engine::Key::None : engine::Key::Enter);
  confirmText->SetStyle(message.isDangerous ? engine::LabelStyle::Button : engine::LabelStyle::Main);
  confirmText->SetText(Translate(message.ConfirmButtonText));
  cancel->Owner().SetActive(message.OnCancel != nullptr);
  cancel->SetFlexible({message.OnConfirm ? 0.0f : 1.0f, 0});  // a single button fills the row
  cancelText->SetText(Translate(message.CancelButtonText));
}

void MessageWindow::PressYes() {
  Answer(message.OnConfirm);
}
void MessageWindow::PressNo() {
  Answer(message.OnCancel);
}
void MessageWindow::Leave() {
  Answer(message.OnClose);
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
  const std::function<void()> onClose = message.OnClose;  // a copy, because it may show another message as well
  if (onClose) onClose();
}

}  // namespace ui
