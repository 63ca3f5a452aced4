#pragma once

#include "engine/net/HttpClient.h"

#include <memory>

namespace engine
{

/// Sends requests over the network, all on one thread of its own.
class CurlHttpClient : public HttpClient
{
public:
    CurlHttpClient();
    ~CurlHttpClient() override; ///< gives up what is still under way

    std::shared_ptr<HttpTransfer> Send(HttpRequest request) override;

private:
    class Worker;

    std::unique_ptr<Worker> worker;
};

} // namespace engine
