#pragma once
#include <functional>
#include <string>

#include "engine/ui/Label.h"
#include "engine/ui/Panel.h"
#include "game/ui/windows/Window.h"

namespace ui {

// What the player is asked or told, in terms or as it is shown. A button shows if it has an action; the window closes
// after it.
struct MessageWindow {
  std::string Title, Description;
  std::string ConfirmButtonText, CancelButtonText;
  std::function<void()> OnConfirm, OnCancel;
  std::function<void()> OnClose;  // by the cross, or by whatever else takes it away unanswered
  bool CloseButton = true;        // there is a cross
  bool isDangerous = false;       // what is confirmed can't be undone
  bool holdsGame = false;         // the run waits for the answer
  std::string ConfirmSound = "Button_OnClick", CancelSound = "Button_OnClick";
};

// The one window in which every part of the game asks or tells the player something.
class MessageWindowView : public Window {
 public:
  static void Describe(engine::Description<MessageWindowView>& d);

  void Show(MessageWindow newMessage);
  void PressYes();
  void PressNo();
  void Leave() override;
  void OnClosed() override { Ignore(); }
  bool HoldsGame() const override { return message.holdsGame; }

 private:
  void Refresh() override;
  void Answer(std::function<void()> action);
  void Ignore();  // if it still waits for an answer

  MessageWindow message;
  int shown = 0;  // how many messages so far
  engine::Ref<engine::Panel> content, confirm, cancel;
  engine::Ref<engine::Label> title, description, confirmText, cancelText;
  engine::Ref<engine::Object> close;
};

}  // namespace ui
