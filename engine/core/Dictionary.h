#pragma once

#include <bit>
#include <cstddef>
#include <cstdint>
#include <functional>
#include <initializer_list>
#include <stdexcept>
#include <utility>
#include <vector>

namespace engine
{

/// A map that keeps the order in which its keys were added.
template <class Key, class Item, class Hash = std::hash<Key>>
class Dictionary
{
public:
    using Entry = std::pair<const Key, Item>;

    Dictionary() = default;

    Dictionary(std::initializer_list<Entry> newEntries)
    {
        for (const Entry& entry : newEntries)
        {
            Set(entry.first, entry.second);
        }
    }

    Dictionary(const Dictionary& other) : entries(other.entries), slots(other.slots) {}
    Dictionary(Dictionary&&) noexcept = default;
    Dictionary& operator=(Dictionary other)
    {
        entries.swap(other.entries);
        slots.swap(other.slots);
        return *this;
    }

    /// The item of a key, or null.
    Item* Find(const Key& key)
    {
        const std::size_t position = PositionOf(key);
        return position == entries.size() ? nullptr : &entries[position].second;
    }
    const Item* Find(const Key& key) const { return const_cast<Dictionary*>(this)->Find(key); }

    bool Contains(const Key& key) const { return PositionOf(key) != entries.size(); }

    /// The item of a key that must be there.
    const Item& At(const Key& key) const
    {
        const Item* item = Find(key);
        if (item == nullptr)
        {
            throw std::out_of_range("the dictionary lacks this key");
        }
        return *item;
    }

    /// The item of a key, added with its default when absent.
    Item& operator[](const Key& key)
    {
        Item* item = Find(key);
        return item != nullptr ? *item : Append(key, Item());
    }

    void Set(const Key& key, Item item)
    {
        if (Item* present = Find(key))
        {
            *present = std::move(item);
        }
        else
        {
            Append(key, std::move(item));
        }
    }

    /// Adds an entry; false, and no change, when the key is there already.
    bool Add(const Key& key, Item item)
    {
        if (Contains(key))
        {
            return false;
        }
        Append(key, std::move(item));
        return true;
    }

    bool Remove(const Key& key)
    {
        const std::size_t removed = PositionOf(key);
        if (removed == entries.size())
        {
            return false;
        }
        std::vector<Entry> kept;
        kept.reserve(entries.size());
        for (std::size_t position = 0; position < entries.size(); ++position)
        {
            if (position != removed)
            {
                kept.emplace_back(std::move(entries[position]));
            }
        }
        entries.swap(kept);
        FillSlots();
        return true;
    }

    void Clear()
    {
        entries.clear();
        slots.clear();
    }

    std::size_t Size() const { return entries.size(); }
    bool IsEmpty() const { return entries.empty(); }

    auto begin() { return entries.begin(); }
    auto end() { return entries.end(); }
    auto begin() const { return entries.begin(); }
    auto end() const { return entries.end(); }

private:
    /// Up to so many entries are looked through one by one, which is faster than any table.
    static constexpr std::size_t mostWithoutSlots = 8;

    /// The number of entries when the key is absent.
    std::size_t PositionOf(const Key& key) const
    {
        if (slots.empty())
        {
            std::size_t position = 0;
            while (position < entries.size() && !(entries[position].first == key))
            {
                ++position;
            }
            return position;
        }
        for (std::size_t slot = FirstSlot(key); slots[slot] != 0; slot = NextSlot(slot))
        {
            if (entries[slots[slot] - 1].first == key)
            {
                return slots[slot] - 1;
            }
        }
        return entries.size();
    }

    Item& Append(const Key& key, Item&& item)
    {
        entries.emplace_back(key, std::move(item));
        if (entries.size() * 2 > slots.size())
        {
            FillSlots();
        }
        else
        {
            TakeSlot(entries.size() - 1);
        }
        return entries.back().second;
    }

    /// Makes the table anew, at most half full with as many entries again.
    void FillSlots()
    {
        slots.clear();
        if (entries.size() > mostWithoutSlots)
        {
            slots.resize(std::bit_ceil(entries.size() * 4));
            for (std::size_t position = 0; position < entries.size(); ++position)
            {
                TakeSlot(position);
            }
        }
    }

    void TakeSlot(std::size_t position)
    {
        std::size_t slot = FirstSlot(entries[position].first);
        while (slots[slot] != 0)
        {
            slot = NextSlot(slot);
        }
        slots[slot] = static_cast<std::uint32_t>(position + 1);
    }

    std::size_t FirstSlot(const Key& key) const
    {
        // Spreads hashes that are all multiples of something, such as addresses.
        constexpr std::uint64_t goldenRatio = 0x9E3779B97F4A7C15;
        return (Hash()(key) * goldenRatio >> 32) & (slots.size() - 1);
    }
    std::size_t NextSlot(std::size_t slot) const { return (slot + 1) & (slots.size() - 1); }

    std::vector<Entry> entries;
    std::vector<std::uint32_t> slots; ///< positions by hash, counted from 1; 0 for a free slot
};

} // namespace engine
