/*
 * Brings in the list that the icon places are filled from. At the start it comes from a file kept
 * by an earlier run or, failing that, from the one shipped with the application; later it comes
 * from the web. Loads run as routines that may overlap, so each has a number and an outdated
 * answer is dropped. An accepted text goes to ParseInteractiveIconsCSV, which swaps the list,
 * refills the queue and has the places shown again.
 */
#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/files/Files.h"
#include "engine/files/Resources.h"
#include "engine/net/HttpClient.h"
#include "engine/scene/Preferences.h"
#include "sdk/config/DocumentDownload.h"
#include "sdk/config/StringUtils.h"
#include "sdk/config/XmlLoader.h"
#include "sdk/core/PluginManager.h"
#include "sdk/crosspromo/icons/PMInteractiveIconsManager.h"

using namespace engine;

namespace
{

constexpr const char* keptListKey = "PM_INTERACTIVE_ICONS_FILE";

} // namespace

void PMInteractiveIconsManager::ReadFirstList()
{
    const std::string keptList = Preferences().GetText(keptListKey);
    if (!keptList.empty())
    {
        if (FileExists(keptList))
        {
            // The kept file takes the same route as a web list, so it sets haveConfig and lets
            // icons appear, which the shipped list does not.
            LoadRemoteIconsList("file://" + keptList);
        }
        return;
    }
    if (const auto shipped = Resources::Load<TextAsset>("InteractiveIcons/InteractiveIcons"))
    {
        ParseInteractiveIconsCSV(shipped->Text(), true);
    }
}

void PMInteractiveIconsManager::LoadRemoteIconsList(const std::string& url)
{
    // A file address stays as it is, since a parameter would become part of the file name. Other
    // addresses must come without parameters of their own.
    const std::string address =
        IsFileUrl(url) ? url : url + "?lang=" + PluginManager::GetDeviceLocalization();
    StartRoutine(GetIconsList(address, ++lastLoad));
    if (const auto limit =
            ParseInt(PluginManager::GetRemoteParameter("PM_INTERACTIVE_ICONS_LIMIT")))
    {
        limitOfInteractiveIcons = *limit;
    }
}

Routine PMInteractiveIconsManager::GetIconsList(std::string url, int loadNumber)
{
    const auto transfer = DownloadDocument(url);
    co_await transfer;
    if (!transfer->Error().empty())
    {
        LogWarning("WARNING problem with connections to get interactive icons list from: " + url +
                   ": " + transfer->Error());
        co_return;
    }
    if (Trim(transfer->Text()).find_first_of("<{[") == 0)
    {
        LogWarning("This is no list of interactive icons: " + url);
        co_return; // but the log-in page of some network, for example
    }
    // If loads 1 and 2 are under way and 2 arrives first, lastTaken is 2 and load 1 is dropped.
    // Failed loads return earlier and do not touch lastTaken.
    if (loadNumber < lastTaken)
    {
        co_return; // a later one was faster
    }
    lastTaken = loadNumber;
    // KeepList comes last in the chain because it writes to disk: a list read from a file, or one
    // that arrives while the function is off, is not stored.
    const bool isNews = StringUtils::IsWebAddress(url) &&
                        PluginManager::IsFunctionalityEnable(PMFunctionality::interactive_icons) &&
                        KeepList(url, transfer->Text());
    if (isNews || !haveConfig)
    {
        ParseInteractiveIconsCSV(transfer->Text(), false);
    }
}

bool PMInteractiveIconsManager::KeepList(const std::string& url, const std::string& text)
{
    try
    {
        const std::string address = XmlLoader::DeleteUrlParameters(url);
        // The part after the scheme becomes the path inside the directory, so the address must
        // contain "://"; the caller has checked that it is a web address.
        const std::string file =
            PathInside(XmlLoader::GetXmlDirectoryPath(), address.substr(address.find("://") + 3));
        const bool isNews = !FileExists(file) || ReadTextFile(file) != text;
        if (isNews)
        {
            WriteFile(file, text);
        }
        Preferences().SetText(keptListKey, file);
        return isNews;
    }
    catch (const FileError& error)
    {
        LogWarning(std::string("The list of interactive icons cannot be kept: ") + error.what());
        // Counts as news, so the list is still used in this run although it could not be stored.
        return true;
    }
}

void PMInteractiveIconsManager::ParseInteractiveIconsCSV(const std::string& csv, bool isShipped)
{
    const InteractiveIconsList earlier = std::exchange(list, InteractiveIconsList(csv, isShipped));
    // Returns before haveConfig is set, so a shipped list fills no places.
    if (isShipped)
    {
        return;
    }
    list.ForgetPicturesOf(earlier);
    queue.Fill(list, ShownApps());
    // The first web list fills the waiting places at once. A later one reloads them at the end of
    // the frame, and stopping the pending reload makes two quick lists cause only one.
    if (!std::exchange(haveConfig, true))
    {
        ShowIconsAgain();
    }
    else if (!places.empty())
    {
        StopRoutine(reloading);
        reloading = StartRoutine(ReloadAll());
    }
}
