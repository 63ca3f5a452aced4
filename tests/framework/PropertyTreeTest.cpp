/*
 * Exercises a tree of string properties addressed by slash-separated paths, from creation on
 * demand to patching one tree with another. A listener writes value and tree events into one
 * string, so their order can be checked. One test also ties a tree to the global exception
 * setting, which decides whether a misuse throws or is merely logged.
 */
#include "framework/data/PropertyTree.h"

#include "engine/core/Log.h"
#include "framework/utility/Exceptions.h"

#include <gtest/gtest.h>

using namespace Stavix;

namespace
{

/// Writes down what a tree and a property tell.
struct TreeListener : engine::Referable
{
    void OnTree() { text += "tree "; }
    void OnValue(const std::string& value, const std::string& before)
    {
        text += before + ">" + value + " ";
    }

    std::string Take() { return std::exchange(text, {}); }

    std::string text;
};

PropertyTreePtr TreeOf(std::string_view key, const std::string& value)
{
    auto tree = std::make_shared<PropertyTree>();
    tree->AddProperty(key, value);
    return tree;
}

} // namespace

TEST(PropertyTree, PathsLeadThroughItsLevels)
{
    engine::LogCapture log;
    PropertyTree tree;
    // A missing property is made together with the levels above it and takes the given default.
    const PropertyPtr made = tree.GetProperty("services/config/type", "none");
    EXPECT_EQ(made->Value(), "none");
    // The property exists by now, so the same object comes back and the new default is ignored.
    EXPECT_EQ(tree.GetProperty("services/config/type", "other"), made);
    EXPECT_TRUE(tree.ContainsKey("services/config"));
    EXPECT_TRUE(tree.ContainsPropertyKey("services/config/type"));
    EXPECT_FALSE(tree.ContainsKey("services/type"));

    tree.AddProperty("services/plain", "found first");
    EXPECT_EQ(tree.GetProperty("services/plain")->Value(), "found first");
    EXPECT_EQ(tree.GetPropertyTree("absent"), nullptr);
    EXPECT_TRUE(log.Messages().empty());
    // Unlike the absent single key, this path starts at an existing level. "services" is found and
    // the rest is asked of it, so the warning names only "b/c".
    EXPECT_EQ(tree.GetPropertyTree("services/b/c"), nullptr);
    EXPECT_TRUE(log.Has(engine::LogKind::Warning,
                        "Requested path b/c cannot be resolved in property tree "));
}

TEST(PropertyTree, AKeyIsUsedOnce)
{
    PropertyTree tree;
    tree.AddProperty("k", "v");
    EXPECT_THROW(tree.AddProperty("k", "w"), std::invalid_argument);
    // Properties and subtrees share one set of keys, so a subtree cannot take the key of a
    // property either.
    EXPECT_THROW(tree.AddPropertyTree("k", std::make_shared<PropertyTree>()),
                 std::invalid_argument);

    const PropertyTreePtr diagnostics = TreeOf("throwExceptions", "False");
    Exceptions::Initialize(diagnostics.get());
    engine::LogCapture log;
    // With throwing switched off, the same mistake returns null, logs one error and leaves the old
    // value in place.
    EXPECT_EQ(tree.AddProperty("k", "w"), nullptr);
    EXPECT_EQ(tree.GetProperty("k")->Value(), "v");
    EXPECT_EQ(log.Texts(engine::LogKind::Error).size(), 1u);
    diagnostics->AddOrUpdateProperty("throwExceptions", "TRUE");
    // The change takes effect without another Initialize, and the letter case of the value does
    // not matter.
    EXPECT_THROW(tree.AddProperty("k", "w"), std::invalid_argument);
    diagnostics->AddOrUpdateProperty("throwExceptions", "false");
    diagnostics->AddOrUpdateProperty("throwExceptions", "null"); // no longer patched
    // "null" takes the setting back to its default, which is to throw. It is set to false just
    // before, so that there is something to undo.
    EXPECT_THROW(tree.AddProperty("k", "w"), std::invalid_argument);
}

TEST(PropertyTree, APatchChangesAndAddsButNeverRemoves)
{
    engine::LogCapture log;
    PropertyTree tree;
    tree.AddProperty("number", "1");
    tree.AddProperty("kept", "1");
    tree.AddProperty("grows", "1");
    tree.AddPropertyTree("goes", TreeOf("a", "1"));
    tree.AddPropertyTree("stays", TreeOf("a", "1"));

    TreeListener listener;
    tree.ObjectChanged.Add(&listener, &TreeListener::OnTree);
    tree.GetProperty("number")->ValueChangedFrom.Add(&listener, &TreeListener::OnValue);

    PropertyTree patch;
    patch.AddProperty("number", "2");
    patch.AddProperty("goes", "null");
    // This is the one entry that is not taken over: a plain value does not replace a subtree,
    // unless it is "null" as for "goes".
    patch.AddProperty("stays", "5");
    patch.AddProperty("new", "3");
    patch.AddPropertyTree("grows", TreeOf("deep", "4"));
    tree.Update(patch);
    // Several keys change, yet the tree tells of it once, after the event of the single property.
    EXPECT_EQ(listener.Take(), "1>2 tree ") << "all is in place before anyone hears of it";
    EXPECT_EQ(tree.GetProperty("kept")->Value(), "1");
    EXPECT_EQ(tree.GetProperty("goes")->Value(), "null");
    EXPECT_EQ(tree.GetProperty("stays/a")->Value(), "1");
    EXPECT_EQ(tree.GetProperty("new")->Value(), "3");
    // In the other direction a subtree does replace a plain property.
    EXPECT_EQ(tree.GetProperty("grows/deep")->Value(), "4");
    EXPECT_EQ(log.Texts(engine::LogKind::Warning).size(), 1u);

    tree.Update(patch);
    // "number" is already 2, so its own event stays away, while the tree still reports the update.
    EXPECT_EQ(listener.Take(), "tree ") << "equal values are no news";
}
