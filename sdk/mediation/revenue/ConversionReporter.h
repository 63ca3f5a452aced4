#pragma once

#include "engine/core/DateTime.h"
#include "engine/core/Event.h"

#include <optional>

/// Tells an app store's attribution, which only takes a small number, what a player has brought on
/// their first day. There is none until somebody makes one, and none works while the attribution
/// service does the same.
class ConversionReporter final : public engine::Referable
{
public:
    ConversionReporter();

    /// The one that was made last; null without any.
    static engine::Ref<ConversionReporter> Instance() { return instance; }

    /// A new value, 0 to 61.
    static inline engine::Event<int /*conversionValue*/> ConversionValueUpdate;

    /// @param lifetimeRevenue US dollars
    void UpdateConversionValue(float lifetimeRevenue) const;

    static int ConversionValueOf(float revenue);

private:
    bool IsFirstDay() const;
    static void Report(int conversionValue);

    static inline engine::Ref<ConversionReporter> instance;

    std::optional<engine::DateTime> firstStartDate; ///< UTC; none while it is switched off
};
