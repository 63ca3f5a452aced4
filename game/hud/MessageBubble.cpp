/*
 * Shows a text in a bubble that slides in, stays for a time and slides out again. DisplayMessage
 * sets the text, fits the bubble to it and starts a routine that later calls SlideOut; each way of
 * hiding stops that routine first.
 */
#include "game/hud/MessageBubble.h"

#include "engine/core/TypeBuilder.h"
#include "engine/physics/BoxCollider.h"
#include "engine/scene/SceneObject.h"
#include "engine/sprites/SpriteBorder.h"
#include "engine/sprites/SpriteFont.h"
#include "game/ui/tween/ScenodeAnimation.h"

void MessageBubble::Describe(engine::TypeBuilder<MessageBubble>& type)
{
    type.Field("border", &MessageBubble::border)
        .Field("font", &MessageBubble::font)
        .Field("offscreenAnimation", &MessageBubble::offscreenAnimation)
        .Field("idleAnimation", &MessageBubble::idleAnimation)
        .Field("margin", &MessageBubble::margin);
}

void MessageBubble::DisplayMessage(const std::string& text, float duration)
{
    StopAllRoutines(); // an earlier text no longer decides when the bubble goes
    font->SetText(text);
    FitToText();
    offscreenAnimation->Play();
    idleAnimation->Play();
    // The delay starts with the slide in, so its length is added: 3 s of reading and a slide of
    // 0.5 s make 3.5 s.
    StartRoutine(HideLater(duration + offscreenAnimation->animationTime));
}

void MessageBubble::FitToText()
{
    constexpr float pixels = engine::SpritePlane::pixelsPerUnit;
    // The text is measured in units and the border in pixels. The margin is added once, so it is
    // the total for both sides.
    border->SetWidth(font->BoundingWidth() * pixels + margin.x);
    border->SetHeight(font->BoundingHeight() * pixels + margin.y);
    // The collider is sized in units again and includes the margin.
    offscreenAnimation->GetComponent<engine::BoxCollider>()->SetSize(
        {border->Width() / pixels, border->Height() / pixels, 0.0f});
}

engine::Routine MessageBubble::HideLater(float delay)
{
    co_await engine::Seconds(delay);
    SlideOut();
}

void MessageBubble::SlideOut()
{
    idleAnimation->Stop();
    offscreenAnimation->PlayReverse();
}

void MessageBubble::HideMessage()
{
    StopAllRoutines();
    SlideOut();
}

void MessageBubble::HideMessageImmediate()
{
    StopAllRoutines();
    // The first frame of offscreenAnimation has the bubble outside, so rewinding hides it without
    // a slide.
    idleAnimation->Rewind();
    offscreenAnimation->Rewind();
}
