#pragma once

#include "engine/core/Component.h"
#include "engine/core/Event.h"

#include <string>

/// Warns a player who arrives too early or the wrong way round, and counts down before the game
/// goes on after a pause.
class MessageManager final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<MessageManager>& type);

    /// Null when the scene has none.
    static engine::Ref<MessageManager> Instance();

    /// 3, 2, 1, in real time. Begins anew when it is running already.
    void PlayCountDown();
    void StopCountDown();
    bool CountDownRunning() const { return countDownRunning; }

    engine::Event<> CountdownFinished;
    engine::Event<> CountdownCanceled;

    void OnFirstFrame() override;

private:
    void HandleLevelLoaded();
    void HandleVehicleArrived(engine::Transform& zone);
    void HandleTrailerArrived(engine::Transform& zone, int trailerIndex);
    void WarnAboutRoute();
    void Warn(const std::string& text);
    engine::Routine CountDown();

    float warningMessageDuration = 4.0f; ///< s; no other warning comes before
    float countdownDisplayTime = 0.4f;   ///< of a number, s
    float countdownAnimationTime = 0.2f; ///< until it is there, s

    double warningEnd = 0.0; ///< game time, s
    int lastMessageId = 0;   ///< of the last number
    bool countDownRunning = false;
    engine::RoutineHandle countDown;
};
