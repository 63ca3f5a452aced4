/*
 * Reads and writes a level's ghost settings, and starts the ghost when a vehicle drives into a
 * trigger. The settings element is passive: the manager looks it up and reads it. The trigger
 * instead calls the manager directly, which decides whether the ghost may set out.
 */
#include "game/rewind/ghosts/GhostLevelElement.h"

#include "engine/core/TypeBuilder.h"
#include "engine/physics/Collider.h"
#include "engine/scene/Layers.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/rewind/ghosts/GhostManager.h"

namespace PellorGhost
{

void GhostLevelElement::Describe(engine::TypeBuilder<GhostLevelElement>& type)
{
    type.Base<LevelElement>();
}

void GhostLevelElement::ElementParametersLoaded()
{
    LevelElement::ElementParametersLoaded();
    // The names here must match those in ElementParametersSaving, or a setting would be lost
    // between saving a level and loading it.
    ReadParameter("ghostAssetToLoad", ghostAssetToLoad);
    ReadParameter("recordGhostData", recordGhostData);
    ReadParameter("loadGhostFileFromResources", loadGhostFileFromResources);
    ReadParameter("delayStart", delayStart);
}

void GhostLevelElement::ElementParametersSaving()
{
    LevelElement::ElementParametersSaving();
    elementParameters->Set("ghostAssetToLoad", ghostAssetToLoad);
    elementParameters->Set("recordGhostData", recordGhostData);
    elementParameters->Set("loadGhostFileFromResources", loadGhostFileFromResources);
    elementParameters->Set("delayStart", delayStart);
}

void GhostTrigger::Describe(engine::TypeBuilder<GhostTrigger>& type)
{
    type.Base<LevelElement>();
}

void GhostTrigger::OnTriggerEnter(engine::Collider& other)
{
    // The collider's parent is taken for the vehicle and the next one up for its holder. Something
    // towed under a holder named "Trailer" must not set off the ghost, even when its layer is the
    // vehicles' one.
    const engine::Ref<engine::Transform> vehicle = other.Transform().Parent();
    const engine::Ref<engine::Transform> holder = vehicle != nullptr ? vehicle->Parent() : nullptr;
    const bool isTrailer = holder != nullptr && holder->Name() == "Trailer";
    if (!isTrailer && other.Object().Layer() == engine::Layers::Number("Vehicle"))
    {
        // Runs for each collider that enters; PlayGhost copes with repeated calls.
        GhostManager::Instance()->PlayGhost();
    }
}

} // namespace PellorGhost
