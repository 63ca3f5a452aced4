#pragma once

#include "engine/core/Component.h"
#include "game/economy/IAPStoreData.h"
#include "game/online/RemoteParamName.h"

#include <string>
#include <vector>

class AddCurrencyCommand;
class DisplayItemCount;
class Label;

// What the shop knows, written on labels that follow it.

class DisplayCurrencyCount final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<DisplayCurrencyCount>& type);

    void OnFirstFrame() override;

    engine::Ref<DisplayItemCount> countDisplay;

private:
    void Refresh();
    void HandleCurrencyCountChanged(int balance);
};

/// The coins for watching a video: more with each vehicle. The button that gives them gives as many
/// as are shown.
class DisplayCurrencyRewardCount final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<DisplayCurrencyRewardCount>& type);

    void OnFirstFrame() override;

    int currencyReward = 1; ///< with one vehicle; the publisher's value when there is one
    std::vector<engine::Ref<DisplayItemCount>> itemCountDisplay;
    engine::Ref<AddCurrencyCommand> addCurrencyCommand;

private:
    void ReadCurrencyReward();
    void HandleItemObtained(const std::string& name);
    void Refresh();
};

class DisplayGameItemCount final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<DisplayGameItemCount>& type);

    void OnFirstFrame() override;

    IAP::GameItemID itemID = IAP::GameItemID::continue_level;
    engine::Ref<DisplayItemCount> itemCountDisplay;

private:
    void HandleCountChanged(IAP::GameItemID changed);
};

class DisplayIAPCurrencyCost final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<DisplayIAPCurrencyCost>& type);

    IAP::IAPItemID ItemID() const { return itemID; }
    void SetItemID(IAP::IAPItemID value);
    void Refresh();

    void OnCreate() override { Refresh(); }

private:
    engine::Ref<::Label> label; ///< its object's own unless it is set
    IAP::IAPItemID itemID = static_cast<IAP::IAPItemID>(0);
};

/// A number that the publisher sets.
class DisplayRemoteParamInt final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<DisplayRemoteParamInt>& type);

    void OnFirstFrame() override;

    engine::Ref<DisplayItemCount> countDisplay;
    RemoteParamName paramName = RemoteParamName::VIDEO_AD_CURRENCY_REWARD;

private:
    void Refresh();
};
