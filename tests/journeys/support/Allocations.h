#pragma once

long Allocations();  // by the whole program, since its start
