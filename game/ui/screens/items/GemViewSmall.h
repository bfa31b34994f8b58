#pragma once
#include "engine/ui/Icon.h"
#include "engine/ui/Label.h"
#include "engine/ui/Panel.h"

namespace model {
struct Socket;
}

namespace ui {

// A socket beside its slot: its gem, or that it is empty, or that it can be opened. One for which the hero is too young
// is not seen.
class GemViewSmall : public engine::Component {
 public:
  static void Describe(engine::Description<GemViewSmall>& d);
  virtual void Show(const model::Socket& socket);

 private:
  engine::Ref<engine::Icon> icon;
  engine::Ref<engine::Object> notification;
};

// A socket to press, with what its gem gives. It also tells from which level on it can be opened.
class GemViewBig : public GemViewSmall {
 public:
  static void Describe(engine::Description<GemViewBig>& d);
  void Show(const model::Socket& socket) override;
  void SetChosen(bool value) { chosen->SetActive(value); }

 private:
  engine::Ref<engine::Label> levelUnlock, description;
  engine::Ref<engine::Object> chosen;
};

}  // namespace ui
