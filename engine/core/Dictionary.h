#pragma once

#include <cstddef>
#include <functional>
#include <initializer_list>
#include <stdexcept>
#include <unordered_map>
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

    Dictionary(const Dictionary& other) : entries(other.entries), positions(other.positions) {}
    Dictionary(Dictionary&&) = default;
    Dictionary& operator=(Dictionary other)
    {
        entries.swap(other.entries);
        positions.swap(other.positions);
        return *this;
    }

    /// The item of a key, or null.
    Item* Find(const Key& key)
    {
        const auto position = positions.find(key);
        return position == positions.end() ? nullptr : &entries[position->second].second;
    }
    const Item* Find(const Key& key) const { return const_cast<Dictionary*>(this)->Find(key); }

    bool Contains(const Key& key) const { return positions.contains(key); }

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
        const auto position = positions.find(key);
        if (position == positions.end())
        {
            return false;
        }
        std::vector<Entry> kept;
        kept.reserve(entries.size());
        for (std::size_t index = 0; index < entries.size(); ++index)
        {
            if (index != position->second)
            {
                kept.emplace_back(std::move(entries[index]));
            }
        }
        entries.swap(kept);
        positions.clear();
        for (std::size_t index = 0; index < entries.size(); ++index)
        {
            positions.emplace(entries[index].first, index);
        }
        return true;
    }

    void Clear()
    {
        entries.clear();
        positions.clear();
    }

    std::size_t Size() const { return entries.size(); }
    bool IsEmpty() const { return entries.empty(); }

    auto begin() { return entries.begin(); }
    auto end() { return entries.end(); }
    auto begin() const { return entries.begin(); }
    auto end() const { return entries.end(); }

private:
    Item& Append(const Key& key, Item&& item)
    {
        positions.emplace(key, entries.size());
        return entries.emplace_back(key, std::move(item)).second;
    }

    std::vector<Entry> entries;
    std::unordered_map<Key, std::size_t, Hash> positions;
};

} // namespace engine
