/*
 * Checks that what the model logs about an unreadable part counts as expected when a damaged save
 * is loaded.
 */
#include "tools/runs/DamagedSaves.h"

#include <gtest/gtest.h>

#include "tests/support/ExpectLog.h"
#include "tests/support/GameTables.h"
#include "tests/support/TestContext.h"

TEST(DamagedSavesTest, ReportsOfUnreadablePartsAreExpected) {
  LogCapture log;
  TestContext(GameTables()).modelContext.ReportUnreadable("a gem of level 999");
  EXPECT_TRUE(runs::IsExpectedForDamagedSave(log.text)) << log.text;
}
