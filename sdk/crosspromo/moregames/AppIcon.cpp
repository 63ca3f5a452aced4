/*
 * Fills one icon of the more-games window and tells that window how its picture fared. SetAndLoad
 * puts in the title, markers and stars, hides the frame and asks for the picture. OnPicture then
 * either reveals the frame and counts the icon as loaded, or has the window remove it.
 */
#include "sdk/crosspromo/moregames/AppIcon.h"

#include "engine/core/TypeBuilder.h"
#include "engine/gui/CanvasImage.h"
#include "engine/gui/CanvasText.h"
#include "engine/render/Texture.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "sdk/crosspromo/moregames/PellorMoreGamesWindowManager.h"
#include "sdk/mediation/PMActivityTracker.h"

#include <algorithm>

using namespace engine;

void AppIcon::Describe(TypeBuilder<AppIcon>& type)
{
    type.Base<AppButton>().Field("icon", &AppIcon::icon).Field("appName", &AppIcon::appName);
}

SceneObject& AppIcon::Part(const char* name) const
{
    return Transform().Children()[0]->FindChild(name)->Object();
}

void AppIcon::SetAndLoad(const PMMGAppInfo& info)
{
    appId = info.appId;
    appName->SetText(info.title);
    SetInstalledAppGraphics();
    SetStars(info.rating);
    // Hidden before the request, since a picture that arrives inside Load shows the frame again
    // through OnPicture.
    Transform().Children()[0]->Object().SetActive(false);
    PMActivityTracker::Instance().TrackAppImpression(appId, PMImpressionType::more_games_icon);
    picture.Load(info.iconInResources, [this](Ref<Texture> texture) { OnPicture(texture); });
}

void AppIcon::SetInstalledAppGraphics()
{
    const bool isInstalled = IsInstalled();
    Part("HasApp").SetActive(isInstalled);
    Part("DontHaveApp").SetActive(!isInstalled);
}

void AppIcon::SetStars(float rating)
{
    SceneObject& stars = Part("Stars");
    stars.SetActive(rating > 0);
    float left = rating;
    for (const Ref<CanvasImage>& star : stars.GetComponentsInChildren<CanvasImage>(true))
    {
        // Each star takes up to one point of what is left: a rating of 3.5 fills five stars with
        // 1, 1, 1, 0.5 and 0.
        star->SetFillAmount(std::clamp(left, 0.0f, 1.0f));
        left -= 1;
    }
}

void AppIcon::OnPicture(Ref<Texture> texture)
{
    PellorMoreGamesWindowManager& window = *GetComponentInParent<PellorMoreGamesWindowManager>();
    if (texture == nullptr)
    {
        // The window destroys this icon here, so nothing of it is touched afterwards.
        window.AppIconFailed(*this);
        return;
    }
    icon->SetTexture(texture);
    Transform().Children()[0]->Object().SetActive(true);
    window.AppIconLoaded();
}
