#pragma once

#include "engine/core/Component.h"
#include "engine/core/Vector.h"

#include <string>
#include <vector>

class ListElement;
class SlideList;

/// Fills a slide list with the objects below its own, in the order of their names.
class ListManager : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<ListManager>& type);

    virtual void Init();
    virtual void CreateListElements();
    virtual void ClearList();
    virtual engine::Vector2 MatchListSizeToScreen(const engine::Vector2& listSize);

    /// Notes the campaign's levels that are no parts of others.
    void GetLevelsWithoutSubs();
    static bool IsSubLevel(const std::string& levelName);

    static inline bool LevelsWithoutSubsDone = false;
    static inline std::vector<std::string> levelsWithousSubs;

    void OnCreate() override { GetLevelsWithoutSubs(); }
    void OnFirstFrame() override { Init(); }

    bool matchListWidthToScreen = false;
    float widthMargin = 0.0f; ///< kept on each side
    engine::Ref<SlideList> list;

protected:
    std::vector<engine::Ref<ListElement>> elements;

private:
    void MatchListToScreen();
};
