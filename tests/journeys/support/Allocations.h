#pragma once

long Allocations();  // of the whole program since its start
