#pragma once

#include "game/ui/commands/ButtonCommand.h"

#include <string>

// What players see of the connection, and of the copy of their progress in the cloud.

/// Looks for a connection again, while a window says that there is none.
class RetryConnectionButton final : public ButtonCommand
{
public:
    static void Describe(engine::TypeBuilder<RetryConnectionButton>& type);

    void HandlePressed(Button& pressed) override;

    std::string menuName; ///< the window to close
    bool closeMenuOnInternetReady = true;

private:
    void HandlePresent();
    void HandleAbsent();
    void HandleCanceled();
    void StopWaiting();
};

/// Shown or hidden as it says.
class ShowWithInternetReady final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<ShowWithInternetReady>& type);

    void OnFirstFrame() override;

    bool showWithInternetReady = true;
};

/// Only where there is a copy in the cloud, or only where there is none.
class ShowElementWithCloudAvailable final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<ShowElementWithCloudAvailable>& type);

    void OnFirstFrame() override;

    bool stateWithCloudAvailable = true;
};

class SaveToCloudCommand final : public ButtonCommand
{
public:
    static void Describe(engine::TypeBuilder<SaveToCloudCommand>& type);

    void HandlePressed(Button& pressed) override;
};

/// Tells about the copy in the cloud once, when the player has spent coins for the first time.
class OpenCloudPopupAfterFirstPurchase final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<OpenCloudPopupAfterFirstPurchase>& type);

    void OnCreate() override;

    std::string infoMenuName = "CloudInfo";

private:
    void HandleBalanceChanged(int balance);

    int lastCurrencyCount = 0;
};
