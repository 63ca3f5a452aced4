#pragma once

#include "engine/core/Event.h"
#include "game/level/WindowHold.h"
#include "game/ui/commands/MenuCommands.h"

namespace VorurazIvoz::Story
{

/// After the dialogue at the beginning of some levels, pauses and tells what is to be done.
class StoryMissionDecription final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<StoryMissionDecription>&) {}

    /// Null when the scene has none.
    static engine::Ref<StoryMissionDecription> Instance();

    engine::Event<> MissionDescriptionClosed;

    void OnCreate() override;

private:
    void HandleGameStarted();
    void HandleDialogFinished();
    void StopWaiting();

    WindowHold description{"mission description"};
};

/// Closes that window.
class CloseMenuMissionDescription final : public CloseMenuCommand
{
public:
    static void Describe(engine::TypeBuilder<CloseMenuMissionDescription>& type);

    void HandlePressed(Button& pressed) override;
};

} // namespace VorurazIvoz::Story
