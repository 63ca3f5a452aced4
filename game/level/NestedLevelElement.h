#pragma once

#include "game/app/SerializableTransform.h"
#include "game/level/LevelData.h"

#include <memory>
#include <string>

/// Base of everything that belongs to a scenery rather than to one level.
class NestedLevelElement : public SerializableTransform
{
public:
    using Placement = VorurazIvoz::Levels::LevelElementSerializable;
    using ParameterMap = VorurazIvoz::Levels::ElementParameterMap;

    static void Describe(engine::TypeBuilder<NestedLevelElement>& type);

    void OnCreate() override;
    void OnDestroy() override;

    std::shared_ptr<Placement> ElementSerializable();
    void SetElementSerializable(const std::shared_ptr<Placement>& placement);

    virtual void ResetObjectState() {}

    std::string elementPath;

protected:
    virtual void ElementParametersSaving() {}
    virtual void ElementParametersLoaded() {}

    std::shared_ptr<ParameterMap> elementParameters;
};
