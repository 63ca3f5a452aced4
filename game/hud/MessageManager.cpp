/*
 * Turns level events into messages on the MessageDisplayManager. When a level has loaded, the
 * arrival events of the vehicle and its trailers are hooked up; their handlers check the route
 * first and the approach angle second, and both checks speak through Warn, which holds back what
 * comes too soon. The countdown is a routine of its own: it ends in CountdownFinished, or in
 * CountdownCanceled when StopCountDown cuts it short.
 */
#include "game/hud/MessageManager.h"

#include "engine/core/Time.h"
#include "engine/core/TypeBuilder.h"
#include "game/hud/MessageDisplayManager.h"
#include "game/level/GameManager.h"
#include "game/mission/WaypointManager.h"
#include "game/mission/finishes/BoatZoneFinish.h"
#include "game/scenes/SceneSingleton.h"
#include "game/vehicles/Trailer.h"
#include "game/vehicles/Vehicle.h"

#include <array>

using VorurazIvoz::Gameplay::GameManager;
using VorurazIvoz::Levels::BoatZoneFinish;

void MessageManager::Describe(engine::TypeBuilder<MessageManager>& type)
{
    type.Field("warningMessageDuration", &MessageManager::warningMessageDuration)
        .Field("countdownDisplayTime", &MessageManager::countdownDisplayTime)
        .Field("countdownAnimationTime", &MessageManager::countdownAnimationTime);
}

engine::Ref<MessageManager> MessageManager::Instance()
{
    return SceneSingleton<MessageManager>::Find();
}

void MessageManager::OnFirstFrame()
{
    if (const engine::Ref<GameManager> level = GameManager::Instance())
    {
        level->LevelLoaded.Add(this, &MessageManager::HandleLevelLoaded);
        level->GameRestart.Add(this, &MessageManager::StopCountDown);
        level->GameFinished.Add(this, &MessageManager::StopCountDown);
    }
}

// --- Warnings on arrival

void MessageManager::HandleLevelLoaded()
{
    const GameManager& level = *GameManager::Instance();
    if (const engine::Ref<Vehicle> vehicle = level.Vehicle())
    {
        // Removed before it is added, so that a second LevelLoaded with the same vehicle doesn't
        // leave the handler subscribed twice.
        vehicle->EndGameTriggerEntered.Remove(this, &MessageManager::HandleVehicleArrived);
        vehicle->EndGameTriggerEntered.Add(this, &MessageManager::HandleVehicleArrived);
    }
    for (const engine::Ref<Trailer>& trailer : level.Trailers())
    {
        trailer->EndGameTriggerEntered.Remove(this, &MessageManager::HandleTrailerArrived);
        trailer->EndGameTriggerEntered.Add(this, &MessageManager::HandleTrailerArrived);
    }
}

void MessageManager::HandleVehicleArrived(engine::Transform&)
{
    // The order decides which warning is seen: if this one is shown, Warn holds back "Turn
    // around!" from the same arrival.
    WarnAboutRoute();
    const GameManager& level = *GameManager::Instance();
    // In a boat zone the approach angle doesn't matter.
    const bool isBoatZone = dynamic_cast<BoatZoneFinish*>(level.FinishMonitor().Get()) != nullptr;
    if (!level.Vehicle()->CorrectApproachAngle() && !isBoatZone)
    {
        Warn("Turn around!");
    }
}

void MessageManager::HandleTrailerArrived(engine::Transform&, int trailerIndex)
{
    WarnAboutRoute();
    const auto index = static_cast<std::size_t>(trailerIndex);
    if (!GameManager::Instance()->Trailers().at(index)->CorrectApproachAngle())
    {
        Warn("Turn around!");
    }
}

void MessageManager::WarnAboutRoute()
{
    const engine::Ref<WaypointManager> route = WaypointManager::Instance();
    if (route != nullptr && !route->VisitedAll())
    {
        Warn("Complete the\ncourse first!");
    }
}

void MessageManager::Warn(const std::string& text)
{
    // With the default of 4 s, a warning at 10 s silences the others until 14 s. They are dropped,
    // not queued.
    if (engine::Time::Now() < warningEnd)
    {
        return;
    }
    constexpr float animationTime = 0.5f; // s
    warningEnd = engine::Time::Now() + warningMessageDuration;
    if (const engine::Ref<MessageDisplayManager> display = MessageDisplayManager::Instance())
    {
        display->Warn(text, animationTime, warningMessageDuration);
    }
}

// --- Countdown

void MessageManager::PlayCountDown()
{
    // Two routines at once would both write lastMessageId and stop each other's digits.
    StopRoutine(countDown);
    countDownRunning = true;
    countDown = StartRoutine(CountDown());
}

engine::Routine MessageManager::CountDown()
{
    struct Digit
    {
        const char* text;
        engine::Colour color;
    };
    constexpr std::array digits{Digit{"3", {1.0f, 0.0f, 0.0f, 1.0f}},
                                Digit{"2", {1.0f, 0.66f, 0.0f, 1.0f}},
                                Digit{"1", {0.0f, 1.0f, 0.0f, 1.0f}}};
    for (const Digit& digit : digits)
    {
        const engine::Ref<MessageDisplayManager> display = MessageDisplayManager::Instance();
        if (display != nullptr)
        {
            lastMessageId = display->DisplayMessage(
                digit.text, {true, digit.color, MessageIcon::None}, countdownAnimationTime,
                countdownDisplayTime, MessageDisplayManager::Priority::Command);
        }
        // With the defaults a digit gets 0.2 + 0.4 = 0.6 s, the whole count 1.8 s. The wait is
        // kept without a display too, so CountdownFinished doesn't come early.
        co_await engine::RealSeconds(countdownAnimationTime + countdownDisplayTime);
        if (display != nullptr)
        {
            // Takes the digit away before it folds, which frees the default position; the next
            // digit has the same priority and would be refused there.
            display->StopMessageDisplay(lastMessageId);
        }
    }
    // Cleared before the event, so that a listener who asks CountDownRunning gets false.
    countDownRunning = false;
    CountdownFinished();
}

// Raises CountdownCanceled even when nothing is being counted, because GameRestart and
// GameFinished call it in either case.
void MessageManager::StopCountDown()
{
    countDownRunning = false;
    StopRoutine(countDown);
    if (const engine::Ref<MessageDisplayManager> display = MessageDisplayManager::Instance())
    {
        display->StopMessageDisplay(lastMessageId);
    }
    CountdownCanceled();
}
