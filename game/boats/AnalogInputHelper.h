#pragma once

#include "game/controls/InputControll.h"

/// A control that is set by code: by a lever or a stick that feeds several.
class AnalogInputHelper final : public InputControll
{
public:
    static void Describe(engine::TypeBuilder<AnalogInputHelper>& type);

    /// Adds one to an object under the name that vehicles know.
    static engine::Ref<AnalogInputHelper> AddTo(engine::SceneObject& object,
                                                std::string controlName);
};
