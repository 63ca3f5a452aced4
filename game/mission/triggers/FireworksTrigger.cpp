/*
 * Starts two particle effects and one sound picked at random when the first collider of the
 * vehicle comes in, and not again until all that were counted have left. The count in inZone links
 * entry and exit, and each load of the level sets it back and clears the effects. The load is
 * hooked at creation if there is a manager by then, and otherwise once InstanceInit tells of one.
 * The level's parameters hold the place of rootAnim.
 */
#include "game/mission/triggers/FireworksTrigger.h"

#include "engine/audio/AudioSource.h"
#include "engine/core/TypeBuilder.h"
#include "engine/particles/ParticleSystem.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/common/RandomChoice.h"
#include "game/level/GameManager.h"
#include "game/mission/triggers/VehicleActionTrigger.h"

using VorurazIvoz::Gameplay::GameManager;

void FireworksTrigger::Describe(engine::TypeBuilder<FireworksTrigger>& type)
{
    type.Base<LevelElement>()
        .Field("rootAnim", &FireworksTrigger::rootAnim)
        .Field("fireworksAnim1", &FireworksTrigger::fireworksAnim1)
        .Field("fireworksAnim2", &FireworksTrigger::fireworksAnim2)
        .Field("fireworksSounds", &FireworksTrigger::fireworksSounds);
}

void FireworksTrigger::ElementParametersLoaded()
{
    engine::Vector3 place = rootAnim->LocalPosition();
    ReadParameter("posX", place.x);
    ReadParameter("posY", place.y);
    ReadParameter("posZ", place.z);
    rootAnim->SetLocalPosition(place);
}

void FireworksTrigger::ElementParametersSaving()
{
    elementParameters->Set("posX", rootAnim->LocalPosition().x);
    elementParameters->Set("posY", rootAnim->LocalPosition().y);
    elementParameters->Set("posZ", rootAnim->LocalPosition().z);
}

void FireworksTrigger::OnCreate()
{
    LevelElement::OnCreate();
    if (GameManager::Instance() != nullptr)
    {
        HookLevel();
    }
    else
    {
        GameManager::InstanceInit.Add(this, &FireworksTrigger::HookLevel);
    }
}

void FireworksTrigger::HookLevel()
{
    // Taken off first, so that a later InstanceInit cannot add the load handler a second time.
    GameManager::InstanceInit.Remove(this, &FireworksTrigger::HookLevel);
    GameManager::Instance()->LevelLoaded.Add(this, &FireworksTrigger::HandleLevelLoaded);
}

void FireworksTrigger::HandleLevelLoaded()
{
    inZone = 0;
    for (const engine::Ref<engine::ParticleSystem>& fireworks : {fireworksAnim1, fireworksAnim2})
    {
        fireworks->Stop();
        fireworks->Clear();
    }
}

void FireworksTrigger::OnTriggerEnter(engine::Collider& other)
{
    // The count is raised last, so only colliders that are no trailer's reach it, just as in
    // OnTriggerExit. With three of them, 0 to 1 starts the show, and 1 to 2 and 2 to 3 return
    // here.
    if (!VehicleActionTrigger::IsVehicle(other) || VehicleActionTrigger::IsTrailer(other) ||
        inZone++ > 0)
    {
        return;
    }
    fireworksAnim1->Play();
    fireworksAnim2->Play();
    const engine::Ref<engine::AudioSource> source = GetComponent<engine::AudioSource>();
    if (source != nullptr && !fireworksSounds.empty())
    {
        source->SetClip(OneOf(fireworksSounds));
        source->Play();
    }
}

void FireworksTrigger::OnTriggerExit(engine::Collider& other)
{
    if (VehicleActionTrigger::IsVehicle(other) && !VehicleActionTrigger::IsTrailer(other))
    {
        // A load may set the count to zero with colliders still inside. Were their exits to take
        // it to -1, the next two entries would both start the fireworks.
        inZone = std::max(inZone - 1, 0);
    }
}
