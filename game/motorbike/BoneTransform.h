#pragma once

#include "engine/core/Component.h"
#include "engine/core/Vector.h"

/// Makes an object follow another one's position along chosen axes.
class BoneTransform final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<BoneTransform>& type);

    engine::Ref<engine::Transform> targetTransform;
    engine::Vector3 positionAxis = engine::Vector3::One(); ///< 0 stays at the world's origin
    engine::Vector3 rotationAxis = engine::Vector3::One(); ///< 0 takes away its own turn

    void OnFrame() override;
};
