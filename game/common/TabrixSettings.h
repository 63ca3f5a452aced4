#pragma once

#include "engine/scene/DataAsset.h"

#include <string>

/// Base of settings that people write as resources, in the folder "Configuration".
class TabrixSettings : public engine::Asset
{
public:
    static constexpr const char* SettingsDirectory = "Configuration/";

    /// The settings of a file, or null when there is none of this class.
    /// @param subdirectory empty, or with a "/" at its end
    template <class T>
    static engine::Ref<T> LoadSettingsResource(const std::string& fileName,
                                               const std::string& subdirectory)
    {
        engine::AddDataAssetReader<T>();
        return engine::Resources::Load<T>(SettingsDirectory + subdirectory + fileName);
    }

    /// Where editing tools find them.
    static std::string DirectoryPath()
    {
        return std::string("Assets/Resources/") + SettingsDirectory;
    }
};
