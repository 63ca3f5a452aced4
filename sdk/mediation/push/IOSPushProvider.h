/*
 * Repeats the static events of the receiving component as events of one provider object, so that
 * listeners need to know only the provider. The handlers add and change nothing: each raises its
 * event within the same call, with the arguments in the order they came.
 */
#pragma once

#include "sdk/core/providers/IProvider.h"
#include "sdk/mediation/push/PushNotificationsIOS.h"

/// Passes on the notifications of phones whose system delivers them by `PushNotificationsIOS`.
class IOSPushProvider final : public IProvider
{
public:
    using Text = const std::string&;

    static void Describe(engine::TypeBuilder<IOSPushProvider>& type);

    void Initialize(engine::Transform& parent, const std::vector<std::string>& ids) override;

    // --- As those of `PushNotificationsIOS`
    engine::Event<Text, Text> ReceivePushEvent;
    // Follows ReceivePushEvent for the same push, and only if that push has an alert text.
    engine::Event<Text, Text, Text> ReceivePushWithParamsEvent;
    engine::Event<Text, const engine::JsonValue&> ReceivedLocalNotifEvent;

private:
    void OnPush(Text payload, Text origin) { ReceivePushEvent(payload, origin); }
    void OnPushWithParams(Text text, Text additionalData, Text type)
    {
        ReceivePushWithParamsEvent(text, additionalData, type);
    }
    void OnLocalNotification(Text origin, const engine::JsonValue& userInfo)
    {
        ReceivedLocalNotifEvent(origin, userInfo);
    }
};
