#pragma once

#include "engine/files/Resources.h"
#include "engine/serialise/Serialiser.h"

#include <memory>
#include <stdexcept>
#include <string>

/// The SDK's own documents.
enum class XMLFile
{
    iospluginmanager = 0,
};

/// Reads objects from the XML documents that ship with the application.
class Serialization
{
public:
    /// Throws a std::runtime_error when there is no such text, or it holds no T.
    template <class T>
    static std::shared_ptr<T> DeserializeXML(const std::string& path)
    {
        const auto text = engine::Resources::Load<engine::TextAsset>(path);
        if (text == nullptr)
        {
            throw std::runtime_error("There is no document " + path);
        }
        return engine::Deserialise<T>(engine::AsBytes(text->Text()), engine::DocumentForm::Xml);
    }
    template <class T>
    static std::shared_ptr<T> DeserializeXML(XMLFile file)
    {
        return DeserializeXML<T>(GetFileDirectory(file));
    }
    template <class T>
    static std::shared_ptr<T> DeserializeXML(XMLFile directory, const std::string& fileName)
    {
        return DeserializeXML<T>(GetFileDirectory(directory) + "/" + fileName);
    }

    static std::string GetFileDirectory(XMLFile /*file*/)
    {
        return "PluginManager/common/iospluginmanager";
    }
};
