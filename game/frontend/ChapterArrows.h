#pragma once

#include "game/level/VehicleType.h"
#include "game/ui/commands/ButtonCommand.h"

#include <string>

namespace engine
{
class SpriteFont;
}
class Label;
class OpenCurrencyCommonMenu;
class ScenodeAnimation;
class SlideList;

/// Shows which chapters lie beside the present one, and what the next one costs.
class ManageNextMapAnimation final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<ManageNextMapAnimation>& type);

    void CheckMap(int chapter);
    void SetMapCostLabel(int chapter);
    void PlayUnlockNextAnimation(bool isComplete);
    void HighlightPreviousArrow(bool isHighlighted);

    void OnFirstFrame() override;

    engine::Ref<engine::SceneObject> nextArrow;
    engine::Ref<engine::SceneObject> nextArrowAvailable; ///< the next chapter can be bought
    engine::Ref<engine::SceneObject> previousArrow;
    engine::Ref<engine::SceneObject> previousArrowHighlight; ///< there are stars left back there
    engine::Ref<ScenodeAnimation> nextArrowAnimation;
    engine::Ref<Label> mapCostLabel;
    engine::Ref<SlideList> slideList; ///< the chapters

private:
    void HandleMapChanged(int chapter);
    void HandleMapOpened();
    void HandleMapUnlocked(int chapter);
    void HandleHighlightNextMapButton(int chapter);
};

/// Goes on to the next chapter, or back; buys the next one where it is locked.
class MapNextPrevious final : public ButtonCommand
{
public:
    static void Describe(engine::TypeBuilder<MapNextPrevious>& type);

    /// Writes the stars of the chapter so many beside the present one: "12/15".
    void CountStarsAmount(int offset);
    void CountStarsAmount(int offset, MapNextPrevious& mapButton);

    /// Buys the vehicle of the next chapter; false when the coins do not suffice.
    bool Buy(int chapter);

    void HandlePressed(Button& pressed) override;
    void OnFirstFrame() override;

    bool next = false;
    engine::Ref<SlideList> slideList;
    engine::Ref<OpenCurrencyCommonMenu> currencyCommonMenu;
    engine::Ref<engine::SpriteFont> starsAmount; ///< may be absent
    bool countStars = false;
    engine::Ref<MapNextPrevious> prevButtonToRefresh;
    engine::Ref<ManageNextMapAnimation> nextMapAnimationScript;

private:
    void HandleMapOpened();
    void HandleMapChanged(int chapter);
    void GoToNextChapter(bool mayBuy);

    double lastPress = -1.0; ///< on the wall clock
};

/// Starts one certain level.
class LoadSpecificLevel final : public ButtonCommand
{
public:
    static void Describe(engine::TypeBuilder<LoadSpecificLevel>& type);

    void HandlePressed(Button& pressed) override;

    std::string levelNametoLoad;
    VehicleType vehType = VehicleType::ClassicAmerican;
};
