#include "device/NativeDialogs.h"
#include "device/Phone.h"
#include "device/java/Classes.h"
#include "engine/app/Clipboard.h"
#include "engine/core/Application.h"
#include "engine/core/Device.h"
#include "engine/core/Log.h"
#include "engine/net/AddressOpener.h"
#include "engine/scene/World.h"

using namespace engine;

namespace device
{
namespace
{

/// The object that hears what became of a dialog.
constexpr const char* dialogReceiver = "AndroidUtilitiesManager";

/// Takes title, message and one or two button labels.
Value ShowPopup(const JavaCall& call)
{
    NativeDialog dialog;
    dialog.title = call.Argument<std::string>(0);
    dialog.message = call.Argument<std::string>(1);
    dialog.buttons = {call.Argument<std::string>(2)};
    if (const std::string second = call.Argument<std::string>(3); !second.empty())
    {
        dialog.buttons.push_back(second);
    }
    dialog.close = [buttons = dialog.buttons](const NativeDialog::Answer& answer) {
        if (answer.button == NativeDialog::Answer::cancelled)
        {
            SendJavaMessage(dialogReceiver, "onPopupCanceled");
        }
        else
        {
            SendJavaMessage(dialogReceiver, "onPopupButtonPressed", buttons.at(answer.button));
        }
    };
    NativeDialogs::Current().Show(std::move(dialog));
    return {};
}

/// Takes title, message, the field's placeholder, nothing, and the labels to accept and refuse.
Value ShowPrompt(const JavaCall& call)
{
    NativeDialog dialog;
    dialog.title = call.Argument<std::string>(0);
    dialog.message = call.Argument<std::string>(1);
    dialog.placeholder = call.Argument<std::string>(2);
    dialog.buttons = {call.Argument<std::string>(4), call.Argument<std::string>(5)};
    dialog.close = [](const NativeDialog::Answer& answer) {
        switch (answer.button)
        {
        case 0:
            SendJavaMessage(dialogReceiver, "onPromptPositiveButtonPressed", answer.text);
            break;
        case 1:
            SendJavaMessage(dialogReceiver, "onPromptNegativeButtonPressed");
            break;
        default:
            SendJavaMessage(dialogReceiver, "onPromptCanceled");
        }
    };
    NativeDialogs::Current().Show(std::move(dialog));
    return {};
}

/// Other applications that a text could be handed to are not there: the log says what they miss.
JavaObject::Method HandOver(std::string_view what)
{
    return [what](const JavaCall& call) {
        LogInfo("Shared " + std::string(what) + ": " + call.Argument<std::string>(0));
        return Value();
    };
}

Value CopyToClipboard(const JavaCall& call)
{
    Phone::Current().clipboard = call.Argument<std::string>(0);
    engine::CopyToClipboard(Phone::Current().clipboard);
    return {};
}

Value OpenWebView(const JavaCall& call)
{
    World::Current().Outside().addresses->Open(call.Argument<std::string>(1));
    return {};
}

} // namespace

void JavaClasses::AddUtilities()
{
    const auto no = [](const JavaCall&) { return false; };
    Add("com.qorm.pellorandroidnative.Utils")
        .Answer("instance", GiveItself)
        .Accept({"DebugMode", "OpenApp"})
        .Answer("GetBundleIdentifier",
                [](const JavaCall&) { return Application::Current().identifier; })
        .Answer("GetAppVersion", [](const JavaCall&) { return Application::Current().version; })
        .Answer("GetBuildVersion", [](const JavaCall&) { return Phone::Current().buildVersion; })
        .Answer("GetDeviceLanguage", [](const JavaCall&) { return Device::Current().language; })
        .Answer("getISOLanguage", [](const JavaCall&) { return Device::Current().language; })
        .Answer("getISOCountry",
                [](const JavaCall&) { return ToIso3Country(Device::Current().region); })
        .Answer("GetSDKVersion", [](const JavaCall&) { return Phone::Current().apiLevel; })
        .Answer("GetOSVersion", [](const JavaCall&) { return Phone::Current().systemVersion; })
        .Answer("GetAndroidSystemProperty", [](const JavaCall&) { return ""; })
        .Answer("IsKindleFire", no)
        .Answer("IsAndroidTV", no)
        .Answer("IsFromAmazonStore", no)
        .Answer("ShowPopup", ShowPopup)
        .Answer("ShowPrompt", ShowPrompt)
        .Answer("copyToClipboard", CopyToClipboard)
        .Answer("shareTextAndPicture", HandOver("a picture"))
        .Answer("shareViaWhatsApp", HandOver("by WhatsApp"))
        .Answer("shareViaSMS", HandOver("by text message"))
        .Answer("ShowTweetComposer", HandOver("in a short message"));

    Add("com.zentiq.MainActivity")
        .Accept({"OnPMReadyEvent", "startActivity"})
        .Answer("GetAdvertisingID", [](const JavaCall&) { return Phone::Current().advertisingId; });

    Add("com.pellor.webview.WebViewVantorPlugin").Answer("Call", OpenWebView);

    Add("com.kwel.discoveringapponphone.DiscoverApps")
        .Answer("instance", GiveItself)
        .Answer("init", [](const JavaCall&) {
            std::string apps;
            for (const std::string& app : Phone::Current().installedApps)
            {
                apps += (apps.empty() ? "" : ";") + app;
            }
            SendJavaMessage("DiscoverApps", "installedApps", apps);
            return Value();
        });
}

} // namespace device
