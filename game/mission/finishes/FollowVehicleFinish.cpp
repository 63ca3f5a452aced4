/*
 * Loses or wins the level by how far the player stays from a ghost vehicle. A loaded ghost that is
 * not there for racing is handed to Follow, which marks it on the radar and gives the indicator
 * its limits. From then on OnFrame feeds the distance to the indicator, whose events come back as
 * warnings, a countdown or a loss. The end of the ghost's playback decides the rest: isGameOver is
 * set if the distance is right then, and the base class picks that up through CanEndGame.
 * followedVehicle is the shared switch: while it is null, HasStarted is false and Lose does
 * nothing.
 */
#include "game/mission/finishes/FollowVehicleFinish.h"

#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/Find.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/common/Util.h"
#include "game/hud/MessageDisplayManager.h"
#include "game/hud/radar/MRRadarPointer.h"
#include "game/level/GameManager.h"
#include "game/rewind/ghosts/GhostLevelElement.h"
#include "game/rewind/ghosts/GhostManager.h"
#include "game/rewind/ghosts/GhostPlayer.h"
#include "game/vehicles/Vehicle.h"

namespace VorurazIvoz::Levels
{

using Gameplay::GameManager;
using Gameplay::GameState;
using PellorGhost::GhostManager;
using DistanceBracket = FollowIndicator::DistanceBracket;

namespace
{

using Priority = MessageDisplayManager::Priority;

void ShowMessage(const std::string& text, Priority priority)
{
    // Without a display the message is dropped silently, so losing the level never depends on the
    // HUD.
    if (const engine::Ref<MessageDisplayManager> display = MessageDisplayManager::Instance())
    {
        constexpr float textAnimationTime = 0.25f; // s
        constexpr float duration = 2.0f;           // s
        display->DisplayMessage(text, MessageStyle::Warning, textAnimationTime, duration, priority);
    }
}

} // namespace

void Describe(engine::TypeBuilder<FollowVehicleFinish::GameFinishType>& type)
{
    using GameFinishType = FollowVehicleFinish::GameFinishType;
    type.Name("VorurazIvoz.Levels.FollowVehicleFinish+GameFinishType")
        .Value("EndWhenOutOfBounds", GameFinishType::EndWhenOutOfBounds)
        .Value("WaitWhenOutOfBounds", GameFinishType::WaitWhenOutOfBounds);
}

void FollowVehicleFinish::Describe(engine::TypeBuilder<FollowVehicleFinish>& type)
{
    type.Base<GameFinishMonitor>()
        .Field("messageGotTooClose", &FollowVehicleFinish::messageGotTooClose)
        .Field("messageGotTooFar", &FollowVehicleFinish::messageGotTooFar)
        .Field("messageGettingTooClose", &FollowVehicleFinish::messageGettingTooClose)
        .Field("messageGettingTooFar", &FollowVehicleFinish::messageGettingTooFar);
}

// The keys have to stay the same as in ElementParametersSaving, or a saved level would not get its
// own values back.
void FollowVehicleFinish::ElementParametersLoaded()
{
    GameFinishMonitor::ElementParametersLoaded();
    trafficGroupID = Parameter<int>("trafficGroupID");
    minDistance = Parameter<float>("minDistance");
    minDistanceWarning = Parameter<float>("minDistanceWarning");
    maxDistance = Parameter<float>("maxDistance");
    maxDistanceWarning = Parameter<float>("maxDistanceWarning");
    lostVisibilityTimer = Parameter<float>("lostVisibilityTimer");
    ReadParameter("warningZoneTimer", warningZoneTimer);
    ReadParameter("gameFinishType", gameFinishType);
}

void FollowVehicleFinish::ElementParametersSaving()
{
    GameFinishMonitor::ElementParametersSaving();
    elementParameters->Set("trafficGroupID", trafficGroupID);
    elementParameters->Set("minDistance", minDistance);
    elementParameters->Set("minDistanceWarning", minDistanceWarning);
    elementParameters->Set("maxDistance", maxDistance);
    elementParameters->Set("maxDistanceWarning", maxDistanceWarning);
    elementParameters->Set("lostVisibilityTimer", lostVisibilityTimer);
    elementParameters->Set("warningZoneTimer", warningZoneTimer);
    elementParameters->Set("gameFinishType", gameFinishType);
}

void FollowVehicleFinish::OnCreate()
{
    GameFinishMonitor::OnCreate();
    if (const engine::Ref<GameManager> level = GameManager::Instance())
    {
        // Both events clear followedVehicle, so that distance changes arriving during the end
        // animation or after a restart can no longer lose the level.
        level->EndGameAnimationStarted.Add(this, &FollowVehicleFinish::StopFollowing);
        level->GameRestart.Add(this, &FollowVehicleFinish::StopFollowing);
    }
    if (const engine::Ref<GhostManager> ghosts = GhostManager::Instance())
    {
        ghosts->GhostLoaded.Add(this, &FollowVehicleFinish::HandleGhostLoaded);
    }
    if (const engine::Ref<FollowIndicator> indicator = FollowIndicator::Instance())
    {
        indicator->WarningDistanceChanged.Add(this, &FollowVehicleFinish::HandleDistanceChanged);
        indicator->DistanceTimePassed.Add(this, &FollowVehicleFinish::HandleDistanceTimePassed);
    }
}

void FollowVehicleFinish::HandleGhostLoaded()
{
    // Where the player's own runs are kept, the ghost is there to race against.
    const auto element = engine::Find<PellorGhost::GhostLevelElement>();
    // Only a level element that does not record ghost data gives a ghost to follow; without such
    // an element nothing is followed.
    if (element != nullptr && !element->recordGhostData)
    {
        const engine::Ref<PellorGhost::GhostPlayer> ghost = GhostManager::Instance()->ghostCar();
        if (ghost == nullptr)
        {
            engine::LogInfo("Ghost Car is NULL!");
            return;
        }
        // The end of the playback is the only way to win, as HandlePlaybackEnded alone sets
        // isGameOver.
        ghost->PlaybackEnded.Add(this, &FollowVehicleFinish::HandlePlaybackEnded);
        Follow(ghost->Body());
    }
}

void FollowVehicleFinish::Follow(engine::Transform& vehicle)
{
    // The result of an earlier run is cleared before the new vehicle is set, otherwise a win left
    // over from it could end this one at once.
    isGameOver = false;
    whyLost.clear();
    followedVehicle = &vehicle;
    // A mark already on the vehicle is used again, so following the same vehicle twice does not
    // give it two marks.
    engine::Ref<MRObjectDetectedOnRadar> mark = vehicle.GetComponent<MRObjectDetectedOnRadar>();
    if (mark == nullptr)
    {
        mark = &vehicle.Object().AddComponent<MRObjectDetectedOnRadar>();
    }
    mark->objectType = Radar3DObjectType::TARGET;
    mark->alwaysShowOnRadar = true;
    mark->updateRadarPosition = true;
    // maxDistance has to be greater than minDistance, because both this method and OnFrame divide
    // by the difference.
    const float range = maxDistance - minDistance;
    FollowIndicator& indicator = *FollowIndicator::Instance();
    // The warning limits are passed as fractions of the allowed range, counted from minDistance.
    // With the defaults, 10 m gives (10 - 5) / 25 = 0.2 and 20 m gives (20 - 5) / 25 = 0.6.
    indicator.SetRightDistance((minDistanceWarning - minDistance) / range,
                               (maxDistanceWarning - minDistance) / range);
    indicator.Mark(vehicle, Util::CalculateObjectBounds(vehicle.Object()).size.y);
}

bool FollowVehicleFinish::HasStarted() const
{
    const GameState state = GameManager::Instance()->GameState();
    return followedVehicle != nullptr &&
           (state == GameState::Playing || state == GameState::WaitingForPlayer);
}

void FollowVehicleFinish::OnFrame()
{
    // The base class runs before the check below, so a win is still noticed when nothing is being
    // followed any more.
    GameFinishMonitor::OnFrame();
    if (!HasStarted())
    {
        return;
    }
    FollowIndicator& indicator = *FollowIndicator::Instance();
    if (!indicator.IsEnabled())
    {
        indicator.ShowIndicator();
    }
    const float distance = engine::Distance(
        GameManager::Instance()->Vehicle()->Transform().Position(), followedVehicle->Position());
    // Progress falls as the distance grows: with the defaults it is 1 at 5 m or nearer, 0.8 at 10
    // m, 0.4 at 20 m and 0 from 30 m on.
    indicator.SetProgress(
        engine::Clamp01(1.0f - (distance - minDistance) / (maxDistance - minDistance)));
}

void FollowVehicleFinish::HandleDistanceChanged(DistanceBracket bracket)
{
    // Logged before the check, so changes that are ignored because nothing has started show up
    // too.
    engine::LogInfo(std::string("WARNING DISTANCE CHANGE ") + (HasStarted() ? "True" : "False") +
                    " distanceState = " + engine::NameOf(bracket));
    if (!HasStarted())
    {
        return;
    }
    FollowIndicator& indicator = *FollowIndicator::Instance();
    const bool isTooClose = bracket == DistanceBracket::TooClose;
    if (bracket == DistanceBracket::JustRight)
    {
        // Back at the right distance, the countdown started by an earlier warning is taken away.
        indicator.HideDistanceTimer();
    }
    else if (gameFinishType == GameFinishType::EndWhenOutOfBounds)
    {
        Lose(isTooClose ? messageGotTooClose : messageGotTooFar);
    }
    else
    {
        // Here leaving the range only warns and starts the countdown, 7.5 s by default; the level
        // is lost in HandleDistanceTimePassed when that runs out.
        ShowMessage(isTooClose ? messageGettingTooClose : messageGettingTooFar, Priority::Warning);
        indicator.ShowDistanceTimer(warningZoneTimer);
    }
}

// The event does not say on which side the player was, so the indicator is asked. There is no
// check of HasStarted here; Lose turns the call away once followedVehicle is null.
void FollowVehicleFinish::HandleDistanceTimePassed()
{
    const bool isTooFar = FollowIndicator::Instance()->distance() == DistanceBracket::TooFar;
    Lose(isTooFar ? "You got too far!" : "You got too close!");
}

void FollowVehicleFinish::HandlePlaybackEnded()
{
    switch (FollowIndicator::Instance()->distance())
    {
    case DistanceBracket::JustRight:
        // The level is not ended here: the base class sees the flag in its OnFrame, and only while
        // the level is being driven.
        isGameOver = true;
        break;
    case DistanceBracket::TooFar:
        Lose(messageGotTooFar);
        break;
    case DistanceBracket::TooClose:
        Lose(messageGotTooClose);
        break;
    }
}

void FollowVehicleFinish::Lose(const std::string& message)
{
    if (followedVehicle == nullptr)
    {
        return; // the level has ended already
    }
    // The reason is stored before the animation starts, so that whoever reacts to the animation
    // can already read it through WhyLost.
    whyLost = message;
    ShowMessage(message, Priority::Command);
    GameManager::Instance()->PlayEndGameAnimation(Gameplay::GameResult::Failed);
}

} // namespace VorurazIvoz::Levels
