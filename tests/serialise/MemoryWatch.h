#pragma once

#include <cstddef>

/// The most memory that the program has asked for at once, since the test last set this to 0.
extern std::size_t largestRequest;
