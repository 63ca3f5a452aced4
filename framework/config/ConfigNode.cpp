#include "framework/config/ConfigNode.h"

#include "engine/core/TypeBuilder.h"
#include "framework/utility/ReflectionUtility.h"

namespace Stavix::Config
{

void ConfigNode::Describe(engine::TypeBuilder<ConfigNode>& type)
{
    type.Implements<IExternalUpdateController>().Implements<IExternalUpdateNotifier>();
}

void ConfigNode::NotifyUpdatedExternally()
{
    OnContentExternallyUpdated();
    UpdatedExternally();
}

void JsonConfigNode::Describe(engine::TypeBuilder<JsonConfigNode>& type)
{
    type.Base<ConfigNode>();
}

std::string JsonConfigNode::GetConfigKey(const engine::Type& type)
{
    return ReflectionUtility::GetTypeName(type);
}

} // namespace Stavix::Config
