#pragma once

#include "engine/core/Component.h"
#include "engine/core/Vector.h"

namespace engine
{

template <class T>
class TypeBuilder;

/// Moves an object to a place below its parent, quickly at first and then ever more slowly; from
/// there it starts again, until the component is taken away.
class MoveTween final : public Component
{
public:
    /// Begins at the object's present place. One that it had already gives way.
    /// @param seconds how long one way takes
    static MoveTween& Start(SceneObject& object, const Vector3& target, float seconds);

    void OnAnimate(float seconds) override;

    static void Describe(TypeBuilder<MoveTween>& type);

private:
    Vector3 from;
    Vector3 target;
    float duration = 1.0f; ///< s
    float time = 0.0f;     ///< s
};

} // namespace engine
