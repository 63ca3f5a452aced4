#pragma once

#include "engine/core/Component.h"
#include "engine/core/Event.h"

#include <pugixml.hpp>

#include <memory>
#include <string>

using XmlDocument = std::shared_ptr<pugi::xml_document>;

/// Loads configurations and texts for testers, one at a time, and keeps copies that they have
/// edited. Unlike `XmlLoader` it neither caches nor merges.
class ConfigDownloader final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<ConfigDownloader>& type);

    /// One event of the kind follows. They do nothing while something is on its way.
    void DownloadConfig(const std::string& url);
    void DownloadFile(const std::string& url);

    engine::Event<const std::string& /*url*/, const XmlDocument&> ConfigDownloadedEvent;
    engine::Event<const std::string& /*url*/, const std::string& /*error*/>
        ConfigDownloadFailedEvent;
    engine::Event<const std::string& /*url*/, const std::string& /*text*/> FileDownloadedEvent;
    engine::Event<const std::string& /*url*/, const std::string& /*error*/> FileDownloadFailedEvent;

    /// Copies on the device, by file name.
    static void SaveConfigToFile(const std::string& fileName, const std::string& xml);

    /// Null, with a line in the log, when there is no such copy or it is damaged.
    static XmlDocument LoadConfigFromFile(const std::string& fileName);

    /// Throws a std::runtime_error that says what is wrong.
    static XmlDocument ParseXml(const std::string& text);

private:
    bool CanStart(const std::string& url);
    engine::Routine Download(std::string url, bool isConfig);

    std::string downloadingUrl; ///< empty: nothing is on its way
};
