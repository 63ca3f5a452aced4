/*
 * Writes settings into a temporary folder and checks that loading them names the layers and keeps
 * listed pairs apart, or throws if the file is missing or lists an unknown layer.
 */
#include "engine/physics/LayerSettings.h"

#include "engine/files/Files.h"
#include "engine/files/Json.h"
#include "engine/files/Resources.h"
#include "engine/physics/Physics.h"
#include "tests/support/TemporaryFolder.h"

#include <gmock/gmock.h>

using namespace engine;

TEST(LayerSettings, NameLayersAndKeepThemApart)
{
    TemporaryFolder folder;
    Resources::SetFolders({folder.Path()});
    EXPECT_THAT(LoadLayerSettings,
                testing::ThrowsMessage<std::runtime_error>(testing::HasSubstr(folder.Path())));

    WriteFile(folder / "Layers.json",
              R"({"layers": {"Car": 8, "Ghost": 12}, "passThrough": {"Ghost": ["Car"]}})");
    LoadLayerSettings();
    EXPECT_EQ(Layers::Number("Ghost"), 12);
    // Ghost lists Car, and the question is put the other way round: the order does not matter.
    EXPECT_FALSE(Physics::LayersTouch(8, 12));
    EXPECT_TRUE(Physics::LayersTouch(12, 12));

    WriteFile(folder / "Layers.json", R"({"layers": {"Car": 8}, "passThrough": {"Car": ["Cat"]}})");
    EXPECT_THAT(LoadLayerSettings,
                testing::ThrowsMessage<JsonError>(testing::HasSubstr("no layer \"Cat\"")));
}
