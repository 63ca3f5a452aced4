#pragma once

#include "engine/core/Ref.h"
#include "sdk/crosspromo/icons/IInteractiveIcon.h"

class PMInteractiveIconsManager;
class PictureQuad;
class ScenodeAnimationPMGUI;

namespace engine
{
class Texture;
}

/// A place on the screen, or an object in the scene, where the SDK itself shows icons.
class PMInteractiveIcon final : public engine::Referable, public IInteractiveIcon
{
public:
    /// @param newIconSize pixels; below 1 for the usual size
    PMInteractiveIcon(PMInteractiveIconsManager& newManager, int x, int y, int newIconSize);
    PMInteractiveIcon(PMInteractiveIconsManager& newManager, int newSceneIconId);
    ~PMInteractiveIcon() override;

    static int IdOfPlace(int x, int y) { return x + 10000 * y; }

    bool IsSceneIcon() const override { return isSceneIcon; }
    const std::string& Appid() const override { return appid; }
    int X() const override { return x; }
    int Y() const override { return y; }
    int Id() const override { return isSceneIcon ? sceneIconId : IdOfPlace(x, y); }

    bool Show(const std::string& appId) override;
    void Hide(float timeToHide) override;
    void RepositionIcon(const engine::Vector2& oldScreenResolution) override;
    bool IconObjectExists() const override { return interactiveIconObj != nullptr; }
    std::string GetCreative() const override;

    /// Opens the store.
    void Clicked();

    /// Whether the player's fingers are free for icons.
    bool TouchesOn() const;

private:
    static constexpr int mainPicture = -1;

    std::string PictureTag() const;
    PictureQuad& Quad() const;
    void PlaceOnScreen();
    void SetTextureScale();

    void TextureLoaded(engine::Ref<engine::Texture> texture, const std::string& tag);
    void TextureFailToLoad(const std::string& tag);
    void StopWaiting();
    void Fail();
    void AnimationFinished(ScenodeAnimationPMGUI& goa);
    void Leave();

    PMInteractiveIconsManager& manager;
    const bool isSceneIcon;
    int sceneIconId = -1;
    int x = 0; ///< pixels
    int y = 0;
    int iconSize = -1;

    engine::Ref<ScenodeAnimationPMGUI> interactiveIconObj; ///< null while it shows nothing
    std::string appid;
    int alternative = mainPicture; ///< which of the further pictures, from 0
    bool loadingTexture = false;
    bool iconShowed = false;
};
