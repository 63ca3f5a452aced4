#include "sdk/ui/camera/PMCameraControler.h"

#include "engine/render/Camera.h"
#include "engine/scene/SceneObject.h"
#include "sdk/config/ZQLogger.h"

engine::Ref<engine::Camera> PMCameraControler::FindPellorCamera()
{
    engine::Ref<engine::Camera> found;
    for (const engine::Ref<engine::Camera>& camera : engine::Camera::AllEnabled())
    {
        if (camera->Name() == "PellorCamera")
        {
            found = camera;
        }
    }
    return found;
}

void PMCameraControler::EnablePellorCamera()
{
    Count(1, "EnablePellorCamera ");
}

void PMCameraControler::DisablePellorCamera()
{
    Count(-1, "DisablePellorCamera ");
}

void PMCameraControler::Count(int change, const char* caller)
{
    *cameraSemafor += change;
    ZQLogger::Info(LogPriority::Low, "PMCameraControler ", caller, *cameraSemafor);
    UpdateCamera();
}

void PMCameraControler::UpdateCamera()
{
    if (pellorCamera == nullptr)
    {
        pellorCamera = FindPellorCamera();
    }
    if (pellorCamera != nullptr)
    {
        pellorCamera->SetEnabled(cameraSemafor > 0);
    }
}
