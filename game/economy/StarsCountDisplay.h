#pragma once

#include "engine/core/Component.h"
#include "game/economy/IAPStoreData.h"

class Label;

/// Says how many of the stars that an item needs the player has.
class StarsCountDisplay final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<StarsCountDisplay>& type);

    void OnFirstFrame() override;

    IAP::IAPItemID itemID = static_cast<IAP::IAPItemID>(0);
    engine::Ref<::Label> label; ///< its object's own unless it is set
};

/// Marks the window in which stars unlock things; it needs to do nothing itself.
class StarsPurchaseMenu final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<StarsPurchaseMenu>&) {}
};
