#pragma once

#include "game/saving/PrefNames.h"
#include "game/saving/PrefNamesInt.h"
#include "game/ui/commands/SwitchButtonCommand.h"

/// A setting that is on or off and is remembered. It is applied to each level anew. Derived classes
/// say how it is stored.
class StoredSwitchCommand : public SwitchButtonCommand
{
public:
    virtual void SetValue(bool /*state*/) {}

    void HandleButtonStateChange(bool state, SwitchButton& changed) override;
    void OnCreate() override;
    void OnFirstFrame() override;

private:
    virtual bool Load(bool defaultState) const = 0;
    virtual void Store(bool state) const = 0;
    void HandleLevelLoaded();
};

/// Such a setting that is stored as a whole number.
class PrefSwitchButtonCommand : public StoredSwitchCommand
{
public:
    static void Describe(engine::TypeBuilder<PrefSwitchButtonCommand>& type);

    PrefNamesInt pref = PrefNamesInt::Default;

private:
    bool Load(bool defaultState) const override;
    void Store(bool state) const override;
};

/// Such a setting that is stored as a fraction.
class FloatPrefSwitchButtonCommand : public StoredSwitchCommand
{
public:
    static void Describe(engine::TypeBuilder<FloatPrefSwitchButtonCommand>& type);

    PrefNames pref = PrefNames::Default;

private:
    bool Load(bool defaultState) const override;
    void Store(bool state) const override;
};

/// Switches the sounds or the music, as its preference says.
class AudioSwitchButtonCommand final : public FloatPrefSwitchButtonCommand
{
public:
    static void Describe(engine::TypeBuilder<AudioSwitchButtonCommand>& type);

    void SetValue(bool state) override;

    float valueOn = 1.0f; ///< how loud
};
