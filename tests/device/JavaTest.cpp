/*
 * Calls Java classes by name and checks the errors for unknown names, the messages sent to scene
 * objects and the answers given to listeners. Dialogs go to the current NativeDialogs, which the
 * tests set to a class that presses a button or to the plain base class. Answers do not come
 * inside the call, so the world is stepped before they are checked.
 */
#include "device/Java.h"

#include "device/NativeDialogs.h"
#include "device/Phone.h"
#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "engine/files/Json.h"
#include "tests/support/TestWorld.h"

#include <gtest/gtest.h>

using namespace device;

namespace
{

/// Hears what becomes of native dialogs.
class DialogReceiver final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<DialogReceiver>& type)
    {
        // Messages find their method by these texts, so they have to match the sender's spelling
        // exactly.
        type.Method("onPopupButtonPressed", &DialogReceiver::OnPopupButtonPressed)
            .Method("onPromptCanceled", &DialogReceiver::OnPromptCanceled);
    }

    void OnPopupButtonPressed(const std::string& button) { heard.push_back(button); }
    void OnPromptCanceled() { heard.push_back("cancelled"); }

    std::vector<std::string> heard;
};

/// Presses the last button of every dialog.
class LastButton final : public NativeDialogs
{
public:
    void Show(NativeDialog dialog) override
    {
        NativeDialog::Answer answer;
        // Buttons count from 0: with Yes and No the answer is 2 - 1 = 1, which is No.
        answer.button = static_cast<int>(dialog.buttons.size()) - 1;
        dialog.close(answer);
    }
};

} // namespace

TEST(Java, WhatNobodyKnowsIsAnError)
{
    EXPECT_THROW(JavaClass("com.nobody.Nothing"), JavaError);
    EXPECT_THROW(JavaClass("java.util.Locale").Call("getNothing"), JavaError);
}

TEST(Java, MessagesReachTheObjectOfThatNameThatHasTheMethod)
{
    TestWorld world;
    NativeDialogs::SetCurrent(std::make_shared<LastButton>());
    // This object has the right name but is created without a receiver, and must not swallow the
    // message.
    engine::SceneObject::Create("AndroidUtilitiesManager");
    DialogReceiver& receiver = world.Add<DialogReceiver>("AndroidUtilitiesManager");

    JavaClass("com.qorm.pellorandroidnative.Utils")
        .Call("ShowPopup", "Quit?", "Really?", "Yes", "No");
    EXPECT_TRUE(receiver.heard.empty());
    world.Step();
    EXPECT_EQ(receiver.heard, std::vector<std::string>{"No"});

    engine::LogCapture log;
    // Nothing here bears this name, which earns one warning and no exception.
    SendJavaMessage("AndroidPauseCollector", "CollectPause");
    world.Step();
    EXPECT_EQ(log.Texts(engine::LogKind::Warning).size(), 1u);
}

TEST(Java, WithNobodyAtTheScreenPromptsAreCancelledAndRequiredConsentsGiven)
{
    // Lives through the whole test, so the counts of warnings below add up over all the requests.
    const engine::LogCapture log;
    TestWorld world;
    NativeDialogs::SetCurrent(std::make_shared<NativeDialogs>());
    DialogReceiver& receiver = world.Add<DialogReceiver>("AndroidUtilitiesManager");
    JavaClass("com.qorm.pellorandroidnative.Utils")
        .Call("ShowPrompt", "Code", "Enter it", "here", nullptr, "OK", "NO");
    world.Step(2);
    EXPECT_EQ(receiver.heard, std::vector<std::string>{"cancelled"});
    EXPECT_TRUE(log.Texts(engine::LogKind::Warning).empty()) << "nobody has agreed to anything";

    std::string response;
    auto listener = std::make_shared<JavaListener>();
    // Each answer overwrites the one before, so the last request is the one judged at the end.
    listener->call = [&](const std::string& method, const JavaListener::Arguments& arguments) {
        EXPECT_EQ(method, "ConsentUpdated");
        response = arguments.at(0).Or(std::string());
    };
    // An optional consent not granted, a hidden one already granted and a required one not
    // granted. Only the last may change, so the flags go from false, true, false to false, true,
    // true.
    const std::string request = R"({"body": "Hello", "confirmButtonTitle": "Play", "consents": [
        {"type": 2, "required": false, "granted": false},
        {"type": 8, "hidden": true, "granted": true},
        {"type": 17, "required": true, "granted": false}]})";
    const auto ask = [&] {
        JavaClass("com.stavix.privacy.ConsentScreen")
            .CallForObject("getInstance")
            ->Call("requestDisplay", request, listener);
        world.Step(2);
    };
    // The flag decides about the warning: with no player there, consent given for him passes
    // silently. With one, the first request warns and the second adds nothing.
    NativeDialogs::Current().isPlayerThere = false;
    ask();
    EXPECT_TRUE(log.Texts(engine::LogKind::Warning).empty()) << "nobody plays";
    NativeDialogs::Current().isPlayerThere = true;
    ask();
    ask();
    EXPECT_EQ(log.Texts(engine::LogKind::Warning).size(), 1u) << "once is enough";

    std::vector<bool> granted;
    const engine::JsonValue answer = engine::ParseJson(response);
    // The answer keeps the order of the request, so the flags can be compared by position.
    for (const engine::JsonValue& consent : answer.At("consents").Array())
    {
        granted.push_back(consent.At("granted").Flag());
    }
    EXPECT_EQ(granted, (std::vector<bool>{false, true, true}));
}

TEST(Java, CountriesGoByThreeLettersAndByTwo)
{
    EXPECT_EQ(ToIso3Country("DE"), "DEU");
    EXPECT_EQ(ToIso2Country("DEU"), "DE");
    // The short code cannot be cut from the long one: that would give TA.
    EXPECT_EQ(ToIso2Country("TAJ"), "TJ");
    // An unknown country gives an empty text, not an error.
    EXPECT_EQ(ToIso3Country("XX"), "");
}
