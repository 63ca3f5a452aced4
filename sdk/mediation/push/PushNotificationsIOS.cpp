/*
 * Turns calls that the phone makes by method name into static events. Each kind of notification
 * has three entry points that differ only in the origin they pass to one shared method,
 * ReceiveLocal or ReceivePush. Local notifications have their JSON parsed; pushes go out raw first
 * and then, when they carry an alert, once more as separate texts cut out by plain search.
 */
#include "sdk/mediation/push/PushNotificationsIOS.h"

#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "sdk/config/ZQLogger.h"

using namespace engine;

namespace
{

/// What stands between a marker and the next end; empty when one of them is missing.
std::string Between(std::string_view text, std::string_view marker, char end)
{
    const std::size_t found = text.find(marker);
    const std::size_t start = found + marker.size();
    // Without the marker the computed start means nothing, so the search for the end is skipped
    // and npos leads to the empty result.
    const std::size_t length = found == std::string_view::npos ? found : text.find(end, start);
    return length == std::string_view::npos ? std::string()
                                            : std::string(text.substr(start, length - start));
}

/// Null for anything but an object; no text is an empty one.
JsonValue ParseUserInfo(const std::string& json)
{
    if (json.empty())
    {
        return JsonValue::Members();
    }
    try
    {
        JsonValue userInfo = ParseJson(json);
        return userInfo.IsObject() ? userInfo : JsonValue();
    }
    catch (const JsonError&)
    {
        LogWarning("PushNotificationIOS :: ParseUserInfo Can't decode json =" + json);
        // Broken JSON is treated like no text and gives an empty object, while well-formed JSON of
        // another kind, such as [1], gives null.
        return JsonValue::Members();
    }
}

} // namespace

void PushNotificationsIOS::Describe(TypeBuilder<PushNotificationsIOS>& type)
{
    using Self = PushNotificationsIOS;
    // The texts are the names that the phone calls, so they must stay as they are even if a method
    // is renamed.
    type.Method("onRegisteredForPushNotifications", &Self::onRegisteredForPushNotifications)
        .Method("onFailedToRegisteredForPushNotifications",
                &Self::onFailedToRegisteredForPushNotifications)
        .Method("onStartLocalNotificationsReceived", &Self::onStartLocalNotificationsReceived)
        .Method("onPauseLocalNotificationsReceived", &Self::onPauseLocalNotificationsReceived)
        .Method("onLocalNotificationsReceived", &Self::onLocalNotificationsReceived)
        .Method("onStartPushNotificationsReceived", &Self::onStartPushNotificationsReceived)
        .Method("onPausePushNotificationsReceived", &Self::onPausePushNotificationsReceived)
        .Method("onPushNotificationsReceived", &Self::onPushNotificationsReceived);
}

void PushNotificationsIOS::onRegisteredForPushNotifications(Text token)
{
    LogInfo("onRegisteredforPush"); // the token itself lets anybody write to this device
    // Stored before the event, so that a listener that reads PushToken() already gets the new
    // token.
    pushToken = token;
    OnRegisteredForPushNotificationsEvent(token);
}

void PushNotificationsIOS::onFailedToRegisteredForPushNotifications(Text error)
{
    // The stored token stays as it was, and no event tells of the failure.
    LogInfo(error);
}

void PushNotificationsIOS::onStartLocalNotificationsReceived(Text userInfo)
{
    ZQLogger::Info("PushNotificationIOS :: onStartLocalNotificationsReceived");
    ReceiveLocal("START", userInfo);
}

void PushNotificationsIOS::onPauseLocalNotificationsReceived(Text userInfo)
{
    ZQLogger::Info("PushNotificationIOS :: onPauseLocalNotificationsReceived");
    ReceiveLocal("BACKGROUND", userInfo);
}

void PushNotificationsIOS::onLocalNotificationsReceived(Text userInfo)
{
    ZQLogger::Info("PushNotificationIOS :: onLocalNotificationsReceived");
    ReceiveLocal("NORMAL", userInfo);
}

void PushNotificationsIOS::ReceiveLocal(Text origin, Text userInfo)
{
    ReceivedLocalNotifEvent(origin, ParseUserInfo(userInfo));
}

void PushNotificationsIOS::ReceivePush(Text origin, Text payload)
{
    // Raised for every push, whatever it holds; one without an alert is heard of only here.
    ReceivePushEvent(payload, origin);
    // The braces are left out: a payload with "u":{"a":1} gives "a":1, which is not a JSON object
    // by itself.
    const std::string additionalData = Between(payload, R"("u":{)", '}');
    const bool isOwn = payload.find(R"("t":"qlnzt")") != std::string::npos;
    const std::string alert = Between(payload, R"("alert":")", '"');
    if (!alert.empty())
    {
        const std::string type = isOwn ? "QLNZT" : "PW";
        LogInfo("onPushNotificationsReceived " + alert + " additionalData=" + additionalData +
                " type=" + type);
        // The sender and the origin travel as one text: a push without the marker above that came
        // in the background has the type PW_BACKGROUND.
        ReceivePushWithParamsEvent(alert, additionalData, type + "_" + origin);
    }
}
