#pragma once

#include "engine/core/Event.h"
#include "engine/core/Vector.h"
#include "sdk/config/testing/ConfigDownloader.h"
#include "sdk/config/testing/TesterScreen.h"
#include "sdk/core/SdkTypes.h"

#include <map>
#include <string>
#include <vector>

class XmlDownloader;

/// Lets testers change the remote configuration of the running SDK: switch between its addresses,
/// edit single keys, keep a copy on the device, and choose the address of the next starts.
class ConfigEditorGUI final : public TesterScreen
{
public:
    static void Describe(engine::TypeBuilder<ConfigEditorGUI>& type);

    /// Opens the screen; the first time it loads the present configuration.
    /// @param testSuffix what the address of a test configuration has more than the usual one
    void ShowConfigEditorGUI(const std::string& testSuffix);

    enum class ConfigType
    {
        Original = 0,
        Production = 1,
        Test = 2,
        Custom = 3,
    };
    void SwitchConfig(ConfigType type);

    /// Changes a key of the table; the SDK knows only after `ApplyChanges`.
    void AddToConfig(const std::string& key, const std::string& value);

    /// Asks the tester first.
    void RemoveConfirm(const std::string& key);
    void ApplyChanges();
    void SaveToFile();
    void LoadFromFile();

    const std::map<std::string, std::string>& Table() const { return configDict; }
    const std::string& CurrentConfigUrl() const { return currentConfigUrl; }

    /// A configuration that this one leads to has been loaded, to be looked at.
    engine::Event<const std::string& /*key*/, const std::string& /*url*/, const TextDictionary&>
        CampaignDownloadedEvent;
    engine::Event<const std::string& /*url*/, const std::string& /*text*/>
        CrossPromoConfigDownloadedEvent;

    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;

protected:
    void Draw() override;

private:
    // --- Drawing, from top to bottom
    void DrawHeader();
    void DrawTable();
    bool DrawRow(const std::string& key, std::string& value, float y);
    void DrawEditFields();
    void DrawButtons();

    // --- Loading
    void GetConfigUrls();
    void DownloadConfig(const std::string& url);
    void ConfigDownloaded(const std::string& url, const XmlDocument& document);
    void ConfigDownloadFailed(const std::string& url, const std::string& error);
    void TakeDocument(const XmlDocument& document);
    void ShowCampaign(const std::string& key, const std::string& campaign);
    void CampaignDownloaded(const std::string& url, const TextDictionary& table);
    void CampaignDownloadFailed(const std::string& url, const std::string& error);
    void ShowCrossPromoConfig(const std::string& url);
    void CrossPromoDownloaded(const std::string& url, const std::string& text);
    void CrossPromoDownloadFailed(const std::string& url, const std::string& error);

    // --- Answers to popups
    void PopupButtonClicked(const std::string& button);
    void SaveConfigUrlToLoadOnNextLaunch(bool always);

    /// Writes the table into the document; false when there is none, or a key cannot be written.
    bool WriteDocument();
    bool ValidateKeys() const;
    std::string FileName() const; ///< of the copy on the device

    XmlDocument doc; ///< null before the first one
    std::map<std::string, std::string> configDict;

    std::string originalConfigUrl; ///< as the game ships with it
    std::string currentConfigUrl;
    std::string configUrlProduction; ///< the current one without the suffix
    std::string testConfigSuffix = "_TEST";
    std::string customConfigUrlText;
    std::string currentCampaignUrl;
    std::string downloadingCampaingName; ///< key whose campaign is on its way

    std::string editedKey = "new_key";
    std::string editedValue = "new_value";
    std::string keyToRemove; ///< waits for an answer
    bool waitingForChoice = false;

    engine::Vector2 scrollPosition;
    engine::Ref<ConfigDownloader> configDownloader;
    engine::Ref<XmlDownloader> xmlDownloader;
};
