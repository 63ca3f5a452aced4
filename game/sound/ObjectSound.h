#pragma once

#include "engine/core/Component.h"
#include "game/sound/Sound.h"

class Button;

/// Plays a sound when it is told to.
class ObjectSound : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<ObjectSound>& type);

    virtual void Play();

    Sound sound = Sound::Default;
};

/// Plays it when the button on its object is pressed.
class ButtonSound final : public ObjectSound
{
public:
    static void Describe(engine::TypeBuilder<ButtonSound>& type);

    void OnCreate() override;

private:
    void HandleButtonDown(Button& button);
};
