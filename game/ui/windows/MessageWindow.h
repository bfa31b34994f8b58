#pragma once
#include <functional>
#include <string>
#include <string_view>
#include <vector>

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
  std::function<void()> onClose;   // called instead if the player doesn't answer
  bool isDangerous = false;        // confirming can't be undone
  bool costsMoreThanGold = false;  // confirming costs more than gold, so it needs a click: Enter doesn't do it
  bool pausesGame = false;         // pauses the run until there is an answer
  std::string_view name = "MessageWindowView";  // the `WindowName` while it is shown
};

// The window for all questions and messages, wherever in the game they come from. It shows one at a time. If another
// one comes before the player has answered, that is shown first, and then this one again.
class MessageWindow : public Window {
 public:
  static void Describe(engine::Description<MessageWindow>& d);
  std::string_view WindowName() const override { return message.name; }

  void Show(Message newMessage);
  void PressYes();
  void PressNo();
  void Leave() override;
  void OnClosed() override;
  bool PausesGame() const override { return message.pausesGame; }

 private:
  void Refresh() override;
  void Answer(std::function<void()> action);

  Message message;                  // the one that is shown, also while the window fades out
  std::vector<Message> unanswered;  // `message` is the last one; after its answer, the one before it is shown again
  engine::Ref<engine::Panel> content, confirm, cancel;
  engine::Ref<engine::Label> title, description, confirmText, cancelText;
};

}  // namespace ui
