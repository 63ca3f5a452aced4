/*
 * Scores drifts from the average slip of the car's powered wheels, one physics step at a time. A
 * step either goes on with the running drift, starts one when slip and speed pass their
 * thresholds, or hides the last drift's text after a pause. A drift that ends adds its points to
 * the total; a collision ends it without adding them. The component is switched off until a loaded
 * level has a car with powered wheels, and the collision and time-up handlers check this switch
 * themselves.
 */
#include "game/level/PointsManager.h"

#include "engine/carphysics/Axles.h"
#include "engine/core/Log.h"
#include "engine/core/Numbers.h"
#include "engine/core/Text.h"
#include "engine/core/Time.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "engine/sprites/SpriteFont.h"
#include "game/level/GameManager.h"
#include "game/scenes/SceneSingleton.h"
#include "game/ui/tween/GuiTranslateObject.h"
#include "game/vehicles/Car.h"

#include <algorithm>
#include <cmath>

using engine::Colour;
using VorurazIvoz::Gameplay::GameManager;
using VorurazIvoz::Gameplay::GameResult;

void PointsManager::Describe(engine::TypeBuilder<PointsManager>& type)
{
    type.Field("scoreMultiplier", &PointsManager::scoreMultiplier)
        .Field("velocityFactor", &PointsManager::velocityFactor)
        .Field("angleFactor", &PointsManager::angleFactor)
        .Field("slipVelocityFactor", &PointsManager::slipVelocityFactor)
        .Field("lateralSlipFactor", &PointsManager::lateralSlipFactor)
        .Field("startSlipRatio", &PointsManager::startSlipRatio)
        .Field("startVelocity", &PointsManager::startVelocity)
        .Field("startAngle", &PointsManager::startAngle)
        .Field("endVelocity", &PointsManager::endVelocity)
        .Field("endAngle", &PointsManager::endAngle)
        .Field("endAngleDurationTime", &PointsManager::endAngleDurationTime)
        .Field("addMultiplierTimeInterval", &PointsManager::addMultiplierTimeInterval)
        .Field("totalPointValueTxt", &PointsManager::totalPointValueTxt)
        .Field("currentPointValueTxt", &PointsManager::currentPointValueTxt)
        .Field("currentMultiplierTxt", &PointsManager::currentMultiplierTxt)
        .Field("txtObject", &PointsManager::txtObject)
        .Field("whiteCol", &PointsManager::whiteCol)
        .Field("greenCol", &PointsManager::greenCol)
        .Field("redCol", &PointsManager::redCol)
        .Field("showDebugStats", &PointsManager::showDebugStats)
        .Field("debugTitles", &PointsManager::debugTitles)
        .Field("carVelocity", &PointsManager::carVelocity)
        .Field("slipAngle", &PointsManager::slipAngle)
        .Field("slipRatio", &PointsManager::slipRatio)
        .Field("slipVelo", &PointsManager::slipVelo)
        .Field("lateralSlip", &PointsManager::lateralSlip);
}

engine::Ref<PointsManager> PointsManager::Instance()
{
    return SceneSingleton<PointsManager>::Find();
}

void PointsManager::OnCreate()
{
    engine::LogInfo("[POINTS MANAGER STARTING]");
    SetEnabled(false);
    if (const engine::Ref<GameManager> level = GameManager::Instance())
    {
        level->VehicleLoaded.Add(this, &PointsManager::HandleVehicleLoaded);
        level->LevelLoaded.Add(this, &PointsManager::HandleLevelLoaded);
        level->TimeUp.Add(this, &PointsManager::HandleTimeUp);
    }
}

// Has to come before HandleLevelLoaded, which switches the component on again; after it, scoring
// would stay off.
void PointsManager::HandleVehicleLoaded()
{
    SetEnabled(false);
    totalPoints = 0;
    currentPoints = 0;
    currentPointsMultiplier = 0;
    drift = false;
    waitForHideTxt = false;
    // UpdateDisplayedTxts leaves this text alone while no drift is shown, so it is cleared here.
    currentPointValueTxt->SetText("");
    UpdateDisplayedTxts();
    SetShowDebugStats(showDebugStats);
}

void PointsManager::HandleLevelLoaded()
{
    car = GameManager::Instance()->Vehicle()->GetComponent<Car>();
    poweredWheels.clear();
    if (car == nullptr || car->Axles() == nullptr)
    {
        return;
    }
    for (const engine::Ref<carphysics::Wheel>& wheel : car->Axles()->allWheels)
    {
        if (wheel->isPowered)
        {
            poweredWheels.push_back(wheel);
        }
    }
    car->VehicleCollision.Add(this, &PointsManager::CancelDrift);
    // Keeps scoring off when no wheel is powered, since MeasureSlip divides by their number.
    SetEnabled(!poweredWheels.empty());
}

void PointsManager::HandleTimeUp()
{
    GameManager& level = *GameManager::Instance();
    if (Enabled() && level.IsGameStarted())
    {
        level.PlayEndGameAnimation(GameResult::Failed);
    }
}

// Each wheel adds its share, so the sums are averages. Angle and lateral slip count by size, while
// ratio and velocity keep their sign: two wheels at -20 and 20 degrees give an angle of 20, but
// ratios of -0.2 and 0.2 give 0.
PointsManager::Slip PointsManager::MeasureSlip() const
{
    Slip slip;
    const float share = 1.0f / static_cast<float>(poweredWheels.size());
    for (const engine::Ref<carphysics::Wheel>& wheel : poweredWheels)
    {
        slip.angle += std::abs(wheel->slipAngle) * share;
        slip.ratio += wheel->slipRatio * share;
        slip.velocity += wheel->slipVelo * share;
        slip.lateral += std::abs(wheel->lateralSlip) * share;
    }
    return slip;
}

void PointsManager::OnPhysicsStep()
{
    if (car == nullptr || !GameManager::Instance()->IsGameStarted())
    {
        return;
    }
    constexpr double readingTime = 2.0; // s
    const Slip slip = MeasureSlip();
    // One branch per step: a drift that starts now earns its first points in the next step, and a
    // new drift takes precedence over hiding the old text.
    if (drift)
    {
        GoOnDrifting(slip);
    }
    else if (slip.ratio > startSlipRatio && car->Velocity() > startVelocity &&
             slip.angle > startAngle)
    {
        StartDrift();
    }
    else if (waitForHideTxt && engine::Time::Now() > endDriftTime + readingTime)
    {
        waitForHideTxt = false;
        txtObject->Hide();
    }
    UpdateDisplayedTxts();
    if (showDebugStats && debugTitles != nullptr)
    {
        UpdateDebugStats(slip);
    }
}

void PointsManager::SetShowDebugStats(bool isShown)
{
    showDebugStats = isShown;
    if (debugTitles != nullptr)
    {
        debugTitles->SetActive(isShown);
    }
}

void PointsManager::UpdateDebugStats(const Slip& slip)
{
    const auto write = [](engine::SpriteFont& text, const char* title, float value,
                          const Colour& colour) {
        text.SetText(title + engine::ToFixedText(value, 2));
        text.SetTopColour(colour);
        text.SetBottomColour(colour);
    };
    const auto reached = [this](bool isReached) { return isReached ? greenCol : redCol; };
    const float speed = car->Velocity();
    // During a drift the speed is measured against endVelocity, otherwise against startVelocity:
    // with the default settings, 4 m/s is red before a drift and green within one.
    write(*carVelocity, "CAR VELOCITY ", speed,
          reached(drift ? speed >= endVelocity : speed > startVelocity));
    write(*slipAngle, "SLIP ANGLE ", slip.angle,
          drift ? whiteCol : reached(slip.angle > startAngle));
    write(*slipRatio, "SLIP RATIO ", slip.ratio,
          drift ? whiteCol : reached(slip.ratio > startSlipRatio));
    write(*slipVelo, "SLIP VELOCITY ", slip.velocity, whiteCol);
    write(*lateralSlip, "LATERAL SLIP ", slip.lateral, whiteCol);
}

void PointsManager::StartDrift()
{
    currentPoints = 0;
    currentPointsMultiplier = 1;
    SetDrift(true);
}

// Stopping this way adds no points to the total, unlike EndDrift. Starting while a drift already
// runs keeps its timers and colours as they are.
void PointsManager::SetDrift(bool isRunning)
{
    if (!isRunning && (drift || waitForHideTxt))
    {
        txtObject->Hide();
    }
    waitForHideTxt = false;
    // This also holds while the last drift's text waits to be hidden: it is shown again for the
    // new drift.
    if (isRunning && !drift)
    {
        endAngleOccured = false;
        addMultiplierTime = engine::Time::Now() + addMultiplierTimeInterval;
        currentPointValueTxt->SetTopColour(whiteCol);
        currentPointValueTxt->SetBottomColour(whiteCol);
        txtObject->Show();
    }
    drift = isRunning;
}

void PointsManager::GoOnDrifting(const Slip& slip)
{
    const double now = engine::Time::Now();
    const bool isStraight = slip.angle < endAngle;
    // The clock starts at the first step below endAngle, and afresh after a step that isn't. With
    // the default settings, a car straight from 4.0 s on ends its drift at the first step after
    // 4.6 s.
    if (isStraight && !endAngleOccured)
    {
        endAngleStartTime = now;
    }
    endAngleOccured = isStraight;
    if (car->Velocity() < endVelocity ||
        (isStraight && now > endAngleStartTime + endAngleDurationTime))
    {
        EndDrift();
        return;
    }
    // Rises by at most one per step. With the default interval, a drift begun at 10 s counts
    // double from the first step after 11.5 s, and the next interval runs from that step.
    if (now > addMultiplierTime)
    {
        ++currentPointsMultiplier;
        addMultiplierTime = now + addMultiplierTimeInterval;
    }
    // With the default weights, a speed of 20, an angle of 30 and slips of 6 and 6 give 62. Times
    // 0.1 that is 6.2, rounded up to 7 points for this step; at a multiplier of 2 it is 12.4, and
    // so 13.
    const float quality = car->Velocity() * velocityFactor + slip.angle * angleFactor +
                          slip.velocity * slipVelocityFactor + slip.lateral * lateralSlipFactor;
    currentPoints += engine::TruncateToInt(
        std::ceil(scoreMultiplier * quality * static_cast<float>(currentPointsMultiplier)));
}

void PointsManager::EndDrift()
{
    totalPoints += currentPoints;
    FinishWith(greenCol);
}

// The lost points stay in currentPoints, so the text can show them in red, but they aren't added
// to the total.
void PointsManager::CancelDrift(const engine::Collision&)
{
    if (Enabled() && drift)
    {
        FinishWith(redCol);
    }
}

void PointsManager::FinishWith(const Colour& colour)
{
    drift = false;
    currentPointValueTxt->SetTopColour(colour);
    currentPointValueTxt->SetBottomColour(colour);
    endDriftTime = engine::Time::Now();
    waitForHideTxt = true;
}

void PointsManager::DecPoints(int val)
{
    // The total stops at zero: taking 80 from 50 leaves 0.
    totalPoints = std::max(0, totalPoints - val);
}

void PointsManager::FinishLevel()
{
    // Once this is off, a later collision or the end of the time no longer changes the result.
    SetEnabled(false);
    if (drift)
    {
        EndDrift();
    }
    UpdateDisplayedTxts();
}

void PointsManager::UpdateDisplayedTxts()
{
    // A text that stays the same costs nothing.
    totalPointValueTxt->SetText(std::to_string(totalPoints));
    if (drift || waitForHideTxt) // they stay on it while it slides out
    {
        currentPointValueTxt->SetText(std::to_string(currentPoints));
    }
    // A multiplier of 1 is not shown; the text first appears as X2.
    currentMultiplierTxt->SetText(drift && currentPointsMultiplier > 1
                                      ? "CURRENT MULTIPLIER X" +
                                            std::to_string(currentPointsMultiplier)
                                      : "");
}
