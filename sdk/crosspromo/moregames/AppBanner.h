#pragma once

#include "sdk/crosspromo/moregames/AppButton.h"
#include "sdk/crosspromo/moregames/PMMGAppList.h"
#include "sdk/crosspromo/moregames/PictureRequest.h"

#include <deque>
#include <memory>
#include <vector>

namespace engine
{
class CanvasPicture;
class LayoutElement;
class RectTransform;
} // namespace engine

/// The banners at the top of the more-games window, one at a time: each slides in from the right
/// and stays for a while. They are loaded one by one as their turn comes. The first child carries
/// the banner on the screen and the next one side by side; the parent is as high as they are.
class AppBanner final : public AppButton
{
public:
    static void Describe(engine::TypeBuilder<AppBanner>& type);

    void StartBannerSequence(std::vector<PMMGAppInfo> banners);
    void StopBannerSequence();

    /// Canvas units: at full width with the shape of the picture.
    float CalculateBannerTargetHeight() const;

    /// Whether a banner has been on the screen since the start.
    bool IsSetUp() const { return isSetUp; }

    /// Whether one is there or may still come.
    bool HasAny() const { return !apps.empty() || isWaitingForBannerToLoad || !loaded.empty(); }

    const std::string& AppId() const override { return appId; }
    void OnSubmit(const engine::CanvasEvent& event) override;
    void OnCreate() override;

    bool enableBannerStartAnimation = true; ///< the first banner opens its place
    int bannerExpandAnimFrames = 5;         ///< in so many frames, at 60 a second

private:
    struct Banner
    {
        std::string appId;
        PictureRequest picture;
        engine::Ref<engine::Texture> texture; ///< null until it has loaded, and if it cannot
    };

    void CreateBannerObjects();
    void SetBannerFirstAnimation();
    engine::Routine MainLoop();
    void RequestBannerResource();

    /// Puts the next banner in its place; true when it has yet to slide in.
    bool SetBannerTexture();
    engine::Routine SlideInNextBanner();
    void ShowBannerTexture();
    engine::Routine AnimateExpandBanner();
    void SetHeight(float height);

    std::deque<PMMGAppInfo> apps; ///< still to be loaded

    /// The one on the screen first, then those that follow it.
    std::vector<std::unique_ptr<Banner>> loaded;
    std::string appId; ///< of the banner on the screen
    bool isWaitingForBannerToLoad = false;
    bool isSetUp = false;
    bool isBannerCollapsed = true; ///< its place is still closed
    bool bannerClicked = false;    ///< the next one may come

    engine::RoutineHandle mainLoop;
    engine::RoutineHandle sliding;
    engine::RoutineHandle expanding;
    engine::Ref<engine::RectTransform> bannerImgRoot;
    engine::Ref<engine::LayoutElement> parentLayoutElement;
    std::vector<engine::Ref<engine::CanvasPicture>> images; ///< on the screen, and sliding in
};
