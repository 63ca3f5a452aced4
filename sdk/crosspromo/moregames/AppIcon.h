#pragma once

#include "sdk/crosspromo/moregames/AppButton.h"
#include "sdk/crosspromo/moregames/PMMGAppList.h"
#include "sdk/crosspromo/moregames/PictureRequest.h"

namespace engine
{
class CanvasPicture;
class CanvasText;
} // namespace engine

/// An application in the more-games window. The first child, its frame, is hidden until the picture
/// has come; it holds the markers "HasApp" and "DontHaveApp", and "Stars" with five images.
class AppIcon final : public AppButton
{
public:
    static void Describe(engine::TypeBuilder<AppIcon>& type);

    /// Shows an application. Its icon is told of to the window, as soon as it is there or cannot
    /// be.
    void SetAndLoad(const PMMGAppInfo& info);

    /// Marks whether the application is on the device.
    void SetInstalledAppGraphics();

    const std::string& AppId() const override { return appId; }

    engine::Ref<engine::CanvasPicture> icon;
    engine::Ref<engine::CanvasText> appName;

private:
    engine::SceneObject& Part(const char* name) const;
    void SetStars(float rating);
    void OnPicture(engine::Ref<engine::Texture> texture);

    std::string appId;
    PictureRequest picture;
};
