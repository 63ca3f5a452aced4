#include "device/NativeDialogs.h"
#include "device/Phone.h"
#include "device/java/Classes.h"
#include "engine/files/Json.h"

using namespace engine;

namespace device
{
namespace
{

std::string TextOf(const JsonValue& json, std::string_view member)
{
    const JsonValue* value = json.Find(member);
    return value != nullptr && value->IsText() ? value->Text() : std::string();
}

bool FlagOf(const JsonValue& json, std::string_view member)
{
    const JsonValue* value = json.Find(member);
    return value != nullptr && value->GetKind() == JsonValue::Kind::Flag && value->Flag();
}

NativeDialog::Switch SwitchOf(const JsonValue& consent)
{
    NativeDialog::Switch result;
    result.text = TextOf(consent, "prompt");
    result.isRequired = FlagOf(consent, "required");
    result.isOn = FlagOf(consent, "granted");
    if (const JsonValue* links = consent.Find("consentUrls"); links != nullptr && links->IsArray())
    {
        for (const JsonValue& link : links->Array())
        {
            result.links.push_back({TextOf(link, "label"), TextOf(link, "url")});
        }
    }
    return result;
}

/// Whether the person is to decide on it. Without a type it only leads to pages.
bool IsSwitch(const JsonValue& consent)
{
    const JsonValue* type = consent.Find("type");
    const bool isOnlyText = type != nullptr && type->IsNumber() && type->Number() == 0;
    return !FlagOf(consent, "hidden") && !isOnlyText;
}

/// The first page of an entry that is no switch, under the entry's own text.
NativeDialog::Link LinkOf(const JsonValue& consent)
{
    const NativeDialog::Switch entry = SwitchOf(consent);
    return {entry.text, entry.links.empty() ? "" : entry.links.front().address};
}

/// Takes a request as JSON and a listener. The answer has the consents of the request, with what
/// the person granted; those that are not shown stay as they are.
Value RequestDisplay(const JavaCall& call)
{
    const JsonValue request = ParseJson(call.Argument<std::string>(0), "consent request");
    JsonValue consents = request.At("consents");

    NativeDialog dialog;
    dialog.message = TextOf(request, "body");
    dialog.buttons = {TextOf(request, "confirmButtonTitle")};
    dialog.canCancel = false;
    for (const JsonValue& consent : consents.Array())
    {
        if (IsSwitch(consent))
        {
            dialog.switches.push_back(SwitchOf(consent));
        }
        else if (!FlagOf(consent, "hidden"))
        {
            dialog.links.push_back(LinkOf(consent));
        }
    }
    dialog.close = [consents, listener = call.Object<JavaListener>(1)](
                       const NativeDialog::Answer& answer) mutable {
        std::size_t shown = 0;
        for (JsonValue& consent : consents.Array())
        {
            if (IsSwitch(consent))
            {
                consent.Set("granted", answer.switches.at(shown++));
            }
        }
        const JsonValue response(JsonValue::Members{{"consents", consents}});
        CallLater(listener, "ConsentUpdated", {WriteJson(response)});
    };
    NativeDialogs::Current().Show(std::move(dialog));
    return {};
}

/// Takes title, text, the labels for terms, privacy policy and consent, the two addresses, and what
/// to say to who refuses.
Value ShowPrivacyPopup(const JavaCall& call)
{
    NativeDialog dialog;
    dialog.title = call.Argument<std::string>(0);
    dialog.message = call.Argument<std::string>(1);
    dialog.links = {{call.Argument<std::string>(2), call.Argument<std::string>(5)},
                    {call.Argument<std::string>(3), call.Argument<std::string>(6)}};
    dialog.buttons = {call.Argument<std::string>(4)};
    dialog.canCancel = false;
    dialog.close = [](const NativeDialog::Answer&) {
        SendJavaMessage("core_default_pp_tos_view", "NativePopupClosed");
    };
    NativeDialogs::Current().Show(std::move(dialog));
    return {};
}

} // namespace

void JavaClasses::AddPrivacy()
{
    Add("com.stavix.privacy.ConsentScreen")
        .Answer("getInstance", GiveItself)
        .Answer("requestDisplay", RequestDisplay);

    Add("com.zentiq.privacy.PrivacyPopup")
        .Accept({"ConfigureTosAndPrivacyPolicyPopup"})
        .Answer("ShowTosAndPrivacyPolicyPopup", ShowPrivacyPopup);

    Add("com.stavix.gaid.GoogleAdvertisingId")
        .Answer("fetchAdvertisingIdInfo", [](const JavaCall& call) {
            const Phone& phone = Phone::Current();
            CallLater(call.Object<JavaListener>(0), "AdvertisingIdInfoReceived",
                      {phone.limitsAdTracking, phone.advertisingId, ""});
            return Value();
        });

    const auto listener = std::make_shared<std::shared_ptr<JavaListener>>();
    Add("com.stavix.advertisements.NativeAdvertisements")
        .Answer("getInstance", GiveItself)
        .Answer("setVantorProxyListener", KeepListenerIn(listener))
        .Answer("determineAdvertisingInfo", [listener](const JavaCall&) {
            const Phone& phone = Phone::Current();
            CallLater(*listener, "onAdvertisingIdentifierStatusReceived",
                      {phone.advertisingId, "", phone.limitsAdTracking});
            return Value();
        });
}

} // namespace device
