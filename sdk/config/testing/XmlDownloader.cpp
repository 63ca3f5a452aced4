/*
 * Downloads one XML document at a time, turns it into a dictionary and reports the outcome by an
 * event. An empty urlToDownload is what marks the downloader as free.
 */
#include "sdk/config/testing/XmlDownloader.h"

#include "engine/core/TypeBuilder.h"
#include "sdk/config/DocumentDownload.h"
#include "sdk/config/InnerText.h"
#include "sdk/config/ZQLogger.h"
#include "sdk/config/testing/ConfigDownloader.h"

using namespace engine;

void XmlDownloader::Describe(TypeBuilder<XmlDownloader>&) {}

void XmlDownloader::DownloadXml(const std::string& url)
{
    if (!urlToDownload.empty())
    {
        ZQLogger::Info("Can't download XML: ", url, ". Already downloading: ", urlToDownload);
        return;
    }
    urlToDownload = url;
    StartRoutine(Download(url));
}

// Takes the address by value, because the routine goes on after the caller's string may be gone.
Routine XmlDownloader::Download(std::string url)
{
    ZQLogger::Info("Start download XML: ", url);
    const auto transfer = DownloadDocument(url);
    co_await transfer;
    // Cleared before the events, so that a handler can start the next download at once.
    urlToDownload.clear();

    std::string error = transfer->Error();
    if (error.empty() && transfer->Text().empty())
    {
        error = "Downloaded XML is empty!";
    }
    if (error.empty())
    {
        try
        {
            const XmlDocument document = ConfigDownloader::ParseXml(transfer->Text());
            XmlDownloadedEvent(url, GetDictionaryFromXml(*document));
            co_return;
        }
        catch (const std::exception& exception)
        {
            error = std::string("Exception: ") + exception.what();
        }
    }
    XmlDownloadFailedEvent(url, error);
}

TextDictionary XmlDownloader::GetDictionaryFromXml(const pugi::xml_document& document)
{
    // Only direct children of the root become entries. A document without a root gives an empty
    // table.
    TextDictionary table;
    for (const pugi::xml_node node : document.document_element().children())
    {
        table.Set(node.name(), InnerText(node));
    }
    return table;
}
