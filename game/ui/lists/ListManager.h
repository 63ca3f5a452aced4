#pragma once

#include "sdk/ui/lists/BaseListManager.h"

#include <string>

/// Fills a slide list with the objects below its own, in the order of their names.
class ListManager : public BaseListManager
{
public:
    static void Describe(engine::TypeBuilder<ListManager>& type);

    void CreateListElements() override;

    /// Notes the campaign's levels that are no parts of others.
    void GetLevelsWithoutSubs();
    static bool IsSubLevel(const std::string& levelName);

    static inline bool LevelsWithoutSubsDone = false;
    static inline std::vector<std::string> levelsWithousSubs;

    void OnCreate() override { GetLevelsWithoutSubs(); }

protected:
    ListElement& MakeElement(engine::SceneObject& object) const override;

private:
    const BasePlacementManager& Placement() const override;
    void FitToScreen() override;
};
