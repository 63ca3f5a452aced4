/*
 * Creates the object that the phone calls, under the parent it is given, and then subscribes to
 * the static events of its class, so that notifications come out of this provider.
 */
#include "sdk/mediation/push/IOSPushProvider.h"

#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"

void IOSPushProvider::Describe(engine::TypeBuilder<IOSPushProvider>& type)
{
    type.Base<IProvider>();
}

void IOSPushProvider::Initialize(engine::Transform& parent, const std::vector<std::string>& ids)
{
    IProvider::Initialize(parent, ids);
    // The phone finds the receiver by this exact name.
    engine::SceneObject::Create("PushNotificationsIOS", &parent)
        .AddComponent<PushNotificationsIOS>();
    using Self = IOSPushProvider;
    PushNotificationsIOS::ReceivePushEvent.Add(this, &Self::OnPush);
    PushNotificationsIOS::ReceivePushWithParamsEvent.Add(this, &Self::OnPushWithParams);
    PushNotificationsIOS::ReceivedLocalNotifEvent.Add(this, &Self::OnLocalNotification);
}
