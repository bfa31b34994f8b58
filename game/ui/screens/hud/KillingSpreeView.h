#pragma once
#include "engine/ui/Label.h"

namespace ui {

// Praises the player for kills in quick succession.
class KillingSpreeView : public engine::Component {
 public:
  static void Describe(engine::Description<KillingSpreeView>& d);
  void AddKill();
  int Kills() const;  // in the current spree; 0 after 3 s without a kill
  void OnUpdate() override;

 private:
  void Write(std::string_view praise, std::string_view count);

  engine::Ref<engine::Label> firstLine, secondLine;
  int kills = 0;
  double lastKillTime = 0;
};

}  // namespace ui
