/*
 * Lets scene objects play a chosen Sound through the scene's AudioManager, either on a call to
 * Play or, for ButtonSound, on a press of the button beside it.
 */
#include "game/sound/ObjectSound.h"

#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "game/frontend/ChapterOpenButtonCommand.h"
#include "game/sound/AudioManager.h"
#include "game/ui/buttons/Button.h"

void ObjectSound::Describe(engine::TypeBuilder<ObjectSound>& type)
{
    type.Field("sound", &ObjectSound::sound).Method("Play", &ObjectSound::Play);
}

void ObjectSound::Play()
{
    // Looked up at each call; in a scene without a manager the call does nothing.
    if (const engine::Ref<AudioManager> audio = AudioManager::Instance())
    {
        audio->Play(sound, true);
    }
}

void ButtonSound::Describe(engine::TypeBuilder<ButtonSound>& type)
{
    type.Base<ObjectSound>();
}

void ButtonSound::OnCreate()
{
    // Without a Button on the object nothing is subscribed, and Play has to be called from
    // elsewhere.
    if (const engine::Ref<Button> button = GetComponent<Button>())
    {
        button->ButtonDown.Add(this, &ButtonSound::HandleButtonDown);
    }
}

void ButtonSound::HandleButtonDown(Button&)
{
    // A locked chapter that cannot be bought either does not answer.
    const auto chapter = GetComponent<ChapterOpenButtonCommand>();
    // Silent in one case only: a chapter command is present, it is locked and it cannot be
    // unlocked. An ordinary button has no such command and plays.
    if (chapter == nullptr || !chapter->IsLocked() || chapter->CanUnlock())
    {
        Play();
    }
}
