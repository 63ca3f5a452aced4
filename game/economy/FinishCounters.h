#pragma once

#include "game/ui/commands/ButtonCommand.h"

// Count how levels ended, on the buttons that leave the end screen. The rules for adverts read it.

class CountFinishesSuccess final : public ButtonCommand
{
public:
    static void Describe(engine::TypeBuilder<CountFinishesSuccess>& type);

    void CountSuccess();

    void HandlePressed(Button& pressed) override;
};

class CountFinishesFail final : public ButtonCommand
{
public:
    static void Describe(engine::TypeBuilder<CountFinishesFail>& type);

    void CountFail();

    void HandlePressed(Button& pressed) override;
};
