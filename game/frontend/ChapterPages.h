#pragma once

#include "engine/core/Component.h"

#include <string>
#include <vector>

class ChaptersManager;
class DotsMainMenuManager;
class MissionsManager;

/// Gives each chapter that has missions its page on the map, with a dot below, and its card on the
/// screen of chapters.
class ChapterPages final : public engine::Component
{
public:
    using ObjectRef = engine::Ref<engine::SceneObject>;

    static void Describe(engine::TypeBuilder<ChapterPages>& type);

    /// Before anybody looks for the pages.
    void OnCreate() override;

    std::vector<std::string> titles; ///< by chapter

    // Templates
    ObjectRef page;
    ObjectRef dot;
    ObjectRef card;
    ObjectRef cardPage;

    // Where copies go
    engine::Ref<MissionsManager> map;
    engine::Ref<engine::Transform> pages;
    engine::Ref<DotsMainMenuManager> dots;
    engine::Ref<ChaptersManager> chapters;
    engine::Ref<engine::Transform> cardPages;

private:
    void AddPage(int chapter, const std::string& name, const std::vector<std::string>& levels);
    void AddDot(int chapter, int chapterCount);
    void AddCard(int chapter, const std::string& name);
};
