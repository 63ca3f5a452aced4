#pragma once

#include "engine/core/Colour.h"
#include "engine/core/Component.h"

#include <vector>

namespace carphysics
{
class Wheel;
}
namespace engine
{
class SpriteFont;
struct Collision;
} // namespace engine
class Car;
class GuiTranslateObject;

/// Gives points for drifting: the longer a drift lasts, the more each moment of it counts. A crash
/// takes the points of the running drift away. Works in levels that are scored by drift.
class PointsManager final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<PointsManager>& type);

    /// Null when the scene has none.
    static engine::Ref<PointsManager> Instance();

    int GetTotalPoints() const { return totalPoints; }
    void DecPoints(int val);

    /// Counts the running drift, and no further one.
    void FinishLevel();

    void OnCreate() override;
    void OnPhysicsStep() override;

    /// Shows or hides how the wheels slip, by which an author chooses the thresholds below: green
    /// is what reaches them.
    void SetShowDebugStats(bool isShown);

    // Also set by the rewind.
    int totalPoints = 0;   ///< of all drifts that have ended
    int currentPoints = 0; ///< of the running drift, or the last one
    int currentPointsMultiplier = 0;

    bool IsDrifting() const { return drift; }

    /// Begins a drift or goes on with it, or forgets that there was one.
    void SetDrift(bool isRunning);

private:
    /// How the powered wheels slip, on average.
    struct Slip
    {
        float angle = 0.0f; ///< degrees
        float ratio = 0.0f;
        float velocity = 0.0f; ///< m/s
        float lateral = 0.0f;  ///< m/s
    };

    void HandleVehicleLoaded();
    void HandleLevelLoaded();
    void HandleTimeUp();
    void CancelDrift(const engine::Collision& collision);
    void StartDrift();
    void EndDrift();
    void GoOnDrifting(const Slip& slip);
    void FinishWith(const engine::Colour& colour);
    void UpdateDisplayedTxts();
    void UpdateDebugStats(const Slip& slip);
    Slip MeasureSlip() const;

    // Settings
    float scoreMultiplier = 0.1f;
    float velocityFactor = 1.0f; ///< weight of the speed, and of the slip below
    float angleFactor = 1.0f;
    float slipVelocityFactor = 1.0f;
    float lateralSlipFactor = 1.0f;
    float startSlipRatio = 0.1f;            ///< a drift begins above all three
    float startVelocity = 6.0f;             ///< m/s
    float startAngle = 12.0f;               ///< degrees
    float endVelocity = 3.0f;               ///< and ends below this one
    float endAngle = 6.0f;                  ///< or when it was below this one
    float endAngleDurationTime = 0.6f;      ///< for so long, s
    float addMultiplierTimeInterval = 1.5f; ///< s
    engine::Ref<engine::SpriteFont> totalPointValueTxt;
    engine::Ref<engine::SpriteFont> currentPointValueTxt;
    engine::Ref<engine::SpriteFont> currentMultiplierTxt;
    engine::Ref<GuiTranslateObject> txtObject; ///< brings the running drift's text in
    engine::Colour whiteCol;
    engine::Colour greenCol{0.0f, 1.0f, 0.0f, 1.0f};
    engine::Colour redCol{1.0f, 0.0f, 0.0f, 1.0f};

    // Statistics for authors
    bool showDebugStats = false;
    engine::Ref<engine::SceneObject> debugTitles; ///< holds the texts
    engine::Ref<engine::SpriteFont> carVelocity;
    engine::Ref<engine::SpriteFont> slipAngle;
    engine::Ref<engine::SpriteFont> slipRatio;
    engine::Ref<engine::SpriteFont> slipVelo;
    engine::Ref<engine::SpriteFont> lateralSlip;

    engine::Ref<Car> car;
    std::vector<engine::Ref<carphysics::Wheel>> poweredWheels;
    double addMultiplierTime = 0.0; ///< in game time, like those below
    double endAngleStartTime = 0.0;
    double endDriftTime = 0.0;
    bool drift = false; ///< one is running
    bool endAngleOccured = false;
    bool waitForHideTxt = false;
};
