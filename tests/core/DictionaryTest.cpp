/*
 * Fills one dictionary with a hundred text keys and checks lookups, refused duplicates and the
 * order of iteration against a vector kept beside it.
 */
#include "engine/core/Dictionary.h"

#include <gtest/gtest.h>

#include <string>

TEST(Dictionary, KeepsTheOrderOfAddingAtEverySize)
{
    engine::Dictionary<std::string, int> squares;
    std::vector<int> numbers;
    for (int number = 1; number <= 100; ++number)
    {
        squares[std::to_string(number)] = number * number;
        numbers.push_back(number);
        ASSERT_FALSE(squares.Add(std::to_string(number), 0));
        ASSERT_EQ(squares.Find(std::to_string(number + 1)), nullptr);
    }

    EXPECT_TRUE(squares.Remove("50"));
    EXPECT_FALSE(squares.Remove("50"));
    squares["50"] = 2500;
    // A key removed and added again goes to the end: rotating from index 49 gives 49, 51, and so
    // on to 100, then 50.
    std::rotate(numbers.begin() + 49, numbers.begin() + 50, numbers.end());

    std::vector<int> found;
    for (const auto& [key, square] : squares)
    {
        found.push_back(std::stoi(key));
        EXPECT_EQ(squares.At(key), found.back() * found.back());
    }
    EXPECT_EQ(found, numbers);
}
