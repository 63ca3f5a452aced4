/*
 * Chooses which applications and banners to offer, builds their icons and runs the window from
 * opening to closing. ShowMoreGames starts two routines side by side: one creates the icons one at
 * a time, the other waits for a first picture before it enables the canvas, or gives up. They
 * share the list of icons, the number still to create and the number loaded. Failure, the Escape
 * key and Exit all pass through Leave, which undoes the opening and raises one outcome.
 */
#include "sdk/crosspromo/moregames/PellorMoreGamesWindowManager.h"

#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/core/Time.h"
#include "engine/core/TypeBuilder.h"
#include "engine/gui/Canvas.h"
#include "engine/gui/CanvasImage.h"
#include "engine/gui/EventSystem.h"
#include "engine/gui/LayoutGroup.h"
#include "engine/gui/RectTransform.h"
#include "engine/scene/Find.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Templates.h"
#include "engine/scene/Transform.h"
#include "sdk/config/ZQLogger.h"
#include "sdk/core/PluginManager.h"
#include "sdk/crosspromo/moregames/AppBanner.h"
#include "sdk/crosspromo/moregames/AppIcon.h"

#include <algorithm>

using namespace engine;

namespace
{

/// A parameter that is on or off; anything else is off.
bool Flag(const char* key, bool otherwise)
{
    // An unset parameter gives the caller's default, whereas text that is no boolean counts as off
    // even where the default is on.
    const std::string text = PluginManager::GetRemoteParameter(key);
    return text.empty() ? otherwise : ParseBool(text).value_or(false);
}

std::vector<PMMGAppInfo> OthersByPriority(std::vector<PMMGAppInfo> apps)
{
    std::erase_if(apps, [own = PluginManager::GetLocalParameter("appId")](const PMMGAppInfo& app) {
        return app.appId == own;
    });
    // Stable, so applications of equal priority keep the order of the list.
    std::ranges::stable_sort(apps, {}, &PMMGAppInfo::priority);
    return apps;
}

bool IsInstalled(const PMMGAppInfo& app)
{
    return PluginManager::AppIsInstalled(app.appId);
}

} // namespace

void PellorMoreGamesWindowManager::Describe(TypeBuilder<PellorMoreGamesWindowManager>& type)
{
    using Self = PellorMoreGamesWindowManager;
    type.Name("PM.MoreGames.PellorMoreGamesWindowManager")
        .Field("QVMoreGamecCanvas", &Self::QVMoreGamecCanvas)
        .Field("MoreGamesListTransform", &Self::MoreGamesListTransform)
        .Field("Dimmer", &Self::Dimmer)
        .Field("EventSystem", &Self::EventSystem)
        .Field("ScrollViewLayout", &Self::ScrollViewLayout)
        .Field("banner", &Self::banner)
        .Method("Exit", &Self::Exit);
}

Ref<PellorMoreGamesWindowManager> PellorMoreGamesWindowManager::Instance()
{
    // A window already in the scene is reused, so repeated calls do not stack up copies.
    if (const auto present = Find<PellorMoreGamesWindowManager>())
    {
        return present;
    }
    const auto original = Templates::Load("PluginManager/PellorMoreGames/PellorMoreGamesCanvas");
    return original != nullptr ? Instantiate(*original).GetComponent<PellorMoreGamesWindowManager>()
                               : nullptr;
}

void PellorMoreGamesWindowManager::Initialize(Ref<engine::Transform> parent)
{
    if (parent != nullptr)
    {
        Transform().SetParent(parent.Get(), false);
    }
}

// --- What there is to show

std::vector<PMMGAppInfo> PellorMoreGamesWindowManager::FindBanners()
{
    std::vector<PMMGAppInfo> banners = PMMGAppList::mgBannerList;
    std::erase_if(banners, [own = PluginManager::GetLocalParameter("appId"),
                            showInstalled = Flag("PM_SHOW_BANNERS_INSTALLED_APPS", false)](
                               const PMMGAppInfo& app) {
        return app.appId == own || (!showInstalled && IsInstalled(app));
    });
    const std::string text = PluginManager::GetRemoteParameter("PM_MG_MAX_BANNERS");
    // Unset means no limit (-1). Text that is no number becomes 0 and so leaves no banner at all,
    // unlike the limit for applications, where 0 means unlimited.
    const int most = text.empty() ? -1 : ParseInt(text).value_or(0);
    if (most >= 0 && banners.size() > static_cast<std::size_t>(most))
    {
        banners.resize(static_cast<std::size_t>(most)); // the first ones of the list
    }
    return OthersByPriority(std::move(banners));
}

std::vector<PMMGAppInfo> PellorMoreGamesWindowManager::FindApps()
{
    std::vector<PMMGAppInfo> apps = OthersByPriority(PMMGAppList::mgAppList);
    if (!Flag("PM_MG_SHOW_INSTALLED_APPS", true))
    {
        std::erase_if(apps, IsInstalled);
    }
    const bool installedLast = Flag("PM_MG_SHOW_NOT_INSTALLED_APPS_FIRST", true);
    // What yields true goes to the front, so with installedLast set the missing applications lead:
    // priorities 1 and 3 installed, 2 and 4 not, become 2, 4, 1, 3. This comes before the cut
    // below, which therefore drops installed ones first.
    std::ranges::stable_partition(apps, [installedLast](const PMMGAppInfo& app) {
        return IsInstalled(app) != installedLast;
    });
    const int most = ParseInt(PluginManager::GetRemoteParameter("PM_MG_MAX_APPS")).value_or(0);
    if (most > 0 && apps.size() > static_cast<std::size_t>(most))
    {
        apps.resize(static_cast<std::size_t>(most));
    }
    return apps;
}

int PellorMoreGamesWindowManager::CountMoreGamesAppsToShow() const
{
    return static_cast<int>(FindApps().size());
}

// --- Opening

void PellorMoreGamesWindowManager::ShowMoreGames()
{
    if (isShown)
    {
        return;
    }
    isShown = true;
    keys.Open(); // whoever waits for pictures can leave already
    std::vector<PMMGAppInfo> apps = FindApps();
    std::vector<PMMGAppInfo> banners = FindBanners();
    // Banners alone are enough only when the list holds no applications at all. If it has some and
    // the filters removed each of them, opening fails even with banners to show.
    if (apps.empty() && (banners.empty() || !PMMGAppList::mgAppList.empty()))
    {
        Leave(MoreGamesFailed);
        return;
    }
    loadedIcons = 0;
    // Set before the routines start: the waiting routine takes a number above 0 as a sign that
    // pictures can still come, and the height already counts rows for icons not yet made.
    appsToCreate = apps.size();
    QVMoreGamecCanvas->Object().SetActive(true);
    QVMoreGamecCanvas->SetEnabled(false); // until there is something to see
    QVMoreGamecCanvas->LayOut();
    ScrollViewLayout->Object().SetActive(!apps.empty());
    banner->StartBannerSequence(std::move(banners));
    StartRoutine(CreateAppObjects(std::move(apps)));
    StartRoutine(ShowMoreGamesWindow());
}

Routine PellorMoreGamesWindowManager::CreateAppObjects(std::vector<PMMGAppInfo> apps)
{
    constexpr double pause = 0.01; // s, so that no frame has much to do
    const Ref<SceneObject> original = Templates::Load("PluginManager/PellorMoreGames/App");
    for (const PMMGAppInfo& app : apps)
    {
        SceneObject& item = Instantiate(*original, &MoreGamesListTransform->Transform());
        appIconsCreated.push_back(item.GetComponent<AppIcon>());
        // Moves the application from the waiting count to the created list before its picture is
        // asked for. The sum used for the row count stays the same, and a failure that comes at
        // once finds the icon in the list to remove it.
        --appsToCreate;
        appIconsCreated.back()->SetAndLoad(app);
        co_await RealSeconds(pause);
    }
}

Routine PellorMoreGamesWindowManager::ShowMoreGamesWindow()
{
    constexpr double patience = 8; // s; nothing can be touched meanwhile

    const double end = Time::Real() + patience;
    while (loadedIcons < 1 && !banner->IsSetUp())
    {
        // Failed icons leave appIconsCreated, so once all have failed and the banner has nothing
        // either, the wait ends before the 8 seconds are over.
        const bool canComeStill = appsToCreate > 0 || !appIconsCreated.empty() || banner->HasAny();
        if (!canComeStill || Time::Real() >= end)
        {
            Leave(MoreGamesFailed); // there is not a single picture
            co_return;
        }
        co_await NextFrame();
    }
    EventSystem->Object().SetActive(true);
    MoreGamesListTransform->position = {};
    QVMoreGamecCanvas->SetEnabled(true);
    SetDimness();
    MoreGamesOpened();
    ZQLogger::Info("[More Games] More games showed");
}

void PellorMoreGamesWindowManager::SetDimness()
{
    constexpr float usualDimness = 0.8f;
    constexpr float fadeTime = 0.01f; // s
    const std::string text = PluginManager::GetRemoteParameter("PM_MG_DIMNESS");
    // Unset gives 0.8, unreadable text gives 0 and so no dimming, and a value such as 1.5 is
    // clamped to 1.
    const float dimness = text.empty() ? usualDimness : ParseFloat(text).value_or(0);
    Dimmer->Fade(std::clamp(dimness, 0.0f, 1.0f), fadeTime);
}

void PellorMoreGamesWindowManager::AppIconFailed(AppIcon& appIcon)
{
    ZQLogger::Info("App icon FAILED to load: ", appIcon.AppId());
    std::erase(appIconsCreated, Ref<AppIcon>(&appIcon));
    Destroy(appIcon.Object());
}

// --- Size

void PellorMoreGamesWindowManager::UpdateAppWindowHeight()
{
    // Canvas units.
    constexpr std::size_t appsInRow = 3;
    constexpr float rowHeight = 270;
    constexpr float titleAndMarginHeight = 220;
    constexpr float minScrollViewHeight = 200;
    constexpr float mostInPortrait = 933;
    constexpr float mostInLandscape = 470;
    constexpr float wideScreen = 1.8f; // from here on there is nothing but the room itself
    // Rounds up to whole rows: 7 applications give (7 + 2) / 3 = 3 rows, or 810 units. On a
    // portrait canvas 1920 high with a banner of 300, the room is 1400, limited to 933, so all 810
    // fit; 12 applications would need 1080 and get 933.
    const std::size_t rows = (appIconsCreated.size() + appsToCreate + appsInRow - 1) / appsInRow;
    const float shape = QVMoreGamecCanvas->Width() / QVMoreGamecCanvas->Height();
    float room =
        QVMoreGamecCanvas->Height() - banner->CalculateBannerTargetHeight() - titleAndMarginHeight;
    if (shape < wideScreen)
    {
        room = std::min(room, shape > 1 ? mostInLandscape : mostInPortrait);
    }
    ScrollViewLayout->preferredHeight =
        std::max(minScrollViewHeight, std::min(room, static_cast<float>(rows) * rowHeight));
}

void PellorMoreGamesWindowManager::OnFrame()
{
    if (!isShown)
    {
        return;
    }
    // Repeated each frame because icons can fail or be removed while the window is open.
    UpdateAppWindowHeight();
    if (keys.WasReleased(Key::Escape))
    {
        Exit(); // also while it waits for its pictures
    }
}

// --- Coming back and closing

void PellorMoreGamesWindowManager::OnApplicationPause(bool isPaused)
{
    if (isShown && !isPaused)
    {
        // The player may have installed or removed applications while away.
        StartRoutine(OnInstalledAppsUpdated());
    }
}

Routine PellorMoreGamesWindowManager::OnInstalledAppsUpdated()
{
    co_await EndOfFrame();
    const bool showInstalled = Flag("PM_MG_SHOW_INSTALLED_APPS", true);
    // Goes through a copy, as the loop erases from the original list.
    for (const Ref<AppIcon>& app : std::vector(appIconsCreated))
    {
        if (showInstalled || !app->IsInstalled())
        {
            app->SetInstalledAppGraphics();
        }
        else
        {
            std::erase(appIconsCreated, app);
            Destroy(app->Object());
        }
    }
}

void PellorMoreGamesWindowManager::Exit()
{
    // Without this check a second call would raise MoreGamesClosed again.
    if (isShown)
    {
        Leave(MoreGamesClosed);
    }
}

void PellorMoreGamesWindowManager::Leave(const Event<>& outcome)
{
    isShown = false;
    keys.Close();
    // Stops icon creation before the list is emptied; otherwise it would go on adding icons to a
    // closed window.
    StopAllRoutines();
    banner->StopBannerSequence();
    EventSystem->Object().SetActive(false);
    for (const Ref<AppIcon>& app : std::exchange(appIconsCreated, {}))
    {
        Destroy(app->Object());
    }
    QVMoreGamecCanvas->Object().SetActive(false);
    ZQLogger::Info(&outcome == &MoreGamesFailed ? "More Games failed!" : "More Games closed");
    // Raised last, so a listener that opens the window again is not undone by the teardown above.
    outcome();
}
