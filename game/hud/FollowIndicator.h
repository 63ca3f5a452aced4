#pragma once

#include "engine/core/Component.h"
#include "engine/core/Event.h"

#include <cstdint>

class BarProgress;
class RoundProgress;
class ScenodeAnimation;
class TranslatePosition;

/// Shows how well the player keeps behind the vehicle that is to be followed: the distance on a
/// bar, a mark over the vehicle, and the time that is left to come back to the right distance.
class FollowIndicator final : public engine::Component
{
public:
    enum class DistanceBracket : std::int32_t
    {
        TooClose = 0,
        JustRight = 1,
        TooFar = 2
    };

    static void Describe(engine::TypeBuilder<FollowIndicator>& type);

    /// Null when the scene has none.
    static engine::Ref<FollowIndicator> Instance();

    /// 0 far away, 1 close by.
    float Progress() const;
    void SetProgress(float value);

    /// Where the right distance begins and ends on the bar.
    void SetRightDistance(float begin, float end);
    DistanceBracket distance() const { return bracket; }

    void ShowIndicator();
    void HideIndicator();
    bool IsEnabled() const { return isShown; }

    /// Whoever asks for a timer hears when it runs out; s.
    void ShowVisibilityTimer(float time);
    void HideVisibilityTimer();
    void ShowDistanceTimer(float time);
    void HideDistanceTimer();
    bool IsRunning() const; ///< the one for a vehicle that is out of sight

    /// Puts the mark over a vehicle, so far above its middle, m.
    void Mark(engine::Transform& vehicle, float height);

    engine::Event<DistanceBracket> WarningDistanceChanged;
    engine::Event<> VisibilityTimePassed;
    engine::Event<> DistanceTimePassed;

    void OnCreate() override;

private:
    void Unmark();
    void HandleVehicleLoaded();
    void HandleZoneChanged(int zone);
    void HandleVisibilityTimePassed() { VisibilityTimePassed(); }
    void HandleDistanceTimePassed() { DistanceTimePassed(); }

    engine::Ref<RoundProgress> roundProgressVisibility;
    engine::Ref<RoundProgress> roundProgressDistance;
    engine::Ref<BarProgress> barProgress;
    engine::Ref<TranslatePosition> carIndicator;
    engine::Ref<ScenodeAnimation> scenodeAnimation; ///< begins hidden and ends shown

    DistanceBracket bracket = DistanceBracket::JustRight;
    bool isShown = false;
};
void Describe(engine::TypeBuilder<FollowIndicator::DistanceBracket>& type);
