#pragma once

#include "framework/config/ConfigNode.h"
#include "framework/core/CoreService.h"
#include "framework/privacy/ConsentView.h"

#include <memory>
#include <string>
#include <vector>

namespace Stavix::Privacy
{

/// What the player lets the program do with their data. Answers outlive the program.
class IConsentService
{
public:
    using Callback = IConsentView::Callback;

    static void Describe(engine::TypeBuilder<IConsentService>& type);
    virtual ~IConsentService() = default;

    /// The player has said something else than before.
    engine::Event<ConsentType, ConsentStatus> ConsentStatusChanged;

    /// For one type; Unknown for several at once.
    virtual ConsentStatus GetConsentStatus(ConsentType type) const = 0;

    /// For all types in it, without telling anybody.
    virtual void SetConsentStatus(ConsentType types, ConsentStatus status) = 0;

    /// Shows all views that ask for any of these, one after the other.
    /// @param callback may be empty
    virtual void AskForConsentAsync(ConsentType types, Callback callback = {}) = 0;

    /// Lets the player look through all answers and change them.
    /// @param callback may be empty
    virtual void OpenConsentManagementAsync(Callback callback = {}) = 0;
};

/// Which view asks for what.
struct ConsentTypeViewConfiguration
{
    static void Describe(engine::TypeBuilder<ConsentTypeViewConfiguration>& type);

    ConsentType consentType = ConsentType::None;
    std::string consentViewTypeName;
    bool askForConsentAutomatically = false; ///< at the start, until it is answered
};

class ConsentConfigNode : public Config::ConfigNode
{
public:
    static constexpr std::string_view ConfigKey = "consent";
    static void Describe(engine::TypeBuilder<ConsentConfigNode>& type);

    std::vector<ConsentTypeViewConfiguration> consentTypeViewConfigurations;
    std::string consentManagementViewTypeName; ///< empty for none
    std::string consentStatusDataTypeName;
};

class ConsentStatusController;

class ConsentService final : public CoreService, public IConsentService
{
public:
    static void Describe(engine::TypeBuilder<ConsentService>& type);

    ConsentService();
    ~ConsentService() override;

    ConsentStatus GetConsentStatus(ConsentType type) const override;
    void SetConsentStatus(ConsentType types, ConsentStatus status) override;
    void AskForConsentAsync(ConsentType types, Callback callback) override;
    void OpenConsentManagementAsync(Callback callback) override;

protected:
    void OnInitialize() override;
    void OnDeinitialize() override;

private:
    /// A kind of view, with all that it asks for.
    struct ConsentViewInfo
    {
        const engine::Type* consentViewType = nullptr;
        ConsentType consentType = ConsentType::None;
    };

    /// A series of views that is being shown.
    struct Questions
    {
        ConsentType types;
        std::vector<ConsentViewInfo> views; ///< still to be shown
        std::vector<ConsentState> before;
        std::vector<ConsentState> answers;
        Callback callback;
    };

    void FindViews(const ConsentConfigNode& config);
    void AskForConsentAutomatically(const ConsentConfigNode& config);
    void AskNext(const std::shared_ptr<Questions>& questions);
    void Show(const ConsentViewInfo& info, ConsentType types, Callback callback);

    std::vector<ConsentState> StatesOf(ConsentType types) const;
    void ApplyStates(const std::vector<ConsentState>& before,
                     const std::vector<ConsentState>& answers);
    void OnStatusChanged(ConsentType type, ConsentStatus status);

    std::unique_ptr<ConsentStatusController> consentStatusController; ///< null when not set up
    std::vector<ConsentViewInfo> consentViewsInfo;                    ///< in the order of asking
    ConsentViewInfo consentConfigurationView; ///< without a type when there is none
    ConsentType supportedConsentTypes = ConsentType::None;
};

} // namespace Stavix::Privacy
