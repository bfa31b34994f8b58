#include "game/model/loot/CompactLoot.h"

#include <algorithm>

#include "game/model/items/Stackable.h"

namespace model {

namespace {

// Null for gold, gear and anything else that doesn't stack.
Stackable* StackOf(const LootPiece& entry) {
  return dynamic_cast<Stackable*>(entry.item.get());
}

// Moves as many items as possible from this stack to those of the same kind in the list.
void FillStacks(const Loot& loot, Stackable& source) {
  for (const LootPiece& entry : loot) {
    Stackable* target = StackOf(entry);
    if (!target || target->Kind() != source.Kind()) continue;
    const int room = target->max - target->Quantity();
    const int moved = std::clamp(room, 0, source.Quantity());  // a stack found as loot can exceed its limit
    target->SetQuantity(target->Quantity() + moved);
    source.SetQuantity(source.Quantity() - moved);
  }
}

}  // namespace

void AddGold(Loot& loot, int amount) {
  const auto gold = std::ranges::find(loot, LootPiece::Kinds::Gold, &LootPiece::kind);
  if (gold == loot.end())
    loot.push_back(GoldLoot(amount));
  else
    gold->amount += amount;
}

Loot CompactLoot(const Loot& loot) {
  Loot compact;
  for (const LootPiece& entry : loot) {
    if (entry.kind == LootPiece::Kinds::Gold) {
      AddGold(compact, entry.amount);
      continue;
    }
    if (Stackable* stack = StackOf(entry)) {
      FillStacks(compact, *stack);
      if (stack->Quantity() == 0) continue;
    }
    compact.push_back(entry);
  }

  for (LootPiece& entry : compact) {
    if (const Stackable* stack = StackOf(entry)) entry.amount = stack->Quantity();
  }
  return compact;
}

}  // namespace model
