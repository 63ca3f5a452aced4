/*
 * Small components for building and checking scenes, independent of one another. Most look up what
 * they need on their own object (a renderer, camera, body or canvas text) and do nothing when it
 * is missing, while CarTest works on the wheels and body set in its fields. Some act once, in
 * OnCreate or OnFirstFrame, and others repeat their work in OnFrame.
 */
#include "game/devtools/SceneAids.h"

#include "engine/core/Text.h"
#include "engine/core/TypeBuilder.h"
#include "engine/gui/CanvasControls.h"
#include "engine/gui/CanvasText.h"
#include "engine/physics/Rigidbody.h"
#include "engine/physics/WheelCollider.h"
#include "engine/render/Camera.h"
#include "engine/render/QualitySettings.h"
#include "engine/render/Renderer.h"
#include "engine/scene/Find.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "engine/sprites/SpriteFont.h"
#include "game/cameras/CameraSettingsManager.h"
#include "game/cameras/CarCameras.h"
#include "sdk/ui/UtilPMGUI.h"

using namespace engine;

void DrawBounds::Describe(TypeBuilder<DrawBounds>& type)
{
    type.Field("bounds", &DrawBounds::bounds)
        .Field("gizmoColorBase", &DrawBounds::gizmoColorBase)
        .Field("boundSizeMultiplier", &DrawBounds::boundSizeMultiplier)
        .Field("drawOnPlay", &DrawBounds::drawOnPlay);
}

void DrawBounds::OnFirstFrame()
{
    if (const Ref<Renderer> renderer = GetComponent<Renderer>())
    {
        // Read once, so the box does not follow an object that moves later. Without a renderer the
        // value already in bounds stays.
        bounds = renderer->Bounds();
    }
}

void DrawBounds::OnFrame()
{
    if (drawOnPlay)
    {
        // Only the drawn copy grows, about its centre: with 1.05 a side of 2 is drawn as 2.1, and
        // bounds itself keeps its size for others.
        UtilPMGUI::DrawBounds({bounds.centre, bounds.size * boundSizeMultiplier}, gizmoColorBase);
    }
}

void CameraAspectRatio::Describe(TypeBuilder<CameraAspectRatio>& type)
{
    type.Field("aspectRatio", &CameraAspectRatio::aspectRatio);
}

void CameraAspectRatio::OnCreate()
{
    if (const Ref<Camera> camera = GetComponent<Camera>())
    {
        camera->SetAspect(aspectRatio); // which holds until somebody resets it
    }
}

void SetFPS::OnFirstFrame()
{
    QualitySettings::frameRateTarget = 60;
}

void DestroyOnLoad::OnFirstFrame()
{
    if (const Ref<Camera> camera = GetComponent<Camera>())
    {
        // Has to come before Destroy, because the camera belongs to the object that is given up.
        camera->Render();
    }
    Destroy(Object());
}

void ResetTransformAtStart::OnFirstFrame()
{
    engine::Transform& own = Transform();
    if (const Ref<engine::Transform> parent = own.Parent())
    {
        // With the parent at (10, 0, 0) and this object at (12, 0, 0) the new position is (2, 0,
        // 0). An object without a parent is left as it is.
        own.SetPosition(own.Position() - parent->Position());
        // Replaces the object's own rotation instead of adding to it: a parent turned by 30
        // degrees gets a child turned by -30, and the two cancel out.
        own.SetLocalRotation(parent->LocalRotation().Inverse());
        own.SetLocalScale(Vector3::One());
    }
}

void CarTest::Describe(TypeBuilder<CarTest>& type)
{
    type.Field("wheelColliders", &CarTest::wheelColliders)
        .Field("body", &CarTest::body)
        .Field("velo", &CarTest::velo)
        .Field("motor", &CarTest::motor)
        .Field("brake", &CarTest::brake)
        .Field("startbreak", &CarTest::startbreak);
}

void CarTest::OnFrame()
{
    // Compares the length of the velocity, so the direction of travel does not matter. The motor
    // is either fully on or off: with velo at 15 it pulls at 14.9 and rests at 15.
    const bool isTooSlow = velo > body->Velocity().Length();
    for (std::size_t wheel = 0; wheel < wheelColliders.size(); ++wheel)
    {
        if (wheel < 2)
        {
            wheelColliders[wheel]->SetMotorTorque(isTooSlow && !startbreak ? motor : 0.0f);
        }
        // All wheels brake, not only the driven ones. Zero is written too, so clearing startbreak
        // releases them.
        wheelColliders[wheel]->SetBrakeTorque(startbreak ? brake : 0.0f);
    }
    const Vector3 position = Transform().Position();
    // Adds up the path frame by frame, so steps of 0.25 and 0.2 give 0.45. Releasing the brake
    // sets it back to 0, so Distance() has to be read before that.
    distance = startbreak ? distance + (position - lastPosition).Length() : 0.0f;
    // Kept up to date without braking too, or the first braked frame would add the whole way
    // driven before.
    lastPosition = position;
}

void ShowVelocity::Describe(TypeBuilder<ShowVelocity>& type)
{
    type.Field("text", &ShowVelocity::text);
}

void ShowVelocity::OnFrame()
{
    const Ref<Rigidbody> body = GetComponent<Rigidbody>();
    if (text == nullptr || body == nullptr)
    {
        return;
    }
    const auto write = [](const Vector3& vector) {
        return Format("({0}, {1}, {2})", ToFixedText(vector.x, 2), ToFixedText(vector.y, 2),
                      ToFixedText(vector.z, 2));
    };
    // Applies to vmag alone: 10 m/s is written as 36.00, while the components of v stay in m/s.
    constexpr float toKmPerHour = 3.6f;
    text->SetMultiLine(true);
    text->SetText(ToUpper(Format("v = {0}\n vmag = {1}\nang={2}", write(body->Velocity()),
                                 ToFixedText(body->Velocity().Length() * toKmPerHour, 2),
                                 write(body->AngularVelocity()))));
}

void FontLightmapDebug::Describe(TypeBuilder<FontLightmapDebug>& type)
{
    type.Field("text", &FontLightmapDebug::text).Field("fontPivot", &FontLightmapDebug::fontPivot);
}

void FontLightmapDebug::OnFrame()
{
    const Ref<Renderer> renderer = GetComponent<Renderer>();
    if (text == nullptr || renderer == nullptr)
    {
        return;
    }
    const Vector4& part = renderer->lightmapScaleOffset;
    text->SetMultiLine(true);
    text->SetText(Format("{0}\noffset:\nx={1}\ny={2}\nz={3}\nw={4}", renderer->lightmapIndex,
                         part.x, part.y, part.z, part.w));
    // Asked for in each frame, so the pivot follows when another camera takes over.
    const auto camera = VorurazIvoz::Cameras::CameraSettingsManager::Instance().CarCamera();
    if (fontPivot != nullptr && camera != nullptr)
    {
        fontPivot->Transform().LookAt(camera->Transform().Position());
    }
}

void SliderText::OnCreate()
{
    const Ref<Slider> slider = GetComponentInParent<Slider>();
    // Both are checked before subscribing, because ShowValue uses the text without asking again.
    if (slider != nullptr && GetComponent<CanvasText>() != nullptr)
    {
        slider->ValueChanged.Add(this, &SliderText::ShowValue);
        // Without this the label would keep its old text until the slider first moves.
        ShowValue(slider->Value());
    }
}

void SliderText::ShowValue(float value)
{
    GetComponent<CanvasText>()->SetText(ToText(value));
}
