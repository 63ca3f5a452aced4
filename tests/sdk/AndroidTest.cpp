/*
 * Checks the Android side of the SDK against a simulated phone: wrappers that read and write Java
 * objects, tables turned into Java maps and bundles, and texts handed to sharing and the
 * clipboard. The answers given to JavaClass hold beyond the call that sets them, so a test that
 * replaces them puts plain ones back at its end.
 */
#include "device/Phone.h"
#include "engine/core/Log.h"
#include "engine/files/Resources.h"
#include "engine/render/Texture.h"
#include "sdk/config/Serialization.h"
#include "sdk/core/android/AndroidUtils.h"
#include "sdk/core/android/JavaWrapper.h"
#include "sdk/core/android/PellorAndroidNative.h"
#include "tests/sdk/SdkWorld.h"

#include <gtest/gtest.h>

using device::JavaCall;
using device::JavaClass;

TEST(Android, WrappersReachOneJavaObjectAndSurviveWhatItLacks)
{
    const JavaWrapper utilities("com.qorm.pellorandroidnative.Utils", "instance");
    const int apiLevel = utilities.Get<int>("GetSDKVersion");
    EXPECT_EQ(apiLevel, device::Phone::Current().apiLevel);
    utilities.Set("GetSDKVersion", 99);
    EXPECT_EQ(utilities.GetStatic<int>("GetSDKVersion"), 99);
    // Puts the level read at the start back, so that 99 does not stay behind in the Java object.
    utilities.SetStatic("GetSDKVersion", apiLevel);

    // Neither a member the class lacks nor a class that does not exist may throw; a text read from
    // such a class is empty.
    utilities.Call("nothing");
    utilities.Set("nothing", 1);
    EXPECT_EQ(JavaWrapper("com.nobody.Nothing", "instance").Get<std::string>("name"), "");
    EXPECT_NE(JavaWrapper::GetContext(), nullptr);
}

TEST(Android, TablesBecomeJavaObjects)
{
    std::string taken;
    const auto note = [&taken](const JavaCall& call) {
        taken += call.Argument<std::string>(0) + " ";
        return engine::Value();
    };
    JavaClass("android.os.Bundle").Answer("putString", note).Answer("putFloat", note);
    JavaClass("java.util.HashMap").Answer("put", note);

    AndroidUtils::Table table;
    table.Set("text", std::string("a"));
    table.Set("fraction", 1.5f);
    AndroidUtils::CreateJavaMapFromDictionary(table);
    table.Set("other", engine::Vector2());
    AndroidUtils::CreateAndroidBundleFromDictionary(table);
    // The bundle left the vector out without a word, while the map refuses it. The map is tried
    // after this check, so nothing it puts before throwing is counted.
    EXPECT_EQ(taken, "text fraction text fraction ");
    EXPECT_THROW(AndroidUtils::CreateJavaMapFromDictionary(table), std::invalid_argument);

    // The noting answers refer to the local text, which ends with this test, so they must be
    // replaced here.
    JavaClass("android.os.Bundle").Accept({"putString", "putFloat"});
    JavaClass("java.util.HashMap").Accept({"put"});
}

TEST(Android, TextsAreHandedToOtherApplications)
{
    SdkWorld sdk;
    engine::LogCapture log;
    PluginManager::StartPluginManager();
    PellorAndroidNative::ShareWithSMS("hello");
    PellorAndroidNative::ShareByFacebook("news", engine::Texture(2, 2));
    EXPECT_TRUE(log.Has(engine::LogKind::Log, "Shared by text message: hello"));
    EXPECT_TRUE(log.Has(engine::LogKind::Log, "Shared in a short message: news"));
    PluginManager::CopyToClipboard("copied");
    EXPECT_EQ(device::Phone::Current().clipboard, "copied");
}

TEST(Documents, WithoutTheirTextAreAnError)
{
    EXPECT_THROW(
        Serialization::DeserializeXML<engine::TextAsset>(XMLFile::iospluginmanager, "none"),
        std::runtime_error);
}
