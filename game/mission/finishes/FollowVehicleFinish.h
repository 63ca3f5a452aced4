#pragma once

#include "game/hud/FollowIndicator.h"
#include "game/mission/finishes/GameFinishMonitor.h"

#include <string>

namespace VorurazIvoz::Levels
{

/// The player keeps behind the level's ghost, neither too close nor too far, until that has
/// arrived.
class FollowVehicleFinish final : public GameFinishMonitor
{
public:
    enum class GameFinishType : std::int32_t
    {
        EndWhenOutOfBounds = 0,
        WaitWhenOutOfBounds = 1 ///< the player has some seconds to come back
    };

    static void Describe(engine::TypeBuilder<FollowVehicleFinish>& type);

    void Follow(engine::Transform& vehicle);
    void HandlePlaybackEnded();

    bool CanEndGame() override { return isGameOver; }

    /// What the player did wrong; empty unless the level was lost by it.
    const std::string& WhyLost() const { return whyLost; }

    void OnCreate() override;
    void OnFrame() override;

protected:
    void ElementParametersSaving() override;
    void ElementParametersLoaded() override;

private:
    void HandleGhostLoaded();
    void HandleDistanceChanged(FollowIndicator::DistanceBracket bracket);
    void HandleDistanceTimePassed();
    void StopFollowing() { followedVehicle = nullptr; }
    bool HasStarted() const;
    void Lose(const std::string& message);

    int trafficGroupID = 0;            ///< kept in levels
    float minDistance = 5.0f;          ///< m
    float minDistanceWarning = 10.0f;  ///< m
    float maxDistanceWarning = 20.0f;  ///< m
    float maxDistance = 30.0f;         ///< m
    float lostVisibilityTimer = 10.0f; ///< kept in levels, s
    float warningZoneTimer = 7.5f;     ///< to come back, s
    GameFinishType gameFinishType = GameFinishType::WaitWhenOutOfBounds;
    std::string messageGotTooClose = "Too close, they spotted you!";
    std::string messageGotTooFar = "Too far. They got away!!!";
    std::string messageGettingTooClose = "You're getting too close";
    std::string messageGettingTooFar = "You're getting too far";

    engine::Ref<engine::Transform> followedVehicle; ///< null until it sets out
    bool isGameOver = false;
    std::string whyLost;
};
void Describe(engine::TypeBuilder<FollowVehicleFinish::GameFinishType>& type);

} // namespace VorurazIvoz::Levels
