#pragma once

#include "sdk/config/storage/PMSemafor.h"
#include "sdk/core/PlatformPluginManager.h"

/// The SDK's core on a phone: loads the configuration that ships with the application, and reaches
/// the phone's own services through its Java side.
class AndroidPluginManager final : public PlatformPluginManager
{
public:
    static void Describe(engine::TypeBuilder<AndroidPluginManager>& type);

    void Initialize() override;

    void DisplayAppInStore(Text appId) override;
    void DisplayAppInStore(Text appId, Text campaignId, Text affiliateId) override;
    void DisplayAppInStore(Text appId, Text banner) override;
    void DisplayAppReviewPage(Text appId) override;
    std::string GetAppLink() override;
    void OpenWebView(Text url) override;
    bool AppIsInstalled(Text appId) override;
    void CheckThatAppsAreInstalled(Texts appIds) override;

    void CopyToClipboard(Text text) override;
    bool IsOpenGL2Enabled() override;
    PMDeviceType GetDeviceType() override;
    std::string GetDeviceTypeString() override;

    /// Something else takes the screen: the next return to the game is none from the background.
    void BlockBackFromBackground() override { backgroundPMSemafor.Block(); }

    void OnApplicationPause(bool isPaused) override;

private:
    /// False, with errors in the log, when the application cannot run with what it finds.
    bool InitPlist();
    void OnXmlIsReady();
    engine::Routine SendInstalledApps(std::vector<std::string> appIds);

    PMSemafor backgroundPMSemafor;
};
