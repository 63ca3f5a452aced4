#pragma once

#include "game/ui/commands/ButtonCommand.h"

#include <cstdint>

/// Closes the choice after a crash or time-out: go on, or give up.
class FinishCrashHandlingCommand final : public ButtonCommand
{
public:
    enum class CrashHandlingResult : std::int32_t
    {
        Continue = 0,
        EndGame = 1
    };

    static void Describe(engine::TypeBuilder<FinishCrashHandlingCommand>& type);

protected:
    void HandlePressed(Button& button) override;

private:
    CrashHandlingResult result = CrashHandlingResult::Continue;
};

void Describe(engine::TypeBuilder<FinishCrashHandlingCommand::CrashHandlingResult>& type);
