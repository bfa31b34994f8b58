#pragma once

namespace services {

// Offers of others to the player. It pays crystals for those that he has taken up, and keeps them until he has got
// them.
class OfferWall {
 public:
  virtual ~OfferWall() = default;
  virtual int Earned() const = 0;
  virtual void Confirm(int crystals) = 0;  // the player has them
};

// Has no offers.
class LocalOfferWall : public OfferWall {
 public:
  int Crystals = 0;

  int Earned() const override { return Crystals; }
  void Confirm(int crystals) override { Crystals -= crystals; }
};

}  // namespace services
