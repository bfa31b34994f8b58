#pragma once
#include "engine/ui/Icon.h"
#include "engine/ui/Label.h"
#include "engine/ui/Panel.h"

namespace model {
struct Socket;
}

namespace ui {

// A socket next to its slot: shows the gem in it, that it is empty, or that it can be unlocked. Hidden while the hero's
// level is too low for it.
class SocketView : public engine::Component {
 public:
  static void Describe(engine::Description<SocketView>& d);
  virtual void Show(const model::Socket& socket);

 private:
  engine::Ref<engine::Icon> icon;
  engine::Ref<engine::Object> notification;
};

// A socket as a button, with the bonuses of its gem. If the hero's level is too low, it shows the level needed.
class SocketButton : public SocketView {
 public:
  static void Describe(engine::Description<SocketButton>& d);
  void Show(const model::Socket& socket) override;
  void SetChosen(bool value) { chosen->SetActive(value); }

 private:
  engine::Ref<engine::Label> levelUnlock, description;
  engine::Ref<engine::Object> chosen;
};

}  // namespace ui
