#pragma once

#include "engine/core/Component.h"
#include "engine/core/Event.h"

#include <string>

/// Hears from the native web view, which calls these methods by name on the object
/// "PMWKTagsManager".
class PMWKTagsManager final : public engine::Component
{
public:
    using Text = const std::string&;

    static void Describe(engine::TypeBuilder<PMWKTagsManager>& type);

    engine::Event<Text /*type*/> PMWKTagsLoadSuccesEvent;
    engine::Event<Text /*placement*/> PMWKTagsLoadFailEvent;
    engine::Event<Text /*type*/> PMWKTagsDisplayDidSucceedEvent;

private:
    void TagLoadDidSucceed(Text type);
    void LoadTagDidFail(Text placement);
    void TagDisplayDidSucceed(Text type);
};
