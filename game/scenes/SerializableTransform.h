#pragma once

#include "engine/core/Component.h"
#include "game/scenes/TransformValue.h"

/// Base of things that levels place: where they stand can be taken and set as one value.
class SerializableTransform : public engine::Component
{
public:
    ::TransformValue TransformValue() const;

    /// Changes only what differs.
    void SetTransformValue(const ::TransformValue& value);
};
