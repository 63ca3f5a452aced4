#pragma once

#include <cstdint>
#include <string>

enum class PrefNamesInt : std::int32_t;
enum class RemoteParamName : std::int32_t;

/// Lets something happen on every n-th occasion only: a pop-up, the offer of an advert. The
/// occasions are counted in a preference; the publisher says n, and 0 means never.
class IntervalAction
{
public:
    IntervalAction(PrefNamesInt prefName, ::RemoteParamName remoteParam, int defaultInterval);

    const std::string& IntervalPrefName() const { return intervalPrefName; }
    ::RemoteParamName RemoteParamName() const { return remoteParamName; }
    int DefaultInterval() const { return defaultInterval; }

    /// Counts an occasion; true when it is the one.
    bool CanDoAction();

    void Reset();

    /// Takes an occasion back; the count may go below 0.
    void DecrementActionCount();

private:
    std::string intervalPrefName;
    ::RemoteParamName remoteParamName;
    int defaultInterval;
};
