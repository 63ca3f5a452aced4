/*
 * Records what is asked of a social network and holds each answer back until a test gives it.
 * Starting has its own callback, which FinishStart calls, either from within Start or later by the
 * test. Log-in, sharing, appeals and graph calls go through Wait and share one slot, which Tell
 * answers. The flags are plain state for the test to set: a successful log-in, for one, does not
 * set isLoggedIn.
 */
#pragma once

#include "device/SocialNetwork.h"

#include <string>
#include <utility>

/// A social network that answers what the test says, when the test says so.
class ScriptedSocialNetwork : public device::SocialNetwork
{
public:
    bool canStart = true;
    bool startsByItself = true;
    bool isStarted = false;
    bool isLoggedIn = false;
    bool isDataUseLimited = false;
    std::string diary; ///< what was asked of it, in order
    Post post;
    Appeal appeal;
    engine::HttpFields form;

    /// What was asked since the last call.
    std::string Diary() { return std::exchange(diary, {}); }

    void FinishStart()
    {
        isStarted = canStart;
        // Empties the slot before the call, so a callback that starts again does not lose its new
        // callback. A start must be waiting, since calling an empty function throws.
        std::exchange(waitingStart, nullptr)();
    }

    /// Answers the last request.
    void Tell(const Reply& reply) { waiting(reply); }

    void SetDataUseLimited(bool isLimited) override { isDataUseLimited = isLimited; }
    void Start(const std::string& appId, const std::string&,
               std::function<void()> finished) override
    {
        diary += "start-" + appId + (isDataUseLimited ? "-limited " : " ");
        waitingStart = std::move(finished);
        // Otherwise the callback waits until the test calls FinishStart, which allows for a slow
        // start.
        if (startsByItself)
        {
            FinishStart();
        }
    }
    bool IsStarted() const override { return isStarted; }
    void LogIn(const Texts&, Answer answer) override { Wait("login ", std::move(answer)); }
    void LogOut() override { isLoggedIn = false; }
    bool IsLoggedIn() const override { return isLoggedIn; }
    std::string UserId() const override { return "user-1"; }

    void Share(const Post& newPost, Answer answer) override
    {
        post = newPost;
        Wait("share ", std::move(answer));
    }
    void Send(const Appeal& newAppeal, Answer answer) override
    {
        appeal = newAppeal;
        // Three receivers give "send-3 ".
        Wait("send-" + std::to_string(appeal.to.size()) + " ", std::move(answer));
    }
    void CallGraph(const std::string& path, bool isPost, const engine::HttpFields& newForm,
                   Answer answer) override
    {
        form = newForm;
        Wait((isPost ? "post-" : "get-") + path + " ", std::move(answer));
    }
    void LogEvent(const std::string& name, const engine::JsonValue& parameters,
                  std::optional<double>) override
    {
        diary += name + engine::WriteJson(parameters) + " ";
    }

private:
    // There is one slot: a second request replaces the answer of the first, which is then never
    // told. Tell leaves the slot filled, so one request can be answered twice.
    void Wait(const std::string& request, Answer answer)
    {
        diary += request;
        waiting = std::move(answer);
    }

    std::function<void()> waitingStart;
    Answer waiting;
};
