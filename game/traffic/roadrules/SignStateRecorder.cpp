/*
 * Tracks the state of the sign on the same object.
 */
#include "game/traffic/roadrules/SignStateRecorder.h"

void SignStateRecorder::OnCreate()
{
    sign = GetComponent<Sign>();
    values.AddField(signState.state, sign, &Sign::state);
    RegisterIfAllowed();
}
