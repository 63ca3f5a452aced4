/*
 * Runs a two-ended lever. A tap goes through Toggle, which checks whether shifting is allowed, and
 * Shift, which turns the camera and changes the state; OnStateChange then passes the gear to
 * PlayerInput, stores it in the static gearState and places the knob. A lever takes over that
 * shared state when it starts and whenever it is enabled later. Before isStarted is set, its own
 * changes leave the shared gear alone.
 */
#include "game/controls/GearStick.h"

#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "engine/sprites/Sprite.h"
#include "game/cameras/CameraSettingsManager.h"
#include "game/cameras/CarCameras.h"
#include "game/common/PlaceText.h"
#include "game/controls/PlayerInput.h"
#include "game/level/GameManager.h"
#include "game/rewind/GameStateRecorder.h"
#include "game/vehicles/Vehicle.h"
#include "sdk/ui/touch/ObserverTouch.h"

#include <algorithm>

using engine::Vector3;
using VorurazIvoz::Cameras::CameraSettingsManager;
using VorurazIvoz::Cameras::CameraType;
using VorurazIvoz::Cameras::RelativeCameraPosition;
using VorurazIvoz::Gameplay::GameManager;

namespace
{

/// The number of a vector that belongs to an axis.
float& Part(Vector3& vector, StateControll::Axis axis)
{
    return axis == StateControll::Axis::x   ? vector.x
           : axis == StateControll::Axis::y ? vector.y
                                            : vector.z;
}

/// The player looks where the vehicle is going to drive; from the cabin that is up to the mirrors.
void LookFrom(RelativeCameraPosition position)
{
    CameraSettingsManager& cameras = CameraSettingsManager::Instance();
    if (cameras.CurrentCamType() != CameraType::Cabin)
    {
        cameras.SetOutsideCameraPosition(position); // its button shows it, too
    }
}

} // namespace

void GearStick::Describe(engine::TypeBuilder<GearStick>& type)
{
    type.Base<StateControll>()
        .Field("stickModel", &GearStick::stickModel)
        .Field("backgroundModel", &GearStick::backgroundModel)
        .Field("lockWhileCarMoving", &GearStick::lockWhileCarMoving)
        .Field("maximumVelocityForShift", &GearStick::maximumVelocityForShift)
        .Field("rendererSizeNultiplier", &GearStick::rendererSizeNultiplier);
}

void GearStick::OnFirstFrame()
{
    StateControll::OnFirstFrame();
    if (const engine::Ref<GameManager> level = GameManager::Instance())
    {
        level->LevelLoaded.Add(this, &GearStick::HandleLevelLoaded);
    }
    // Must come before TakeSharedState, which places the knob with the measured length and offset;
    // both are still 0 until then.
    MeasureSlot();
    // Set after the base's first frame, so that a state set in there can't overwrite the gear
    // shared with the other levers.
    isStarted = true;
    TakeSharedState();
}

void GearStick::OnEnable()
{
    // The first enabling comes before the slot is measured; OnFirstFrame takes the state over
    // then.
    if (isStarted)
    {
        TakeSharedState();
    }
}

void GearStick::TakeSharedState()
{
    // Twice, so that the state before is the same: the gear itself doesn't change.
    const int shared = gearState;
    StateControll::SetStateWithoutEvent(shared);
    StateControll::SetStateWithoutEvent(shared);
    OnStateChange();
}

void GearStick::HandleLevelLoaded()
{
    // A hidden lever leaves the gear to the visible one, and takes over the shared state when it
    // is enabled.
    if (Object().IsActiveInHierarchy())
    {
        Reset();
    }
}

void GearStick::Reset()
{
    ResetState();
    // Sent whether or not the lever's state changed, so that the vehicle is asked for forward even
    // if the lever already stood there.
    PlayerInput::Instance().GearUp();
}

void GearStick::OnStateChange()
{
    // Equal states send nothing, which lets TakeSharedState call this without shifting the
    // vehicle.
    if (State() > LastState())
    {
        PlayerInput::Instance().GearUp();
    }
    else if (State() < LastState())
    {
        PlayerInput::Instance().GearDown();
    }
    if (isStarted)
    {
        gearState = State();
    }
    PutStickInPosition();
    // Comes last, so that whatever the base sets off finds the shared gear and the knob up to
    // date.
    StateControll::OnStateChange();
}

// Stores the state and moves the knob, but asks PlayerInput for no gear; a caller that wants the
// vehicle to shift has to see to that itself.
void GearStick::SetStateWithoutEvent(int newState)
{
    StateControll::SetStateWithoutEvent(newState);
    if (isStarted)
    {
        gearState = newState;
    }
    engine::LogInfo(Name() + ":" + engine::ToText(isStarted));
    PutStickInPosition();
}

// --- Shifting

bool GearStick::MayShift() const
{
    const engine::Ref<GameStateRecorder> recorder = GameStateRecorder::Instance();
    // A scene without a recorder counts as not being rewound.
    const bool isRewound = recorder != nullptr && recorder->State() != RecorderState::Recording;
    if (isRewound || PlayerInput::Instance().ManualReverse())
    {
        return false;
    }
    const engine::Ref<GameManager> level = GameManager::Instance();
    // The limit itself counts as moving: with 7, a velocity of 7.0 blocks the lever and 6.9
    // doesn't. Without a level or vehicle nothing moves.
    const bool isMoving = level != nullptr && level->Vehicle() != nullptr &&
                          level->Vehicle()->Velocity() >= maximumVelocityForShift;
    // The velocity matters only if lockWhileCarMoving is set.
    return !lockWhileCarMoving || !isMoving;
}

void GearStick::Toggle()
{
    if (!MayShift())
    {
        return;
    }
    // A state between the two ends is ignored. With ends 0 and 1, state 0 shifts forward and state
    // 1 shifts back.
    if (State() == maxState || State() == minState)
    {
        Shift(State() == minState);
    }
}

void GearStick::Shift(bool isForward)
{
    // Going forward is seen from behind the vehicle, and reversing from its front.
    LookFrom(isForward ? RelativeCameraPosition::Back : RelativeCameraPosition::Front);
    isForward ? IncreaseState() : DecreaseState();
}

// --- The knob

void GearStick::MeasureSlot()
{
    // A lever without a knob needs no slot either; with a knob, backgroundModel must be set.
    if (stickModel == nullptr)
    {
        return;
    }
    engine::Bounds knob = stickModel->Bounds();
    engine::Bounds slot = backgroundModel->Bounds();
    // For a slot of 100, a share of 0.925 and a knob of 20, the usable length is 92.5 and the
    // knob's way 72.5. If the slot is centred on its own position, basePosition becomes -36.25, so
    // the knob's centre travels from -36.25 to 36.25.
    const float usableLength = Part(slot.size, axis) * rendererSizeNultiplier;
    inclination = usableLength - Part(knob.size, axis);
    Vector3 middle = slot.centre - backgroundModel->Transform().Position();
    basePosition = Part(middle, axis) - inclination * 0.5f;
}

float GearStick::LowestPlace() const
{
    // The controls may be on their way out of the picture, or back.
    Vector3 slot = backgroundModel->Transform().Position();
    return Part(slot, axis) + basePosition;
}

float GearStick::KnobPlace() const
{
    // The casts keep the fraction that whole-number division would drop. minState and maxState
    // must differ, or this divides by zero. With a way of 72.5 and states 0 to 2, state 1 stands
    // 36.25 above the lowest place.
    const float share =
        static_cast<float>(State() - minState) / static_cast<float>(maxState - minState);
    return LowestPlace() + share * inclination;
}

void GearStick::MoveKnob(float place)
{
    // Only the part along the axis is replaced; the other two stay as they are.
    Vector3 position = stickModel->Transform().Position();
    Part(position, axis) = place;
    stickModel->Transform().SetPosition(position);
}

void GearStick::PutStickInPosition()
{
    if (stickModel != nullptr)
    {
        MoveKnob(KnobPlace());
        engine::LogInfo(">>>>>>>>>" + ToText(stickModel->Transform().Position()));
    }
}

// Dragging moves just the picture, within the slot. The state changes when the finger lifts and
// Toggle runs.
void GearStick::HandleColliderMoving(ObserverTouch& touch)
{
    if (stickModel == nullptr)
    {
        return;
    }
    Vector3 way{touch.deltaWorldPosition.x, touch.deltaWorldPosition.y, 0.0f};
    Vector3 position = stickModel->Transform().Position();
    // A knob longer than the usable slot makes inclination negative; the max keeps the upper bound
    // from falling below the lower one, which std::clamp requires.
    MoveKnob(std::clamp(Part(position, axis) + Part(way, axis), LowestPlace(),
                        LowestPlace() + std::max(inclination, 0.0f)));
}
