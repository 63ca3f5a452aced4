#include "engine/animation/Animated.h"

#include "engine/scene/Find.h"

namespace engine
{

void AnimationSystem::Animate(float seconds)
{
    for (const Ref<Animated>& animated : FindAll<Animated>())
    {
        // An event of another's clip may have destroyed it or switched it off.
        const Component* const component = dynamic_cast<const Component*>(animated.Get());
        if (component != nullptr && component->IsActiveAndEnabled())
        {
            World::Guard(*component, [&] { animated->Animate(seconds); });
        }
    }
}

} // namespace engine
