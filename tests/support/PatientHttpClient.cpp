/*
 * Sends real requests and keeps their transfers, so that a test can wait for the answers between
 * frames.
 */
#include "tests/support/PatientHttpClient.h"

#include "engine/core/MainThreadQueue.h"

#include <chrono>
#include <thread>

std::shared_ptr<engine::HttpTransfer> PatientHttpClient::Send(engine::HttpRequest request)
{
    return transfers.emplace_back(CurlHttpClient::Send(std::move(request)));
}

void PatientHttpClient::WaitForAnswers()
{
    // Finished transfers are dropped before the check, so with nothing under way it returns at
    // once.
    while (std::erase_if(transfers, [](const auto& transfer) { return transfer->IsDone(); }),
           !transfers.empty())
    {
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
        engine::DrainMainThreadQueue();
    }
}
