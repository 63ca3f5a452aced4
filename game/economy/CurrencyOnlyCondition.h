#pragma once

#include "game/economy/IAPStoreData.h"
#include "game/ui/buttons/ButtonCondition.h"

/// The player owns an item. When they have the coins, the button buys it.
class CurrencyOnlyCondition : public ButtonConditionAsync
{
public:
    static void Describe(engine::TypeBuilder<CurrencyOnlyCondition>& type);

    bool IsFullfiled() override;
    void TryFulfilling() override;

    IAP::IAPItemID itemID = static_cast<IAP::IAPItemID>(0);

protected:
    /// Starts the report that follows a purchase by a frame.
    virtual void StartReport();
    engine::Routine ReportLater();

private:
    void HandlePurchaseSuccess(const std::string& name);
    void HandlePurchaseFailure(const std::string& name);
    void StopWaiting();
};

/// The same; without the coins the player is sent to where they can earn some.
class CurrencyIAPCondition final : public CurrencyOnlyCondition
{
public:
    static void Describe(engine::TypeBuilder<CurrencyIAPCondition>& type);

    void TryFulfilling() override;

protected:
    /// Nothing is reported once the button has been hidden.
    void StartReport() override { StartRoutine(ReportLater()); }
};
