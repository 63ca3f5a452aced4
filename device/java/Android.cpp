#include "device/Phone.h"
#include "device/java/Classes.h"
#include "engine/core/Device.h"
#include "engine/core/Log.h"
#include "engine/render/Screen.h"

using namespace engine;

namespace device
{

void JavaClasses::AddAndroid()
{
    Add("java.util.Locale")
        .Answer("getDefault", GiveItself)
        .Answer("getCountry", [](const JavaCall&) { return Device::Current().region; })
        .Answer("getLanguage", [](const JavaCall&) { return Device::Current().language; });

    // A static field in Java; here it is read as a method without arguments.
    Add("android.os.Build$VERSION").Answer("SDK_INT", [](const JavaCall&) {
        return Phone::Current().apiLevel;
    });

    Add("android.util.DisplayMetrics")
        .Answer("xdpi", [](const JavaCall&) { return Screen::Dpi(); })
        .Answer("ydpi", [](const JavaCall&) { return Screen::Dpi(); })
        .Answer("widthPixels", [](const JavaCall&) { return Screen::Width(); })
        .Answer("heightPixels", [](const JavaCall&) { return Screen::Height(); });

    Add("android.os.Vibrator").Accept({"vibrate"});
    Add("android.os.VibrationEffect").Answer("createOneShot", GiveItself);

    // The array is just the class object again, which holds no elements.
    Add("java.lang.reflect.Array").Answer("newInstance", GiveItself);

    Add("java.util.HashMap").Accept({"put"});
    Add("android.os.Bundle")
        .Accept({"putString", "putBoolean", "putInt", "putLong", "putFloat", "putDouble"});

    Add("android.content.Intent")
        .Accept({"setAction", "setType", "putExtra"})
        .Answer("createChooser", GiveItself);

    // The text is taken from the first argument and goes to the log when the toast is made; show
    // then adds nothing. The object is returned so that show can be called on it.
    Add("android.widget.Toast")
        .Accept({"show"})
        .Answer("makeText", [](const JavaCall& call) -> Value {
            LogInfo("Toast: " + call.Argument<std::string>(0));
            return call.object.shared_from_this();
        });

    // An app counts as installed when Phone lists its package; otherwise the intent is null. The
    // Intent class is looked up when the call comes, so the order of the Add calls does not matter
    // to it.
    Add("android.content.pm.PackageManager")
        .Answer("getLaunchIntentForPackage", [this](const JavaCall& call) -> Value {
            const bool isInstalled = Phone::Current().HasApp(call.Argument<std::string>(0));
            return isInstalled ? Find("android.content.Intent").shared_from_this() : nullptr;
        });
}

} // namespace device
