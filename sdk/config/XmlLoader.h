#pragma once

#include "engine/core/Component.h"
#include "engine/core/Event.h"
#include "sdk/core/SdkTypes.h"

#include <optional>
#include <string>

/// Loads one configuration document at a time: from a web address, or by the path of a resource.
/// Each that arrives from the web is kept on the device, under the path that it has on its server,
/// and serves again when the server cannot be reached, and at the start also when it sends
/// something else. Later that is a failure: the game keeps what it has.
class XmlLoader final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<XmlLoader>& type);

    static engine::Ref<XmlLoader> Instance() { return instance; }

    /// Makes this the loader in use.
    void Init();

    /// Loads a document; one that is still on its way is given up. Exactly one of the first two
    /// events follows, in a later frame.
    void LoadXml(const std::string& url);

    engine::Event<const TextDictionary&> XmlLoadEvent;
    engine::Event<const std::string& /*url*/> XmlLoadFailEvent;

    /// What became of the download itself.
    engine::Event<> XmlDownloadSuccessEvent;
    engine::Event<> XmlDownloadFailEvent;

    /// The address without what follows its path.
    static std::string DeleteUrlParameters(const std::string& url);

    /// The folder of the kept documents.
    static std::string GetXmlDirectoryPath();

    /// Reads the children of a "config" element, the first of each name. None for any other text.
    static std::optional<TextDictionary> ReadXml(const std::string& text);

    /// What was kept of a document; none when there is nothing that can be read.
    static std::optional<TextDictionary> ReadCopy(const std::string& url);

private:
    engine::Routine LoadXmlFromServer(std::string url);

    /// How long to wait for a server, s; 0 for as long as it takes.
    float GetTimeout();

    static engine::Ref<XmlLoader> instance;

    float timeout = 10;
    bool timeoutFromPlist = false;
    engine::RoutineHandle loading;
};
