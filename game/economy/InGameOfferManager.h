#pragma once

#include "engine/core/Component.h"
#include "game/economy/IAPStoreData.h"

#include <string>

class ScenodeAnimation;

/// Tells players as soon as they can afford the next vehicle: with a window or, where the publisher
/// wants it so, with a small notice.
class InGameOfferManager final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<InGameOfferManager>& type);

    void OnFirstFrame() override;

    std::string popupToShowNextChapterAvailable;     ///< the window; empty for none
    engine::Ref<ScenodeAnimation> popupAsSmallNotif; ///< brings the notice; may be absent

private:
    bool CanShowNextChapterAvailable();
    void HandleBalanceChanged(int balance);
    engine::Routine ShowNotice();

    bool useAsNotif = false;
    int lastBalance = 0;
    VehicleType vehicleType = static_cast<VehicleType>(-1); ///< the next one for sale
    engine::RoutineHandle notice;
};
