#pragma once

#include "engine/core/Component.h"
#include "game/level/VehicleType.h"
#include "game/ui/commands/ButtonCommand.h"

#include <string>
#include <vector>

class ChapterOpenButtonCommand;
class MenuWindow;
class OpenCurrencyCommonMenu;
class ScenodeAnimation;
class SlideList;

/// The screen on which the player picks a chapter.
class ChaptersManager final : public engine::Component
{
public:
    static constexpr int chaptersOnPage = 3;

    static void Describe(engine::TypeBuilder<ChaptersManager>& type);

    /// Null outside the menu scene.
    static engine::Ref<ChaptersManager> Instance() { return instance; }

    /// Opens the map at the last chapter before this one that the player may drive.
    void OpenLastUnlockedChapterBeforeSpecificChapter(int specificChapter);

    void OnCreate() override { instance = this; }
    void OnFirstFrame() override;

    std::vector<engine::Ref<ChapterOpenButtonCommand>> chapterButtons; ///< by chapter
    std::string menuWindowName = "Chapters";
    engine::Ref<SlideList> slideList; ///< chapters in pages

    /// Selected when the screen closes.
    int chapterIndexToReturn = 0;

private:
    void RefreshButtons();
    void HandleMenuOpen(MenuWindow& menu);
    void HandleMenuClose(MenuWindow& menu);
    void HandleItemObtained(const std::string& name);

    static inline engine::Ref<ChaptersManager> instance;
};

/// Opens the map at the selected chapter.
class OpenMap final : public ButtonCommand
{
public:
    static void Describe(engine::TypeBuilder<OpenMap>& type);

    void Init();

    void HandleButtonUp(Button& pressed) override;
    void OnFirstFrame() override;

    std::string windowName = "LevelsWithoutGrid";
    engine::Ref<SlideList> slideList;                 ///< the chapters on the map
    engine::Ref<OpenCurrencyCommonMenu> currencyMenu; ///< follows the vehicle; may be absent

private:
    void HandleVehicleChanged(VehicleType vehicleType);
};

/// Keeps a list of chapters and the selected chapter the same.
class SetCurrentChapter final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<SetCurrentChapter>& type);

    void OnCreate() override;
    void OnFirstFrame() override;

    engine::Ref<SlideList> chapterList;
    bool setChaptersOnInitialized = false;

private:
    void HandleMenuOpen(MenuWindow& menu);
    void HandleListCreated();
    void ShowSelectedChapter();
    void HandleEndDrag();
    void HandleSnapped(int index);
};

/// One dot for each chapter; that of the chosen vehicle is lit.
class DotsMainMenuManager final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<DotsMainMenuManager>& type);

    void SetProperDot(VehicleType vehicle);

    void OnFirstFrame() override;

    std::vector<engine::Ref<ScenodeAnimation>> dots;

private:
    int activeDotIndex = -1;
};
