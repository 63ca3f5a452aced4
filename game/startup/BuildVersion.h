#pragma once

#include "engine/core/Geometry.h"
#include "game/scenes/TesselSingleton.h"
#include "game/startup/BuildInfoDefinition.h"

/// Knows which build runs, and has it shown where that is wanted.
class BuildVersion final : public BuildVersionInfo::TesselSingleton<BuildVersion>
{
public:
    static void Describe(engine::TypeBuilder<BuildVersion>&) {}

    /// In development builds, and wherever the publisher asks for it.
    bool CanDisplayBuildInformation() const;

    void OnCreate() override;

    std::shared_ptr<BuildInfoDefinition> BuildInfo; ///< null for a build without description

private:
    void ShowBuildInformation();
};

/// Writes the build at the bottom of the screen.
class BuildVersionGUI final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<BuildVersionGUI>&) {}

    void OnCreate() override;
    void OnGui() override;

private:
    std::string buildInfoString;
    engine::Rect labelPlacement;
    int fontSize = 20;
};
