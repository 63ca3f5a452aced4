/*
 * Keeps a switch in step with the performance class that holds, and turns a press into a change of
 * that class. A press first sets the switch back to the present class; a hosted routine then sets
 * the new one, and PerformanceClassChanged has the commands set their switches anew.
 */
#include "game/performance/QualityChangeButtonCommand.h"

#include "engine/core/TypeBuilder.h"
#include "game/performance/AndroidQualityChangeManager.h"
#include "game/performance/DevicePerformance.h"
#include "game/scenes/FibrelHost.h"
#include "game/ui/buttons/SwitchButton.h"
#include "game/ui/dimmers/DimmManager.h"

using Performance::DevicePerformance;

void QualityChangeButtonCommand::Describe(engine::TypeBuilder<QualityChangeButtonCommand>& type)
{
    type.Base<SwitchButtonCommand>().Field("setPerformanceTo",
                                           &QualityChangeButtonCommand::setPerformanceTo);
}

void QualityChangeButtonCommand::OnCreate()
{
    SwitchButtonCommand::OnCreate();
    DevicePerformance::Instance().PerformanceClassChanged.Add(
        this, &QualityChangeButtonCommand::changeQualitySettingsFormStorvik);
    if (button != nullptr)
    {
        button->Init.Add(this, &QualityChangeButtonCommand::HandleInit);
    }
}

void QualityChangeButtonCommand::HandleInit(SwitchButton& started)
{
    // Needed only once. Until this has run, HandleButtonStateChange ignores what the switch
    // reports, so its starting state isn't taken for a press.
    started.Init.Remove(this, &QualityChangeButtonCommand::HandleInit);
    initialized = true;
    changeQualitySettingsFormStorvik();
}

void QualityChangeButtonCommand::changeQualitySettingsFormStorvik()
{
    if (button != nullptr)
    {
        const bool isChosen = setPerformanceTo == DevicePerformance::Instance().PerformanceClass();
        button->defaultState = isChosen;
        // SetState can come back through HandleButtonStateChange. Without the flag, the command's
        // own switching would count as a press and ask for another change.
        dontChangeQuality = true;
        button->SetState(isChosen);
        dontChangeQuality = false;
    }
}

void QualityChangeButtonCommand::HandleButtonStateChange(bool, SwitchButton&)
{
    if (!initialized || dontChangeQuality)
    {
        return;
    }
    changeQualitySettingsFormStorvik(); // the switches show what holds, not what was pressed
    // A press on the switch whose class already holds ends here: it has just been put back on, and
    // there is nothing to change.
    if (setPerformanceTo != DevicePerformance::Instance().PerformanceClass())
    {
        // Hosted: a window that closes meanwhile must not leave the screen dark and blocked.
        FibrelHost::HostFibrel(SetPerformanceClassHandler(setPerformanceTo));
    }
}

engine::Routine QualityChangeButtonCommand::SetPerformanceClassHandler(
    DevicePerformanceClass newClass)
{
    constexpr double darkening = 0.2; // s
    const engine::Ref<DimmManager> dimmers = DimmManager::Instance();
    if (dimmers != nullptr)
    {
        dimmers->EnableDimm(true, DimmLayer::Everything);
    }
    // Gives the dimming time to take hold before the class changes. Without a DimmManager the wait
    // and the change still take place.
    co_await engine::RealSeconds(darkening);
    DevicePerformance::Instance().SetPerformanceClass(newClass);
    // From now on the device isn't judged by itself any more.
    AndroidQualityChangeManager::Instance().ChangeFirstRunState(FirstRunState::FirstRunDone);
    if (dimmers != nullptr)
    {
        dimmers->DisableDimm(true, DimmLayer::Everything);
    }
}
