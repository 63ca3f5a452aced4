/*
 * Describes a build by type, date, count and version, and stores that description as XML among the
 * streaming assets. BuildInfoDataManager loads and saves it through one shared path, and ToString
 * turns it into the line shown on screen.
 */
#include "game/startup/BuildInfoDefinition.h"

#include "engine/core/Text.h"
#include "engine/core/TypeBuilder.h"
#include "engine/files/Files.h"
#include "engine/files/Folders.h"
#include "game/saving/Serializer.h"

void Describe(engine::TypeBuilder<BuildInfoType>& type)
{
    type.Value("NONE", BuildInfoType::NONE)
        .Value("DEVELOPMENT", BuildInfoType::DEVELOPMENT)
        .Value("RELEASE", BuildInfoType::RELEASE);
}

// Covers each data member of the struct; defaultDateFormat is a constant for ToString and is left
// out.
void BuildInfoDefinition::Describe(engine::TypeBuilder<BuildInfoDefinition>& type)
{
    type.Property("BuildType", &BuildInfoDefinition::BuildType)
        .Property("BuildDate", &BuildInfoDefinition::BuildDate)
        .Property("BuildCount", &BuildInfoDefinition::BuildCount)
        .Property("BuildVersion", &BuildInfoDefinition::BuildVersion);
}

std::string BuildInfoDefinition::ToString() const
{
    // A release with version "2.3" and count 41 begins "RELEASE BUILD, version 2.3, build 41, "
    // and ends with the date in defaultDateFormat.
    return engine::Format("{0} BUILD, version {1}, build {2}, {3}", engine::NameOf(BuildType),
                          BuildVersion, BuildCount, engine::ToText(BuildDate, defaultDateFormat));
}

std::string BuildInfoDataManager::FilePath()
{
    return engine::Folders::Current().streamingAssets + "/BuildVersion/BuildVersion.xml";
}

// Reads and parses the file anew at each call, so callers hold separate copies. Only a missing
// file is turned into null here; malformed content is left to the serializer.
std::shared_ptr<BuildInfoDefinition> BuildInfoDataManager::LoadBuildInfo()
{
    return engine::FileExists(FilePath())
               ? Serializer::DeserializeXML<BuildInfoDefinition>(engine::ReadFile(FilePath()))
               : nullptr;
}

void BuildInfoDataManager::SaveBuildInfo(const BuildInfoDefinition& buildInfo)
{
    engine::WriteFile(FilePath(), Serializer::SerializeXML(buildInfo));
}
