#pragma once
#include <string>

#include "game/config/CellContent.h"
#include "game/foundation/Observable.h"
#include "game/model/save/SavedItem.h"
#include "game/online/Analytics.h"

namespace model {

// Anything a hero can own: gear, or a stack of resources, gems or tokens.
class Item : public config::ICellContent {
 public:
  enum class TypeEnum { Equipment, Resources, Consumables };

  virtual TypeEnum Type() const = 0;
  virtual std::string TypeID() const = 0;       // text key of its name; also used by analytics
  virtual online::Details Details() const = 0;  // for analytics
  virtual save::Item Write() const = 0;         // for the save

  config::RarityEnum Rarity() const override { return rarity; }
  void SetRarity(config::RarityEnum value) { rarity = value; }

  foundation::Observable<bool> isViewedByPlayer{false};  // new items are marked until viewed

 private:
  config::RarityEnum rarity = config::RarityEnum::Common;
};

}  // namespace model
