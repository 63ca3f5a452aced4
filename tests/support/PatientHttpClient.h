#pragma once

#include "engine/net/CurlHttpClient.h"

#include <vector>

/// The real way to the web for tests, whose time passes in frames: between two of them it can wait
/// for all answers, so that no verdict depends on how fast the machine is.
class PatientHttpClient final : public engine::CurlHttpClient
{
public:
    std::shared_ptr<engine::HttpTransfer> Send(engine::HttpRequest request) override;

    /// Waits until nothing is under way any more.
    void WaitForAnswers();

private:
    std::vector<std::shared_ptr<engine::HttpTransfer>> transfers;
};
