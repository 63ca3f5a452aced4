#pragma once

#include <array>
#include <cstddef>
#include <initializer_list>
#include <utility>
#include <vector>

namespace engine
{

/// An array whose lengths are fixed once it is made, in one or more dimensions (row after row).
/// Where a list would do, use std::vector: stored documents tell the two apart.
template <class T, int rank = 1>
class Array
{
public:
    using Index = std::array<int, rank>;

    Array() = default;

    explicit Array(const Index& newLengths) : lengths(newLengths)
    {
        std::size_t count = 1;
        for (const int length : lengths)
        {
            count *= static_cast<std::size_t>(length);
        }
        items.resize(count);
    }

    Array(std::initializer_list<T> newItems)
        requires(rank == 1)
        : lengths{static_cast<int>(newItems.size())},
          items(newItems)
    {
    }

    explicit Array(std::vector<T> newItems)
        requires(rank == 1)
        : lengths{static_cast<int>(newItems.size())},
          items(std::move(newItems))
    {
    }

    /// The length of one dimension.
    int Length(int dimension = 0) const { return lengths[dimension]; }

    /// The number of all items.
    std::size_t Size() const { return items.size(); }

    T& operator[](std::size_t index)
        requires(rank == 1)
    {
        return items.at(index);
    }
    const T& operator[](std::size_t index) const
        requires(rank == 1)
    {
        return items.at(index);
    }

    T& At(const Index& index) { return items.at(Position(index)); }
    const T& At(const Index& index) const { return items.at(Position(index)); }

    auto begin() { return items.begin(); }
    auto end() { return items.end(); }
    auto begin() const { return items.begin(); }
    auto end() const { return items.end(); }

    bool operator==(const Array&) const = default;

private:
    std::size_t Position(const Index& index) const
    {
        std::size_t position = 0;
        for (int dimension = 0; dimension < rank; ++dimension)
        {
            position = position * static_cast<std::size_t>(lengths[dimension]) +
                       static_cast<std::size_t>(index[dimension]);
        }
        return position;
    }

    Index lengths = {};
    std::vector<T> items;
};

} // namespace engine
