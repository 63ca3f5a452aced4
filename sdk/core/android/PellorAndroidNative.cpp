#include "sdk/core/android/PellorAndroidNative.h"

#include "device/Java.h"
#include "engine/core/Encoding.h"
#include "engine/render/Texture.h"
#include "sdk/core/PluginManager.h"

namespace
{

device::JavaObject& Utils()
{
    return device::JavaClass("com.qorm.pellorandroidnative.Utils");
}

device::JavaObject& Activity()
{
    return device::JavaClass("com.zentiq.MainActivity");
}

std::string AsText(const engine::Texture& picture)
{
    return engine::ToBase64(picture.ToPng());
}

} // namespace

void PellorAndroidNative::LoadURL(Text url)
{
    device::JavaClass("com.pellor.webview.WebViewVantorPlugin")
        .Call("Call", Activity().shared_from_this(), url);
}

void PellorAndroidNative::OpenSharePanel(Text message, Text subject, Text panelTitle)
{
    device::JavaObject& intent = device::JavaClass("android.content.Intent");
    intent.Call("setAction", "android.intent.action.SEND");
    intent.Call("setType", "text/plain");
    intent.Call("putExtra", "android.intent.extra.SUBJECT", subject);
    intent.Call("putExtra", "android.intent.extra.TEXT", message);
    Activity().Call("startActivity",
                    intent.CallForObject("createChooser", intent.shared_from_this(), panelTitle));
}

void PellorAndroidNative::OpenSharePanel(Text message, Text subject, Picture picture,
                                         Text panelTitle)
{
    Utils().Call("shareTextAndPicture", subject, message, panelTitle, AsText(picture));
}

void PellorAndroidNative::ShareWithWhatsApp(Text message)
{
    Utils().Call("shareViaWhatsApp", message);
}

void PellorAndroidNative::ShareWithSMS(Text message)
{
    Utils().Call("shareViaSMS", message);
}

void PellorAndroidNative::ShareByFacebook(Text message, Picture picture)
{
    Utils().Call("ShowTweetComposer", message, AsText(picture),
                 PluginManager::GetParameter("PM_COMPOSER_APPKEY"),
                 PluginManager::GetParameter("PM_COMPOSER_SECRET"));
}

void PellorAndroidNative::CopyToClippboard(Text text)
{
    Utils().Call("copyToClipboard", text);
}
