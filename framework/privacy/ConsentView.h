#pragma once

#include "engine/core/Ref.h"
#include "framework/privacy/ConsentTypes.h"

#include <functional>
#include <vector>

namespace Stavix::Privacy
{

/// A way to ask the player. One object asks once; it lives until it has been answered.
class IConsentView : public engine::Referable
{
public:
    using Callback = std::function<void(const ConsentViewResult& result)>;

    static void Describe(engine::TypeBuilder<IConsentView>& type);

    virtual ConsentType SupportedConsentTypes() const = 0;

    /// Whether players can change their mind here.
    virtual bool SupportsConsentManagement() const = 0;

    /// @param states what is asked, with what has been said so far
    /// @param callback gets an answer for each of them, on the main thread
    virtual void Show(const std::vector<ConsentState>& states, Callback callback) = 0;
};

} // namespace Stavix::Privacy
