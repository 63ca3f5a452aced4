/*
 * Loads a splash template and places one copy at its object's position on the first frame, as a
 * child so that it goes along with the object. If the template can't be loaded, no splash is made.
 */
#include "game/boats/WaterSplashCreator.h"

#include "engine/scene/Find.h"
#include "engine/scene/Templates.h"
#include "engine/scene/Transform.h"

void WaterSplashCreator::OnFirstFrame()
{
    const engine::Ref<engine::SceneObject> splash =
        engine::Templates::Load("Moldins/ParticleAnimations/Water Surface Splash");
    if (splash != nullptr)
    {
        engine::Transform& copy = engine::Instantiate(*splash, &Transform()).Transform();
        copy.SetPosition(Transform().Position()); // turned as the template is: upwards
    }
}
