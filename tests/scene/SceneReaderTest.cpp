/*
 * Writes small scene and template documents into a temporary folder, loads them through the test
 * world and looks at the objects or the log afterwards. The tests keep to one order: write the
 * document, ask for the load, step the world, then check. Lamp has fields of many kinds for the
 * reader to convert, and the captured log shows the errors with their file name and line.
 */
#include "engine/core/Colour.h"
#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "engine/files/Files.h"
#include "engine/files/Resources.h"
#include "engine/scene/Templates.h"
#include "tests/support/TemporaryFolder.h"
#include "tests/support/TestWorld.h"

#include <gtest/gtest.h>

using namespace engine;

namespace
{

enum class Glass
{
    Clear,
    Frosted
};
// An enumeration cannot have a static member as Lamp has, so its description is a free function in
// the enumeration's own namespace.
void Describe(TypeBuilder<Glass>& type)
{
    type.Value("Clear", Glass::Clear).Value("Frosted", Glass::Frosted);
}

class Lamp : public Component
{
public:
    // True needs both the reference from the document and the search by type to work already here,
    // so scene objects must be linked before the first OnCreate.
    void OnCreate() override { sawSwitch = lampSwitch != nullptr && Find<Lamp>() != nullptr; }

    float power = 1.0f;
    Colour colour;
    std::vector<int> steps;
    Dictionary<std::string, Value> extras;
    std::shared_ptr<Dictionary<Value, Value>> mixed;
    Ref<Lamp> lampSwitch;
    Ref<TextAsset> label;
    bool sawSwitch = false;

    static void Describe(TypeBuilder<Lamp>& type)
    {
        type.Field("power", &Lamp::power)
            .Field("colour", &Lamp::colour)
            .Field("steps", &Lamp::steps)
            .Field("extras", &Lamp::extras)
            .Field("mixed", &Lamp::mixed)
            .Field("lampSwitch", &Lamp::lampSwitch)
            .Field("label", &Lamp::label);
    }
};

class SceneReaderTest : public testing::Test
{
protected:
    // The members are built before this body runs, so the folder exists and the world stands when
    // the names and paths are set. Each test gets a new fixture, so Lamp is registered repeatedly
    // in one run and Add has to bear that.
    SceneReaderTest()
    {
        TypeRegistry::Instance().Add<Lamp>("Tests");
        Resources::SetFolders({folder.Path()});
        Layers::SetName(9, "Road");
    }

    void Write(const std::string& file, const std::string& text) { WriteFile(folder / file, text); }

    // Declared first and so destroyed last: the world goes before the files it was loaded from.
    TemporaryFolder folder;
    TestWorld test;
    LogCapture log;
};

} // namespace

TEST_F(SceneReaderTest, BuildsObjectsWithFieldsTemplatesAndReferences)
{
    Write("Lights/Post.template.json", R"({
        "name": "Post",
        "components": [{"type": "Lamp", "power": 5, "steps": [1, 2]}],
        "children": [{"name": "Bulb", "position": [0, 3, 0], "components": [{"type": "Lamp"}]}]
    })");
    Write("Scenes/street.scene.json", R"({"objects": [
        // Both lamps exist before either is created.
        {"name": "A", "layer": "Road", "rotation": [0, 90, 0], "components": [
            {"type": "Lamp", "colour": "#ff000080", "lampSwitch": "/B/Bulb", "extras": {"on": true, "count": 3}}]},
        {"name": "B", "template": "Lights/Post", "components": [{"type": "Lamp", "power": 6}],
         "children": [{"name": "Bulb", "active": false}, {"name": "Cable"}]}
    ]})");
    test.world.Scenes().Load("street");
    test.Step();

    EXPECT_TRUE(log.Texts(LogKind::Error).empty());
    const Ref<Lamp> a = FindObject("A")->GetComponent<Lamp>();
    EXPECT_EQ(a->Object().Layer(), 9);
    EXPECT_NEAR(a->Transform().EulerAngles().y, 90.0f, 1e-3f);
    // The last byte, 80 in hexadecimal, is the opacity: 128 / 255 = 0.502.
    EXPECT_NEAR(a->colour.a, 0.502f, 1e-3f);
    EXPECT_EQ(a->extras.At("count"), Value(3));
    EXPECT_TRUE(a->sawSwitch);

    const Ref<SceneObject> b = FindObject("B");
    // The scene's Lamp entry changes the Lamp that the template brought instead of adding a
    // second: power becomes 6 while steps, which the entry leaves out, stays [1, 2].
    EXPECT_EQ(b->GetComponents<Lamp>().size(), 1u);
    EXPECT_EQ(b->GetComponent<Lamp>()->power, 6.0f);
    EXPECT_EQ(b->GetComponent<Lamp>()->steps, (std::vector<int>{1, 2}));
    // Children are matched by name: Bulb alters the template's child and Cable is new, which makes
    // two and not three.
    EXPECT_EQ(b->Transform().ChildCount(), 2);
    EXPECT_EQ(
        a->lampSwitch,
        b->GetComponentInChildren<Lamp>(true)->Transform().FindChild("Bulb")->GetComponent<Lamp>());
    EXPECT_FALSE(a->lampSwitch->Object().IsActive());
    // Switching Bulb off in the scene must change the instance alone, not the shared template.
    EXPECT_TRUE(Templates::Load("Lights/Post")->Transform().FindChild("Bulb")->Object().IsActive());
}

// A key that names a registered enumeration's value becomes that value. "type" is an ordinary key
// here although it selects the class in a component, and "v1.5" stays text although it has a dot.
TEST_F(SceneReaderTest, MixedKeysMayBeValuesOfAnEnumeration)
{
    TypeRegistry::Instance().Add<Glass>("Tests");
    Write("Scenes/keys.scene.json", R"({"objects": [{"components": [{"type": "Lamp", "mixed": {
        "Glass.Frosted": 1, "type": 2, "v1.5": 3}}]}]})");
    test.world.Scenes().Load("keys");
    test.Step();
    const Dictionary<Value, Value>& mixed = *Find<Lamp>()->mixed;
    EXPECT_EQ(mixed.At(Glass::Frosted), Value(1));
    EXPECT_EQ(mixed.At("type"), Value(2));
    EXPECT_EQ(mixed.At("v1.5"), Value(3));
}

TEST_F(SceneReaderTest, MistakesAreLoggedWithFileAndLine)
{
    const struct
    {
        const char* object;
        const char* message;
    } mistakes[] = {
        {R"({"components": [{"type": "Lump"}]})", "there is no component type \"Lump\""},
        {R"({"components": [{"type": "Lamp", "colour": "red"}]})", "a colour is written as"},
        {R"({"components": [{"type": "Lamp", "strength": 3}]})", "has no field \"strength\""},
        {R"({"components": [{"type": "Lamp", "lampSwitch": "/Nobody"}]})", "\"/Nobody\" names no"},
        {R"({"layer": "Moon"})", "there is no layer \"Moon\""},
        {R"({"template": "../secret"})", "there is no template"},
        {R"({"name": )", ":3:"},
    };
    int number = 0;
    for (const auto& mistake : mistakes)
    {
        const std::string name = "bad" + std::to_string(++number);
        Write("Scenes/" + name + ".scene.json",
              "{\"objects\": [\n{\"name\": \"fine\"},\n" + std::string(mistake.object) + "]}");
        log.Clear();
        test.world.Scenes().Load(name);
        test.Step();
        ASSERT_FALSE(log.Texts(LogKind::Error).empty()) << name;
        const std::string text = log.Texts(LogKind::Error).back();
        EXPECT_NE(text.find(name + ".scene.json:3:"), std::string::npos) << text;
        EXPECT_NE(text.find(mistake.message), std::string::npos) << text;
        EXPECT_EQ(FindObject("fine"), nullptr) << "nothing half-built stays";
    }
}

// Unlike a reference to an unknown object, which rejects the whole scene, an unknown asset costs
// one error; power comes after it in the document and is still read.
TEST_F(SceneReaderTest, AMissingAssetIsLoggedAndLeavesTheRestOfTheSceneAlone)
{
    Write("Scenes/dim.scene.json", R"({"objects": [
        {"name": "A", "components": [{"type": "Lamp", "label": "Texts/none", "power": 2}]}
    ]})");
    test.world.Scenes().Load("dim");
    test.Step();
    EXPECT_EQ(FindObject("A")->GetComponent<Lamp>()->power, 2.0f);
    ASSERT_EQ(log.Texts(LogKind::Error).size(), 1u);
    EXPECT_NE(log.Texts(LogKind::Error)[0].find("dim.scene.json:2:"), std::string::npos);
}

TEST_F(SceneReaderTest, AWholeLoadReplacesAllButSurvivingObjects)
{
    Write("Scenes/one.scene.json", R"({"objects": [{"name": "one"}]})");
    Write("Scenes/two.scene.json", R"({"objects": [{"name": "two"}]})");
    SceneObject::Create("host").KeepAcrossScenes();
    test.world.Scenes().Load("one");
    test.world.Scenes().LoadAdditive("two");
    test.Step();
    EXPECT_NE(FindObject("one"), nullptr);
    EXPECT_NE(FindObject("two"), nullptr);
    EXPECT_EQ(test.world.Scenes().CurrentName(), "one");

    Write("Scenes/three.scene.json", R"({"objects": [{"name": "three"}]})");
    // Exchange takes away the current scene alone: one goes and two, added beside it, stays.
    test.world.Scenes().Exchange("three");
    test.Step();
    EXPECT_EQ(FindObject("one"), nullptr);
    EXPECT_NE(FindObject("two"), nullptr) << "what was added stays";
    EXPECT_EQ(test.world.Scenes().CurrentName(), "three");

    test.world.Scenes().Load("two");
    test.Step();
    EXPECT_EQ(FindObject("three"), nullptr);
    EXPECT_NE(FindObject("host"), nullptr);
    test.world.Scenes().Unload("two");
    test.Step();
    EXPECT_EQ(FindObject("two"), nullptr);
}

namespace
{

// Plays a faulty SceneLoaded handler; its exception must reach the log and not escape from the
// step.
void Stumble(const std::string& /*scene*/)
{
    throw std::runtime_error("stumbled");
}

} // namespace

TEST_F(SceneReaderTest, AnErrorAfterALoadIsLoggedAndTheGameGoesOn)
{
    Write("Scenes/one.scene.json", R"({"objects": [{"name": "one"}]})");
    test.world.Scenes().SceneLoaded.Add(&Stumble);
    const std::shared_ptr<SceneOperation> load = test.world.Scenes().Load("one");
    test.Step();
    EXPECT_TRUE(load->IsDone());
    EXPECT_TRUE(log.Has(LogKind::Exception, "stumbled"));
}
