/*
 * Downloads a configuration in a routine, turns it into a table and reports the outcome by events.
 * ReadXml judges fresh and kept documents alike; KeepCopy and ReadCopy find the same file through
 * FindCopyFile. LoadXml holds the one running routine in loading and stops it before starting
 * another.
 */
#include "sdk/config/XmlLoader.h"

#include "engine/core/Encoding.h"
#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/core/Time.h"
#include "engine/files/Files.h"
#include "engine/files/Folders.h"
#include "sdk/config/DocumentDownload.h"
#include "sdk/config/InnerText.h"
#include "sdk/config/ZQLogger.h"
#include "sdk/core/PluginManager.h"

#include <algorithm>

using namespace engine;

namespace
{

/// Documents that ship with the game are asked for by their path alone.
std::string AddressOf(const std::string& url)
{
    // A path that matches no shipped resource is passed on unchanged, as are web addresses.
    const auto file = Resources::FindFile(url, {".xml"});
    return file ? "file://" + *file : url;
}

/// The file that keeps the document of a web address; none for other addresses. Throws a FileError
/// when it would lie elsewhere than the others.
std::optional<std::string> FindCopyFile(const std::string& url)
{
    for (const std::string_view scheme : {"http://", "https://"})
    {
        if (url.starts_with(scheme))
        {
            // Without scheme and parameters, "host/a.xml?v=1" and "host/a.xml?v=2" share one file,
            // over either scheme, and the later download replaces the earlier.
            return PathInside(XmlLoader::GetXmlDirectoryPath(),
                              XmlLoader::DeleteUrlParameters(url).substr(scheme.size()));
        }
    }
    return std::nullopt;
}

void KeepCopy(const std::string& url, const std::string& text)
{
    try
    {
        if (const std::optional<std::string> file = FindCopyFile(url))
        {
            WriteFile(*file, text);
        }
    }
    catch (const FileError& error)
    {
        // Only logged: the document has arrived and is delivered even if it can't be stored.
        LogWarning(std::string("XmlLoader :: Cannot keep the configuration: ") + error.what());
    }
}

} // namespace

Ref<XmlLoader> XmlLoader::instance;

void XmlLoader::Describe(TypeBuilder<XmlLoader>& type)
{
    type.Name("ZQSDK.Configs.XmlLoader");
}

void XmlLoader::Init()
{
    instance = this;
}

void XmlLoader::LoadXml(const std::string& url)
{
    ZQLogger::Info(From(*this), "Start loading XML from url: ", url);
    // Stopped first, so that the abandoned request raises no events that could be taken for the
    // answer to the new one.
    StopRoutine(loading);
    loading = StartRoutine(LoadXmlFromServer(url));
}

Routine XmlLoader::LoadXmlFromServer(std::string url)
{
    constexpr float longestLimit = 600; // s, also without one: a server may send drop by drop
    // With a limit of 10, the wait below ends after 10 s, although the transfer itself is allowed
    // 600. With 0 the wait has no end of its own, and only the 600 s apply.
    const float limit = GetTimeout();
    const auto transfer =
        DownloadDocument(HttpRequest::Get(AddressOf(url)), std::max(limit, longestLimit));
    const double end = Time::Real() + limit;
    co_await Until([&] { return transfer->IsDone() || (limit > 0 && Time::Real() >= end); });

    // Asks the transfer rather than the clock, so a document that is complete just at the deadline
    // still counts.
    const bool isTooLate = !transfer->IsDone();
    bool mayUseCopy = true;
    if (isTooLate)
    {
        ZQLogger::Warning(From(*this), "FAILED to download config, TIMEOUT reached! ", url);
        transfer->Abort();
    }
    else if (!transfer->Error().empty())
    {
        LogWarning("XmlLoader :: ERROR XML!!! -> done? True, ERROR: " + transfer->Error() +
                   ", url: " + url);
        LogWarning("XmlLoader :: Connection problems? Make sure that your Internet connection is "
                   "working. Disable the antivirus software.");
    }
    else if (const std::optional<TextDictionary> document = ReadXml(transfer->Text()))
    {
        ZQLogger::Info(From(*this), "Xml file downloaded SUCCESSFULLY! ", url);
        // Only after ReadXml has accepted the text, so that a damaged answer can't replace a good
        // copy.
        KeepCopy(url, transfer->Text());
        XmlDownloadSuccessEvent();
        // Comes last because a listener may call LoadXml for the next document, which stops this
        // very routine. The use of a copy further down keeps to the same order.
        XmlLoadEvent(*document);
        co_return;
    }
    else
    {
        LogWarning("XmlLoader :: What has arrived is damaged, or no configuration at all: " + url);
        // At the start the copy is better than nothing; later the game has what it runs on.
        mayUseCopy = !PluginManager::IsPluginManagerReady();
    }

    const std::optional<TextDictionary> copy = mayUseCopy ? ReadCopy(url) : std::nullopt;
    if (!copy)
    {
        XmlLoadFailEvent(url);
    }
    // After a timeout there is no download event, so isConfigDownloaded in RemoteConfig keeps its
    // earlier value.
    if (!isTooLate)
    {
        XmlDownloadFailEvent();
    }
    if (copy)
    {
        XmlLoadEvent(*copy);
    }
}

std::string XmlLoader::DeleteUrlParameters(const std::string& url)
{
    // Without a "?", the search gives npos and substr returns the whole address.
    const std::size_t query = url.find('?', 1);
    return url.substr(0, query);
}

std::string XmlLoader::GetXmlDirectoryPath()
{
    return Folders::Current().persistent + "/PMXmls";
}

std::optional<TextDictionary> XmlLoader::ReadXml(const std::string& text)
{
    pugi::xml_document document;
    // The declaration is kept so that the first child can tell the encoding, and comments are kept
    // because they become entries below.
    const pugi::xml_parse_result result =
        document.load_buffer(text.data(), text.size(),
                             pugi::parse_default | pugi::parse_comments | pugi::parse_declaration);
    if (!result)
    {
        LogInfo(std::string("XmlLoader :: Exception during Read XML From file: ") +
                result.description());
        return std::nullopt;
    }
    const std::string characterSet = document.first_child().attribute("encoding").value();
    // Text that survives the way to UTF-32 and back is valid UTF-8, whatever it declares. A
    // document in plain ASCII that names another character set therefore passes; one with bytes
    // that don't fit is refused.
    if (result.encoding == pugi::encoding_utf8 && !characterSet.empty() &&
        ToLower(characterSet) != "utf-8" && ToUtf8(ToUtf32(text)) != text)
    {
        LogWarning("XmlLoader :: A configuration is written in " + characterSet +
                   ", which can't be read: use UTF-8");
        return std::nullopt;
    }
    const pugi::xml_node config = document.child("config");
    if (!config)
    {
        // The log-in page of some network, for example.
        LogInfo("XmlLoader :: This is no configuration, it has no \"config\"");
        return std::nullopt;
    }
    TextDictionary entries;
    for (const pugi::xml_node node : config.children())
    {
        const bool isComment = node.type() == pugi::node_comment;
        // Comments have no name of their own, so they go under "#comment".
        entries.Add(isComment ? "#comment" : node.name(), Trim(InnerText(node)));
    }
    return entries;
}

std::optional<TextDictionary> XmlLoader::ReadCopy(const std::string& url)
{
    try
    {
        // Resource paths have no copy file and end up as none, just like documents that were never
        // kept.
        const std::optional<std::string> file = FindCopyFile(url);
        return file && FileExists(*file) ? ReadXml(ReadTextFile(*file)) : std::nullopt;
    }
    catch (const FileError& error)
    {
        LogWarning(std::string("XmlLoader :: Cannot read the kept configuration: ") + error.what());
        return std::nullopt;
    }
}

float XmlLoader::GetTimeout()
{
    // Until a number can be read from the local parameters, each load asks again and uses the 10
    // s; once found, the value stays for good.
    if (!timeoutFromPlist)
    {
        if (const auto given = ParseFloat(PluginManager::GetLocalParameter("timeout")))
        {
            timeout = *given;
            timeoutFromPlist = true;
        }
    }
    return timeout;
}
