#pragma once

#include "game/ui/commands/ButtonCommand.h"

#include <cstdint>

class EnablingStateControll;

/// Shows the next or the last of several kinds of driving controls to choose from.
class ChangeSteeringLayoutButtonCommand final : public ButtonCommand
{
public:
    enum class ChangeDirection : std::int32_t
    {
        Increase = 0,
        Decrease = 1
    };

    static void Describe(engine::TypeBuilder<ChangeSteeringLayoutButtonCommand>& type);

    void HandlePressed(Button& pressed) override;

private:
    engine::Ref<EnablingStateControll> steeringControll;
    ChangeDirection direction = ChangeDirection::Increase;
};
void Describe(engine::TypeBuilder<ChangeSteeringLayoutButtonCommand::ChangeDirection>& type);
