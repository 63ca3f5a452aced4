#pragma once

#include "engine/scene/TimeHold.h"
#include "game/devtools/PaxelWindow.h"

// Windows that change the running game.

/// How far the camera on its object sees, or else the level's.
class GUICameraFarClipPlane final : public PaxelWindow
{
public:
    static void Describe(engine::TypeBuilder<GUICameraFarClipPlane>& type);

    GUICameraFarClipPlane() { title = "Draw distance"; }

private:
    void Draw() override;
};

/// How fast game time runs. A text that is no number stops it.
class GUITimeScale final : public PaxelWindow
{
public:
    static void Describe(engine::TypeBuilder<GUITimeScale>& type);

    GUITimeScale() { title = "Time scale"; }

private:
    void Draw() override;

    engine::TimeHold pace{"developer"};
};

/// The scenery that the next level is loaded with.
class GUIDisplayLevelSettings final : public PaxelWindow
{
public:
    static void Describe(engine::TypeBuilder<GUIDisplayLevelSettings>& type);

    GUIDisplayLevelSettings() { title = "Scenery"; }

private:
    void Draw() override;
};

/// A text that any code may set.
class GUIDebugLabel final : public PaxelWindow
{
public:
    static void Describe(engine::TypeBuilder<GUIDebugLabel>& type);

    GUIDebugLabel() { title = "Message"; }

    static inline std::string labelContent;

private:
    void Draw() override;
};

/// Switches objects of the scene on and off.
class GUIObjectEnabler final : public PaxelWindow
{
public:
    static void Describe(engine::TypeBuilder<GUIObjectEnabler>& type);

    GUIObjectEnabler();

    std::vector<engine::Ref<engine::SceneObject>> objects;

private:
    void Draw() override;
};

class GUIUnlockAll final : public PaxelWindow
{
public:
    static void Describe(engine::TypeBuilder<GUIUnlockAll>& type);

    GUIUnlockAll();

private:
    void Draw() override;
};

/// Loads scenes as they are, without those that belong to them.
class LoadSceneGUI final : public PaxelWindow
{
public:
    static void Describe(engine::TypeBuilder<LoadSceneGUI>& type);

    LoadSceneGUI();

    std::vector<std::string> sceneName{"loading", "yard", "empty"};

private:
    void Draw() override;
};

/// Upgrades the vehicle that is driven, and starts the level again with it.
class GarageUpgradesTest final : public PaxelWindow
{
public:
    static void Describe(engine::TypeBuilder<GarageUpgradesTest>& type);

    GarageUpgradesTest();

private:
    void Draw() override;
};
