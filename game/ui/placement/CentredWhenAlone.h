#pragma once

#include "engine/core/Component.h"
#include "engine/core/Geometry.h"

/// Moves its object, with all that is shown of it, to the middle of its parent, from left to right,
/// while there is nothing beside it.
class CentredWhenAlone final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<CentredWhenAlone>& type);

    void OnCreate() override;
    void OnLateFrame() override;

private:
    engine::Ref<engine::SceneObject> neighbour;
    engine::Vector3 placeBesideIt; ///< in the parent
};
