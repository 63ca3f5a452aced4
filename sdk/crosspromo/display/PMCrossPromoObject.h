#pragma once

#include "engine/core/Component.h"
#include "engine/core/Event.h"
#include "engine/core/Vector.h"
#include "engine/input/InputLayer.h"
#include "sdk/crosspromo/campaign/PMCrossPromoApplication.h"

#include <memory>
#include <string>

class ObserverColliderPMGUI;
class ObserverTouch;
class PictureQuad;

namespace engine
{
class Camera;
class Texture;
} // namespace engine

/// Shows one picture at a time in front of the SDK's camera: an interstitial over a darkened
/// screen, with a cross to close it, or a banner or screen ad that leaves the game alone. It is
/// active only while there is something to see.
class PMCrossPromoObject final : public engine::Component
{
public:
    using Text = const std::string&;
    using Creative = PMCrossPromoCreativePointer;
    using Picture = std::shared_ptr<engine::Texture>;

    static void Describe(engine::TypeBuilder<PMCrossPromoObject>& type);

    /// Takes its place before the camera. It goes out of sight by itself.
    void Initialize();

    /// Each is false, and raises the fail event of its kind, while something else is shown.
    bool ShowInterstitial(Creative newCreative, Text newLocation, Picture texture);
    bool ShowScreenAd(Creative newCreative, Text newLocation, Picture texture);

    /// @param isReload it takes the place of the banner on the screen
    bool ShowBanner(Creative newCreative, Text newLocation, Picture texture, bool isReload);

    /// Nothing happens unless one is shown.
    void HideBanner();
    void HideScreenAd();

    bool IsDisplayed() const { return isDisplayed; }
    bool IsShown(PMCrossPromoCreativeType type) const;

    /// Another picture for the cross.
    void SetClosePicture(Picture texture);

    /// With the location and application that were shown.
    using Outcome = engine::Event<Text, const PMCrossPromoApplication&>;
    Outcome InterstitialClickEvent;
    Outcome InterstitialCloseEvent; ///< also for a screen ad that the back key has closed
    Outcome InterstitialFailEvent;
    Outcome BannerClickEvent; ///< it stays
    Outcome BannerFailEvent;
    Outcome BannerHideEvent;
    Outcome ScreenAdClickEvent; ///< it stays
    Outcome ScreenAdFailEvent;
    Outcome ScreenAdHideEvent;

    void OnCreate() override;
    void OnFrame() override;

    engine::Ref<ObserverColliderPMGUI> getItCollider;   ///< the picture
    engine::Ref<ObserverColliderPMGUI> closeCollider;   ///< the cross
    engine::Ref<ObserverColliderPMGUI> dimnessCollider; ///< darkens what lies behind

private:
    bool Show(Creative newCreative, Text newLocation, Picture texture, const Outcome& failEvent,
              bool isReload = false);
    void Remove(const Outcome& outcome);

    /// Draws everything once while the game still loads, so that the first advert costs no more
    /// than the others.
    engine::Routine WarmUp();

    // --- Size and place
    engine::Vector2 ViewSize() const; ///< units
    void LayOut();
    engine::Vector2 BannerSize(float ratio) const;
    engine::Vector2 InterstitialSize(float ratio) const;
    void LayOutInterstitial(const engine::Vector2& size);

    // --- Darkness
    void SetConfiguration();
    void ApplyDimness();

    // --- Touches
    void HandleTouchUpInterestital(ObserverTouch& touch);
    void HandleTouchUpRedCross(ObserverTouch& touch);
    void HandleTouchUpDimness(ObserverTouch& touch);
    void RegisterCrossPromoClick();
    void Close();
    engine::Routine BackFromCrossPromo();

    engine::Ref<engine::Camera> pmCamera;
    Creative creative; ///< shown now, or last
    std::string location;
    engine::Vector2 laidOutFor; ///< size of the view, units
    bool isDisplayed = false;
    engine::InputLayer keys{500.0f}; ///< in front of the game's own windows
};
