#include "sdk/ui/camera/PellorCameraScript.h"

#include "engine/core/Time.h"
#include "engine/render/Camera.h"
#include "engine/render/RenderSettings.h"
#include "engine/render/Screen.h"
#include "engine/scene/SceneObject.h"
#include "sdk/config/ZQLogger.h"

void PellorCameraScript::OnCreate()
{
    instance = this;
    Object().KeepAcrossScenes();
    pellorCamera = GetComponent<engine::Camera>();
    engine::Screen::Resized.Add(this, &PellorCameraScript::RecalculateSizeNow);
    StartRoutine(CheckForAWhile());
}

engine::Routine PellorCameraScript::CheckForAWhile()
{
    // The screen may turn or change its resolution while the game starts.
    constexpr int checks = 50;
    for (int check = 0; check < checks; ++check)
    {
        RecalculateSizeNow();
        co_await engine::Seconds(0.1);
    }
}

void PellorCameraScript::RecalculateCameraSizeNow()
{
    if (instance != nullptr)
    {
        instance->RecalculateSizeNow();
    }
}

void PellorCameraScript::RecalculateCameraSize()
{
    if (instance != nullptr)
    {
        instance->StartRoutine(instance->CheckLater());
    }
}

engine::Routine PellorCameraScript::CheckLater()
{
    co_await engine::EndOfFrame();
    co_await engine::EndOfFrame();
    RecalculateSizeNow();
}

void PellorCameraScript::RecalculateSizeNow()
{
    const int halfHeight = engine::Screen::Height() / 2; // whole pixels
    const auto size = static_cast<float>(halfHeight);
    if (pellorCamera == nullptr || pellorCamera->orthographicSize == size)
    {
        return;
    }
    ZQLogger::Info(From(*this), "Screen size changed. New camera size: ", size,
                   " (was: ", pellorCamera->orthographicSize, "). Time: ", engine::Time::Real());
    pellorCamera->orthographicSize = size;
    StartRoutine(TellSettled());
    SizeChanged();
}

engine::Routine PellorCameraScript::TellSettled()
{
    co_await engine::EndOfFrame();
    SizeSettled();
}

void DisableFogPerCamera::OnBeforeCamera(engine::Camera&)
{
    revertFogState = std::exchange(engine::RenderSettings::Current().hasFog, false);
}

void DisableFogPerCamera::OnAfterCamera(engine::Camera&)
{
    engine::RenderSettings::Current().hasFog = revertFogState;
}
