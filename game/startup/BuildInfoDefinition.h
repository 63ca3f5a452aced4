#pragma once

#include "engine/core/DateTime.h"

#include <cstdint>
#include <memory>
#include <string>

namespace engine
{
template <class T>
class TypeBuilder;
}

enum class BuildInfoType : std::int32_t
{
    NONE = 0,
    DEVELOPMENT = 1,
    RELEASE = 2
};
void Describe(engine::TypeBuilder<BuildInfoType>& type);

/// Which build of the game this is.
struct BuildInfoDefinition
{
    static constexpr const char* defaultDateFormat = "yyyy/MM/dd HH:mm";

    BuildInfoType BuildType = BuildInfoType::NONE;
    engine::DateTime BuildDate = engine::DateTime::Now();
    int BuildCount = 1;
    std::string BuildVersion = "1.0";

    /// "DEVELOPMENT BUILD, version 1.0, build 1, 2020/01/31 12:00"
    std::string ToString() const;

    static void Describe(engine::TypeBuilder<BuildInfoDefinition>& type);
};

/// Reads and writes the description that ships with a build.
class BuildInfoDataManager
{
public:
    /// Null when there is none.
    static std::shared_ptr<BuildInfoDefinition> LoadBuildInfo();
    static void SaveBuildInfo(const BuildInfoDefinition& buildInfo);

private:
    static std::string FilePath();
};
