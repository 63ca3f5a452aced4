/*
 * Turns a button press, or a failed condition on the same object, into the answer that
 * CrashHandling waits for. OnCreate subscribes to the conditions found at that moment, so one
 * added later is not heard.
 */
#include "game/level/FinishCrashHandlingCommand.h"

#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "game/level/CrashHandling.h"
#include "game/ui/buttons/ButtonCondition.h"

void Describe(engine::TypeBuilder<FinishCrashHandlingCommand::CrashHandlingResult>& type)
{
    using Result = FinishCrashHandlingCommand::CrashHandlingResult;
    type.Value("Continue", Result::Continue).Value("EndGame", Result::EndGame);
}

void FinishCrashHandlingCommand::Describe(engine::TypeBuilder<FinishCrashHandlingCommand>& type)
{
    type.Base<ButtonCommand>().Field("result", &FinishCrashHandlingCommand::result);
}

void FinishCrashHandlingCommand::OnCreate()
{
    ButtonCommand::OnCreate();
    for (const auto& condition : GetComponents<ButtonConditionAsync>())
    {
        condition->ConditionFailedEvent.Add(this,
                                            &FinishCrashHandlingCommand::HandleConditionFailed);
    }
}

void FinishCrashHandlingCommand::HandleConditionFailed(ButtonConditionAsync&)
{
    // Ends the game whatever result says, even on a button that is set to Continue.
    if (const engine::Ref<CrashHandling> crashes = CrashHandling::Instance())
    {
        crashes->EndGame();
    }
}

void FinishCrashHandlingCommand::HandlePressed(Button& button)
{
    ButtonCommand::HandlePressed(button);
    const engine::Ref<CrashHandling> crashes = CrashHandling::Instance();
    // A press counts only while a crash is being decided, so a second press after the choice has
    // closed changes nothing.
    if (crashes != nullptr && crashes->IsHandlingCrash())
    {
        result == CrashHandlingResult::EndGame ? crashes->EndGame() : crashes->ContinueGame();
    }
}
