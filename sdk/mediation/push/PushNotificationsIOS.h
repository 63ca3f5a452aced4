#pragma once

#include "engine/core/Component.h"
#include "engine/core/Event.h"
#include "engine/files/Json.h"

#include <string>

/// Hears of notifications from the phone, which calls these methods by name on the object
/// "PushNotificationsIOS". An origin says how the game met the notification: "START" when it was
/// opened by it, "BACKGROUND", or "NORMAL" when it was running.
class PushNotificationsIOS final : public engine::Component
{
public:
    using Text = const std::string&;

    static void Describe(engine::TypeBuilder<PushNotificationsIOS>& type);

    static const std::string& PushToken() { return pushToken; } ///< of this device

    static inline engine::Event<Text /*token*/> OnRegisteredForPushNotificationsEvent;
    static inline engine::Event<Text /*payload*/, Text /*origin*/> ReceivePushEvent;

    /// @param type who has sent it, with the origin: "QLNZT_START", "PW_NORMAL"
    static inline engine::Event<Text /*text*/, Text /*additionalData*/, Text /*type*/>
        ReceivePushWithParamsEvent;

    /// @param userInfo an object; null when the notification brought something else
    static inline engine::Event<Text /*origin*/, const engine::JsonValue& /*userInfo*/>
        ReceivedLocalNotifEvent;

private:
    void onRegisteredForPushNotifications(Text token);
    void onFailedToRegisteredForPushNotifications(Text error);
    void onStartLocalNotificationsReceived(Text userInfo);
    void onPauseLocalNotificationsReceived(Text userInfo);
    void onLocalNotificationsReceived(Text userInfo);
    void onStartPushNotificationsReceived(Text payload) { ReceivePush("START", payload); }
    void onPausePushNotificationsReceived(Text payload) { ReceivePush("BACKGROUND", payload); }
    void onPushNotificationsReceived(Text payload) { ReceivePush("NORMAL", payload); }

    static void ReceiveLocal(Text origin, Text userInfo);
    static void ReceivePush(Text origin, Text payload);

    static inline std::string pushToken;
};
