#pragma once

#include "engine/core/Component.h"
#include "engine/core/Event.h"
#include "game/ui/commands/MenuCommands.h"

/// Describes the mission after the people of some levels have talked, before play begins.
class StoryMissionDecription final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<StoryMissionDecription>&) {}

    /// Null when the scene has none.
    static engine::Ref<StoryMissionDecription> Instance();

    engine::Event<> MissionDescriptionClosed;

    void OnCreate() override;

private:
    void HandleDialogFinished();
    void HandleGameStarted();
};

/// Closes the description, and lets the level go on.
class CloseMenuMissionDescription final : public CloseMenuCommand
{
public:
    static void Describe(engine::TypeBuilder<CloseMenuMissionDescription>& type);

    void HandlePressed(Button& pressed) override;
};
