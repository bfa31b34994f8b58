#pragma once
#include <functional>

#include "engine/ui/Bar.h"
#include "engine/ui/Icon.h"
#include "engine/ui/Label.h"
#include "game/ui/windows/Window.h"

namespace model::save {
struct Hero;
struct PlayerSave;
}  // namespace model::save

namespace ui {

// A hero of the other account.
class OtherAccountHero : public engine::Component {
 public:
  static void Describe(engine::Description<OtherAccountHero>& d);
  void Refresh(const model::save::Hero& hero);

 private:
  engine::Ref<engine::Icon> avatar;
  engine::Ref<engine::Label> nameText, levelText, softCurrencyAmountText;
  engine::Ref<engine::Bar> expProgress;
};

// Shown when the player has signed in with a name that belongs to another account. They choose which of the two to
// keep.
class OtherAccountWindow : public Window {
 public:
  static void Describe(engine::Description<OtherAccountWindow>& d);
  std::string_view WindowName() const override { return "RestoreConfirmationWindow"; }
  void Show(const model::save::PlayerSave& newOther, std::function<void()> newOnOk);
  void OnOkButtonClick();

 private:
  void Refresh() override;

  std::function<void()> onOk;
  std::shared_ptr<const model::save::PlayerSave> other;
  engine::Ref<engine::Label> lastEntryDateText, hardCurrencyAmountText;
  engine::Ref<OtherAccountHero> character;
  engine::Ref<engine::Object> message2;  // warns that the player's own heroes will be replaced
};

}  // namespace ui
