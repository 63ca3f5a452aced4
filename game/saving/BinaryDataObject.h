#pragma once

#include "engine/files/Resources.h"
#include "game/saving/Serializer.h"

/// A resource that holds a document: a level, the game's configuration, a vehicle's settings.
class BinaryDataObject final : public engine::Asset
{
public:
    engine::Bytes data;

    /// Null when the bytes are no binary document of a T.
    template <class T>
    std::shared_ptr<T> GetDeserialized() const
    {
        return Serializer::Deserialize<T>(data);
    }

    /// Tells the resources which files are such: the content compiler's, and XML written by hand.
    static void AddReader();
};
