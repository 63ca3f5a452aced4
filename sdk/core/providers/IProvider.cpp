/*
 * Supplies what providers share: an empty type description and a start that ignores the ids.
 */
#include "sdk/core/providers/IProvider.h"

#include "engine/core/TypeBuilder.h"
#include "engine/scene/Transform.h"

void IProvider::Describe(engine::TypeBuilder<IProvider>&) {}

void IProvider::Initialize(engine::Transform& parent, const std::vector<std::string>& /*ids*/)
{
    Transform().SetParent(&parent);
}
