/*
 * Checks that a destroyed component is no longer found, so that Find returns null and Get throws
 * until another one is added.
 */
#include "game/app/Services.h"

#include <gtest/gtest.h>

TEST(ServicesTest, DestroyedComponentIsNoLongerAService) {
  struct Hero : engine::Referable {};
  app::Services services;
  auto first = std::make_unique<Hero>();
  services.AddUnowned(*first);
  EXPECT_EQ(services.Find<Hero>(), first.get());

  first.reset();
  EXPECT_EQ(services.Find<Hero>(), nullptr);
  EXPECT_THROW(services.Get<Hero>(), std::logic_error);

  Hero second;
  services.AddUnowned(second);
  EXPECT_EQ(&services.Get<Hero>(), &second);
}
