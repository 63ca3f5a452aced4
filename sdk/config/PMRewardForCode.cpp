/*
 * Sends signed requests to the servers of codes and profiles and turns their answers into events.
 * A code comes either straight from the caller or from a prompt, whose handlers are subscribed
 * only while it is open; both ways end in the same coroutine. Profiles share one coroutine too,
 * steered by a constant table that names the parameters, the fields and the two events of a call.
 * A refused address, a failed transfer and an unreadable answer all end in a failure event.
 */
#include "sdk/config/PMRewardForCode.h"

#include "engine/core/DateTime.h"
#include "engine/core/Digest.h"
#include "engine/core/Encoding.h"
#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/files/Json.h"
#include "sdk/config/DocumentDownload.h"
#include "sdk/config/StringUtils.h"
#include "sdk/config/ZQLogger.h"
#include "sdk/core/PluginManager.h"

using namespace engine;

namespace
{

constexpr const char* serviceFailure = "SERVICE_NOT_WORK";
constexpr const char* undefinedError = "UNDEFINED ERROR";

/// The local date and hour, without leading zeros.
std::string TimeStamp()
{
    // The stamp changes only with the hour: 09:05 and 09:55 on 7 March both end in "-3-7-9".
    const DateTime now = DateTime::Now();
    return Format("{0}-{1}-{2}-{3}", now.Year(), now.Month(), now.Day(), now.Hour());
}

/// Digest of a key and what it vouches for; the server makes the same one.
std::string Sign(const std::string& keyName, const std::string& content)
{
    // For a code the content is itself "code_time", so the digest is taken over "key_code_time".
    return Md5Hex(PluginManager::GetParameter(keyName) + "_" + content);
}

std::string SignedUrl(const std::string& urlName, const std::string& keyName)
{
    // Read once and used twice: the stamp in the address must be the one that was signed, even if
    // the hour changes in between.
    const std::string time = TimeStamp();
    return PluginManager::GetParameter(urlName) + "?t=" + time + "&r=" + Sign(keyName, time);
}

/// Sends a request to a web address; addresses come from a configuration, and must not lead to the
/// device's own files.
std::shared_ptr<HttpTransfer> Send(HttpRequest request)
{
    if (!StringUtils::IsWebAddress(request.url))
    {
        LogWarning("PMRewardForCode : the server's address is no web address");
        // Callers must test for null before they wait; HasArrived then counts it as a failure.
        return nullptr;
    }
    return DownloadDocument(std::move(request));
}

std::string TextOf(const JsonValue& value)
{
    // Writing a text as JSON would put quotes around it. Other values are written out, so a count
    // may come as 5 or as "5".
    return value.IsText() ? value.Text() : WriteJson(value);
}

bool HasArrived(const std::shared_ptr<HttpTransfer>& transfer)
{
    return transfer != nullptr && transfer->Error().empty();
}

} // namespace

void PMRewardForCode::Describe(TypeBuilder<PMRewardForCode>&) {}

void PMRewardForCode::SetTextRewardForCode(Text newTitle, Text newMessage, Text newTitleError,
                                           Text newMessageError, Text newOkButton,
                                           Text newCancelButton)
{
    // These texts last until the next call, except that a remote title or message replaces them
    // when a prompt opens.
    title = newTitle;
    message = newMessage;
    titleError = newTitleError;
    messageError = newMessageError;
    okButton = newOkButton;
    cancelButton = newCancelButton;
}

// --- The prompt

void PMRewardForCode::GetRewardForCode(Text newUserId)
{
    ZQLogger::Info("PMRewardForCode : getRewardForCode");
    // Kept because the prompt's event brings only the code; PromptFinished puts the two together
    // again.
    userId = newUserId;
    if (const std::string text = PluginManager::GetRemoteParameter("PM_REWARD_TITLE");
        !text.empty())
    {
        title = text;
    }
    if (const std::string text = PluginManager::GetRemoteParameter("PM_REWARD_MESSAGE");
        !text.empty())
    {
        message = text;
    }
    StopWaitingForPrompt(); // a second tap: a code is sent only once
    // Subscribed before the prompt is shown, so that no answer can come too early.
    PluginManager::PromptCancelledEvent.Add(this, &PMRewardForCode::PromptCancelled);
    PluginManager::PromptWithOneFieldFinishedEvent.Add(this, &PMRewardForCode::PromptFinished);
    PluginManager::ShowPrompt(title, message, "", std::vector{okButton, cancelButton});
}

void PMRewardForCode::PromptCancelled()
{
    StopWaitingForPrompt();
    ZQLogger::Info("PMRewardForCode : PromptCancelledEvent");
}

void PMRewardForCode::PromptFinished(Text code)
{
    // Unsubscribes first, so that a later prompt's answer is not taken for a code.
    StopWaitingForPrompt();
    ZQLogger::Info("PMRewardForCode : PromptWithOneFieldFinishedEvent");
    GetRewardForCode(userId, code);
}

void PMRewardForCode::StopWaitingForPrompt()
{
    // Also runs before the very first prompt, when there is nothing to remove yet.
    PluginManager::PromptCancelledEvent.Remove(this, &PMRewardForCode::PromptCancelled);
    PluginManager::PromptWithOneFieldFinishedEvent.Remove(this, &PMRewardForCode::PromptFinished);
}

// --- Codes

void PMRewardForCode::GetRewardForCode(Text newUserId, Text code)
{
    StartRoutine(GetRewardFromServer(newUserId, code));
}

// Both texts are taken by value: the coroutine outlives the call that starts it, and references
// could dangle once it waits.
Routine PMRewardForCode::GetRewardFromServer(std::string user, std::string code)
{
    const std::string server =
        PluginManager::GetParameter("PM_REWARD_URL") + "/redeem_codes/controller/redeem_code";
    const std::string time = TimeStamp();
    // A code is worth money, and so is its signature: neither goes into the log.
    ZQLogger::Info("PMRewardForCode : GetRewardFromServer : ", server);
    // The signature covers the code as typed, while the address carries it escaped; the two differ
    // as soon as a code has special characters.
    const auto transfer = Send(HttpRequest::Get(
        server + "?code=" + EscapeUrl(code) + "&t=" + time +
        "&r=" + Sign("PM_REWARD_PRIVKEY", code + "_" + time) + "&user=" + EscapeUrl(user)));
    if (transfer != nullptr)
    {
        co_await transfer;
    }
    // Covers both a request that was never sent and one that ended with an error.
    if (!HasArrived(transfer))
    {
        GetRewardFail(serviceFailure);
        co_return;
    }
    TakeReward(transfer->Text());
}

void PMRewardForCode::TakeReward(const std::string& answer)
{
    try
    {
        const JsonValue json = ParseJson(answer, "answer to a code");
        // A refusal is a well-formed answer: its own error text goes to the listeners instead of
        // the general failure code.
        if (!json.At("success").Flag())
        {
            GetRewardFail(TextOf(json.At("error")));
            return;
        }
        for (const JsonValue& reward : json.At("data").Array())
        {
            const std::string type = TextOf(reward.At("variable_name"));
            // A reward whose count is no whole number is passed over, and the others are still
            // announced. One answer may thus raise several events, or none when the list is empty.
            if (const std::optional<int> count = ParseInt(TextOf(reward.At("count"))))
            {
                ZQLogger::Info("PMRewardForCode : OnGetRewardSuccess : ", type, " : ", *count);
                GetRewardSuccessEvent(type, *count);
            }
        }
    }
    catch (const JsonError& error)
    {
        LogInfo(std::string("GetRewardFromServer ERROR while parsing application ") + error.what());
        GetRewardFail(serviceFailure);
    }
}

void PMRewardForCode::GetRewardFail(Text failCode)
{
    LogWarning("WARNING problem with connections to get REWARD ");
    // Only the exact word "FALSE" turns the popup off; an unset parameter leaves it on. The event
    // below is raised either way.
    if (PluginManager::GetRemoteParameter("PM_REWARD_SHOW_FAIL") != "FALSE")
    {
        PluginManager::ShowPopup(titleError, messageError, okButton);
    }
    FailToGetRewardEvent(failCode);
}

// --- Profiles

/// A call to the server of profiles: what is sent, what comes back, and who hears of it.
struct PMRewardForCode::ProfileCall
{
    using Outcome = Event<const std::string&> PMRewardForCode::*;

    const char* url; ///< parameters with the address and the key
    const char* key;
    // Name of the form field that carries the content; the next one names the field expected in
    // the answer.
    const char* sent;
    const char* wanted;
    bool confirms;        ///< the server also says "Success" when all went well
    const char* question; ///< begins the log line about an answer that cannot be read
    const char* successLine;
    Outcome success;
    Outcome failure;

    /// The text that was asked for, or why there is none.
    struct Answer
    {
        // Empty means failure, and only then does the reason below count.
        std::optional<std::string> text;
        std::string failure = undefinedError;
    };
    Answer Read(const std::shared_ptr<HttpTransfer>& transfer) const;
};

PMRewardForCode::ProfileCall::Answer PMRewardForCode::ProfileCall::Read(
    const std::shared_ptr<HttpTransfer>& transfer) const
{
    Answer answer;
    try
    {
        // A failed transfer is read as an empty object. It has neither "Success" nor the wanted
        // field, so the failure stays "UNDEFINED ERROR".
        const JsonValue json = ParseJson(HasArrived(transfer) ? transfer->Text() : "{}");
        const JsonValue* found = json.Find("Success");
        // An explicit false is a refusal for both kinds of call. Otherwise the presence of
        // "Success" must match what the call expects: reading a profile needs it along with
        // "contents", while sending one needs "datapoint" and no "Success" at all.
        if (found != nullptr && !found->Flag())
        {
            answer.failure = TextOf(json.At("Error"));
        }
        else if ((found != nullptr) == confirms && json.Find(wanted) != nullptr)
        {
            answer.text = TextOf(json.At(wanted));
        }
    }
    catch (const JsonError& error)
    {
        LogInfo(question + std::string(" ERROR while parsing application ") + error.what());
        answer.failure = "WWW ERROR";
    }
    return answer;
}

void PMRewardForCode::GetProfile(Text code)
{
    // Static because the coroutine keeps a pointer to it long after this method has returned.
    static constexpr ProfileCall call{"PM_GET_PRO_URL",
                                      "PM_GET_PRO_PRIVKEY",
                                      "datapoint",
                                      "contents",
                                      true,
                                      "OnFailToGetProfile",
                                      "OnGetProfileSuccess",
                                      &PMRewardForCode::GetProfileSuccessEvent,
                                      &PMRewardForCode::FailToGetProfileEvent};
    StartRoutine(AskForProfile(&call, code));
}

void PMRewardForCode::SendProfile(Text profile)
{
    static constexpr ProfileCall call{"PM_SEND_PRO_URL",
                                      "PM_SEND_PRO_PRIVKEY",
                                      "contents",
                                      "datapoint",
                                      false,
                                      "Send Profile",
                                      "OnSendProfileSuccess",
                                      &PMRewardForCode::SendProfileSuccessEvent,
                                      &PMRewardForCode::FailToSendProfileEvent};
    StartRoutine(AskForProfile(&call, profile));
}

// The content is copied into the coroutine, but the call is only pointed to and must live until
// the end.
Routine PMRewardForCode::AskForProfile(const ProfileCall* call, std::string content)
{
    const auto transfer =
        Send(HttpRequest::PostForm(SignedUrl(call->url, call->key), {{call->sent, content}}));
    if (transfer != nullptr)
    {
        co_await transfer;
    }
    const ProfileCall::Answer answer = call->Read(transfer);
    // Exactly one of the call's two events is raised, picked through its pointers to members.
    if (!answer.text)
    {
        (this->*call->failure)(answer.failure);
        co_return;
    }
    ZQLogger::Info("PMRewardForCode : ", call->successLine);
    (this->*call->success)(*answer.text);
}
