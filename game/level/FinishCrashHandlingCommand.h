#pragma once

#include "game/ui/commands/ButtonCommand.h"

#include <cstdint>

class ButtonConditionAsync;

/// Closes the choice after a crash or time-out: go on, or give up. Where its button needs a video
/// and there is none, the level ends.
class FinishCrashHandlingCommand final : public ButtonCommand
{
public:
    enum class CrashHandlingResult : std::int32_t
    {
        Continue = 0,
        EndGame = 1
    };

    static void Describe(engine::TypeBuilder<FinishCrashHandlingCommand>& type);

    void OnCreate() override;

protected:
    void HandlePressed(Button& button) override;

private:
    void HandleConditionFailed(ButtonConditionAsync& condition);

    CrashHandlingResult result = CrashHandlingResult::Continue;
};

void Describe(engine::TypeBuilder<FinishCrashHandlingCommand::CrashHandlingResult>& type);
