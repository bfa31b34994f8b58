#pragma once

namespace services {

// Offers by other companies that reward the player with crystals. Earned crystals are kept here until they are
// confirmed.
class OfferWall {
 public:
  virtual ~OfferWall() = default;
  virtual int Earned() const = 0;
  virtual void Confirm(int crystals) = 0;  // call this after the player has received them
};

// A stand-in without any offers.
class LocalOfferWall : public OfferWall {
 public:
  int crystals = 0;

  int Earned() const override { return crystals; }
  void Confirm(int crystals) override { this->crystals -= crystals; }
};

}  // namespace services
