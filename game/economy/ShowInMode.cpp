/*
 * Switches on one store banner when ShowElement is called, and opens the matching store page when
 * that banner is tapped. OnCreate hides the banners and subscribes to their touches and to the
 * loading of levels, so a new level starts without one. Choose does the picking; ShowElement then
 * notes the app ID that HandleTouchUp hands to the store.
 */
#include "game/economy/ShowInMode.h"

#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "game/common/RandomChoice.h"
#include "game/economy/InstalledAppsBase.h"
#include "game/level/GameManager.h"
#include "game/level/GameSettings.h"
#include "game/scenes/SceneSingleton.h"
#include "game/ui/touch/ObserverCollider.h"
#include "sdk/core/PluginManager.h"

#include <algorithm>

using VorurazIvoz::Gameplay::GameManager;

void ModeObject::Describe(engine::TypeBuilder<ModeObject>& type)
{
    type.Field("mode", &ModeObject::mode)
        .Field("collider", &ModeObject::collider)
        .Field("appID", &ModeObject::appID);
}

void ShowInMode::Describe(engine::TypeBuilder<ShowInMode>& type)
{
    type.Field("objects", &ShowInMode::objects);
}

engine::Ref<ShowInMode> ShowInMode::Instance()
{
    return SceneSingleton<ShowInMode>::Find();
}

// Entries made here carry just an app ID. Their collider stays null until it is set elsewhere, and
// ShowElement warns instead of showing such an entry.
ShowInMode::ShowInMode()
{
    for (const char* const appID : InstalledAppsBase::idsToCheck)
    {
        objects.emplace_back().appID = appID;
    }
}

void ShowInMode::OnCreate()
{
    for (const ModeObject& banner : objects)
    {
        if (banner.collider != nullptr)
        {
            banner.collider->TouchUp.Add(this, &ShowInMode::HandleTouchUp);
        }
    }
    DisableAll();
    if (const engine::Ref<GameManager> level = GameManager::Instance())
    {
        level->LevelLoaded.Add(this, &ShowInMode::DisableAll);
    }
}

void ShowInMode::DisableAll()
{
    isShowing = false;
    for (const ModeObject& banner : objects)
    {
        if (banner.collider != nullptr)
        {
            banner.collider->Object().SetActive(false);
        }
    }
}

// The banner of the current mode goes first, provided its app is not installed. Otherwise a random
// app that is not installed is looked up by its ID. The result is null when no such app is left,
// or when no entry in objects has that ID.
const ModeObject* ShowInMode::Choose() const
{
    const auto find = [this](auto member, const auto& value) {
        const auto found = std::ranges::find(objects, value, member);
        return found != objects.end() ? &*found : nullptr;
    };
    const InstalledAppsBase& apps = InstalledAppsBase::Instance();
    const ModeObject* own =
        find(&ModeObject::mode, GameSettings::Instance().levelSettings.GameMode());
    if (own != nullptr)
    {
        const bool isInstalled = apps.IsAppInstalled(own->appID);
        engine::LogInfo("SHOW CALLED " + engine::ToText(isInstalled));
        if (!isInstalled)
        {
            return own;
        }
    }
    const std::vector<std::string>& candidates = apps.NotInstalledIDs();
    return candidates.empty() ? nullptr : find(&ModeObject::appID, OneOf(candidates));
}

void ShowInMode::ShowElement()
{
    // Set before the choice, so IsShowing() is true even when no banner is found; DisableAll
    // resets it.
    isShowing = true;
    const ModeObject* chosen = Choose();
    if (chosen == nullptr || chosen->collider == nullptr)
    {
        engine::LogWarning("MODE NOT FOUND");
        return;
    }
    currentAppID = engine::Trim(chosen->appID);
    chosen->collider->Object().SetActive(true);
}

void ShowInMode::HandleTouchUp(ObserverTouch&)
{
    PluginManager::DisplayAppInStore(currentAppID);
}
