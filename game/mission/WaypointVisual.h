#pragma once

#include "engine/core/Colour.h"
#include "engine/core/Component.h"
#include "engine/core/Vector.h"

/// What the player sees of a waypoint, a finish or a parking bay.
class WaypointVisual : public engine::Component
{
public:
    virtual engine::Vector3 Size() const = 0; ///< m
    virtual void SetSize(const engine::Vector3& size) = 0;

    /// In the world.
    virtual engine::Vector3 Position() const = 0;
    virtual void SetPosition(const engine::Vector3& position) = 0;

    /// 0 hidden, 1 as clear as it gets.
    virtual float Visibility() const = 0;
    virtual void SetVisibility(float visibility) = 0;

    /// Whether there is anything to see at all.
    virtual bool IsShown() const = 0;
    virtual void SetShown(bool shown) = 0;

    virtual engine::Colour Color() const = 0;
    virtual void SetColor(const engine::Colour& color) = 0;
    virtual engine::Colour DefaultColor() const = 0;
};
