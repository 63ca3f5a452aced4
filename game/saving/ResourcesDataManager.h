#pragma once

#include "game/saving/Serializer.h"

#include <string>

/// Reads documents that ship with the game. Derived classes say where theirs are and keep them.
class ResourcesDataManager
{
public:
    virtual ~ResourcesDataManager() = default;

protected:
    /// The bytes of a resource; empty when there is none.
    virtual engine::Bytes ReadDataFile(const std::string& path) const;
};

class BinaryResourcesDataManager : public ResourcesDataManager
{
public:
    /// Null when the resource is missing, and, with an error in the log, when it is damaged.
    template <class T>
    std::shared_ptr<T> LoadData(const std::string& path) const
    {
        const engine::Bytes bytes = ReadDataFile(path);
        return bytes.empty() ? nullptr : Serializer::Deserialize<T>(bytes);
    }
};

class XMLResourcesDataManager : public ResourcesDataManager
{
public:
    /// As above.
    template <class T>
    std::shared_ptr<T> LoadData(const std::string& path) const
    {
        const engine::Bytes bytes = ReadDataFile(path);
        return bytes.empty() ? nullptr : Serializer::DeserializeXML<T>(bytes);
    }
};
