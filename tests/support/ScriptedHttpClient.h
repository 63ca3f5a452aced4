#pragma once

#include "engine/net/HttpClient.h"

#include <deque>
#include <functional>
#include <map>
#include <optional>
#include <string>
#include <vector>

/// Answers from a table in place of a network, at the start of a later frame. An address without
/// an answer fails as if there were no network.
class ScriptedHttpClient : public engine::HttpClient
{
public:
    struct Reply
    {
        std::string body;
        int status = 200;
        engine::HttpFields headers;
        int frames = 1;     ///< until it arrives
        double seconds = 0; ///< until it arrives, by the clock
    };

    /// `clock` tells the seconds since some start; it is only asked for replies that take seconds.
    explicit ScriptedHttpClient(std::function<double()> clock = {});

    /// Answers this address, with http or https and any query unless one is given. Several replies
    /// come one after the other; the last one stays.
    void Answer(const std::string& address, Reply reply);

    std::shared_ptr<engine::HttpTransfer> Send(engine::HttpRequest request) override;

    std::vector<engine::HttpRequest> requests; ///< all that were sent, in order
    bool isSilent = false;                     ///< takes requests and never answers

private:
    std::optional<Reply> NextReply(const std::string& url);

    std::function<double()> clock;
    std::map<std::string, std::deque<Reply>> replies; ///< by address without its scheme
};
