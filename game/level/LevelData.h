#pragma once

#include "engine/core/Dictionary.h"
#include "engine/core/Value.h"
#include "game/level/LevelSettings.h"
#include "game/scenes/TransformValue.h"

#include <memory>
#include <string>
#include <vector>

namespace VorurazIvoz::Levels
{

/// Keys that every kind of element has among its parameters.
enum class LevelElementParameters : std::int32_t
{
    MinimumPerformanceClass = 0 ///< the fastest device on which the element is left out
};
void Describe(engine::TypeBuilder<LevelElementParameters>& type);

/// An element's parameters; the keys are mostly text, each kind has its own.
using ElementParameterMap = engine::Dictionary<engine::Value, engine::Value>;

/// One placement of an element.
struct LevelElementSerializable
{
    std::shared_ptr<::TransformValue> TransformValue = std::make_shared<::TransformValue>();

    /// Shared with the element that is placed.
    std::shared_ptr<ElementParameterMap> ElementParameters =
        std::make_shared<ElementParameterMap>();

    static void Describe(engine::TypeBuilder<LevelElementSerializable>& type);
};

/// A level file: its settings, and what stands where, by the path of each element's template.
struct LevelData
{
    std::shared_ptr<LevelSettings> Settings;
    engine::Dictionary<std::string, std::vector<std::shared_ptr<LevelElementSerializable>>>
        Elements;

    static void Describe(engine::TypeBuilder<LevelData>& type);
};

} // namespace VorurazIvoz::Levels
