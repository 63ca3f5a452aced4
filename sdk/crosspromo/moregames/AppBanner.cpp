/*
 * Shows a sequence of banners in one endless routine. Each round requests one more picture, waits
 * for the answer, moves the next banner to the front of the loaded list, slides it in if another
 * was there, and then waits for the time to pass or for a click. When nothing is left to load, the
 * rounds go on with the banners already loaded. The place starts closed and opens with the first
 * banner.
 */
#include "sdk/crosspromo/moregames/AppBanner.h"

#include "engine/core/Text.h"
#include "engine/core/Time.h"
#include "engine/core/TypeBuilder.h"
#include "engine/gui/CanvasImage.h"
#include "engine/gui/LayoutGroup.h"
#include "engine/gui/RectTransform.h"
#include "engine/render/Texture.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "sdk/core/PluginManager.h"
#include "sdk/mediation/PMActivityTracker.h"

#include <algorithm>

using namespace engine;

namespace
{

/// How long a banner stays, s.
float RefreshRate()
{
    constexpr float usualRate = 20;
    const std::string text = PluginManager::GetRemoteParameter("PM_MG_REFRESH_RATE");
    return text.empty() ? usualRate : ParseFloat(text).value_or(0);
}

} // namespace

void AppBanner::Describe(TypeBuilder<AppBanner>& type)
{
    type.Base<AppButton>()
        .Field("enableBannerStartAnimation", &AppBanner::enableBannerStartAnimation)
        .Field("bannerExpandAnimFrames", &AppBanner::bannerExpandAnimFrames);
}

void AppBanner::OnCreate()
{
    AppButton::OnCreate();
    // The object needs a first child to hold the images and a parent with a LayoutElement, whose
    // height SetHeight changes.
    bannerImgRoot = Transform().Children()[0]->GetComponent<RectTransform>();
    parentLayoutElement = Transform().Parent()->GetComponent<LayoutElement>();
}

void AppBanner::StartBannerSequence(std::vector<PMMGAppInfo> banners)
{
    // Stopping first makes it possible to start again while a sequence is running.
    StopBannerSequence();
    apps.assign(banners.begin(), banners.end());
    CreateBannerObjects();
    SetBannerFirstAnimation();
    SetHeight(0);
    bannerImgRoot->Object().SetActive(false);
    mainLoop = StartRoutine(MainLoop());
}

void AppBanner::StopBannerSequence()
{
    StopRoutine(mainLoop);
    StopRoutine(sliding);
    StopRoutine(expanding);
    // The image objects stay for the next start, and only their textures are taken away.
    for (const Ref<CanvasPicture>& image : images)
    {
        image->SetTexture(nullptr);
    }
    apps.clear();
    loaded.clear();
    appId.clear();
    isWaitingForBannerToLoad = false;
    isSetUp = false;
    isBannerCollapsed = true;
}

void AppBanner::CreateBannerObjects()
{
    bannerImgRoot->position = {};
    // Two images are enough, the current one and the one sliding in, and later starts reuse them.
    while (images.size() < 2)
    {
        SceneObject& object = SceneObject::Create("banner", &bannerImgRoot->Transform());
        object.AddComponent<LayoutElement>();
        images.push_back(&object.AddComponent<CanvasPicture>());
    }
}

void AppBanner::SetBannerFirstAnimation()
{
    const std::string text = PluginManager::GetParameter("PM_MG_FIRST_BANNER_ANIM");
    // Without the parameter the field keeps its value.
    if (!text.empty())
    {
        enableBannerStartAnimation = EqualIgnoringCase(text, "TRUE");
    }
}

Routine AppBanner::MainLoop()
{
    while (true)
    {
        RequestBannerResource();
        co_await Until([this] { return !isWaitingForBannerToLoad; });
        if (SetBannerTexture())
        {
            sliding = StartRoutine(SlideInNextBanner());
            co_await sliding;
        }
        // Reached when the picture failed and no banner is left on show: the next application is
        // tried at once. With no applications left the loop goes on to the timed wait instead, so
        // it does not spin.
        if (appId.empty() && !apps.empty())
        {
            continue; // nobody waits for a banner that cannot be shown
        }
        ShowBannerTexture();

        // Cleared only now, so that a click during the slide does not cut short the time of the
        // new banner.
        bannerClicked = false;
        const double end = Time::Real() + RefreshRate();
        co_await Until([this, end] { return Time::Real() >= end || bannerClicked; });
    }
}

void AppBanner::RequestBannerResource()
{
    while (!apps.empty() && PluginManager::AppIsInstalled(apps.front().appId))
    {
        apps.pop_front();
    }
    if (apps.empty())
    {
        return;
    }
    const PMMGAppInfo next = apps.front();
    apps.pop_front();
    // Set before Load, because the answer may come during the call and clears it.
    isWaitingForBannerToLoad = true;

    // It comes right after the one on the screen.
    const auto place = loaded.empty() ? loaded.end() : std::next(loaded.begin());
    // With A and B loaded, C goes between them, and the next rotation brings it to the front. The
    // callback keeps a reference to the banner, which stays valid when the vector moves its
    // pointers.
    Banner& banner = **loaded.insert(place, std::make_unique<Banner>());
    banner.appId = next.appId;
    banner.picture.Load(next.iconInResources, [this, &banner](Ref<Texture> texture) {
        banner.texture = texture;
        isWaitingForBannerToLoad = false;
    });
}

// --- Changing

bool AppBanner::SetBannerTexture()
{
    const std::string before = appId;
    if (!before.empty() && !loaded.empty())
    {
        // A, B, C becomes B, C, A. The rotation is left out when nothing is on the screen, as the
        // front is then already the next one.
        std::ranges::rotate(loaded, std::next(loaded.begin()));
    }
    // A null texture means a failed load here, because MainLoop has waited for the answer;
    // earlier, this would also erase a banner that is still loading.
    std::erase_if(loaded, [](const std::unique_ptr<Banner>& banner) {
        return banner->texture == nullptr || PluginManager::AppIsInstalled(banner->appId);
    });
    if (loaded.empty())
    {
        appId.clear();
        return false;
    }
    const Banner& next = *loaded.front();
    appId = next.appId;
    isSetUp = true;
    // The first banner and a single one that follows itself go straight into the first image.
    // Otherwise the second image takes the picture and slides in.
    const bool slides = !before.empty() && appId != before;
    images[slides ? 1 : 0]->SetTexture(next.texture);
    return slides;
}

Routine AppBanner::SlideInNextBanner()
{
    constexpr float duration = 0.3f; // s
    const float way = -bannerImgRoot->Width();
    for (float progress = 0; progress < 1; progress += Time::UnscaledDelta() / duration)
    {
        bannerImgRoot->position = {way * progress, 0};
        co_await NextFrame();
    }
    // The row has moved left by one width. Moving it back and giving the first image the same
    // picture happen without a frame between them, so no jump is seen.
    bannerImgRoot->position = {};
    images[0]->SetTexture(images[1]->Texture());
}

void AppBanner::ShowBannerTexture()
{
    if (appId.empty())
    {
        return;
    }
    // Counted in each round, so also when the same banner stays for another period.
    PMActivityTracker::Instance().TrackAppImpression(appId, PMImpressionType::more_games_banner);
    bannerImgRoot->Object().SetActive(true);
    // The exchange comes first so that the place counts as open even when the animation is
    // switched off.
    if (std::exchange(isBannerCollapsed, false) && enableBannerStartAnimation)
    {
        expanding = StartRoutine(AnimateExpandBanner());
    }
    else if (expanding == nullptr)
    {
        SetHeight(CalculateBannerTargetHeight());
    }
}

// --- Size

float AppBanner::CalculateBannerTargetHeight() const
{
    const float width = GetComponent<RectTransform>()->Width();
    if (loaded.empty() || loaded.front()->texture == nullptr)
    {
        return 0; // there is nothing to make room for
    }
    const Texture& picture = *loaded.front()->texture;
    // A width of 600 and a picture of 1200 by 400 give a height of 200.
    return width * static_cast<float>(picture.Height()) / static_cast<float>(picture.Width());
}

Routine AppBanner::AnimateExpandBanner()
{
    const float target = CalculateBannerTargetHeight();
    const auto frames = static_cast<float>(bannerExpandAnimFrames);
    // With a target of 200, 5 frames and a steady 60 a second, the heights are 40, 80, 120 and
    // 160, and the line after the loop sets 200. With 0 frames the loop is skipped, so nothing is
    // divided by zero.
    for (float shown = Time::FramesAt60(); shown < frames; shown += Time::FramesAt60())
    {
        SetHeight(target * shown / frames);
        co_await EndOfFrame();
    }
    SetHeight(target);
}

void AppBanner::SetHeight(float height)
{
    parentLayoutElement->minHeight = height;
    const float width = GetComponent<RectTransform>()->Width();
    for (const Ref<CanvasPicture>& image : images)
    {
        LayoutElement& element = *image->GetComponent<LayoutElement>();
        // Minimum and preferred size are set to the same value, so both images ask for the full
        // width and the given height.
        element.minWidth = element.preferredWidth = width;
        element.minHeight = element.preferredHeight = height;
    }
}

void AppBanner::OnSubmit(const CanvasEvent& event)
{
    if (!appId.empty())
    {
        // Ends the wait in MainLoop, so the next banner comes without waiting for the rest of the
        // time.
        bannerClicked = true;
        AppButton::OnSubmit(event);
    }
}
