/*
 * Turns the drag of a finger on a lever into values for the named controls registered with
 * PlayerInput. A touch makes Init measure the lever's way; from then on each active frame moves
 * the lever, derives targetValue from its place, eases value towards that and sends it on through
 * SetInput. While no finger holds it, the lever shows what PlayerInput reports instead. A
 * horizontal lever runs from -1 to 1 and rests at 0, the others run from 0 to 1 and rest at 0.5.
 * Events of the level reset the lever and switch it on and off.
 */
#include "game/boats/AnalogBarController.h"

#include "engine/core/Log.h"
#include "engine/core/Time.h"
#include "engine/core/TypeBuilder.h"
#include "engine/input/Input.h"
#include "engine/physics/Rigidbody.h"
#include "engine/render/Camera.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/boats/AnalogInputHelper.h"
#include "game/controls/PlayerInput.h"
#include "game/level/GameManager.h"
#include "game/ui/touch/DragObserver.h"
#include "game/ui/touch/ObserverCollider.h"
#include "game/vehicles/Vehicle.h"

using VorurazIvoz::Gameplay::GameManager;

void Describe(engine::TypeBuilder<AnalogBarControllerType>& type)
{
    type.Value("vertical", AnalogBarControllerType::vertical)
        .Value("horizontal", AnalogBarControllerType::horizontal)
        .Value("heli", AnalogBarControllerType::heli);
}

void AnalogBarController::Describe(engine::TypeBuilder<AnalogBarController>& type)
{
    type.Field("dotsRed", &AnalogBarController::dotsRed)
        .Field("dotsGreen", &AnalogBarController::dotsGreen)
        .Field("leverType", &AnalogBarController::type) // "type" names the component
        .Field("sensitivity", &AnalogBarController::sensitivity)
        .Field("leverTrans", &AnalogBarController::leverTrans)
        .Field("leverTrans_MAX", &AnalogBarController::leverTrans_MAX)
        .Field("barRedParent", &AnalogBarController::barRedParent)
        .Field("barGreenParent", &AnalogBarController::barGreenParent)
        .Field("showRigidVelocityOnBars", &AnalogBarController::showRigidVelocityOnBars)
        .Field("velocityOnBarFactor", &AnalogBarController::velocityOnBarFactor)
        .Field("deadZone", &AnalogBarController::deadZone);
}

void AnalogBarController::OnCreate()
{
    if (const engine::Ref<GameManager> level = GameManager::Instance())
    {
        level->VehicleLoaded.Add(this, &AnalogBarController::HandleVehicleLoaded);
        level->GameFinished.Add(this, &AnalogBarController::HandleGameFinished);
        level->GameRestart.Add(this, &AnalogBarController::ResetSlider);
        level->EndGameAnimationStarted.Add(this, &AnalogBarController::HandleEndAnimationStarted);
    }

    // The order of the helpers matters: SetInput writes steering or throttle to index 0 and the
    // brakes to index 1.
    if (IsHorizontal())
    {
        inputHelpers = {AnalogInputHelper::AddTo(Object(), "Steer")};
    }
    else
    {
        defaultValue = 0.5f;
        inputHelpers = {AnalogInputHelper::AddTo(Object(), "Throttle")};
        if (type == AnalogBarControllerType::vertical)
        {
            inputHelpers.push_back(AnalogInputHelper::AddTo(Object(), "Brakes"));
        }
    }
    value = targetValue = defaultValue;
    // Taken before a touch or a frame moves the lever, since Init, ShowInput and the resets all go
    // back to this place.
    leverDefaultLocalPosition = leverTrans->LocalPosition();

    if (const engine::Ref<ObserverCollider> collider = GetComponent<ObserverCollider>())
    {
        collider->TouchDown.Add(this, &AnalogBarController::OnTouchDown);
        collider->TouchUp.Add(this, &AnalogBarController::OnTouchUp);
        // A cancelled touch must let go as well, or the lever would stay tied to a finger that is
        // gone.
        collider->TouchCancel.Add(this, &AnalogBarController::OnTouchUp);
    }
    ShowBars(0.0f, 0.0f);
}

void AnalogBarController::OnEnable()
{
    // This ends in SetInput, which writes to inputHelpers[0], so OnCreate must have filled the
    // list by now.
    ResetSlider();
}

void AnalogBarController::Init()
{
    initialized = true;
    observerCamera = DragObserver::Instance()->Cam;
    // The lever may still stand where ShowInput put it, so it goes back to rest before its place
    // in the world is read.
    leverTrans->SetLocalPosition(leverDefaultLocalPosition);
    leverTargetPos = leverTrans->Position();
    engine::Vector3 end = leverTrans_MAX->Position();
    const float rest = Along(leverTargetPos);
    clampLeverValueMax = Along(end);
    // Only one end is marked, so the other is mirrored about the place of rest: rest at 100 and an
    // end at 160 give 40.
    clampLeverValueMin = 2.0f * rest - clampLeverValueMax;
}

void AnalogBarController::OnTouchDown(ObserverTouch& touch)
{
    engine::LogInfo("TOUCH");
    Init();
    currentTouchFingerId = touch.fingerId;
}

void AnalogBarController::OnTouchUp(ObserverTouch& /*touch*/)
{
    currentTouchFingerId = -1;
    ResetSlider();
    if (initialized)
    {
        leverTrans->SetLocalPosition(leverDefaultLocalPosition);
    }
}

// Judges targetValue, not value, so the controls drop to zero as soon as the finger is near the
// middle, even while value is still easing back. With a deadZone of 0.075 an upright lever rests
// between 0.425 and 0.575. Before the first touch the answer is false.
bool AnalogBarController::CheckDeadZone() const
{
    return initialized && std::abs(targetValue - defaultValue) < deadZone;
}

void AnalogBarController::ResetSlider()
{
    steeringEnabled = true;
    value = targetValue = defaultValue;
    SetInput();
}

void AnalogBarController::ResetSliderButton()
{
    if (currentTouchFingerId != -1)
    {
        return;
    }
    ResetSlider();
    const engine::Ref<GameManager> level = GameManager::Instance();
    if (initialized && level != nullptr && level->IsGameStarted())
    {
        leverTrans->SetLocalPosition(leverDefaultLocalPosition);
    }
}

void AnalogBarController::OnFrame()
{
    if (!steeringEnabled)
    {
        return;
    }
    if (currentTouchFingerId != -1)
    {
        FollowFinger();
        SetTargetValue();
    }
    else
    {
        ShowInput();
    }
    UpdateLeverValue();
    // Comes last so that the speed, where it is to be shown, replaces what ShowInput has just
    // drawn on the bars.
    ShowVelocity();
}

void AnalogBarController::FollowFinger()
{
    for (const engine::Touch& touch : engine::Input::Touches())
    {
        if (touch.finger == currentTouchFingerId)
        {
            engine::Vector3 place =
                observerCamera->ScreenToWorld({touch.position.x, touch.position.y, 0.0f});
            // Only the lever's own axis follows the finger; the other coordinates stay as Init
            // read them. The limits are sorted because std::clamp needs the lower one first, and a
            // marked end to the left or below makes clampLeverValueMax the smaller.
            Along(leverTargetPos) =
                std::clamp(Along(place), std::min(clampLeverValueMin, clampLeverValueMax),
                           std::max(clampLeverValueMin, clampLeverValueMax));
        }
    }
    leverTrans->SetPosition(leverTargetPos);
}

void AnalogBarController::ShowInput()
{
    const PlayerInput& player = PlayerInput::Instance();
    const float asked =
        IsHorizontal() ? player.Asked("Steer") : player.Throttle() - player.Brakes();
    engine::Vector3 end = leverTrans_MAX->LocalPosition();
    engine::Vector3 place = leverDefaultLocalPosition;
    // A negative value must carry the lever past rest to the unmarked side, which a clamped lerp
    // would prevent: -0.5 puts it half as far out on that side.
    Along(place) = engine::LerpUnclamped(Along(place), Along(end), asked);
    leverTrans->SetLocalPosition(place);
    ShowBars(std::max(-asked, 0.0f), std::max(asked, 0.0f));
}

void AnalogBarController::SetTargetValue()
{
    // Share of the way from the mirrored end to the marked one, whichever has the larger
    // coordinate. Ends at 40 and 160 with the lever at 130 give 0.75, which a horizontal lever
    // turns into 0.5. The marked end must lie away from rest, or the divisor is zero.
    const float way =
        (Along(leverTargetPos) - clampLeverValueMin) / (clampLeverValueMax - clampLeverValueMin);
    targetValue = IsHorizontal() ? way * 2.0f - 1.0f : way;
    if (CheckDeadZone())
    {
        targetValue = defaultValue;
        // The lever itself moves to the middle too, so that it is seen to rest although the finger
        // is slightly off.
        Along(leverTargetPos) = (clampLeverValueMin + clampLeverValueMax) / 2.0f;
        leverTrans->SetPosition(leverTargetPos);
    }
}

void AnalogBarController::UpdateLeverValue()
{
    constexpr float near = 0.005f;
    if (value == targetValue)
    {
        return;
    }
    // A lerp by itself only creeps closer, so the last 0.005 is jumped and the comparison above
    // can then end the work. With a sensitivity of 4 and a frame of 0.02 s, 8 % of the gap closes
    // in each frame.
    value = std::abs(value - targetValue) > near
                ? engine::Lerp(value, targetValue, sensitivity * engine::Time::Delta())
                : targetValue;
    SetInput();
}

void AnalogBarController::SetInput()
{
    const bool isAtRest = CheckDeadZone();
    if (IsHorizontal())
    {
        inputHelpers[0]->SetValue(isAtRest ? 0.0f : value);
        if (!showRigidVelocityOnBars)
        {
            ShowBars(std::max(-value, 0.0f), std::max(value, 0.0f));
        }
        return;
    }
    // The way is split at 0.5, so at most one of the two shares is above zero: 0.75 gives forward
    // 0.5 and backward 0, while 0.25 gives forward 0 and backward 0.5.
    const float forward = std::max(2.0f * (value - 0.5f), 0.0f);
    const float backward = std::max(1.0f - 2.0f * value, 0.0f);
    inputHelpers[0]->SetValue(isAtRest ? 0.0f : forward);
    // A heli lever has no second helper; its lower half merely leaves the throttle at zero.
    if (type == AnalogBarControllerType::vertical)
    {
        inputHelpers[1]->SetValue(isAtRest ? 0.0f : backward);
    }
    if (!showRigidVelocityOnBars)
    {
        ShowBars(backward, forward);
    }
}

void AnalogBarController::ShowVelocity()
{
    if (!showRigidVelocityOnBars || rigid == nullptr)
    {
        return;
    }
    // With a factor of 0.15, 4 m/s ahead fill 0.6 of the green bar; movement astern fills the red
    // one.
    const float shown =
        IsHorizontal()
            ? PlayerInput::Instance().Asked("Steer")
            : velocityOnBarFactor * engine::Dot(rigid->Velocity(), rigid->Transform().Forward());
    ShowBars(engine::Clamp01(-shown), engine::Clamp01(shown));
}

void AnalogBarController::ShowBars(float red, float green)
{
    const auto fill = [this](const engine::Ref<engine::Transform>& bar, float share) {
        if (bar != nullptr)
        {
            bar->SetLocalScale(IsHorizontal() ? engine::Vector3{share, 1.0f, 1.0f}
                                              : engine::Vector3{1.0f, share, 1.0f});
        }
    };
    fill(barRedParent, red);
    fill(barGreenParent, green);
    SetDots(red, green);
}

void AnalogBarController::SetDots(float red, float green)
{
    const auto light = [](const std::vector<engine::Ref<engine::SceneObject>>& dots, float share) {
        for (std::size_t i = 0; i < dots.size(); ++i)
        {
            // A dot lights once the share passes its index divided by the number of dots: of five
            // dots, 0.5 lights the first three and 0 lights none.
            dots[i]->SetActive(share * static_cast<float>(dots.size()) > static_cast<float>(i));
        }
    };
    light(dotsGreen, green);
    light(dotsRed, red);
}

void AnalogBarController::HandleVehicleLoaded()
{
    if (initialized)
    {
        leverTrans->SetLocalPosition(leverDefaultLocalPosition);
    }
    ResetSlider();
    rigid = GameManager::Instance()->Vehicle()->Rigidbody();
    SetEnabled(true);
}

void AnalogBarController::HandleGameFinished()
{
    rigid = nullptr;
    // A finger still on the lever is forgotten, so that its old id isn't followed when the next
    // vehicle switches the lever on.
    currentTouchFingerId = -1;
    SetEnabled(false);
}

void AnalogBarController::HandleEndAnimationStarted()
{
    // Stops the work of OnFrame but leaves the last values in the helpers; ResetSlider clears them
    // and starts the lever again.
    steeringEnabled = false;
}
