/*
 * Plays the animation of a text when the first collider of a vehicle enters a separate trigger
 * object, and plays it backwards when the last one has left. OnFirstFrame finds the animation and
 * hooks the trigger's two events, so it has to run before either handler or ResetObjectState. Both
 * handlers share colliderCount, and OnFrame turns the text to the camera while that is above zero.
 * Wording and transforms are kept in the level's parameters.
 */
#include "game/mission/triggers/TextTrigger.h"

#include "engine/core/TypeBuilder.h"
#include "engine/render/Camera.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "engine/sprites/SpriteFont.h"
#include "game/cameras/CameraSettingsManager.h"
#include "game/mission/triggers/TriggerObject.h"
#include "game/mission/triggers/VehicleActionTrigger.h"
#include "game/ui/tween/ScenodeAnimation.h"

void TextTrigger::Describe(engine::TypeBuilder<TextTrigger>& type)
{
    type.Base<LevelElement>()
        .Field("font", &TextTrigger::font)
        .Field("trigger", &TextTrigger::trigger);
}

void TextTrigger::ElementParametersLoaded()
{
    LevelElement::ElementParametersLoaded();
    const auto place = [this](const char* key) {
        const engine::Value* value = elementParameters->Find(key);
        // Null for a key that the level does not have: the text or the trigger then stays as it
        // is.
        return value != nullptr ? value->Object<::TransformValue>() : nullptr;
    };
    font->SetText(Parameter<std::string>("text"));
    if (const auto fontTransform = place("fontTransform"))
    {
        font->Transform().SetPosition(fontTransform->Position());
        font->Transform().SetLocalScale(fontTransform->Scale());
    }
    if (const auto triggerTransform = place("triggerTransform"))
    {
        trigger->Transform().SetPosition(triggerTransform->Position());
        trigger->Transform().SetLocalScale(triggerTransform->Scale());
        trigger->Transform().SetLocalEulerAngles(triggerTransform->Rotation());
    }
}

void TextTrigger::ElementParametersSaving()
{
    LevelElement::ElementParametersSaving();
    elementParameters->Set("text", font->Text());
    elementParameters->Set("fontTransform", std::make_shared<::TransformValue>(font->Transform()));
    elementParameters->Set("triggerTransform",
                           std::make_shared<::TransformValue>(trigger->Transform()));
}

void TextTrigger::OnFirstFrame()
{
    fontAnimation = font->GetComponent<ScenodeAnimation>();
    fontAnimation->InitStartValues();
    fontAnimation->Rewind();
    trigger->TriggerEnter.Add(this, &TextTrigger::HandleTriggerEnter);
    trigger->TriggerExit.Add(this, &TextTrigger::HandleTriggerExit);
}

void TextTrigger::OnFrame()
{
    const engine::Ref<engine::Camera> camera =
        VorurazIvoz::Cameras::CameraSettingsManager::Instance().GetCurrentCamera();
    engine::Transform& text = font->Transform();
    // The text reads rightly when its forward axis points away from the camera. With the camera at
    // z 0 and the text at z 10, forward +z gives 10 and is left alone, while -z gives -10 and is
    // turned.
    if (colliderCount > 0 && camera != nullptr &&
        Dot(text.Forward(), text.Position() - camera->Transform().Position()) < 0.0f)
    {
        text.Rotate({0.0f, 180.0f, 0.0f}); // it is read from either side
    }
}

void TextTrigger::HandleTriggerEnter(engine::Collider& other)
{
    if (VehicleActionTrigger::IsVehicle(other) && colliderCount++ == 0)
    {
        fontAnimation->Play();
    }
}

void TextTrigger::HandleTriggerExit(engine::Collider& other)
{
    // Exits that come after a reset find zero and are passed over. At -1 the next entry would not
    // see 0, and the text would stay hidden.
    if (VehicleActionTrigger::IsVehicle(other) && colliderCount > 0 && --colliderCount == 0)
    {
        fontAnimation->PlayReverse();
    }
}

void TextTrigger::ResetObjectState()
{
    LevelElement::ResetObjectState();
    // Rewound and not played backwards, as the level starts over at once.
    fontAnimation->Rewind();
    colliderCount = 0;
}
