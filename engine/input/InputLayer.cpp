/*
 * Keeps the open layers sorted by depth, notes the top one as a key's owner when a press begins,
 * and lets a layer's queries through only while it owns the key and is on top.
 */
#include "engine/input/InputLayer.h"

#include "engine/input/Input.h"

#include <algorithm>
#include <map>
#include <vector>

namespace engine
{

namespace
{

struct Layers
{
    std::vector<const InputLayer*> open;         ///< the one on top last
    std::map<Key, const InputLayer*> ownerOfKey; ///< null when its layer has closed
};

Layers& All()
{
    // Never destroyed: layers that live as long as the process close last.
    static auto& layers = *new Layers;
    return layers;
}

const InputLayer* Top()
{
    return All().open.empty() ? &InputLayer::Ground() : All().open.back();
}

} // namespace

const InputLayer& InputLayer::Ground()
{
    static const auto& ground = *new InputLayer;
    return ground;
}

void InputLayer::Open()
{
    std::vector<const InputLayer*>& open = All().open;
    // Taking it out first avoids a second entry and puts a reopened layer above its equals: 1
    // opened among 0, 1, 2 lands just before the 2.
    std::erase(open, this);
    const auto above = std::ranges::find_if(
        open, [this](const InputLayer* other) { return other->depth > depth; });
    open.insert(above, this);
}

void InputLayer::Open(float newDepth)
{
    depth = newDepth;
    Open();
}

void InputLayer::Close()
{
    std::erase(All().open, this);
    for (auto& [key, owner] : All().ownerOfKey)
    {
        // Set to null, not erased: Owns gives a key without an entry to Ground, so the rest of the
        // press would reach the game.
        owner = owner == this ? nullptr : owner;
    }
}

bool InputLayer::IsOnTop() const
{
    return Top() == this;
}

void InputLayer::BeginPress(Key key)
{
    All().ownerOfKey[key] = Top();
}

bool InputLayer::Owns(Key key) const
{
    const auto owner = All().ownerOfKey.find(key);
    const bool isOwner =
        owner != All().ownerOfKey.end() ? owner->second == this : this == &Ground();
    return isOwner && IsOnTop();
}

bool InputLayer::IsHeld(Key key) const
{
    return Input::IsHeld(key) && Owns(key);
}

bool InputLayer::WasPressed(Key key) const
{
    return Input::WasPressed(key) && Owns(key);
}

bool InputLayer::WasReleased(Key key) const
{
    return Input::WasReleased(key) && Owns(key);
}

} // namespace engine
