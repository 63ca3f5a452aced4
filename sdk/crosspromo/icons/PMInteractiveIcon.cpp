/*
 * Takes an application's icon through one showing at a time. Show gets an object from the manager,
 * draws one of the pictures and waits for the resource manager's events; TextureLoaded then puts
 * the picture up and plays the animation, while a failure ends in Fail. Hide breaks off a load or
 * plays the animation backwards, and Leave finishes either way. The flags loadingTexture and
 * iconShowed record what has to be undone, so that a loaded picture is released and the camera
 * disabled once for each showing. Fail and Leave both hand the object to the manager through Park.
 */
#include "sdk/crosspromo/icons/PMInteractiveIcon.h"

#include "engine/core/Random.h"
#include "engine/render/Camera.h"
#include "engine/render/Screen.h"
#include "engine/render/Texture.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "engine/scene/World.h"
#include "sdk/config/ZQLogger.h"
#include "sdk/config/storage/PMNewResourceManager.h"
#include "sdk/core/PluginManager.h"
#include "sdk/crosspromo/display/PictureQuad.h"
#include "sdk/crosspromo/icons/PMInteractiveIconController.h"
#include "sdk/crosspromo/icons/PMInteractiveIconsManager.h"
#include "sdk/crosspromo/moregames/PMMGAppList.h"
#include "sdk/crosspromo/store/AppsFlyerReporter.h"
#include "sdk/ui/camera/PMCameraControler.h"
#include "sdk/ui/tween/ScenodeAnimationPMGUI.h"

#include <algorithm>

using namespace engine;

namespace
{

constexpr float longestAnimation = 0.35f; // s
constexpr Vector3 tooSmallToSee{0, 0, 1};

} // namespace

PMInteractiveIcon::PMInteractiveIcon(PMInteractiveIconsManager& newManager, int newX, int newY,
                                     int newIconSize)
    : manager(newManager),
      isSceneIcon(false),
      x(newX),
      y(newY),
      iconSize(newIconSize)
{
}

PMInteractiveIcon::PMInteractiveIcon(PMInteractiveIconsManager& newManager, int newSceneIconId)
    : manager(newManager),
      isSceneIcon(true),
      sceneIconId(newSceneIconId)
{
}

PMInteractiveIcon::~PMInteractiveIcon()
{
    // The resource events are static and outlive the icon, so its handlers must not stay
    // registered.
    StopWaiting();
}

bool PMInteractiveIcon::TouchesOn() const
{
    return manager.TouchesOn();
}

// --- Showing

bool PMInteractiveIcon::Show(const std::string& appId)
{
    interactiveIconObj = isSceneIcon ? manager.GetSceneInteractiveIcon(sceneIconId)
                                     : manager.GetInteractiveIconObject();
    if (interactiveIconObj == nullptr)
    {
        ZQLogger::Warning("Interactive icon with ID: ", Id(), " not found on scene");
        return false;
    }
    // Also lets the object take clicks again after an earlier showing.
    interactiveIconObj->GetComponent<PMInteractiveIconController>()->Serve(*this);

    appid = appId;
    const int further = manager.GetAlternativesCount(appId);
    const int drawn = World::Current().Outside().random->IntUpTo(0, further);
    // The number one past the last further picture stands for the main one. With two further
    // pictures, 0 and 1 pick "_0" and "_1", and 2 picks the main picture; with none, the main one
    // is certain.
    alternative = drawn < further ? drawn : mainPicture;

    // The flag and both handlers must be in place before LoadResource, as the answer may come at
    // once and TextureLoaded ignores it while the flag is false.
    loadingTexture = true;
    PMNewResourceManager::ResourceLoadedEvent.Add(this, &PMInteractiveIcon::TextureLoaded);
    PMNewResourceManager::FailToLoadResourceEvent.Add(this, &PMInteractiveIcon::TextureFailToLoad);
    PMNewResourceManager::Instance().LoadResource(PictureTag(), false);
    return true;
}

std::string PMInteractiveIcon::PictureTag() const
{
    const std::string tag = PMMGAppList::II_PREFIX + appid;
    return alternative == mainPicture ? tag : tag + "_" + std::to_string(alternative);
}

std::string PMInteractiveIcon::GetCreative() const
{
    // The main picture is "1", so further picture 0 is "2" and 1 is "3".
    return std::to_string(alternative == mainPicture ? 1 : alternative + 2);
}

void PMInteractiveIcon::StopWaiting()
{
    loadingTexture = false;
    PMNewResourceManager::ResourceLoadedEvent.Remove(this, &PMInteractiveIcon::TextureLoaded);
    PMNewResourceManager::FailToLoadResourceEvent.Remove(this,
                                                         &PMInteractiveIcon::TextureFailToLoad);
}

void PMInteractiveIcon::TextureLoaded(Ref<Texture> texture, const std::string& tag)
{
    // The events report pictures that others asked for as well, so the tag has to match.
    if (!loadingTexture || tag != PictureTag())
    {
        return;
    }
    StopWaiting();
    if (texture == nullptr || interactiveIconObj == nullptr)
    {
        // Fail does not release the picture, so it happens here.
        PMNewResourceManager::Instance().ReleaseResource(tag);
        Fail();
        return;
    }
    // From here on Leave has to release the picture and, for a place on the screen, disable the
    // camera.
    iconShowed = true;
    // This overload takes no ownership: the quad relies on the resource manager to keep the
    // texture until Leave releases it.
    Quad().SetPicture(texture);
    SetTextureScale();
    if (!isSceneIcon)
    {
        PMCameraControler::EnablePellorCamera();
        PlaceOnScreen();
    }
    // Without this the icon could be seen at its old scale before the animation begins.
    interactiveIconObj->Transform().SetLocalScale(tooSmallToSee);
    interactiveIconObj->animationTime = longestAnimation;
    interactiveIconObj->Play();
    IconShowEvent(Id());
}

void PMInteractiveIcon::TextureFailToLoad(const std::string& tag)
{
    if (loadingTexture && tag == PictureTag())
    {
        StopWaiting();
        Fail();
    }
}

void PMInteractiveIcon::Fail()
{
    // The member is null before the event goes out, so listeners already see that the object is
    // gone. Park may get null here, when the object went missing during the load.
    manager.Park(std::exchange(interactiveIconObj, nullptr));
    ShowIconFailEvent(Id());
}

// --- Size and place

PictureQuad& PMInteractiveIcon::Quad() const
{
    // Needs a non-null object with a PictureQuad in it; callers check the object first.
    return *interactiveIconObj->GetComponentInChildren<PictureQuad>(true);
}

void PMInteractiveIcon::PlaceOnScreen()
{
    constexpr float distance = 6;
    const Ref<Camera> camera = manager.PMCamera();
    engine::Transform& transform = interactiveIconObj->Transform();
    transform.SetParent(&camera->Transform(), false);
    // Set after the parent, so that the change of parent cannot shift the final place.
    transform.SetPosition(
        camera->ScreenToWorld({static_cast<float>(x), static_cast<float>(y), distance}));
}

void PMInteractiveIcon::SetTextureScale()
{
    constexpr float usualSize = 128; // pixels
    constexpr int largeScreen = 1500;
    const bool isLarge = std::max(Screen::Width(), Screen::Height()) > largeScreen;
    float size = usualSize;
    // A given size wins. Otherwise a screen icon is 256 on a 1920 by 1080 screen, while smaller
    // screens and scene icons get 128.
    if (iconSize >= 1)
    {
        size = static_cast<float>(iconSize);
    }
    else if (isLarge && !isSceneIcon)
    {
        size = 2 * usualSize;
    }
    Quad().Transform().SetLocalScale({size, size, 1});
}

// Keeps the place in proportion: x 100 on a width of 1000 becomes 150 on 1500. The number of a
// screen icon is made from x and y, so Id changes here too. The old sides must not be zero.
void PMInteractiveIcon::RepositionIcon(const Vector2& oldScreenResolution)
{
    const auto move = [](int place, int newSide, float oldSide) {
        return static_cast<int>(static_cast<float>(place) * static_cast<float>(newSide) / oldSide);
    };
    x = move(x, Screen::Width(), oldScreenResolution.x);
    y = move(y, Screen::Height(), oldScreenResolution.y);
    if (iconShowed && interactiveIconObj != nullptr)
    {
        PlaceOnScreen();
        SetTextureScale();
    }
}

// --- Hiding

void PMInteractiveIcon::Hide(float timeToHide)
{
    // Broken off while loading, the icon sends no failure event; Leave below sends IconHideEvent
    // instead.
    if (loadingTexture)
    {
        StopWaiting();
        PMNewResourceManager::Instance().ReleaseResource(PictureTag());
    }
    if (timeToHide <= 0 || !iconShowed || interactiveIconObj == nullptr)
    {
        Leave();
        return;
    }
    // Removed first, so that a second Hide during the animation does not register the handler
    // twice and end the showing twice.
    interactiveIconObj->AnimationFinished.Remove(this, &PMInteractiveIcon::AnimationFinished);
    interactiveIconObj->AnimationFinished.Add(this, &PMInteractiveIcon::AnimationFinished);
    interactiveIconObj->animationTime = std::min(timeToHide, longestAnimation);
    interactiveIconObj->PlayReverse();
}

void PMInteractiveIcon::AnimationFinished(ScenodeAnimationPMGUI&)
{
    Leave();
}

void PMInteractiveIcon::Leave()
{
    if (interactiveIconObj != nullptr)
    {
        // Otherwise the end of the next showing's opening animation would be taken for the end of
        // hiding.
        interactiveIconObj->AnimationFinished.Remove(this, &PMInteractiveIcon::AnimationFinished);
        interactiveIconObj->Transform().SetLocalScale(tooSmallToSee);
        // The quad lets go of the texture before it is released below.
        Quad().SetPicture(Ref<Texture>());
    }
    // Leave also runs when nothing was shown, and then there is nothing to release. PictureTag
    // still has to name the picture that was loaded, so appid and alternative stay untouched until
    // here.
    if (std::exchange(iconShowed, false))
    {
        PMNewResourceManager::Instance().ReleaseResource(PictureTag());
        if (!isSceneIcon)
        {
            PMCameraControler::DisablePellorCamera();
        }
    }
    manager.Park(std::exchange(interactiveIconObj, nullptr));
    IconHideEvent(Id());
}

// The icon does not hide itself after a click; that is left to whoever listens.
void PMInteractiveIcon::Clicked()
{
    PluginManager::LogEvent("InteractiveIcon DisplayStore", {{"appId", appid}});
    AppsFlyerReporter::OpenStoreAndReport(appid, "af_cross_promotion", "icons", "ii");
    IconClikedEvent(Id());
}
