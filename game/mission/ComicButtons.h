#pragma once

#include "game/ui/buttons/Button.h"

// The two buttons of the window that shows comics.

/// Base of both: can be seen and touched only at times.
class ComicButton : public Button
{
public:
    static void Describe(engine::TypeBuilder<ComicButton>& type);

    engine::Ref<engine::SceneObject> buttonGraphics; ///< may be absent

protected:
    void SwitchOn() { Switch(true); }
    void SwitchOff() { Switch(false); }

private:
    void Switch(bool on);
};

/// Shows the full page at once.
class SkipAnimationButton final : public ComicButton
{
public:
    static void Describe(engine::TypeBuilder<SkipAnimationButton>& type);

    void OnFirstFrame() override;
    void Release() override;
};

/// Takes the page away, as soon as the next step of the level can be played.
class EndAnimationButton final : public ComicButton
{
public:
    static void Describe(engine::TypeBuilder<EndAnimationButton>& type);

    void OnFirstFrame() override;
    void Release() override;

private:
    void HandleAnimationEnded();
    void HandleLevelLoaded();
};
