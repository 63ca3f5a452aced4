#pragma once

#include <cstdint>
#include <string>

/// The sequence of chance with which a test plays: a known one of its own, so that its verdict is
/// the same each time. RANDOM_SEQUENCE=new takes one that nobody knows, and RANDOM_SEQUENCE=123
/// repeats one. A test that fails has named its sequence.
std::uint32_t SequenceOfChance(std::uint32_t known = 1);

/// The known one of a mission is its number.
std::uint32_t SequenceOfChance(const std::string& mission);
