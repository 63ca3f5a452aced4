/*
 * Lets a ladder fetch this object at the end of a won mission. The end animation's event starts
 * ComeDown, which runs through three phases: the ladder turns and stretches towards the object,
 * the object slides into the cage, and both come down together. They take 3.7 s in all, in time
 * that isn't scaled.
 */
#include "game/mission/LadderPassenger.h"

#include "engine/core/Maths.h"
#include "engine/core/Time.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/Transform.h"
#include "game/level/GameManager.h"
#include "game/vehicles/Vehicle.h"

#include <algorithm>

using engine::Quaternion;
using engine::Vector3;
using VorurazIvoz::Gameplay::GameManager;
using VorurazIvoz::Gameplay::GameResult;

void LadderPassenger::Describe(engine::TypeBuilder<LadderPassenger>& type)
{
    type.Field("cage", &LadderPassenger::cage);
}

void LadderPassenger::OnFirstFrame()
{
    GameManager::Instance()->EndGameAnimationStarted.Add(
        this, &LadderPassenger::HandleEndAnimationStarted);
}

void LadderPassenger::HandleEndAnimationStarted()
{
    if (GameManager::Instance()->GameResult() == GameResult::Finished)
    {
        StartRoutine(ComeDown());
    }
}

engine::Routine LadderPassenger::ComeDown()
{
    constexpr float reaching = 1.5f; // s
    constexpr float boarding = 0.4f; // s
    constexpr float lowering = 1.8f; // s
    const engine::Ref<engine::Transform> ladder =
        GameManager::Instance()->Vehicle()->Transform().FindChild("Ladder");
    if (ladder == nullptr)
    {
        co_return;
    }

    // The conversation after the mission holds the level's time; this goes on behind it. The truck
    // goes with the end screen, which may come sooner.
    const Quaternion down = ladder->Rotation();
    // Taken before anything moves; the object must not stand right at the ladder's foot, or there
    // is no direction to turn to.
    const Vector3 way = Transform().Position() - ladder->Position();
    const Quaternion up = Quaternion::LookRotation(way);
    // At 11.85 m the ladder grows to 1.5 times its length, as 11.85 / 7.9 = 1.5. Anything nearer
    // than the cage leaves it at 1, so it never shrinks.
    const float extension = std::max(way.Length() / cage.z, 1.0f); // times its length
    const auto raise = [&](float share) {
        ladder->SetRotation(Slerp(down, up, share));
        ladder->SetLocalScale({1.0f, 1.0f, engine::Lerp(1.0f, extension, share)});
    };
    // The ladder is tested again after each wait, because it may vanish between two frames.
    for (float time = 0.0f; time < reaching && ladder != nullptr;
         time += engine::Time::UnscaledDelta())
    {
        raise(time / reaching);
        co_await engine::NextFrame();
    }
    // Kept apart, because the loop overwrites the position and would otherwise blend from a moving
    // start.
    const Vector3 seat = Transform().Position();
    for (float time = 0.0f; time < boarding && ladder != nullptr;
         time += engine::Time::UnscaledDelta())
    {
        // The cage is given in the ladder's own space, so it moves outwards as the ladder
        // stretches.
        const Vector3 aboard = ladder->ToWorldPoint(cage);
        Transform().SetPosition(Lerp(seat, aboard, time / boarding));
        co_await engine::NextFrame();
    }
    for (float time = 0.0f; time < lowering && ladder != nullptr;
         time += engine::Time::UnscaledDelta())
    {
        // The ladder moves first, so that the object is set into the cage where it is in this
        // frame.
        raise(1.0f - time / lowering);
        Transform().SetPosition(ladder->ToWorldPoint(cage));
        co_await engine::NextFrame();
    }
}
