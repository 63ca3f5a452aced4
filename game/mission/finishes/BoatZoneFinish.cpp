/*
 * Ends a level, or one step of it, when the boat is slow enough inside a box and the waypoints are
 * done. The vehicle's trigger events keep isInFinishZone up to date, and CanStepEnd joins it with
 * speed and waypoints. hasNextStep then chooses the way: without a next step CanEndGame gives the
 * answer, with one OnFrame calls EndStep itself. Initialise runs after loading and again on each
 * reset, so it builds just what is not there yet.
 */
#include "game/mission/finishes/BoatZoneFinish.h"

#include "engine/core/TypeBuilder.h"
#include "engine/physics/BoxCollider.h"
#include "engine/scene/Find.h"
#include "engine/scene/Transform.h"
#include "game/level/GameManager.h"
#include "game/mission/FloatingText.h"
#include "game/mission/FrameVisual.h"
#include "game/mission/OnObjectAnimationPlayer.h"
#include "game/mission/ParticleWaypointVisual.h"
#include "game/vehicles/Vehicle.h"

namespace VorurazIvoz::Levels
{

using engine::Vector3;
using Gameplay::GameManager;

void BoatZoneFinish::Describe(engine::TypeBuilder<BoatZoneFinish>& type)
{
    type.Base<GameFinishMonitor>()
        .Field("visuals", &BoatZoneFinish::visuals)
        .Field("frame", &BoatZoneFinish::frame)
        .Field("floatingText", &BoatZoneFinish::floatingText);
}

void BoatZoneFinish::ElementParametersSaving()
{
    elementParameters->Set("hasNextStep", hasNextStep);
    // The collider itself holds the size of the zone; there is no field for it.
    SaveVector("triggerSize", GetComponent<engine::BoxCollider>()->Size());
}

void BoatZoneFinish::ElementParametersLoaded()
{
    hasNextStep = Parameter<bool>("hasNextStep");
    const engine::Ref<engine::BoxCollider> trigger = GetComponent<engine::BoxCollider>();
    trigger->SetSize(VectorParameter("triggerSize"));
    trigger->SetTrigger(true);
    // Comes last, because the floor, the frame and the text are measured from the box whose size
    // was set above.
    Initialise();
}

void BoatZoneFinish::OnFirstFrame()
{
    isInFinishZone = false;
    instance = this;
}

void BoatZoneFinish::ResetObjectState()
{
    GameFinishMonitor::ResetObjectState();
    Initialise();
}

void BoatZoneFinish::Initialise()
{
    if (const engine::Ref<GameManager> level = GameManager::Instance())
    {
        // The vehicle of this level is only known later; one that is there now belongs to the last.
        level->VehicleLoaded.Remove(this, &BoatZoneFinish::HandleVehicleLoaded);
        // With the Remove before it, one subscription remains however often Initialise runs.
        level->VehicleLoaded.Add(this, &BoatZoneFinish::HandleVehicleLoaded);
    }
    if (visuals != nullptr && visualsInstance == nullptr)
    {
        LayOutVisuals();
    }
    if (floatingText != nullptr && floatingTextInstance == nullptr)
    {
        const float length = GetComponent<engine::BoxCollider>()->Size().z;
        floatingTextInstance =
            &CreateFloatingText(*floatingText, "STOP HERE!", Transform(), length);
        // Hidden until OnFrame finds the waypoints done and the vehicle being driven.
        floatingTextInstance->SetActive(false);
    }
}

void BoatZoneFinish::OnDestroy()
{
    // The floor and the frame are children of this object; the text is destroyed explicitly.
    engine::Destroy(floatingTextInstance);
    GameFinishMonitor::OnDestroy();
}

void BoatZoneFinish::LayOutVisuals()
{
    const Vector3 box = GetComponent<engine::BoxCollider>()->Size();
    const Vector3 scale = Transform().LocalScale();
    // The underside of the box, taking the object's position as its middle: at height 10, with a
    // box 4 high and a scale of 2, it is 10 - 4 * 2 * 0.5 = 6.
    const Vector3 floor = Transform().Position() - Vector3::Up() * (box.y * scale.y * 0.5f);

    visualsInstance = engine::Instantiate(visuals->Object()).GetComponent<ParticleWaypointVisual>();
    visualsInstance->Transform().SetParent(&Transform());
    // Already a child of the zone here, so it takes the box without the zone's scale. The height
    // is fixed at 1, whatever the box has.
    visualsInstance->SetSize({box.x, 1.0f, box.z});
    visualsInstance->Transform().SetPosition(floor);
    visualsInstance->Transform().SetLocalRotation(engine::Quaternion::Identity());
    visualsInstance->Object().SetActive(false);
    if (frame == nullptr)
    {
        return;
    }
    constexpr float frameMargin = 1.1f;
    frameInstance = engine::Instantiate(frame->Object()).GetComponent<FrameVisual>();
    frameInstance->Object().SetName("OutlineFrame");
    frameInstance->Transform().SetPose(floor, Transform().Rotation());
    // Sized before it gets its parent, so the zone's scale is multiplied in: a box 10 wide with a
    // scale of 2 gives 10 * 2 * 1.1 = 22. The margin sets the outline a little outside the zone.
    frameInstance->SetSize(box.Scaled(scale) * frameMargin);
    frameInstance->Transform().SetParent(&Transform());
}

void BoatZoneFinish::HandleVehicleLoaded()
{
    GameManager& level = *GameManager::Instance();
    // Unsubscribes itself, so one call of Initialise serves one vehicle.
    level.VehicleLoaded.Remove(this, &BoatZoneFinish::HandleVehicleLoaded);
    vehicle = level.Vehicle();
    vehicle->cancollide = true;
    vehicle->EndGameTriggerEntered.Add(this, &BoatZoneFinish::HandleVehicleEntered);
    vehicle->EndGameTriggerExited.Add(this, &BoatZoneFinish::HandleVehicleExited);
}

// From here on cancollide is the opposite of isInFinishZone: entering clears it and leaving sets
// it again.
void BoatZoneFinish::HandleVehicleEntered(engine::Transform&)
{
    vehicle->cancollide = false;
    isInFinishZone = true;
}

void BoatZoneFinish::HandleVehicleExited(engine::Transform&)
{
    vehicle->cancollide = true;
    isInFinishZone = false;
}

// The boat need not stand still: 5 m/s, or 18 km/h, is still slow enough. The test for null has to
// come before the speed, as there is no vehicle until VehicleLoaded has fired.
bool BoatZoneFinish::CanStepEnd() const
{
    constexpr float highestSpeed = 5.0f; // m/s
    return isInFinishZone && AllWaypointsVisited() && vehicle != nullptr &&
           vehicle->Velocity() <= highestSpeed && GameManager::Instance()->IsBeingDriven();
}

bool BoatZoneFinish::CanEndGame()
{
    // With a next step this stays false even when the boat has arrived, and OnFrame ends the step
    // instead.
    return !hasNextStep && CanStepEnd();
}

void BoatZoneFinish::EndGame()
{
    GameFinishMonitor::EndGame();
    GameManager::Instance()->Vehicle()->StopEngine();
}

void BoatZoneFinish::OnFrame()
{
    GameFinishMonitor::OnFrame();
    if (hasNextStep && !isStepEndCalled && CanStepEnd())
    {
        // The boat may lie in the zone for many frames; the flag keeps EndStep from being called
        // again in each of them.
        isStepEndCalled = true;
        OnObjectAnimationPlayer::EndStep(*this);
    }
    const bool isOpen = AllWaypointsVisited();
    if (visualsInstance != nullptr)
    {
        visualsInstance->Object().SetActive(isOpen);
    }
    if (floatingTextInstance != nullptr)
    {
        // Unlike the floor, the text also disappears while nobody is driving.
        floatingTextInstance->SetActive(isOpen && GameManager::Instance()->IsBeingDriven());
    }
    if (frameInstance != nullptr)
    {
        const engine::Colour green{0.0f, 1.0f, 0.0f, 1.0f};
        const engine::Colour wanted = isOpen ? green : frameInstance->defaultColor;
        // The outline is there before the waypoints are done, in its default colour. SetColor is
        // called on a change, not in every frame.
        if (!(frameInstance->Color() == wanted))
        {
            frameInstance->SetColor(wanted);
        }
    }
}

} // namespace VorurazIvoz::Levels
