/*
 * Takes one label through the life of a message. ApplyStyle sets the colours and picks activeIcon,
 * StartAnimation stores the message, sets the text and starts the routine, and the routine unfolds
 * the label, waits and folds it again. Both ways out, the routine's end and StopAnimation, hide
 * the label before they raise AnimationFinished with the stored message. ApplyStyle has to come
 * before StartAnimation, which places the icon chosen there.
 */
#include "game/hud/MessageLabel.h"

#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "engine/sprites/SpriteFont.h"
#include "game/ui/displays/Label.h"
#include "game/ui/tween/Animator.h"

using AnimationContainers::Animator;
using engine::Vector3;

void MessageLabel::Describe(engine::TypeBuilder<MessageLabel>& type)
{
    type.Field("icons", &MessageLabel::icons);
}

void MessageLabel::ApplyStyle(const MessageStyle& style)
{
    constexpr float outlineWidth = 5.0f; // pixels
    engine::SpriteFont& font = *GetComponent<engine::SpriteFont>();
    font.SetOutlineWidth(style.outline ? outlineWidth : 0.0f);
    font.SetTopColour(style.color);
    font.SetBottomColour(style.color);

    const int icon = static_cast<int>(style.icon);
    // None is -1 and fails this test, as does a number past the end of icons; either way the label
    // shows no icon.
    const bool hasIcon = icon >= 0 && icon < static_cast<int>(icons.size());
    activeIcon = hasIcon ? icons[static_cast<std::size_t>(icon)] : nullptr;
    if (activeIcon != nullptr)
    {
        activeIcon->SetActive(true);
    }
}

void MessageLabel::StartAnimation(float duration, float animationTime, Message newMessage)
{
    message = std::move(newMessage);
    GetComponent<engine::SpriteFont>()->SetEnabled(true);
    Transform().SetPosition(message.position);
    GetComponent<Label>()->SetText(message.text);
    // Measures the text, so it has to follow SetText.
    SetIconPlacement();
    StartRoutine(DisplayMessage(animationTime, duration));
}

void MessageLabel::SetIconPlacement()
{
    if (activeIcon == nullptr)
    {
        return;
    }
    // Just left of the text, which is centred.
    const float textWidth = GetComponent<engine::SpriteFont>()->BoundingWidth();
    const float iconWidth = activeIcon->GetComponent<engine::Renderer>()->LocalBounds().size.x;
    Vector3 place = activeIcon->Transform().LocalPosition();
    // A text 6 wide and an icon 2 wide give -4: the icon reaches from -5 to -3, where the text
    // begins.
    place.x = -(textWidth + iconWidth) * 0.5f;
    activeIcon->Transform().SetLocalPosition(place);
}

engine::Routine MessageLabel::DisplayMessage(float animationTime, float duration)
{
    constexpr Vector3 folded{1.0f, 0.0f, 1.0f};
    Transform().SetLocalScale(folded);
    co_await Animator::ScaleToRealTime(&Transform(), Vector3::One(), animationTime,
                                       Ease::EaseOutElastic);
    co_await engine::RealSeconds(duration);
    co_await Animator::ScaleToRealTime(&Transform(), folded, animationTime, Ease::EaseInElastic);
    Hide();
    AnimationFinished(message);
}

void MessageLabel::StopAnimation()
{
    // Otherwise the routine would run on and raise AnimationFinished a second time.
    StopAllRoutines();
    Hide();
    AnimationFinished(message);
}

void MessageLabel::Hide()
{
    GetComponent<engine::SpriteFont>()->SetEnabled(false);
    for (const engine::Ref<engine::SceneObject>& icon : icons)
    {
        if (icon != nullptr)
        {
            icon->SetActive(false);
        }
    }
}
