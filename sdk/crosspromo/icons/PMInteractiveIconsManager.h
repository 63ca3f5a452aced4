#pragma once

#include "engine/core/Component.h"
#include "engine/core/Vector.h"
#include "sdk/core/Mechanisms.h"
#include "sdk/crosspromo/icons/IInteractiveIcon.h"
#include "sdk/crosspromo/icons/InteractiveIconsQueue.h"

#include <memory>
#include <vector>

class ScenodeAnimationPMGUI;

namespace engine
{
class Camera;
}

/// Fills the places that the game has registered with icons of the publisher's other applications,
/// and changes them after a while, after a click, and when a picture is missing. Nothing is shown
/// before a list has come from the web, in this run or an earlier one.
class PMInteractiveIconsManager final : public engine::Component, public IInteractiveIconsManager
{
public:
    static void Describe(engine::TypeBuilder<PMInteractiveIconsManager>& type);

    void Initialize() override;

    // --- The list (PMInteractiveIconsManagerList.cpp)

    void LoadRemoteIconsList(const std::string& url) override;

    /// Takes over a list.
    /// @param isShipped whether it came with the application; it only fills the more-games window
    void ParseInteractiveIconsCSV(const std::string& csv, bool isShipped);

    // --- Places

    void RegisterIconPlace(int x, int y, int iconSize) override;
    void RegisterSceneInteractiveIcon(int iconId) override;

    /// A component of the game that shows icons its own way.
    void RegisterCoreIcon(IInteractiveIcon& icon);

    void UnregisterIconPlace(int x, int y, float timeToHide) override;
    void UnregisterSceneInteractiveIcon(int iconId, float timeToHide) override
    {
        Unregister(iconId, timeToHide);
    }
    void UnregisterCoreIcon(const IInteractiveIcon& icon, float timeToHide)
    {
        Unregister(icon.Id(), timeToHide);
    }
    void UnregisterAllIconPlaces(float timeToHide) override;

    int GetAvailableIconsCount() override { return queue.CountAvailable(); }
    void SetRefreshTime(float seconds) override;

    // --- For icons

    int GetAlternativesCount(const std::string& appId) const
    {
        return list.GetAlternativesCount(appId);
    }
    bool TouchesOn() const { return touchesOn; }
    engine::Ref<engine::Camera> PMCamera() const { return pmCamera; }

    /// Something to show an icon with, active; null when there is none.
    engine::Ref<ScenodeAnimationPMGUI> GetInteractiveIconObject();
    engine::Ref<ScenodeAnimationPMGUI> GetSceneInteractiveIcon(int iconId) const;

    /// Takes it back until the next time; null is fine.
    void Park(engine::Ref<ScenodeAnimationPMGUI> iconObject);

private:
    /// A registered place.
    struct Place
    {
        engine::Ref<IInteractiveIcon> icon;
        std::unique_ptr<IInteractiveIcon> owned; ///< null for a component of the game
        std::string appId;                       ///< shown there, or on its way; empty: none
        bool isLeaving = false;                  ///< unregistered, as soon as it is hidden
    };

    engine::Routine GetIconsList(std::string url, int loadNumber);
    bool KeepList(const std::string& url, const std::string& text);
    void ReadFirstList();

    void Register(std::unique_ptr<IInteractiveIcon> icon);
    void Register(IInteractiveIcon& icon, std::unique_ptr<IInteractiveIcon> owned);
    void Unregister(int iconId, float timeToHide);
    void Remove(int iconId);
    engine::Routine FreeLeaving();
    Place* FindPlace(int iconId);

    /// Components of the game may have gone without a word.
    void ForgetDeadIcons();
    std::set<std::string> ShownApps() const;

    bool ShowIcon(Place& place);
    void ShowIconsAgain();
    void ShowNextAvailable();

    void OnIconHidden(int iconId);
    void OnIconFailed(int iconId);
    void OnIconShown(int iconId);
    void OnIconClicked(int iconId);
    engine::Routine WaitAfterClick(int iconId);

    void RestartRefresh();
    engine::Routine RefreshIcons();
    engine::Routine ReloadAll();
    void HideAll(float timeToHide);

    void OnSceneLoaded(const std::string& name);
    void RepositionScreenIcons();
    void EnableTouches() { touchesOn = true; }
    void DisableTouches() { touchesOn = false; }

    static constexpr int noFailures = -1;

    std::vector<std::unique_ptr<Place>> places;  ///< in the order of registration
    std::vector<std::unique_ptr<Place>> leaving; ///< unregistered in this frame
    InteractiveIconsList list;
    InteractiveIconsQueue queue;
    bool haveConfig = false; ///< the list is one from the web
    int lastLoad = 0;        ///< number of the last list that was asked for
    int lastTaken = 0;       ///< and of the last one that has arrived

    int limitOfInteractiveIcons = -1; ///< places; -1 for any number
    int failCounter = noFailures;     ///< pictures missing in a row
    float refreshTime = -1;           ///< s that icons stay; -1 for ever
    engine::RoutineHandle refreshing;
    engine::RoutineHandle reloading;

    engine::Ref<engine::Camera> pmCamera; ///< null where there is nothing to show icons on
    engine::Vector2 screenResolution;     ///< pixels, for which the places are
    std::vector<engine::Ref<ScenodeAnimationPMGUI>> idleObjects;
    bool touchesOn = true;
};
