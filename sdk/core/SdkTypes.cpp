#include "sdk/core/SdkTypes.h"

#include "engine/core/TypeBuilder.h"

void Describe(engine::TypeBuilder<AdVariant>& type)
{
    type.Value("standard", AdVariant::standard)
        .Value("background", AdVariant::background)
        .Value("main_menu", AdVariant::main_menu);
}
