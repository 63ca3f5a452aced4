/*
 * Sets up, before a test's first line, the folders, configuration text and framework types that
 * starting Core relies on.
 */
#pragma once

#include "engine/core/Type.h"
#include "engine/files/Folders.h"
#include "engine/files/Resources.h"
#include "framework/RegisterTypes.h"
#include "framework/config/ConfigTools.h"
#include "framework/core/Core.h"
#include "tests/support/TemporaryFolder.h"
#include "tests/support/TestWorld.h"

#include <memory>
#include <string>

/// A small world with the framework's classes, folders and a configuration file.
class FrameworkWorld : public TestWorld
{
public:
    explicit FrameworkWorld(const std::string& configText = "{}")
    {
        engine::Folders::SetCurrent(engine::Folders::Below(folder.Path()));
        engine::Resources::Provide("Core/config", std::make_unique<engine::TextAsset>(configText));
        RegisterFrameworkTypes(engine::TypeRegistry::Instance());
        // Comes last because it needs the text and the types from the lines above.
        Stavix::Config::ConfigTools::LoadConfig(true);
    }

    // Members are built before the constructor's body runs, so the path exists there.
    TemporaryFolder folder;
};
