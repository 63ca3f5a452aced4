/*
 * Declares an analytics provider whose reports all depend on one consent flag, which both consent
 * setters write and the report methods read before they send.
 */
#pragma once

#include "sdk/core/providers/IProvider.h"
#include "sdk/core/providers/ServiceProviders.h"

/// Reports how the game is played, for as long as the player agrees to it.
class GameAnalyticsProvider final : public IProvider, public IGameAnalyticsProvider, public IConsent
{
public:
    static void Describe(engine::TypeBuilder<GameAnalyticsProvider>& type);

    /// @param ids the game key and the secret key
    void Initialize(engine::Transform& parent, const std::vector<std::string>& ids) override;
    // Both setters only store the flag and do not call the service, so a change takes effect with
    // the next report.
    void SetConsent(bool hasConsent) override { consent = hasConsent; }
    void ChangeConsent(bool hasConsent) override { consent = hasConsent; }

    void LogEvent(const std::vector<std::string>& parts) override;
    void LogEventWithValue(const std::vector<std::string>& parts, float value) override;
    // An empty score means that there is none, which is not the same as a score of 0.
    void LogProgressionEvent(GAProgressionStatus status, const std::string& progression1,
                             const std::string& progression2, const std::string& progression3,
                             std::optional<int> score) override;
    void LogResourcessEvent(GAResourceFlowType flowType, const std::string& currency, float amount,
                            const std::string& itemType, const std::string& itemId) override;
    void SetDimension(int dimension, const std::string& value) override;

private:
    // Starts as false, so reports are dropped until a setter has been called with true.
    bool consent = false;
};
