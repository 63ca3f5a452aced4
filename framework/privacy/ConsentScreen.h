#pragma once

#include "framework/privacy/ConsentRequest.h"
#include "framework/privacy/ConsentScreenConfig.h"
#include "framework/privacy/ConsentView.h"

#include <optional>

namespace Stavix::Privacy
{

/// Base of the screens with switches that the Java layer draws.
class ConsentScreenBase : public IConsentView
{
public:
    static void Describe(engine::TypeBuilder<ConsentScreenBase>& type);

    void Show(const std::vector<ConsentState>& states, Callback callback) final;

protected:
    /// A text of the configuration, or its translation.
    using Translation = std::function<std::string(const std::string& key, const std::string& text)>;

    /// What the entries of a screen are made from.
    struct Question
    {
        const ConsentScreenConfigNode& config;
        const std::vector<ConsentState>& states;
        Translation text;

        /// The first state of one of these types; none when they are not asked.
        std::optional<ConsentState> Find(ConsentType types) const;

        ConsentUrl PrivacyPolicy(std::optional<std::string> label = {}) const;
        ConsentUrl TermsOfService(std::string label) const;

        /// Adds what both screens begin with: profiling and analytics, where they are asked.
        void AddCommonEntries(std::vector<Consent>& consents) const;
    };

    virtual ConsentRequest PrepareConsentRequest(const Question& question) const = 0;

private:
    void RequestDisplay(const ConsentRequest& request);
    void OnConsentUpdated(const std::string& responseJson);
    ConsentViewResult ResultOf(const std::string& responseJson) const;

    std::vector<ConsentState> asked;
    Callback waiting; ///< for the answer; empty while nothing is shown
};

/// What a player is asked at first.
class ConsentScreen final : public ConsentScreenBase
{
public:
    static void Describe(engine::TypeBuilder<ConsentScreen>& type);

    ConsentType SupportedConsentTypes() const override;
    bool SupportsConsentManagement() const override { return false; }

protected:
    ConsentRequest PrepareConsentRequest(const Question& question) const override;
};

/// Where players look through their answers later.
class ConsentManagementScreen final : public ConsentScreenBase
{
public:
    static void Describe(engine::TypeBuilder<ConsentManagementScreen>& type);

    ConsentType SupportedConsentTypes() const override { return ConsentType::All; }
    bool SupportsConsentManagement() const override { return true; }

protected:
    ConsentRequest PrepareConsentRequest(const Question& question) const override;
};

} // namespace Stavix::Privacy
