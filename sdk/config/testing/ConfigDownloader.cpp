/*
 * Downloads one document at a time and answers with an event that carries its text or the parsed
 * XML. downloadingUrl serves as the lock: CanStart sets it and Download clears it after the
 * transfer, and a request in between is logged and dropped without an event. Separately, configs
 * can be saved to a local folder and parsed again from there; failures of that go to the log, not
 * to an event.
 */
#include "sdk/config/testing/ConfigDownloader.h"

#include "engine/core/TypeBuilder.h"
#include "engine/files/Files.h"
#include "engine/files/Folders.h"
#include "sdk/config/DocumentDownload.h"
#include "sdk/config/ZQLogger.h"

using namespace engine;

namespace
{

/// Throws a FileError when the name leads elsewhere.
std::string PathOf(const std::string& fileName)
{
    return PathInside(Folders::Current().persistent + "/PMLocalConfigs", fileName);
}

} // namespace

void ConfigDownloader::Describe(TypeBuilder<ConfigDownloader>&) {}

void ConfigDownloader::DownloadConfig(const std::string& url)
{
    if (CanStart(url))
    {
        StartRoutine(Download(url, true));
    }
}

void ConfigDownloader::DownloadFile(const std::string& url)
{
    if (CanStart(url))
    {
        StartRoutine(Download(url, false));
    }
}

bool ConfigDownloader::CanStart(const std::string& url)
{
    if (!downloadingUrl.empty())
    {
        ZQLogger::Info("Can't download file/config: ", url,
                       ". Already downloading: ", downloadingUrl, ". Please wait.");
        return false;
    }
    // A true answer also takes the lock, so the caller has to start Download, which is what
    // releases it.
    downloadingUrl = url;
    return true;
}

Routine ConfigDownloader::Download(std::string url, bool isConfig)
{
    const auto transfer = DownloadDocument(url);
    co_await transfer;
    // The lock is released before the events below, so a listener can start the next download from
    // within its handler.
    downloadingUrl.clear();

    std::string error;
    if (!transfer->Error().empty())
    {
        error = "Error: " + transfer->Error();
    }
    else if (transfer->Text().empty())
    {
        error = "Downloaded config is empty!";
    }
    else if (!isConfig)
    {
        FileDownloadedEvent(url, transfer->Text());
        co_return;
    }
    else
    {
        // The try covers the listeners as well as the parser, so a std::exception from either ends
        // in the failure event.
        try
        {
            ConfigDownloadedEvent(url, ParseXml(transfer->Text()));
            co_return;
        }
        catch (const std::exception& exception)
        {
            error = std::string("Exception: ") + exception.what();
        }
    }
    (isConfig ? ConfigDownloadFailedEvent : FileDownloadFailedEvent)(url, error);
}

XmlDocument ConfigDownloader::ParseXml(const std::string& text)
{
    auto document = std::make_shared<pugi::xml_document>();
    // pugixml parses a copy of the text, so the document stays valid after the text is gone. Empty
    // text counts as an error, because it has no root element.
    const pugi::xml_parse_result result = document->load_buffer(text.data(), text.size());
    if (!result)
    {
        throw std::runtime_error(result.description());
    }
    return document;
}

void ConfigDownloader::SaveConfigToFile(const std::string& fileName, const std::string& xml)
{
    try
    {
        // PathOf is called inside the try, so a name that leads out of the folder ends as a
        // warning too, and nothing is written.
        WriteFile(PathOf(fileName), xml);
        ZQLogger::Info("Config saved to file SUCCESSFULLY: ", fileName);
    }
    catch (const FileError& error)
    {
        ZQLogger::Warning("CAN'T save file: ", fileName, "! Exception: ", error.what());
    }
}

XmlDocument ConfigDownloader::LoadConfigFromFile(const std::string& fileName)
{
    try
    {
        const std::string path = PathOf(fileName);
        // A file that was never saved is an expected case and gets its own message rather than a
        // read error.
        if (FileExists(path))
        {
            return ParseXml(ReadTextFile(path));
        }
        ZQLogger::Info(LogPriority::High,
                       "Config file NOT FOUND! Download the config and save first. ", path);
    }
    catch (const std::exception& error)
    {
        ZQLogger::Warning("CAN'T read config file: ", fileName, "! Exception: ", error.what());
    }
    // Null stands for a missing file, a refused name and damaged XML alike; the log tells them
    // apart.
    return nullptr;
}
