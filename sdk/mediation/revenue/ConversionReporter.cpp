/*
 * Maps the lifetime revenue to a small number and reports it by an event and as a Firebase user
 * property, but only on the day of the first start. The constructor restores or stores that day;
 * without a date every later update does nothing.
 */
#include "sdk/mediation/revenue/ConversionReporter.h"

#include "engine/core/Text.h"
#include "engine/scene/Preferences.h"
#include "framework/analytics/FirebaseService.h"
#include "framework/core/Core.h"
#include "sdk/config/ZQLogger.h"
#include "sdk/core/PluginManager.h"

#include <cmath>

using namespace engine;

ConversionReporter::ConversionReporter()
{
    constexpr const char* firstStartKey = "HC_FIRST_START_DATE";

    instance = this;
    // Leaves the date empty, which keeps IsFirstDay false from then on.
    if (ToUpper(PluginManager::GetParameter("PM_USE_AF_SKADNETWORK")) == "TRUE")
    {
        return;
    }
    if (!Preferences().Has(firstStartKey))
    {
        firstStartDate = DateTime::UtcNow();
        Preferences().SetText(firstStartKey, std::to_string(firstStartDate->ToUtcBinary()));
        // The very first start reports 0, before any revenue is known.
        Report(0);
    }
    else if (const auto stored = ParseInt<std::int64_t>(Preferences().GetText(firstStartKey)))
    {
        firstStartDate = DateTime::FromUtcBinary(*stored);
    }
}

bool ConversionReporter::IsFirstDay() const
{
    // Compares calendar days in UTC, not 24 hours: after a first start at 23:50, ten minutes
    // remain.
    return firstStartDate && firstStartDate->Date() == DateTime::UtcNow().Date();
}

void ConversionReporter::UpdateConversionValue(float lifetimeRevenue) const
{
    if (IsFirstDay())
    {
        const int value = ConversionValueOf(lifetimeRevenue);
        ZQLogger::Info("ConversionReporter :: UpdateConversionValue :: ", value);
        Report(value);
    }
}

/// Fine steps for little money, coarse ones for more.
int ConversionReporter::ConversionValueOf(float revenue)
{
    const auto round = [](float value) { return static_cast<int>(std::nearbyint(value)); };
    // Written as a negation so that NaN gives 0 too.
    if (!(revenue > 0))
    {
        return 0;
    }
    if (revenue <= 0.1f)
    {
        return round(revenue * 100);
    }
    if (revenue <= 0.9f)
    {
        // Steps of two cents: 0.12 gives 11, 0.5 gives 19 + 11 = 30, and 0.9 gives 50.
        return round((revenue - 0.12f) * 50) + 11;
    }
    // Steps of ten cents: 1.5 gives 5 + 51 = 56. From 1.95 on the value stays at 61.
    return revenue < 1.95f ? round((revenue - 1) * 10) + 51 : 61;
}

void ConversionReporter::Report(int conversionValue)
{
    ConversionValueUpdate(conversionValue);
    if (const auto firebase = Core::GetService<Stavix::IFirebaseService>())
    {
        firebase->SetUserPropertyString("skad_conversion_value", std::to_string(conversionValue));
    }
}
