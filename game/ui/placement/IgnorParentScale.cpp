#include "game/ui/placement/IgnorParentScale.h"

#include "engine/scene/Transform.h"

void IgnorParentScale::OnFrame()
{
    if (const engine::Ref<engine::Transform> parent = Transform().Parent())
    {
        constexpr float leastScale = 0.01f; // below it there is nothing to be seen
        const float scale = parent->LocalScale().x;
        Transform().SetLocalScale({scale > leastScale ? 1.0f / scale : 0.0f, 1.0f, 1.0f});
    }
}
