/*
 * Runs the dialogs, of which one at a time may be open, and the graph requests that queue up
 * beside them. A public call claims actualAction through BeginAction, stores what its dialog needs
 * and enters ContinueAction, which takes a missing step or opens the dialog. The network's answer
 * comes back to OnShared, OnInvited or OnAppRequestSent, which close the action through EndAction.
 * The stored post, picture and appeal belong to the running action, so they may only be written
 * once BeginAction has returned true. Graph requests have their own queue and flag and leave
 * actualAction alone.
 */
#include "engine/core/Digest.h"
#include "engine/core/Encoding.h"
#include "engine/core/Guard.h"
#include "engine/core/Random.h"
#include "engine/core/Text.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/Texture.h"
#include "engine/scene/World.h"
#include "sdk/config/DocumentDownload.h"
#include "sdk/config/StringUtils.h"
#include "sdk/config/ZQLogger.h"
#include "sdk/core/PluginManager.h"
#include "sdk/mediation/ClientAnswer.h"
#include "sdk/mediation/facebook/FacebookProvider.h"
#include "sdk/mediation/facebook/FacebookReply.h"

#include <algorithm>
#include <limits>
#include <utility>

using namespace engine;
using device::SocialNetwork;

namespace
{

constexpr const char* noReply = "FB_RESULT_IS_EMPTY";

bool IsAddress(const std::string& text)
{
    return text.find("://") != std::string::npos;
}

std::string FirstLetters(const std::string& text, std::size_t count)
{
    // Counted in code points, not bytes, so the cut cannot fall inside a UTF-8 sequence. An "é"
    // takes two bytes but counts as one.
    return ToUtf8(ToUtf32(text).substr(0, count));
}

/// A parameter's value, as a web form holds it.
std::string FormText(const Value& value)
{
    // The types are tried in turn. A value that holds none of these six, such as null, becomes an
    // empty text.
    if (const auto* text = value.As<std::string>())
    {
        return *text;
    }
    if (const auto* flag = value.As<bool>())
    {
        return ToText(*flag);
    }
    if (const auto* number = value.As<int>())
    {
        return ToText(*number);
    }
    if (const auto* number = value.As<std::int64_t>())
    {
        return ToText(*number);
    }
    if (const auto* number = value.As<float>())
    {
        return ToText(*number);
    }
    const auto* number = value.As<double>();
    return number != nullptr ? ToText(*number) : std::string();
}

/// Whether the network has sent an appeal to somebody. The log tells why not.
/// @param callback who was told, and
/// @param appeal of what, as the log names them
bool IsSent(const char* callback, const char* appeal, const SocialNetwork::Reply& reply)
{
    const auto result = ReadFacebookReply(reply);
    // Looked for first, so a reply that has both members counts as cancelled. A reply that cannot
    // be read falls through to the last branch, where noReply stands in for a missing text.
    if (result && result->Find("cancelled") != nullptr)
    {
        ZQLogger::Info("FacebookProvider::", callback, " Request cancelled");
        return false;
    }
    const bool isSent = result && result->Find("request") != nullptr;
    if (isSent)
    {
        ZQLogger::Info("FacebookProvider::", callback, " Request sent");
    }
    else
    {
        ZQLogger::Info("FacebookProvider::", callback, " ", appeal,
                       " not work=", reply.value_or(noReply));
    }
    return isSent;
}

/// Hands an answer to whoever asked. Their errors must not keep the adapter busy.
void Answer(const FacebookAnswer& handler, const std::string& error, const Value& content)
{
    if (handler)
    {
        RunGuarded("FacebookAnswer", [&] { handler(error, content); });
    }
}

/// The server of pictures only takes what is signed with a key that it knows too.
HttpRequest UploadOf(const std::string& jpeg)
{
    // The number is sent openly as "r" and also goes into the digest behind the salt, so the
    // server can work out the same digest. Both fields must therefore use the same draw.
    const std::string number =
        ToText(World::Current().Outside().random->Int(0, std::numeric_limits<std::int32_t>::max()));
    HttpRequest request;
    request.url = PluginManager::GetParameter("PM_SHARE_IMG_URL");
    request.parts = {
        {"r", number, "", ""},
        {"auth", Md5Hex(PluginManager::GetLocalParameter("PM_SHARE_IMG_SALT") + number), "", ""},
        {"image", jpeg, "screenShot.jpg", "image/jpg"}};
    return request;
}

} // namespace

// --- One action at a time

bool FacebookProvider::BeginAction(FacebookAction action)
{
    // The event is that of the action refused, not of the one running, which goes on undisturbed.
    // An invitation during a share raises FacebookInviteFailEvent, and the share still ends with
    // its own event.
    if (actualAction != FacebookAction::waiting)
    {
        FailEventOf(action)();
        return false;
    }
    actualAction = action;
    return true;
}

void FacebookProvider::ContinueAction()
{
    // Each step comes back here and the checks begin again from the top. A share on a fresh start
    // passes three times: it starts the network, then signs in after OnClientStarted, then opens
    // the dialog after OnLogin.
    if (isClientStarting || !SocialNetwork::Current().IsStarted())
    {
        StartClient();
        return;
    }
    // A login comes this way even when the player is signed in, because it is the reply that
    // OnLogin needs for fbResult.
    if (!SocialNetwork::Current().IsLoggedIn() || actualAction == FacebookAction::login)
    {
        ZQLogger::Info("FacebookProvider :: FBLogin");
        SocialNetwork::Current().LogIn(userPermissions,
                                       SingleAnswer(this, &FacebookProvider::OnLogin));
        return;
    }
    switch (actualAction)
    {
    case FacebookAction::share:
        return OpenShareDialog();
    case FacebookAction::share_with_texture:
        StartRoutine(UploadPicture());
        return;
    case FacebookAction::invite:
        return InviteNextUsers();
    case FacebookAction::app_request:
        return SocialNetwork::Current().Send(
            appeal, SingleAnswer(this, &FacebookProvider::OnAppRequestSent));
    case FacebookAction::waiting:
    case FacebookAction::login:
        return;
    }
}

void FacebookProvider::EndAction(const Event<>& outcome)
{
    actualAction = FacebookAction::waiting; // first, for handlers that try again
    outcome();
}

void FacebookProvider::FailAction()
{
    if (actualAction != FacebookAction::waiting)
    {
        // The event is chosen while actualAction still names what failed; EndAction resets it only
        // afterwards.
        EndAction(FailEventOf(actualAction));
    }
}

const Event<>& FacebookProvider::FailEventOf(FacebookAction action) const
{
    // Both ways of sharing report through the same events, so a listener cannot tell them apart. A
    // login falls to the default.
    switch (action)
    {
    case FacebookAction::share:
    case FacebookAction::share_with_texture:
        return FacebookShareFailEvent;
    case FacebookAction::invite:
        return FacebookInviteFailEvent;
    case FacebookAction::app_request:
        return FacebookAppRequestFailEvent;
    default:
        return FacebookLoginFailEvent;
    }
}

// --- Sharing

void FacebookProvider::FacebookShare(Text subject, Text link, Text picture, Text message)
{
    ZQLogger::Info("FacebookProvider::FacebookShare");
    if (BeginAction(FacebookAction::share))
    {
        // The user's id is left out here, since the player may not be signed in yet;
        // OpenShareDialog fills it in.
        post = {"", link, subject, message, picture};
        ContinueAction();
    }
}

void FacebookProvider::FacebookShareWithTexture(Text subject, Text link, const Texture& picture,
                                                Text message)
{
    constexpr int quality = 88;

    ZQLogger::Info("FacebookProvider::FacebookShareWithTexture");
    if (BeginAction(FacebookAction::share_with_texture))
    {
        post = {"", link, subject, message, ""};
        // Encoded now and not at the upload, because a start and a sign-in may come between, and
        // the caller's texture need not last that long.
        const Bytes bytes = picture.ToJpeg(quality);
        jpeg.assign(bytes.begin(), bytes.end());
        ContinueAction();
    }
}

Routine FacebookProvider::UploadPicture()
{
    HttpRequest request = UploadOf(jpeg);
    // Without a configured address the share ends here, before anything is sent.
    if (!StringUtils::IsWebAddress(request.url))
    {
        ZQLogger::Warning("FacebookProvider::SendImageToServer the server has no address");
        FailAction();
        co_return;
    }
    constexpr float patience = 300; // s; a picture may take its time
    const auto transfer = DownloadDocument(std::move(request), patience);
    co_await transfer;
    // A transfer can succeed and still bring a refusal, which the server gives as the text "NOPE".
    if (!transfer->Error().empty() || transfer->Text() == "NOPE")
    {
        ZQLogger::Info("FacebookProvider::SendImageToServer Error uploading jpg ",
                       transfer->Error());
        FailAction();
        co_return;
    }
    // The rest of the answer is taken as the picture's address, without the white space around it.
    // OpenShareDialog tests it like one that the caller gave.
    post.picture = Trim(transfer->Text());
    ZQLogger::Info("FacebookProvider::SendImageToServer Finished Uploading Screenshot: ",
                   post.picture);
    OpenShareDialog();
}

void FacebookProvider::OpenShareDialog()
{
    ZQLogger::Info("FacebookProvider::FBShare");
    // The link is required, the picture is not: an empty picture passes, an empty link ends the
    // share with its fail event.
    if (!IsAddress(post.link) || (!post.picture.empty() && !IsAddress(post.picture)))
    {
        FailAction();
        return;
    }
    post.userId = SocialNetwork::Current().UserId();
    SocialNetwork::Current().Share(post, SingleAnswer(this, &FacebookProvider::OnShared));
}

void FacebookProvider::OnShared(const Reply& reply)
{
    ZQLogger::Info("FacebookProvider::FBFeedCallback");
    const auto result = ReadFacebookReply(reply);
    // Having neither member counts as shared. This differs from IsSent, which wants to see a
    // "request" member.
    const bool isShared =
        result && result->Find("cancelled") == nullptr && result->Find("error") == nullptr;
    EndAction(isShared ? FacebookShareCompletedEvent : FacebookShareFailEvent);
}

// --- Invitations

void FacebookProvider::FacebookInvite(Text subject, Text message, Text link, Texts users)
{
    constexpr std::size_t longestTitle = 50;

    ZQLogger::Info("FacebookProvider::FacebookInvite");
    if (BeginAction(FacebookAction::invite))
    {
        // Emptied first, because FacebookAppRequest uses the same appeal, and its data and
        // excluded ids would otherwise go out with the invitation.
        appeal = {};
        // Nothing is put between the two, so a space has to come with the message.
        appeal.message = message + link;
        appeal.title = FirstLetters(subject, longestTitle);
        usersToInvite = users;
        ContinueAction();
    }
}

void FacebookProvider::InviteNextUsers()
{
    constexpr std::size_t mostUsers = 50; // that one dialog takes

    ZQLogger::Info("FacebookProvider::FBInvite");
    // Takes the next group off the front. 120 users go out as 50, 50 and 20, and usersToInvite
    // shrinks to 70, 20 and 0. With an empty list the dialog still opens once, with nobody named.
    const auto end = usersToInvite.begin() +
                     static_cast<std::ptrdiff_t>(std::min(usersToInvite.size(), mostUsers));
    appeal.to.assign(usersToInvite.begin(), end);
    // Removed before the answer is known, so a group whose dialog is cancelled counts as asked. If
    // the second of those three breaks off, 20 users remain.
    usersToInvite.erase(usersToInvite.begin(), end);
    SocialNetwork::Current().Send(appeal, SingleAnswer(this, &FacebookProvider::OnInvited));
}

void FacebookProvider::OnInvited(const Reply& reply)
{
    const bool isSent = IsSent("FBInviteRequestCallback", "Invite", reply);
    if (isSent && !usersToInvite.empty())
    {
        // Not straight to InviteNextUsers: this way the start and the sign-in are checked again
        // before each further group.
        ContinueAction();
        return;
    }
    EndAction(isSent ? FacebookInviteCompletedEvent : FacebookInviteFailEvent);
}

// --- Requests

void FacebookProvider::FacebookAppRequest(Text message, Texts to, Text data, Text title,
                                          Texts excludeIds, int maxRecipients,
                                          const FacebookAnswer& answer)
{
    ZQLogger::Info("FacebookProvider::FacebookAppRequest");
    if (BeginAction(FacebookAction::app_request))
    {
        appeal = {message, title, data, to, excludeIds, maxRecipients};
        // Kept until OnAppRequestSent, as the start, the sign-in and the dialog all lie between.
        appRequestHandler = answer;
        ContinueAction();
    }
}

void FacebookProvider::OnAppRequestSent(const Reply& reply)
{
    const auto result = ReadFacebookReply(reply);
    // The handler is taken out of the member first, so it is called once and not kept. It runs
    // before the event and while the action is still on, so a dialog it opens is refused. The
    // error is empty for any reply that can be read, even a cancelled one; the content tells the
    // difference.
    Answer(std::exchange(appRequestHandler, nullptr), result ? "" : noReply,
           result ? Value(*result) : Value());
    const bool isSent = IsSent("FBAppRequestCallback", "AppRequest", reply);
    EndAction(isSent ? FacebookAppRequestCompletedEvent : FacebookAppRequestFailEvent);
}

void FacebookProvider::FacebookGraphRequest(Text path, HTTPMethod method,
                                            const FacebookAnswer& answer,
                                            const Dictionary<std::string, Value>& parameters)
{
    HttpFields form;
    for (const auto& [name, value] : parameters)
    {
        // Turned into text at once, so the queue holds nothing of the caller's dictionary.
        form.emplace_back(name, FormText(value));
    }
    graphRequestQueue.push_back({path, method, std::move(form), answer});
    RunGraphRequests();
}

void FacebookProvider::RunGraphRequests()
{
    // One request is under way at a time. Later ones stay in the queue, and OnGraphAnswer calls
    // this again to send the next, so they go out in the order they came.
    if (whileGraphRequestProgress || graphRequestQueue.empty())
    {
        return;
    }
    whileGraphRequestProgress = true;
    // Left at the front while it runs, because OnGraphAnswer finds the handler there.
    const GraphRequest& request = graphRequestQueue.front();
    // The network is told only whether it is a POST; other methods all arrive as false.
    SocialNetwork::Current().CallGraph(request.path, request.method == HTTPMethod::POST,
                                       request.form,
                                       SingleAnswer(this, &FacebookProvider::OnGraphAnswer));
}

void FacebookProvider::OnGraphAnswer(const Reply& reply)
{
    ZQLogger::Info("FacebookProvider::FBAPICallback");
    // Moved out before pop_front destroys the request. The flag is cleared before the handler
    // runs, so a request made inside the handler can start the queue itself; the call at the end
    // then finds the flag set and does nothing.
    const FacebookAnswer answer = std::move(graphRequestQueue.front().answer);
    graphRequestQueue.pop_front();
    whileGraphRequestProgress = false;
    const auto result = ReadFacebookReply(reply);
    if (!result)
    {
        Answer(answer, noReply, nullptr);
    }
    else if (result->Find("error") != nullptr)
    {
        // The whole text of the reply is handed over as the error, so the caller can read the
        // details there.
        Answer(answer, *reply, nullptr);
    }
    else
    {
        Answer(answer, "", *result);
    }
    RunGraphRequests();
}
