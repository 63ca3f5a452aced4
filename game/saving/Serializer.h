#pragma once

#include "engine/core/Log.h"
#include "engine/serialise/Serialiser.h"

#include <memory>

/// Documents for those who go on without: what fails is logged, and the result is missing.
class Serializer
{
public:
    /// The binary form; empty when the graph cannot be stored.
    template <class T>
    static engine::Bytes Serialize(const T& values)
    {
        return Write(values, engine::DocumentForm::Binary);
    }

    /// Null when the bytes are damaged or hold something else.
    template <class T>
    static std::shared_ptr<T> Deserialize(engine::ByteView input)
    {
        return Read<T>(input, engine::DocumentForm::Binary);
    }

    /// The same in the XML form.
    template <class T>
    static engine::Bytes SerializeXML(const T& values)
    {
        return Write(values, engine::DocumentForm::Xml);
    }

    template <class T>
    static std::shared_ptr<T> DeserializeXML(engine::ByteView input)
    {
        return Read<T>(input, engine::DocumentForm::Xml);
    }

private:
    template <class T>
    static engine::Bytes Write(const T& values, engine::DocumentForm form)
    {
        try
        {
            return engine::Serialise(values, form);
        }
        catch (const std::exception& error)
        {
            engine::LogError(error.what());
            return {};
        }
    }

    template <class T>
    static std::shared_ptr<T> Read(engine::ByteView input, engine::DocumentForm form)
    {
        try
        {
            return engine::Deserialise<T>(input, form);
        }
        catch (const std::exception& error)
        {
            engine::LogError(error.what());
            return nullptr;
        }
    }
};
