#pragma once
#include <functional>
#include <string>
#include <string_view>

#include "engine/ui/Label.h"
#include "engine/ui/Panel.h"
#include "game/ui/windows/Window.h"

namespace ui {

// A question or message for the player. The texts are translation keys or plain text. A button is only shown if it has
// an action; after the action, the window closes.
struct Message {
  std::string title, description;
  std::string confirmButtonText, cancelButtonText;
  std::function<void()> onConfirm, onCancel;
  std::function<void()> onClose;  // called instead if the player doesn't answer, or another message replaces this one
  bool isDangerous = false;       // confirming can't be undone
  bool pausesGame = false;        // pauses the run until there is an answer
  std::string_view name = "MessageWindowView";  // the `WindowName` while it is shown
};

// The window for all questions and messages, wherever in the game they come from.
class MessageWindow : public Window {
 public:
  static void Describe(engine::Description<MessageWindow>& d);
  std::string_view WindowName() const override { return message.name; }

  void Show(Message newMessage);
  void PressYes();
  void PressNo();
  void Leave() override;
  void OnClosed() override { EndWithoutAnswer(); }
  bool PausesGame() const override { return message.pausesGame; }

 private:
  void Refresh() override;
  void Answer(std::function<void()> action);
  void EndWithoutAnswer();

  Message message;
  bool hasEnded = true;  // one of the message's functions has been called, so no other may be called any more
  engine::Ref<engine::Panel> content, confirm, cancel;
  engine::Ref<engine::Label> title, description, confirmText, cancelText;
};

}  // namespace ui
