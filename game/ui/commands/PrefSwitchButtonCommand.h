#pragma once

#include "game/app/PrefNames.h"
#include "game/app/PrefNamesInt.h"
#include "game/ui/commands/SwitchButtonCommand.h"

/// A setting that is on or off and is remembered. It is applied to each level anew.
class PrefSwitchButtonCommand : public SwitchButtonCommand
{
public:
    static void Describe(engine::TypeBuilder<PrefSwitchButtonCommand>& type);

    virtual void SetValue(bool /*state*/) {}

    void HandleButtonStateChange(bool state, SwitchButton& changed) override;
    void OnCreate() override;
    void OnFirstFrame() override;

    PrefNamesInt pref = PrefNamesInt::Default;

private:
    void HandleLevelLoaded();
};

/// The same for settings that are stored as fractions.
class FloatPrefSwitchButtonCommand : public SwitchButtonCommand
{
public:
    static void Describe(engine::TypeBuilder<FloatPrefSwitchButtonCommand>& type);

    virtual void SetValue(bool /*state*/) {}

    void HandleButtonStateChange(bool state, SwitchButton& changed) override;
    void OnCreate() override;
    void OnFirstFrame() override;

    PrefNames pref = PrefNames::Default;

private:
    void HandleLevelLoaded();
};

/// Switches the sounds or the music, as its preference says.
class AudioSwitchButtonCommand final : public FloatPrefSwitchButtonCommand
{
public:
    static void Describe(engine::TypeBuilder<AudioSwitchButtonCommand>& type);

    void SetValue(bool state) override;

    float valueOn = 1.0f; ///< how loud
};
