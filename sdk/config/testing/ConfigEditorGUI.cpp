/*
 * Shows a screen on which a tester loads, edits and saves the table of configuration keys. A
 * document comes from the web, from the shipped resources or from a copy on the device, and in
 * each case ends in `TakeDocument`, which fills `doc` and `configDict` and passes the table to
 * `PluginManager`. Edits change only `configDict`; `WriteDocument` carries them back into `doc`,
 * and `ApplyChanges` and `SaveToFile` go on from there. `GetConfigUrls` has to run before the
 * addresses are used. Questions to the tester are answered later, through `PopupButtonClicked`,
 * with `waitingForChoice` as the link between the two.
 */
#include "sdk/config/testing/ConfigEditorGUI.h"

#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/core/TypeBuilder.h"
#include "engine/files/Resources.h"
#include "engine/gui/Gui.h"
#include "engine/scene/Preferences.h"
#include "engine/scene/SceneObject.h"
#include "sdk/config/InnerText.h"
#include "sdk/config/PMUtils.h"
#include "sdk/config/PlistLocalConfig.h"
#include "sdk/config/RemoteConfig.h"
#include "sdk/config/StringUtils.h"
#include "sdk/config/ZQLogger.h"
#include "sdk/config/testing/ButtonArranger.h"
#include "sdk/config/testing/XmlDownloader.h"
#include "sdk/core/PluginManager.h"

#include <algorithm>
#include <sstream>

using namespace engine;

namespace
{

// --- Places, as parts of the screen

constexpr float headerTop = TesterScreen::top + 0.01f;
constexpr float headerHeight = 0.09f;
// Each place below the header is reckoned from the one above it, so a changed height moves
// everything beneath it and nothing has to be adjusted by hand.
constexpr float tableTop = headerTop + headerHeight;
constexpr float tableHeight = 0.4f;
constexpr float editTop = tableTop + tableHeight + 0.01f;
constexpr float buttonsTop = editTop + 2 * TesterScreen::rowHeight + 0.02f;

// These texts are both the captions of the popup buttons and the answers that `PopupButtonClicked`
// compares, so they must differ from one another.
constexpr const char* once = "ONCE";
constexpr const char* always = "ALWAYS";
constexpr const char* removeKey = "REMOVE";
constexpr const char* cancel = "CANCEL";

/// Testers see the server itself, without the cache before it.
std::string StripCdnFromUrl(const std::string& url)
{
    // "//cdn.host/a.xml" becomes "//host/a.xml". An address without that part stays as it is.
    return Replace(url, "//cdn.", "//");
}

bool IsCampaign(const std::string& key)
{
    // The marker may stand anywhere in the key, whereas a cross promo key must begin with its own.
    return key.find("ADS_CAMPAIGN") != std::string::npos ||
           key.find("LOCATION_CAMPAIGN") != std::string::npos;
}

bool IsCrossPromoConfig(const std::string& key)
{
    return key.starts_with("PM_CROSS_PROMO_CONFIG");
}

bool IsLetter(char c)
{
    // Bytes from 0x80 up belong to multi-byte UTF-8 characters and count as letters. The cast is
    // needed because `char` may be signed; such bytes would then be negative and never reach 0x80.
    return (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z') || c == '_' ||
           static_cast<unsigned char>(c) >= 0x80;
}

/// Where a campaign's file lies: its name may lead up from the folder of the campaigns.
std::string ResolveCampaign(std::string folder, std::string name)
{
    // A complete address is taken as it is. Otherwise each leading "../" takes one part off the
    // folder: "a/b/" with "../c.xml" is first cut to "a/b", then to "a", and gives "a/c.xml".
    if (StringUtils::IsWebAddress(name))
    {
        return name;
    }
    const auto dropLastPart = [&folder] {
        // Without a slash `rfind` gives `npos`, and the minimum then leaves the folder at its full
        // length instead of asking `resize` for a huge one.
        folder.resize(std::min(folder.rfind('/'), folder.size()));
    };
    // The closing slash has to go first, or the first "../" would remove only that slash and not
    // the last folder.
    if (folder.ends_with('/'))
    {
        folder.pop_back();
    }
    if (name.starts_with('/'))
    {
        name.erase(0, 1);
    }
    while (name.starts_with("../"))
    {
        name.erase(0, 3);
        dropLastPart();
    }
    return folder + "/" + name;
}

} // namespace

void ConfigEditorGUI::Describe(TypeBuilder<ConfigEditorGUI>& type)
{
    type.Base<TesterScreen>();
}

void ConfigEditorGUI::OnCreate()
{
    using Self = ConfigEditorGUI;
    // This one downloader serves two purposes: its config events bring the main configuration, its
    // file events the raw text of a cross promo configuration. Campaigns go through
    // `XmlDownloader`.
    configDownloader = &Object().AddComponent<ConfigDownloader>();
    configDownloader->ConfigDownloadedEvent.Add(this, &Self::ConfigDownloaded);
    configDownloader->ConfigDownloadFailedEvent.Add(this, &Self::ConfigDownloadFailed);
    configDownloader->FileDownloadedEvent.Add(this, &Self::CrossPromoDownloaded);
    configDownloader->FileDownloadFailedEvent.Add(this, &Self::CrossPromoDownloadFailed);
    xmlDownloader = &Object().AddComponent<XmlDownloader>();
    xmlDownloader->XmlDownloadedEvent.Add(this, &Self::CampaignDownloaded);
    xmlDownloader->XmlDownloadFailedEvent.Add(this, &Self::CampaignDownloadFailed);
}

void ConfigEditorGUI::OnEnable()
{
    // The event reports the buttons of all popups, not just those of this screen, and `OnDisable`
    // must take back exactly this registration.
    PluginManager::PopupButtonClickEvent.Add(this, &ConfigEditorGUI::PopupButtonClicked);
}

void ConfigEditorGUI::OnDisable()
{
    PluginManager::PopupButtonClickEvent.Remove(this, &ConfigEditorGUI::PopupButtonClicked);
}

void ConfigEditorGUI::ShowConfigEditorGUI(const std::string& testSuffix)
{
    testConfigSuffix = testSuffix;
    GetConfigUrls();
    // A table that is already there is kept, with its edits, when the screen is opened again. It
    // is empty before the first load and after a failed one, and then opening loads again.
    if (configDict.empty())
    {
        customConfigUrlText = currentConfigUrl;
        DownloadConfig(currentConfigUrl);
    }
    // Read after the load was started, because `DownloadConfig` deletes this entry. Read earlier,
    // the header would name a campaign from before.
    currentCampaignUrl = Preferences().GetText(PlayerPrefsKeys::PMLoadedCampaign);
    Show();
}

// --- Addresses and loading

void ConfigEditorGUI::GetConfigUrls()
{
    originalConfigUrl = StripCdnFromUrl(PluginManager::GetLocalParameter("xmlUrl"));
    currentConfigUrl = StripCdnFromUrl(RemoteConfig::XmlUrl());
    // With the suffix "_TEST" a current address ending in "config.xml_TEST" is cut by five
    // characters and ends in "config.xml". An address without the suffix is taken as the
    // production one unchanged.
    configUrlProduction = currentConfigUrl;
    if (!testConfigSuffix.empty() && currentConfigUrl.ends_with(testConfigSuffix))
    {
        configUrlProduction.resize(currentConfigUrl.size() - testConfigSuffix.size());
    }
}

std::string ConfigEditorGUI::FileName() const
{
    // If there is no slash, `npos + 1` wraps round to 0 and the whole address is the name.
    // Addresses that end in the same part share one copy on the device.
    return currentConfigUrl.substr(currentConfigUrl.rfind('/') + 1);
}

void ConfigEditorGUI::SwitchConfig(ConfigType type)
{
    // `currentConfigUrl` is set before the load and keeps its new value if that fails. The header,
    // the name of the device copy and the address for the next launch all follow it.
    switch (type)
    {
    case ConfigType::Original:
        currentConfigUrl = originalConfigUrl;
        break;
    case ConfigType::Production:
        currentConfigUrl = configUrlProduction;
        break;
    case ConfigType::Test:
        // The suffix is whatever the text field holds now, while the production address dates from
        // the last opening of the screen.
        currentConfigUrl = configUrlProduction + testConfigSuffix;
        break;
    case ConfigType::Custom:
        currentConfigUrl = StripCdnFromUrl(customConfigUrlText);
        break;
    }
    DownloadConfig(currentConfigUrl);
}

void ConfigEditorGUI::DownloadConfig(const std::string& url)
{
    ZQLogger::Info(LogPriority::High, "Download config: ", url);
    // The old table goes before the result is known, so a failed load does not leave the entries
    // of another configuration under the new address.
    configDict.clear();
    Preferences().Delete(PlayerPrefsKeys::PMLoadedCampaign);
    // A web address is answered later by an event. Anything else is tried as the name of a shipped
    // resource, which is handled at once, and both ways end in `ConfigDownloaded` or
    // `ConfigDownloadFailed`.
    if (StringUtils::IsWebAddress(url))
    {
        configDownloader->DownloadConfig(url);
    }
    else if (const Ref<TextAsset> shipped = Resources::Load<TextAsset>(url))
    {
        XmlDocument document;
        // `ParseXml` throws on bad text. Catching it here sends the tester the same popup as a
        // failed download, and the return keeps the null document from reaching `TakeDocument`,
        // which dereferences it.
        try
        {
            document = ConfigDownloader::ParseXml(shipped->Text());
        }
        catch (const std::exception& error)
        {
            ConfigDownloadFailed(url, error.what());
            return;
        }
        ConfigDownloaded(url, document);
    }
    else
    {
        ConfigDownloadFailed(url, "Provide config url starting with http://");
    }
}

void ConfigEditorGUI::ConfigDownloaded(const std::string& url, const XmlDocument& document)
{
    TakeDocument(document);
    ZQLogger::Info(LogPriority::High, "Applied config: ", url);
    // `DownloadConfig` deleted this entry, so a campaign found here was stored since then.
    currentCampaignUrl = Preferences().GetText(PlayerPrefsKeys::PMLoadedCampaign);
}

void ConfigEditorGUI::ConfigDownloadFailed(const std::string& url, const std::string& error)
{
    const std::string message = "Download of config FAILED!!! Config: " + url + "\n" + error;
    LogError(message);
    currentCampaignUrl.clear();
    PluginManager::ShowPopup("Config download FAIL!", message, "OK");
}

void ConfigEditorGUI::TakeDocument(const XmlDocument& document)
{
    // The document itself is kept besides the table, because `WriteDocument` reuses its root
    // element. The argument must not be null; `LoadFromFile` checks that before it calls.
    doc = document;
    configDict.clear();
    const TextDictionary table = XmlDownloader::GetDictionaryFromXml(*document);
    // `std::map` sorts by key, which gives the rows on the screen, and the entries written by
    // `WriteDocument`, a fixed order.
    for (const auto& [key, value] : table)
    {
        configDict[key] = value;
    }
    PluginManager::RefreshConfig(table);
}

// --- Changing the table

void ConfigEditorGUI::AddToConfig(const std::string& key, const std::string& value)
{
    // Asked before the assignment, since afterwards the key is always there and the popup could
    // not tell a change from an addition.
    const bool isKnown = configDict.contains(key);
    const std::string shown = StringUtils::Shown(key, value);
    configDict[key] = value;
    // Rows are drawn in the order of the map, so the number of entries before the key gives its
    // place. With two keys before it and rows of 40 pixels the table scrolls to 80, which puts the
    // changed row at the top.
    const auto before = std::distance(configDict.begin(), configDict.find(key));
    scrollPosition = {
        0, static_cast<float>(before * PMUtils::GetPixelHeight(TesterScreen::rowHeight))};
    if (isKnown)
    {
        PluginManager::ShowPopup("Value changed",
                                 "The key '" + key + "' has new value '" + shown + "'.", "OK");
    }
    else
    {
        PluginManager::ShowPopup("Added entry",
                                 "Added key '" + key + "' with value '" + shown + "'.", "OK");
    }
}

void ConfigEditorGUI::RemoveConfirm(const std::string& key)
{
    // The key is stored because the answer comes later, when the text field it was taken from may
    // hold something else.
    keyToRemove = key;
    waitingForChoice = true;
    PluginManager::ShowPopup("Remove key", "Really remove '" + key + "'?",
                             std::vector<std::string>{removeKey, cancel});
}

void ConfigEditorGUI::PopupButtonClicked(const std::string& button)
{
    // Only the caption of the button arrives, without a hint which popup it belongs to. The flag
    // tells whether a question of this screen is open at all.
    if (!waitingForChoice)
    {
        return;
    }
    // Taken back before the answer is acted on, since saving the address opens a popup of its own,
    // whose "OK" is no answer to a question.
    waitingForChoice = false;
    if (button == always || button == once)
    {
        SaveConfigUrlToLoadOnNextLaunch(button == always);
    }
    else if (button == removeKey)
    {
        // A key that is not in the table is passed over silently. As with other edits, the SDK
        // keeps the key until `ApplyChanges`.
        configDict.erase(keyToRemove);
    }
    else
    {
        waitingForChoice = button != cancel; // the answer to some other popup
    }
}

void ConfigEditorGUI::SaveConfigUrlToLoadOnNextLaunch(bool isAlways)
{
    // The first argument is true for a single start and false for all later ones, hence the
    // negation.
    PlistLocalConfig::SetNewStartConfigForTest(!isAlways, currentConfigUrl);
    PluginManager::ShowPopup("Config url saved",
                             "You can now quit the game and start again. The game will be loaded "
                             "with config: " +
                                 currentConfigUrl + " - " + (isAlways ? always : once),
                             "OK");
}

// Keys become names of XML elements, so they are checked before any is written. The check stops at
// the first mistake, in key order, and shows it. "Key-1.a" passes; "1_key" fails for its digit,
// "-a" for its first character and "my key" for the space.
bool ConfigEditorGUI::ValidateKeys() const
{
    int index = 0;
    for (const auto& [key, value] : configDict)
    {
        std::string mistake;
        // This test must come first: `front` may not be called on an empty string.
        if (key.empty())
        {
            mistake = Format("The key with index {0} is empty.", index);
        }
        else if (IsDigit(key.front()))
        {
            mistake = "The key " + key + " starts with a number, which is not allowed.";
        }
        else if (!IsLetter(key.front()) || !std::ranges::all_of(key, [](char c) {
                     return IsLetter(c) || IsDigit(c) || c == '-' || c == '.';
                 }))
        {
            mistake = "The key " + key + " has characters that are not allowed.";
        }
        if (!mistake.empty())
        {
            ZQLogger::Info(mistake);
            PluginManager::ShowPopup("Invalid key", mistake, "OK");
            return false;
        }
        ++index;
    }
    return true;
}

bool ConfigEditorGUI::WriteDocument()
{
    // All checks come before the document is touched, so a refused table leaves it as it was.
    if (!ValidateKeys())
    {
        return false;
    }
    if (doc == nullptr || !doc->document_element())
    {
        ZQLogger::Info("Download config first!");
        return false;
    }
    pugi::xml_node root = doc->document_element();
    // The root keeps its name and attributes, but its children are all rebuilt from the table.
    // That is how removed keys disappear; anything else that stood beneath the root, such as
    // comments or other attributes of an entry, goes with them.
    root.remove_children();
    for (const auto& [key, value] : configDict)
    {
        pugi::xml_node entry = root.append_child(key.c_str());
        entry.append_attribute("type") = "Standard";
        // The value is set as plain text. pugixml escapes characters such as "<" and "&" when it
        // prints, so they must not be escaped here.
        entry.text() = value.c_str();
    }
    return true;
}

void ConfigEditorGUI::ApplyChanges()
{
    if (WriteDocument())
    {
        // The table is read back from the document, so that the SDK gets it by the same conversion
        // as after a download.
        PluginManager::RefreshConfig(XmlDownloader::GetDictionaryFromXml(*doc));
    }
}

void ConfigEditorGUI::SaveToFile()
{
    if (WriteDocument())
    {
        std::ostringstream xml;
        // Only the root element is printed, without an XML declaration. Saving does not pass the
        // edits to the SDK.
        doc->document_element().print(xml, "  ");
        ConfigDownloader::SaveConfigToFile(FileName(), xml.str());
    }
}

void ConfigEditorGUI::LoadFromFile()
{
    // A copy that was read takes effect in the SDK at once, without `ApplyChanges`. If there is
    // none, the table and the document stay as they are.
    if (const XmlDocument document = ConfigDownloader::LoadConfigFromFile(FileName()))
    {
        TakeDocument(document);
    }
}

// --- Configurations that this one leads to

void ConfigEditorGUI::ShowCampaign(const std::string& key, const std::string& campaign)
{
    if (campaign.empty())
    {
        ZQLogger::Info("Can't show campaign. Campaign url is null!");
        return;
    }
    // The downloader reports only the address, so the key is remembered here for
    // `CampaignDownloaded`.
    downloadingCampaingName = key;
    // The parameter gives the folder from which relative names are resolved.
    xmlDownloader->DownloadXml(
        ResolveCampaign(PluginManager::GetLocalParameter("ftp_url"), campaign));
}

void ConfigEditorGUI::CampaignDownloaded(const std::string& url, const TextDictionary& table)
{
    CampaignDownloadedEvent(downloadingCampaingName, url, table);
}

void ConfigEditorGUI::CampaignDownloadFailed(const std::string& url, const std::string& error)
{
    const std::string message = "Error: " + error + ". Campaign url: " + url;
    ZQLogger::Warning("Campaign download FAILED! ", message);
    PluginManager::ShowPopup("Campaign download FAILED!", message, "OK");
}

void ConfigEditorGUI::ShowCrossPromoConfig(const std::string& url)
{
    if (StringUtils::IsWebAddress(url))
    {
        configDownloader->DownloadFile(url);
    }
    else
    {
        ZQLogger::Warning("Cross Promo Config url not starting with http! Can't download!");
    }
}

void ConfigEditorGUI::CrossPromoDownloaded(const std::string& url, const std::string& text)
{
    CrossPromoConfigDownloadedEvent(url, text);
}

void ConfigEditorGUI::CrossPromoDownloadFailed(const std::string& url, const std::string& error)
{
    ZQLogger::Warning("Cross Promo Config download FAILED!! ", url, ". ERROR: ", error);
}

// --- Drawing

void ConfigEditorGUI::Draw()
{
    // The background has to be drawn first, or it would cover the rest. The table comes before the
    // edit fields, so that a key chosen in it appears in them in the same pass.
    Gui::Box(PMUtils::MakeRect(0, 0, 1, 1), "", backgroundStyle);
    DrawHeader();
    DrawTable();
    DrawEditFields();
    DrawButtons();
}

void ConfigEditorGUI::DrawHeader()
{
    const std::string campaign =
        currentCampaignUrl.empty() ? std::string() : " & CAMP: " + currentCampaignUrl;
    Gui::Label(PMUtils::MakeRect(0.01f, headerTop, 0.67f, headerHeight),
               "Config: " + currentConfigUrl + campaign, labelStyle);
    if (Gui::Button(PMUtils::MakeRect(0.69f, headerTop, 0.15f, headerHeight - 0.01f),
                    "Load this url on next launch", buttonStyle))
    {
        // Without this flag `PopupButtonClicked` would ignore the answer.
        waitingForChoice = true;
        PluginManager::ShowPopup("Load url on next launch",
                                 "Load config from current url on next launch",
                                 std::vector<std::string>{once, always});
    }
    if (Gui::Button(PMUtils::MakeRect(0.85f, headerTop, 0.14f, headerHeight - 0.01f),
                    "Reset saved url", buttonStyle))
    {
        PlistLocalConfig::CancelNewStartConfigForTest();
        PluginManager::ShowPopup("Config url restored",
                                 "You can now quit the game and start again. The game will be "
                                 "loaded with config: " +
                                     originalConfigUrl,
                                 "OK");
    }
}

void ConfigEditorGUI::DrawTable()
{
    // The same row height is used in `AddToConfig` to find the place of a key. The two must agree,
    // or the table would scroll to the wrong row.
    const auto lineHeight = static_cast<float>(PMUtils::GetPixelHeight(TesterScreen::rowHeight));
    const auto width = static_cast<float>(PMUtils::GetPixelWidth(0.95f));
    const GuiScrollView view(PMUtils::MakeRect(0, tableTop, 1, tableHeight), scrollPosition,
                             {width, lineHeight * static_cast<float>(configDict.size())}, true);
    float y = 0;
    for (auto& [key, value] : configDict)
    {
        if (DrawRow(key, value, y))
        {
            return; // the table may be another one by now
        }
        y += lineHeight;
    }
}

// `value` refers into the table, so typing changes the entry directly. The result is true when a
// key was pressed or a value changed, and `DrawTable` then ends its pass.
bool ConfigEditorGUI::DrawRow(const std::string& key, std::string& value, float y)
{
    const float height = static_cast<float>(PMUtils::GetPixelHeight(TesterScreen::rowHeight)) - 4;
    const Rect keyPlace{4, y, static_cast<float>(PMUtils::GetPixelWidth(0.45f)), height};
    // The key begins at pixel 4, so adding 8 to its width leaves a gap of 4 before the value. The
    // heights are 4 less than the row for the same reason.
    const Rect valuePlace{keyPlace.width + 8, y, static_cast<float>(PMUtils::GetPixelWidth(0.49f)),
                          height};
    const std::string shown = StringUtils::Shown(key, value);
    // A value counts as secret when `StringUtils::Shown` gives something other than the value
    // itself.
    const bool isSecret = shown != value;
    const bool leadsOn = IsCampaign(key) || IsCrossPromoConfig(key);
    if (Gui::Button(keyPlace, key, leadsOn ? buttonStyle : labelStyle))
    {
        // Asked first, so a key that fits both kinds is treated as a campaign.
        if (IsCampaign(key))
        {
            ShowCampaign(key, value);
        }
        else if (leadsOn)
        {
            ShowCrossPromoConfig(value);
        }
        else
        {
            editedKey = key;
            // A secret value is not copied into the open field. The tester has to type the whole
            // new one, as "EDIT/ADD" stores just what the field holds, even if it is empty.
            editedValue = isSecret ? "" : value;
        }
        return true;
    }
    if (isSecret)
    {
        // It can be replaced, through the fields below the table, but not read.
        Gui::Label(valuePlace, shown, labelStyle);
        return false;
    }
    const std::string typed = Gui::TextField(valuePlace, value, fieldStyle);
    const bool isChanged = typed != value;
    value = typed;
    return isChanged;
}

void ConfigEditorGUI::DrawEditFields()
{
    editedKey =
        Gui::TextField(PMUtils::MakeRect(0.005f, editTop, 0.49f, TesterScreen::rowHeight - 0.005f),
                       editedKey, fieldStyle);
    editedValue =
        Gui::TextField(PMUtils::MakeRect(0.505f, editTop, 0.49f, TesterScreen::rowHeight - 0.005f),
                       editedValue, fieldStyle);

    ButtonArranger actions(3, TesterScreen::rowHeight, buttonStyle,
                           editTop + TesterScreen::rowHeight);
    if (actions.FirstGUIButton("EDIT/ADD"))
    {
        AddToConfig(editedKey, editedValue);
    }
    if (actions.NextGUIButton("REMOVE"))
    {
        RemoveConfirm(editedKey);
    }
    if (actions.NextGUIButton("Apply changes"))
    {
        ApplyChanges();
    }
}

void ConfigEditorGUI::DrawButtons()
{
    ButtonArranger buttonArranger(6, 0.075f, buttonStyle, buttonsTop);
    if (buttonArranger.FirstGUIButton("Load Test config"))
    {
        SwitchConfig(ConfigType::Test);
    }
    // The field takes a place from the same arranger as the buttons, between "Load Test config"
    // and "Load Original config", so the order of these calls is the order on the screen.
    testConfigSuffix =
        Gui::TextField(buttonArranger.GetNextButtonRect(), testConfigSuffix, fieldStyle);
    if (buttonArranger.NextGUIButton("Load Original config"))
    {
        SwitchConfig(ConfigType::Original);
    }
    if (buttonArranger.NextGUIButton("Load Production config"))
    {
        SwitchConfig(ConfigType::Production);
    }
    if (buttonArranger.NextGUIButton("Save to file"))
    {
        SaveToFile();
    }
    if (buttonArranger.NextGUIButton("Load from file"))
    {
        LoadFromFile();
    }
    if (buttonArranger.NextGUIButton("Load custom config"))
    {
        SwitchConfig(ConfigType::Custom);
    }
    Rect rest = buttonArranger.GetNextButtonRect();
    // The last field is widened to the right edge: on a screen 1000 pixels wide, a field starting
    // at 600 gets 400.
    rest.width = PMUtils::MakeRect(0, 0, 1, 1).width - rest.x;
    customConfigUrlText = Gui::TextField(rest, customConfigUrlText, fieldStyle);
}
