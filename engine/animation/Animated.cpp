#include "engine/animation/Animated.h"

#include "engine/scene/Find.h"

namespace engine
{

void AnimationSystem::Animate(float seconds)
{
    const std::vector<Component*> found = WorldSearch::All(TypeIndex::Of<Animated>(), false);
    for (const Ref<Component>& component : std::vector<Ref<Component>>(found.begin(), found.end()))
    {
        // An event of another's clip may have destroyed it or switched it off.
        if (component != nullptr && component->IsActiveAndEnabled())
        {
            World::Guard(*component, [&] { dynamic_cast<Animated&>(*component).Animate(seconds); });
        }
    }
}

} // namespace engine
