#pragma once

#include "engine/core/Component.h"
#include "game/level/VehicleType.h"

#include <optional>
#include <span>

class Label;
class MenuWindow;

/// Congratulates the player who has bought a vehicle at the end of a level. Knows the order of the
/// vehicles along the chapters.
class ShowCurrencyPopupAtEndScreen final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<ShowCurrencyPopupAtEndScreen>& type);

    /// The vehicles in the order of their chapters.
    static std::span<const VehicleType> VehicleTypesOrder();

    static std::optional<VehicleType> TryGetNextVehicle(VehicleType current);

    /// The first vehicle that is still for sale, from the chosen one on.
    static std::optional<VehicleType> TryGetFirstLockedVehicle();

    /// The place of the last vehicle that the player owns.
    static int LatestUnlockedVehicleIndex();

    /// Whether each level of the present block has a star.
    static bool AllLevelsWithVehicleTypeCleared(VehicleType vehicle);

    /// Of several pictures, each with a vehicle's name, shows one.
    static void ShowPictureOf(VehicleType vehicle, engine::Transform& imagesParent);

    void OnFirstFrame() override;

    engine::Ref<MenuWindow> CongratulationsCurrencyPurchase;
    engine::Ref<engine::Transform> CongratulationsCurrencyPurchaseImagesParent;

private:
    void HandleMenuOpen(MenuWindow& menu);
    void HandleMenuClose(MenuWindow& menu);
    void HandleVehicleBought();
};

/// Writes a vehicle's name as the garage shows it.
class SetCarRealName final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<SetCarRealName>& type);

    void OnFirstFrame() override;

    VehicleType vehicle = VehicleType::ClassicAmerican;
    engine::Ref<Label> label; ///< its object's own unless it is set
};
