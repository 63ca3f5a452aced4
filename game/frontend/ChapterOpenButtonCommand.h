#pragma once

#include "game/level/VehicleType.h"
#include "game/ui/commands/ButtonCommand.h"

#include <string>

class DisplayIAPCurrencyCost;
class ScenodeAnimation;
class SlideList;

/// Opens a chapter's map; or, while the chapter is locked and the one before is not, the offer to
/// buy it.
class ChapterOpenButtonCommand final : public ButtonCommand
{
public:
    static void Describe(engine::TypeBuilder<ChapterOpenButtonCommand>& type);

    bool IsLocked() const { return buttonLocked; }

    /// It is locked, and can be bought now.
    bool CanUnlock() const;

    void RefreshStatus();
    void StopAnimations();
    void PlayUnlockAnimation();
    void PlayLockAnimation();
    void PlayPlayAnimation();
    void PlayAll();

    void HandlePressed(Button& pressed) override;

    int chapterIndex = 0;
    engine::Ref<engine::SceneObject> lockedButtonObject;
    engine::Ref<engine::SceneObject> unlockButtonObject; ///< with the price
    engine::Ref<DisplayIAPCurrencyCost> price;           ///< may be absent
    engine::Ref<engine::SceneObject> playState;
    engine::Ref<ScenodeAnimation> lockedAnimation;
    engine::Ref<ScenodeAnimation> unlockAnimation;
    engine::Ref<ScenodeAnimation> playAnimation;
    engine::Ref<SlideList> list; ///< while it moves, presses are ignored

private:
    bool buttonLocked = true;
};

/// After a chapter was bought: leaves the congratulations for its map.
class ChapterOpenAfterCongratsPopup final : public ButtonCommand
{
public:
    static void Describe(engine::TypeBuilder<ChapterOpenAfterCongratsPopup>& type);

    void GetChapterIndex(VehicleType vehicle) { chapterIndex = vehicle; }

    void HandlePressed(Button& pressed) override;

    std::string menuName; ///< the window to close

private:
    VehicleType chapterIndex = VehicleType::ClassicAmerican;
};
