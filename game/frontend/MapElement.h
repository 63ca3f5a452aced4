#pragma once

#include "engine/core/Component.h"
#include "engine/core/Vector.h"

namespace engine
{
class Sprite;
}

/// Something that keeps its place on a map that is made larger and smaller.
class MapElement : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<MapElement>& type);

    /// Takes its present place as the one at scale 1.
    void Init() { AssignLocalVariables(); }
    virtual void ApplyNewScale(float scale);

    void OnCreate() override { AssignLocalVariables(); }

protected:
    virtual void AssignLocalVariables();

private:
    engine::Vector3 startLocalPosition;
};

/// A piece of the map's picture; it grows with the map.
class MapTile final : public MapElement
{
public:
    static void Describe(engine::TypeBuilder<MapTile>& type);

    void ApplyNewScale(float scale) override;

private:
    void AssignLocalVariables() override;

    engine::Ref<engine::Sprite> sprite;
    engine::Vector2 startSpriteScale; ///< pixels
};
