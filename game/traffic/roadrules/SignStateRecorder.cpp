#include "game/traffic/roadrules/SignStateRecorder.h"

void SignStateRecorder::OnCreate()
{
    sign = GetComponent<Sign>();
    values.Add(
        signState.state, [this] { return sign->state; },
        [this](Sign::SignState state) { sign->state = state; });
    RegisterIfAllowed();
}
