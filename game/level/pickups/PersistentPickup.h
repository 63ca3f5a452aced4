#pragma once

#include "game/level/PersistentLevelStateManager.h"
#include "game/level/pickups/Pickup.h"
#include "game/level/pickups/PickupCoinManager.h"

namespace VorurazIvoz::Pickups
{

/// A pickup that does not come back when the level is played again, unless it says so.
class PersistentPickup : public Pickup, public Levels::IPersistentLevelObject
{
public:
    static void Describe(engine::TypeBuilder<PersistentPickup>& type);

    /// One that has no identity yet gets it when it is first asked.
    const std::string& ElementGUID() override;
    void SetElementGUID(std::string guid) override { elementGUID = std::move(guid); }

    /// Takes whether it is still there.
    void SetObjectState(const engine::Value& state) override;

    void OnFirstFrame() override;
    void OnDestroy() override;

protected:
    void ElementParametersSaving() override;
    void ElementParametersLoaded() override;
    void OnPickedUp() override;
    bool OnPutBack() override;

private:
    std::string elementGUID;
    bool comesBack = false; ///< with each new run
};

namespace Coins
{

class PersistentCoin final : public PersistentPickup, public ICoin
{
public:
    static void Describe(engine::TypeBuilder<PersistentCoin>& type);

    int Value() const override { return value; }
    bool IsFound() const override { return IsTaken(); }

    void OnFirstFrame() override;
    void OnDestroy() override;

protected:
    void OnPickedUp() override;
    bool OnPutBack() override;

private:
    int value = 1;
};

} // namespace Coins

} // namespace VorurazIvoz::Pickups
