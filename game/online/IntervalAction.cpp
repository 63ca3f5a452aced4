/*
 * Counts occasions in a preference and compares the count with the publisher's interval.
 */
#include "game/online/IntervalAction.h"

#include "engine/core/Numbers.h"
#include "engine/core/TypeBuilder.h"
#include "game/online/PluginManagerUtil.h"
#include "game/online/RemoteParamName.h"
#include "game/saving/PrefNamesInt.h"
#include "game/saving/RemotePrefsAgent.h"

IntervalAction::IntervalAction(PrefNamesInt prefName, ::RemoteParamName remoteParam,
                               int newDefaultInterval)
    : intervalPrefName(engine::NameOf(prefName)),
      remoteParamName(remoteParam),
      defaultInterval(newDefaultInterval)
{
}

bool IntervalAction::CanDoAction()
{
    // The count is stored before the interval is read, so occasions add up even while the interval
    // is below 1. With an interval of 3, the first two calls give false, and the third gives true
    // and starts again from 0.
    const int count = engine::WrappingAdd(RemotePrefsAgent::GetInt(intervalPrefName), 1);
    RemotePrefsAgent::SetInt(intervalPrefName, count);

    const int interval = PluginManagerUtil::GetRemoteParameterInt(remoteParamName, defaultInterval);
    if (interval < 1 || count < interval)
    {
        return false;
    }
    Reset();
    return true;
}

void IntervalAction::Reset()
{
    RemotePrefsAgent::SetInt(intervalPrefName, 0);
}

void IntervalAction::DecrementActionCount()
{
    const int count = RemotePrefsAgent::GetInt(intervalPrefName);
    // Straight after a reset this gives -1, so an interval of 3 then takes four occasions.
    RemotePrefsAgent::SetInt(intervalPrefName, engine::WrappingAdd(count, -1));
}
