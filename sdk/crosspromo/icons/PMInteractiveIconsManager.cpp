/*
 * Keeps registered places filled with applications taken from a shared queue. Registration, a new
 * list, the refresh timer and the icons' own events all lead to ShowIcon, which takes an
 * application, notes it in the place and asks the icon to show it. The icon answers through events
 * that carry its id, so handlers find the place again by that id. A place whose appId is set
 * counts as occupied until its icon reports that it is hidden or has failed, and that report is
 * what moves the next application in.
 */
#include "sdk/crosspromo/icons/PMInteractiveIconsManager.h"

#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/Camera.h"
#include "engine/render/Screen.h"
#include "engine/scene/Find.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Templates.h"
#include "engine/scene/Transform.h"
#include "engine/scene/World.h"
#include "sdk/config/ZQLogger.h"
#include "sdk/core/PluginManager.h"
#include "sdk/crosspromo/icons/PMInteractiveIcon.h"
#include "sdk/mediation/PMActivityTracker.h"
#include "sdk/mediation/PMAdTracker.h"
#include "sdk/ui/camera/PMCameraControler.h"
#include "sdk/ui/camera/PellorCameraScript.h"
#include "sdk/ui/touch/DragObserverPMGUI.h"
#include "sdk/ui/tween/ScenodeAnimationPMGUI.h"

#include <algorithm>

using namespace engine;

namespace
{

constexpr const char* providerTag = "II";
constexpr float hideTime = 0.35f; // s

Vector2 CurrentResolution()
{
    return {static_cast<float>(Screen::Width()), static_cast<float>(Screen::Height())};
}

} // namespace

void PMInteractiveIconsManager::Describe(TypeBuilder<PMInteractiveIconsManager>&) {}

void PMInteractiveIconsManager::Initialize()
{
    using Self = PMInteractiveIconsManager;
    World::Current().Scenes().SceneLoaded.Add(this, &Self::OnSceneLoaded);
    PluginManager::EnableAllTouchesEvent.Add(this, &Self::EnableTouches);
    PluginManager::DisableAllTouchesEvent.Add(this, &Self::DisableTouches);
    Screen::Resized.Add(this, &Self::RepositionScreenIcons); // the camera has heard of it first
    // Stored at the start so that the first resize has an earlier size to compare with and to pass
    // on to the icons.
    screenResolution = CurrentResolution();
    pmCamera = PMCameraControler::FindPellorCamera();
    if (pmCamera != nullptr)
    {
        PellorCameraScript::RecalculateCameraSizeNow();
        DragObserverPMGUI::Ensure(Transform().Parent(), *pmCamera);
    }
    // The list is read last because ShowIcon refuses every place while pmCamera is null.
    ReadFirstList();
}

// --- Registering

void PMInteractiveIconsManager::RegisterIconPlace(int x, int y, int iconSize)
{
    Register(std::make_unique<PMInteractiveIcon>(*this, x, y, iconSize));
}

void PMInteractiveIconsManager::RegisterSceneInteractiveIcon(int iconId)
{
    Register(std::make_unique<PMInteractiveIcon>(*this, iconId));
}

void PMInteractiveIconsManager::RegisterCoreIcon(IInteractiveIcon& icon)
{
    // No ownership is passed: the game keeps the icon, and the place holds only a reference that
    // ForgetDeadIcons checks.
    Register(icon, nullptr);
}

void PMInteractiveIconsManager::Register(std::unique_ptr<IInteractiveIcon> icon)
{
    // The reference is taken before the move. In a single call the argument order is unspecified,
    // and the pointer could already be empty when it is dereferenced.
    IInteractiveIcon& registered = *icon;
    Register(registered, std::move(icon));
}

void PMInteractiveIconsManager::Register(IInteractiveIcon& icon,
                                         std::unique_ptr<IInteractiveIcon> owned)
{
    // Places of vanished icons go first, or they would still count towards the limit below.
    ForgetDeadIcons();
    failCounter = noFailures;
    const int id = icon.Id();
    const bool isFull =
        limitOfInteractiveIcons != -1 && static_cast<int>(places.size()) >= limitOfInteractiveIcons;
    // An id can be registered once. With a limit of 3 and three places, a fourth is refused; -1
    // switches the check off. A refused icon that was handed over is destroyed on return, together
    // with the owning pointer.
    if (FindPlace(id) != nullptr || isFull)
    {
        ZQLogger::Info("CAN NOT Register icon ", id, ", limit: ", limitOfInteractiveIcons,
                       ", registered: ", places.size());
        return;
    }
    using Self = PMInteractiveIconsManager;
    icon.IconClikedEvent.Add(this, &Self::OnIconClicked);
    icon.IconHideEvent.Add(this, &Self::OnIconHidden);
    icon.ShowIconFailEvent.Add(this, &Self::OnIconFailed);
    icon.IconShowEvent.Add(this, &Self::OnIconShown);
    const bool canWait = owned != nullptr && !icon.IsSceneIcon(); // a place on the screen stays
    // The place must be in the list before ShowIcon runs, since the icon may raise events from
    // within Show and the handlers look it up there.
    places.push_back(std::make_unique<Place>(Place{&icon, std::move(owned), {}, false}));

    const bool isShown = haveConfig && ShowIcon(*places.back());
    // Once there is a web list, a scene icon or a component of the game that gets no application
    // is dropped again, while a place on the screen stays and waits. Before that list, all of them
    // wait. The place is looked up again because Remove relies on finding it.
    if (haveConfig && !isShown && !canWait && FindPlace(id) != nullptr)
    {
        Remove(id);
    }
    RestartRefresh();
}

void PMInteractiveIconsManager::UnregisterIconPlace(int x, int y, float timeToHide)
{
    Unregister(PMInteractiveIcon::IdOfPlace(x, y), timeToHide);
}

void PMInteractiveIconsManager::Unregister(int iconId, float timeToHide)
{
    failCounter = noFailures;
    Place* place = FindPlace(iconId);
    if (place == nullptr)
    {
        ZQLogger::Info("Unregister icon ", iconId, " not possible, it was never registered.");
        return;
    }
    // An empty place has nothing to hide and goes at once. An occupied one is only marked, and
    // OnIconHidden or OnIconFailed removes it later. The mark is set before Hide because the
    // answer may come during that call.
    if (place->appId.empty())
    {
        Remove(iconId);
        return;
    }
    place->isLeaving = true;
    place->icon->Hide(timeToHide);
}

void PMInteractiveIconsManager::UnregisterAllIconPlaces(float timeToHide)
{
    ForgetDeadIcons();
    // The ids are copied first because Unregister can erase entries from places, which would break
    // a loop over it.
    std::vector<int> ids;
    for (const auto& place : places)
    {
        ids.push_back(place->icon->Id());
    }
    for (const int id : ids)
    {
        Unregister(id, timeToHide);
    }
}

// The id must belong to a registered place, as the entry found is used without a check. The
// handlers are detached before the place moves to leaving, so an icon that waits there to be freed
// no longer reaches this manager.
void PMInteractiveIconsManager::Remove(int iconId)
{
    const auto found = std::ranges::find_if(
        places, [place = FindPlace(iconId)](const auto& entry) { return entry.get() == place; });
    using Self = PMInteractiveIconsManager;
    IInteractiveIcon& icon = *(*found)->icon;
    icon.IconClikedEvent.Remove(this, &Self::OnIconClicked);
    icon.IconHideEvent.Remove(this, &Self::OnIconHidden);
    icon.ShowIconFailEvent.Remove(this, &Self::OnIconFailed);
    icon.IconShowEvent.Remove(this, &Self::OnIconShown);
    leaving.push_back(std::move(*found)); // it may be the one that is telling of its end
    places.erase(found);
    StartRoutine(FreeLeaving());
    if (places.empty())
    {
        queue.BringForward(list, {});
    }
}

Routine PMInteractiveIconsManager::FreeLeaving()
{
    // By the end of the frame the event that led to the removal has returned. The first routine to
    // get here frees all places removed in the frame, and further ones find the list empty.
    co_await EndOfFrame();
    leaving.clear();
}

// The pointer stays valid when places grows or shrinks around it, because each Place has its own
// allocation. After Remove it lasts only until the end of the frame.
PMInteractiveIconsManager::Place* PMInteractiveIconsManager::FindPlace(int iconId)
{
    const auto found = std::ranges::find_if(places, [iconId](const auto& place) {
        return place->icon != nullptr && place->icon->Id() == iconId;
    });
    return found != places.end() ? found->get() : nullptr;
}

void PMInteractiveIconsManager::ForgetDeadIcons()
{
    std::erase_if(places, [](const auto& place) { return place->icon == nullptr; });
}

// Places that are leaving are included: their appId stays set until the icon is hidden, so the
// same application does not appear elsewhere meanwhile.
std::set<std::string> PMInteractiveIconsManager::ShownApps() const
{
    std::set<std::string> apps;
    for (const auto& place : places)
    {
        apps.insert(place->appId);
    }
    return apps;
}

// --- Showing

bool PMInteractiveIconsManager::ShowIcon(Place& place)
{
    // Occupied places are turned down here, so callers may pass any place without checking it.
    if (pmCamera == nullptr || !place.appId.empty())
    {
        return false;
    }
    const std::optional<std::string> appId = queue.Take();
    // An application that is already on show somewhere is dropped rather than put back, and the
    // place stays empty for now.
    if (!appId || ShownApps().contains(*appId))
    {
        return false;
    }
    place.appId = *appId; // the icon may tell at once what has become of it
    if (place.icon->Show(*appId))
    {
        return true;
    }
    // The icon refused, so the application returns to the queue for another place. This differs
    // from a missing picture, where OnIconFailed leaves it out.
    place.appId.clear();
    queue.Put(*appId, list);
    return false;
}

void PMInteractiveIconsManager::ShowIconsAgain()
{
    ForgetDeadIcons();
    // By number: an icon that fails may have others shown.
    for (std::size_t index = 0; index < places.size(); ++index)
    {
        ShowIcon(*places[index]);
    }
    // Starts the time anew, so that the icons just shown stay for a full period.
    RestartRefresh();
}

// Fills at most one place, the first free one in the order of registration. That is enough because
// each hidden icon causes one call: three icons hidden by HideAll give three calls.
void PMInteractiveIconsManager::ShowNextAvailable()
{
    ForgetDeadIcons();
    for (std::size_t index = 0; index < places.size(); ++index)
    {
        Place& place = *places[index];
        if (place.appId.empty() && !place.isLeaving && ShowIcon(place))
        {
            return;
        }
    }
}

void PMInteractiveIconsManager::OnIconShown(int iconId)
{
    const IInteractiveIcon& icon = *FindPlace(iconId)->icon;
    PMActivityTracker::Instance().TrackAppImpression(icon.Appid(),
                                                     PMImpressionType::interactive_icon);
    PMAdTracker::Instance().TrackDisplay(providerTag, PMAdType::interactive_icon, icon.Appid(), "",
                                         icon.GetCreative());
    InteractiveIconWasShownEvent(icon.X(), icon.Y());
}

void PMInteractiveIconsManager::OnIconHidden(int iconId)
{
    failCounter = noFailures;
    Place& place = *FindPlace(iconId);
    // The place is emptied before anything else, so that ShownApps no longer counts the
    // application and ShowIcon accepts the place.
    const std::string appId = std::exchange(place.appId, {});
    const int x = place.icon->X();
    const int y = place.icon->Y();
    queue.Put(appId, list);
    if (place.isLeaving)
    {
        Remove(iconId);
    }
    // The game is told after the removal, so its handler can register the same id again without
    // being refused as a duplicate.
    InteractiveIconWasHiddenEvent(x, y);
    ShowNextAvailable();
}

void PMInteractiveIconsManager::OnIconFailed(int iconId)
{
    constexpr int mostFailures = 2; // after the first
    Place& place = *FindPlace(iconId);
    place.appId.clear(); // the application is out until the queue is filled again
    if (place.isLeaving)
    {
        Remove(iconId);
    }
    // The counter starts at -1, so the first three failures make it 0, 1 and 2 and each tries
    // another application. The fourth makes it 3 and ends the chain. Registering, unregistering or
    // a hidden icon resets it.
    if (++failCounter <= mostFailures)
    {
        ShowNextAvailable();
    }
}

void PMInteractiveIconsManager::OnIconClicked(int iconId)
{
    const IInteractiveIcon& icon = *FindPlace(iconId)->icon;
    PMAdTracker::Instance().TrackClick(providerTag, PMAdType::interactive_icon, icon.Appid(), "",
                                       icon.GetCreative());
    StartRoutine(WaitAfterClick(iconId));
}

// Takes the id and not the place, because the place may be removed or emptied before the frame
// ends.
Routine PMInteractiveIconsManager::WaitAfterClick(int iconId)
{
    co_await EndOfFrame();
    const Place* place = FindPlace(iconId);
    if (place != nullptr && !place->appId.empty())
    {
        place->icon->Hide(hideTime);
    }
}

// --- Changing icons

void PMInteractiveIconsManager::SetRefreshTime(float seconds)
{
    constexpr float shortestTime = 1; // s; whoever writes less has made a mistake

    // 0.5 becomes 1 and 30 stays 30, while zero and negative values become -1, which switches the
    // refresh off.
    refreshTime = seconds > 0 ? std::max(seconds, shortestTime) : -1;
    RestartRefresh();
}

void PMInteractiveIconsManager::RestartRefresh()
{
    // The old routine is stopped first so that two timers never run side by side.
    StopRoutine(refreshing);
    if (refreshTime > 0)
    {
        refreshing = StartRoutine(RefreshIcons());
    }
}

Routine PMInteractiveIconsManager::RefreshIcons()
{
    // Hiding is all it takes to change the icons, as OnIconHidden gives the application back and
    // fills a free place. The loop ends when no place is left, and the next Register starts it
    // again.
    while (!places.empty())
    {
        co_await RealSeconds(refreshTime);
        HideAll(hideTime);
    }
}

void PMInteractiveIconsManager::HideAll(float timeToHide)
{
    ForgetDeadIcons();
    // References are collected first because Hide may report at once, and OnIconHidden then
    // changes places. Icons that are leaving are already being hidden and keep their own time.
    std::vector<Ref<IInteractiveIcon>> shown;
    for (const auto& place : places)
    {
        if (!place->appId.empty() && !place->isLeaving)
        {
            shown.push_back(place->icon);
        }
    }
    for (const Ref<IInteractiveIcon>& icon : shown)
    {
        icon->Hide(timeToHide);
    }
}

Routine PMInteractiveIconsManager::ReloadAll()
{
    co_await EndOfFrame();
    HideAll(0);
    list.RegisterPicturesInUse();
    // Fills the places that the hiding has left empty; those with an application are passed over.
    ShowIconsAgain();
}

// --- Other scenes and screens

void PMInteractiveIconsManager::OnSceneLoaded(const std::string& name)
{
    ZQLogger::Info("SceneWasLoaded: ", name);
    std::erase_if(idleObjects, [](const auto& object) { return object == nullptr; });

    ForgetDeadIcons();
    // Scene icons whose object went with the old scene are collected first, since Unregister may
    // erase from the list being walked.
    std::vector<int> gone;
    for (const auto& place : places)
    {
        if (place->icon->IsSceneIcon() && !place->icon->IconObjectExists())
        {
            gone.push_back(place->icon->Id());
        }
    }
    for (const int id : gone)
    {
        Unregister(id, 0);
    }
    queue.Fill(list, ShownApps());
}

void PMInteractiveIconsManager::RepositionScreenIcons()
{
    // Stores the new size and keeps the old one, which each icon needs to work out its move. An
    // event without a change of size ends here.
    const Vector2 before = std::exchange(screenResolution, CurrentResolution());
    if (before == screenResolution)
    {
        return;
    }
    ForgetDeadIcons();
    for (const auto& place : places)
    {
        if (!place->icon->IsSceneIcon())
        {
            place->icon->RepositionIcon(before);
        }
    }
}

// --- Objects of icons

Ref<ScenodeAnimationPMGUI> PMInteractiveIconsManager::GetInteractiveIconObject()
{
    // Parked objects are reused from the back. One that was destroyed while parked is skipped, and
    // a new copy is made only when none is left.
    while (!idleObjects.empty())
    {
        const Ref<ScenodeAnimationPMGUI> idle = idleObjects.back();
        idleObjects.pop_back();
        if (idle != nullptr)
        {
            idle->Object().SetActive(true);
            return idle;
        }
    }
    const Ref<SceneObject> original =
        Templates::Load("PluginManager/InteractiveIcons/InteractiveIcon");
    if (original == nullptr)
    {
        LogWarning("PMInteractiveIconsManager : InteractiveIcon moldin is NULL!!!");
        return nullptr;
    }
    return Instantiate(*original, &Transform()).GetComponent<ScenodeAnimationPMGUI>();
}

Ref<ScenodeAnimationPMGUI> PMInteractiveIconsManager::GetSceneInteractiveIcon(int iconId) const
{
    for (const Ref<ScenodeAnimationPMGUI>& animation : FindAll<ScenodeAnimationPMGUI>(true))
    {
        if (animation->sceneIconId == iconId)
        {
            // Park leaves objects of the scene switched off, so the one found is switched on
            // again.
            animation->Object().SetActive(true);
            return animation;
        }
    }
    return nullptr;
}

void PMInteractiveIconsManager::Park(Ref<ScenodeAnimationPMGUI> iconObject)
{
    if (iconObject == nullptr)
    {
        return;
    }
    iconObject->Object().SetActive(false);
    // Only copies of the template, which have a negative sceneIconId, go into the pool. An object
    // of the scene belongs to one id and is found again through it.
    if (iconObject->sceneIconId < 0)
    {
        idleObjects.push_back(iconObject);
    }
}
