#pragma once

#include "engine/core/Component.h"
#include "engine/core/Event.h"
#include "sdk/core/SdkTypes.h"

#include <pugixml.hpp>

#include <string>

/// Loads campaigns for testers to look at, one at a time.
class XmlDownloader final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<XmlDownloader>& type);

    /// One of the events follows. It does nothing while something is on its way.
    void DownloadXml(const std::string& url);

    engine::Event<const std::string& /*url*/, const TextDictionary&> XmlDownloadedEvent;
    engine::Event<const std::string& /*url*/, const std::string& /*error*/> XmlDownloadFailedEvent;

    /// The elements of the root, the last one of each name.
    static TextDictionary GetDictionaryFromXml(const pugi::xml_document& document);

private:
    engine::Routine Download(std::string url);

    std::string urlToDownload; ///< empty: nothing is on its way
};
