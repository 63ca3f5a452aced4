/*
 * Fades a loading indicator in and out on request. The static calls find the one in the scene and
 * pass on to Show or Hide, which ignore a request for the state they already have. The graphics
 * are switched on before the fade in and off only in HandleHidden, once the fade out has ended.
 */
#include "game/hud/LoadingIndicator.h"

#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "game/scenes/SceneSingleton.h"
#include "game/ui/tween/ScenodeAnimation.h"

namespace VorurazIvoz::UI
{

void LoadingIndicator::Describe(engine::TypeBuilder<LoadingIndicator>& type)
{
    type.Field("visibilityAnimation", &LoadingIndicator::visibilityAnimation)
        .Field("indicatorAnimations", &LoadingIndicator::indicatorAnimations)
        .Field("graphicsObjects", &LoadingIndicator::graphicsObjects);
}

engine::Ref<LoadingIndicator> LoadingIndicator::Instance()
{
    return SceneSingleton<LoadingIndicator>::Find();
}

void LoadingIndicator::ShowActivityView()
{
    if (const engine::Ref<LoadingIndicator> indicator = Instance())
    {
        indicator->Show();
    }
}

void LoadingIndicator::HideActivityView()
{
    if (const engine::Ref<LoadingIndicator> indicator = Instance())
    {
        indicator->Hide();
    }
}

void LoadingIndicator::OnFirstFrame()
{
    // Uses isVisible rather than false, so that a Show that came earlier is kept.
    SetGraphicsActive(isVisible);
}

void LoadingIndicator::SetGraphicsActive(bool active)
{
    for (const engine::Ref<engine::SceneObject>& object : graphicsObjects)
    {
        if (object != nullptr)
        {
            object->SetActive(active);
        }
    }
}

float LoadingIndicator::StopFade()
{
    if (!visibilityAnimation->IsPlaying())
    {
        return 0.0f;
    }
    visibilityAnimation->Stop();
    // If a fade out is interrupted by Show, HandleHidden must not be left waiting: it would run at
    // the end of the fade in and switch the graphics off.
    visibilityAnimation->AnimationFinished.Remove(this, &LoadingIndicator::HandleHidden);
    // The time is mirrored for the other direction: a fade of 1 s stopped at 0.3 s starts the
    // opposite one at 0.7 s.
    return visibilityAnimation->animationTime - visibilityAnimation->CurrentTime();
}

void LoadingIndicator::Show()
{
    if (isVisible)
    {
        return;
    }
    isVisible = true;
    const float start = StopFade();
    SetGraphicsActive(true);
    visibilityAnimation->Play(start);
    for (const engine::Ref<ScenodeAnimation>& animation : indicatorAnimations)
    {
        // Goes on from where the animation stands, so that coming back during a fade out makes no
        // jump.
        animation->Play(animation->CurrentTime());
    }
}

void LoadingIndicator::Hide()
{
    if (!isVisible)
    {
        return;
    }
    isVisible = false;
    const float start = StopFade();
    // Must come after StopFade, which takes this handler away.
    visibilityAnimation->AnimationFinished.Add(this, &LoadingIndicator::HandleHidden);
    visibilityAnimation->PlayReverse(start);
}

void LoadingIndicator::HandleHidden(ScenodeAnimation&)
{
    // The handler serves one fade out; left in place, it would also answer the end of the next
    // fade in.
    visibilityAnimation->AnimationFinished.Remove(this, &LoadingIndicator::HandleHidden);
    for (const engine::Ref<ScenodeAnimation>& animation : indicatorAnimations)
    {
        animation->Stop();
    }
    SetGraphicsActive(false);
}

} // namespace VorurazIvoz::UI
