/*
 * Turns calls from the native web view into engine events: each handler logs its argument and
 * raises the matching event, to which IOSPMWKTagsProvider subscribes.
 */
#include "sdk/mediation/webtags/PMWKTagsManager.h"

#include "engine/core/TypeBuilder.h"
#include "sdk/config/ZQLogger.h"

void PMWKTagsManager::Describe(engine::TypeBuilder<PMWKTagsManager>& type)
{
    // The native side calls by these strings, so changing one breaks its callback without an error
    // from the compiler.
    type.Method("TagLoadDidSucceed", &PMWKTagsManager::TagLoadDidSucceed)
        .Method("LoadTagDidFail", &PMWKTagsManager::LoadTagDidFail)
        .Method("TagDisplayDidSucceed", &PMWKTagsManager::TagDisplayDidSucceed);
}

void PMWKTagsManager::TagLoadDidSucceed(Text type)
{
    ZQLogger::Info("PMWKTagsManager : TagLoadDidSucceed : ", type);
    PMWKTagsLoadSuccesEvent(type);
}

void PMWKTagsManager::LoadTagDidFail(Text placement)
{
    ZQLogger::Info("PMWKTagsManager : LoadTagDidFail : ", placement);
    PMWKTagsLoadFailEvent(placement);
}

void PMWKTagsManager::TagDisplayDidSucceed(Text type)
{
    ZQLogger::Info("PMWKTagsManager : TagDisplayDidSucceed : ", type);
    PMWKTagsDisplayDidSucceedEvent(type);
}
