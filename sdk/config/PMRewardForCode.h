#pragma once

#include "engine/core/Component.h"
#include "sdk/core/Mechanisms.h"

#include <string>

namespace engine
{
class HttpTransfer;
}

/// Redeems the codes that players type in, and keeps small profiles on a server. Requests are
/// signed: server and key are parameters, and stand in the local ones unless the remote
/// configuration has others.
class PMRewardForCode final : public engine::Component, public IRewardForCode
{
public:
    static void Describe(engine::TypeBuilder<PMRewardForCode>& type);

    void GetRewardForCode(Text newUserId) override;
    void GetRewardForCode(Text newUserId, Text code) override;
    void SetTextRewardForCode(Text newTitle, Text newMessage, Text newTitleError,
                              Text newMessageError, Text newOkButton,
                              Text newCancelButton) override;

    /// Reads and writes a profile; one event follows.
    void GetProfile(Text code);
    void SendProfile(Text profile);

    engine::Event<const std::string& /*profile*/> GetProfileSuccessEvent;
    engine::Event<const std::string& /*failCode*/> FailToGetProfileEvent;
    engine::Event<const std::string& /*datapoint*/> SendProfileSuccessEvent;
    engine::Event<const std::string& /*failCode*/> FailToSendProfileEvent;

private:
    void PromptFinished(Text code);
    void PromptCancelled();
    void StopWaitingForPrompt();

    engine::Routine GetRewardFromServer(std::string user, std::string code);
    void TakeReward(const std::string& answer);
    void GetRewardFail(Text failCode);

    struct ProfileCall;
    engine::Routine AskForProfile(const ProfileCall* call, std::string content);

    std::string userId; ///< whose prompt is open

    std::string title = "Redeem Code";
    std::string message = "Enter the code to get your reward";
    std::string titleError = "REDEEM ERROR";
    std::string messageError = "SERVICE UNAVAILABLE, PLEASE TRY AGAIN LATER";
    std::string okButton = "OK";
    std::string cancelButton = "Cancel";
};
