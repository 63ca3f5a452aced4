/*
 * Replaces the methods of Java classes with recorders and checks which calls the Firebase services
 * make and when. Record must run before Core::Initialize, so that calls made during the start are
 * caught too. The first test follows consent from unknown to granted, across a restart and on to
 * denied. The second follows events and their typed parameters into an Android bundle.
 */
#include "device/Java.h"
#include "engine/core/Device.h"
#include "framework/analytics/FirebaseCrashlyticsService.h"
#include "framework/analytics/FirebaseService.h"
#include "framework/privacy/ConsentService.h"
#include "tests/framework/FrameworkWorld.h"

#include <gtest/gtest.h>

using namespace Stavix;
using Privacy::ConsentStatus;
using Privacy::ConsentType;

namespace
{

/// Writes down what the Java side is called with.
void Record(std::string& diary, std::string_view className,
            std::initializer_list<std::string_view> methods)
{
    for (const std::string_view method : methods)
    {
        // The recorder holds the diary by reference, so the diary must outlive the calls. The
        // method name is a view, which is fine for the literals passed here.
        device::JavaClass(className).Answer(
            method, [&diary, method](const device::JavaCall& call) -> engine::Value {
                diary += method;
                for (const engine::Value& argument : call.arguments)
                {
                    // Flags print as on or off, text as itself, null as "-" and other kinds as
                    // "?". So putInt("coins", 5) becomes "putInt coins ?", where the method name
                    // alone shows the number's type.
                    diary += argument.As<bool>() != nullptr
                                 ? (argument.Or(false) ? " on" : " off")
                                 : " " + argument.Or(std::string(argument.IsNull() ? "-" : "?"));
                }
                diary += "; ";
                return {};
            });
    }
}

} // namespace

TEST(Firebase, CollectsOnlyWithConsent)
{
    FrameworkWorld world(R"({"consent": {
        "consentStatusDataTypeName": "Stavix.Privacy.Data.PlayerPrefsConsentStatusData"}})");
    std::string diary;
    Record(diary, "com.zentiq.sdk.firebase.core.Analytics", {"setConsent"});
    Record(diary, "com.zentiq.sdk.firebase.FCrashlytics", {"setCrashlyticsCollectionEnabled"});
    Core::Initialize();
    EXPECT_EQ(diary, "");

    const auto consent = Core::GetService<Privacy::IConsentService>();
    // Consent of another type must not switch anything on.
    consent->ConsentStatusChanged(ConsentType::Profiling, ConsentStatus::Granted);
    EXPECT_EQ(diary, "");
    consent->ConsentStatusChanged(ConsentType::Analytics, ConsentStatus::Granted);
    EXPECT_EQ(diary, "setCrashlyticsCollectionEnabled on; setConsent on; ");

    // Sets the status in the consent service, so that the next start finds it granted without a
    // new signal.
    consent->SetConsentStatus(ConsentType::Analytics, ConsentStatus::Granted);
    Core::Deinitialize();
    // Cleared after the end, so what follows comes from the new start alone.
    diary.clear();
    Core::Initialize();
    EXPECT_EQ(diary, "setCrashlyticsCollectionEnabled on; setConsent on; ");
    diary.clear();
    Core::GetService<Privacy::IConsentService>()->ConsentStatusChanged(ConsentType::Analytics,
                                                                       ConsentStatus::Denied);
    EXPECT_EQ(diary, "setCrashlyticsCollectionEnabled off; setConsent off; ");
}

TEST(Firebase, SendsEventsWithTheirParameters)
{
    FrameworkWorld world;
    std::string diary;
    Record(diary, "com.zentiq.sdk.firebase.core.Analytics", {"logEvent"});
    Record(diary, "android.os.Bundle",
           {"putString", "putBoolean", "putInt", "putLong", "putFloat", "putDouble"});
    // Built by hand and never started by Core, so its event goes nowhere.
    Analytics::FirebaseService early;
    early.LogEvent("early");
    EXPECT_EQ(diary, "");

    Core::Initialize();
    const auto firebase = Core::GetService<IFirebaseService>();
    firebase->LogEventOnce("start");
    // The name has been sent before, so this call adds nothing.
    firebase->LogEventOnce("start");
    EXPECT_EQ(diary, "logEvent start; ");
    diary.clear();
    firebase->LogEvent("end", {{"won", true},
                               {"coins", 5},
                               {"score", std::int64_t(5)},
                               {"time", 1.5f},
                               {"price", 1.5},
                               {"name", "x"},
                               {"friend", nullptr},
                               {"flags", 5u}});
    // Each C++ type picks its own put method, and null goes through putString. The unsigned
    // "flags" leaves no trace among the recorded methods. The bundle must be filled before it is
    // sent, so logEvent comes last, with the bundle as "?".
    EXPECT_EQ(diary, "putBoolean won on; putInt coins ?; putLong score ?; putFloat time ?; "
                     "putDouble price ?; putString name x; putString friend -; logEvent end ?; ");

    // The identifier arrives later: it is empty until the world has made a step.
    EXPECT_EQ(firebase->AppInstanceId(), "");
    world.Step();
    EXPECT_EQ(firebase->AppInstanceId(), engine::Device::Current().identifier);
}
