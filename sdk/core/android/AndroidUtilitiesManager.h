#pragma once

#include "engine/core/Component.h"
#include "engine/core/Event.h"

#include <string>
#include <vector>

/// The way to the publisher's utility plug-in on the phone's Java side: it knows the application
/// and the device, and shows native dialogs, whose answers arrive here as
/// messages and go on to `PMPopupManager`.
class AndroidUtilitiesManager final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<AndroidUtilitiesManager>& type);

    /// The one in the scenes; made on first use, and kept across scenes.
    static AndroidUtilitiesManager& Instance();

    static std::string GetBundleIdentifier();
    static std::string GetAppVersion();
    static std::string GetBuildVersion();

    static std::string GetDeviceLanguage();
    static std::string GetDeviceLanguageISO2();
    static std::string getISOLanguage();
    static std::string getISOCountry(); ///< three letters

    static int GetSDKVersion();              ///< level of the system's interface
    static std::string GetOSVersionString(); ///< release of the system
    static float GetOSVersion();             ///< the same with at most one point: 10.0 for "10.0.1"
    static bool IsKindleFire();
    static bool IsAndroidTV();
    static bool IsFromAmazonStore();
    static std::string GetProp(const std::string& key);

    /// Whether an application can be started, by its package name.
    static bool HasApp(const std::string& productName);
    static void OpenApp(const std::string& appId);

    /// Shows a dialog with one or two buttons; with any other number nothing happens.
    void ShowPopUp(const std::string& title, const std::string& message,
                   const std::vector<std::string>& buttons);

    /// Asks for a text. Without exactly two buttons they are "OK" and "NO".
    void ShowPrompt(const std::string& title, const std::string& message,
                    const std::string& placeholder, const std::vector<std::string>& buttons = {});

    /// A dialog is about to take the game to the background: the next return is none of the player.
    engine::Event<> FalseBackFromBackgroundEvent;

    void OnCreate() override;

private:
    void OnFalseBackFromBackground();
    void onPopupButtonPressed(const std::string& message);
    void onPopupCanceled(const std::string& message) { onPopupButtonPressed(message); }
    void onPromptPositiveButtonPressed(const std::string& payload);
    void onPromptNegativeButtonPressed();
    void onPromptBackButtonPressed() { onPromptNegativeButtonPressed(); }
    void onPromptCanceled() { onPromptNegativeButtonPressed(); }

    static engine::Ref<AndroidUtilitiesManager> instance;
};
