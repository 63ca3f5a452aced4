#pragma once

#include "engine/core/Dictionary.h"

#include <string>

enum class PMNResourceType
{
    texture = 0,
    text_asset = 1,
    mesh = 2,
};

/// Where a resource comes from.
enum class PMNResourcePlace
{
    vantor_resource = 0, ///< ships with the application
    normal_file = 1,     ///< lies in the cache's folder
    url = 2,             ///< is still to be downloaded
};

struct PMResource
{
    PMNResourceType type = PMNResourceType::texture;
    PMNResourcePlace place = PMNResourcePlace::url;
    std::string path; ///< of the resource, of the file below the cache's folder, or the address
};

/// What the resource cache knows, by tag, and its file: one value a line.
struct PMResourcesInfo
{
    bool cacheOnlyOnDemand = true; ///< nothing is downloaded before somebody asks for it
    engine::Dictionary<std::string, PMResource> resources;

    /// Throws a FileError when it cannot be written.
    void Serialize(const std::string& path) const;

    /// Throws a std::runtime_error when the file is damaged. One of another version is empty.
    static PMResourcesInfo Deserialize(const std::string& path);
};
