#pragma once

// Code that changes saved data has to call `Context::MarkChanged`. Otherwise, the change isn't saved until something
// else changes, and screens don't show it. This throws if the account has changed like that since it was last saved.
void ExpectChangesToBeMarked();
