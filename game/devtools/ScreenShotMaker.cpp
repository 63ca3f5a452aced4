/*
 * Renders the camera on its object into a texture of its own size, independent of the screen, and
 * writes that as a PNG file. The file name holds the size and the time to the second.
 */
#include "game/devtools/ScreenShotMaker.h"

#include "engine/core/DateTime.h"
#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/core/TypeBuilder.h"
#include "engine/files/Files.h"
#include "engine/files/Folders.h"
#include "engine/input/Input.h"
#include "engine/render/Camera.h"
#include "engine/render/Texture.h"
#include "engine/scene/SceneObject.h"

using namespace engine;

void ScreenShotMaker::Describe(TypeBuilder<ScreenShotMaker>& type)
{
    type.Field("resWidth", &ScreenShotMaker::resWidth)
        .Field("resHeight", &ScreenShotMaker::resHeight)
        .Field("useApplicationDataPath", &ScreenShotMaker::useApplicationDataPath)
        .Field("path", &ScreenShotMaker::path);
}

std::string ScreenShotMaker::ScreenShotName(int width, int height, const std::string& p)
{
    return Format("{0}/screen_{1}x{2}_{3}.png", p, width, height,
                  ToText(DateTime::Now(), "yyyy-MM-dd_HH-mm-ss"));
}

void ScreenShotMaker::OnLateFrame()
{
    if (Input::WasPressed(KeyOf('k')))
    {
        TakeScreenShot();
    }
}

void ScreenShotMaker::TakeScreenShot() const
{
    const Ref<Camera> camera = GetComponent<Camera>();
    if (camera == nullptr)
    {
        return;
    }
    RenderTexture picture(resWidth, resHeight);
    // The camera draws into picture for one render only. Its usual target has to be put back,
    // because picture ends with this method.
    const Ref<RenderTexture> usualTarget = std::exchange(camera->target, &picture);
    camera->Render();
    camera->target = usualTarget;
    picture.ReadBack();

    // The path field counts only if it is filled and useApplicationDataPath is off; otherwise the
    // file goes to the persistent folder.
    const bool isOwnFolder = !useApplicationDataPath && !path.empty();
    const std::string file =
        ScreenShotName(resWidth, resHeight, isOwnFolder ? path : Folders::Current().persistent);
    WriteFile(file, picture.ToPng());
    LogError(Format("Took screenshot to: {0}", file));
}
