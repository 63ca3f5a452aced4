#pragma once

#include "engine/core/Component.h"
#include "engine/core/Vector.h"

#include <optional>

/// A flood that comes after the player, from where its object stands and along its forward axis. It
/// is as near as the time is short, and comes to whoever stands still. Whoever waits for it or
/// turns back into it is lost.
class Flood final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<Flood>& type);

    void OnCreate() override;
    void OnFirstFrame() override;
    void OnLateFrame() override;

    /// Whether there is one, and the player's vehicle behind its front.
    static bool HasCaughtPlayer();

    // Both are nothing before it is seen for the first time; rewinds restore them.

    std::optional<float> reached; ///< how far it has come, m
    std::optional<float> level;   ///< of the ground under its front, m

private:
    float AheadOfSource(const engine::Vector3& place) const;
    bool HasCaught(float vehicleAt) const;
    void HandleGameStarted();
    void ComeNearer(float vehicleAt);
    void Place(const engine::Vector3& vehicle, float vehicleAt);

    engine::Ref<engine::Transform> wave; ///< the front of the water
    float nearest = 16.0f;               ///< behind the vehicle when there is no time left, m
    float farthest = 80.0f;              ///< behind it when there is all the time, m
    float speedAtWaiting = 3.0f;         ///< with which it comes to a vehicle that stands, m/s
    float speedAtEnd = 12.0f;            ///< with which it runs over the vehicle, m/s

    float timeAtStart = 0.0f; ///< that was left when play began, s
};
