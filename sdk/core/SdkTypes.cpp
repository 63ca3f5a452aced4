/*
 * Ties text names to the values of four SDK enums, one Describe overload for each, picked by the
 * type of the builder passed in.
 */
#include "sdk/core/SdkTypes.h"

#include "engine/core/TypeBuilder.h"

void Describe(engine::TypeBuilder<AdVariant>& type)
{
    type.Value("standard", AdVariant::standard)
        .Value("background", AdVariant::background)
        .Value("main_menu", AdVariant::main_menu);
}

void Describe(engine::TypeBuilder<GADimensionDef1>& type)
{
    // The text stands apart from the enumerator, so renaming one leaves the other as it was.
    type.Value("MusicSettings_On", GADimensionDef1::MusicSettings_On)
        .Value("MusicSettings_Off", GADimensionDef1::MusicSettings_Off)
        .Value("AB_level_test_100818", GADimensionDef1::AB_level_test_100818)
        .Value("AB_level_test_100817", GADimensionDef1::AB_level_test_100817);
}

void Describe(engine::TypeBuilder<GADimensionDef2>& type)
{
    type.Value("test2", GADimensionDef2::test2);
}

void Describe(engine::TypeBuilder<GADimensionDef3>& type)
{
    type.Value("test3", GADimensionDef3::test3);
}
