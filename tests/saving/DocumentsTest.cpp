/*
 * Saves documents and reads them back through the preferences, through files left by an earlier
 * version, and from the resource folders. The fixture points the game's folders at a temporary
 * one, so that old files can be laid out for a test. It also captures the log, because a missing
 * document, a damaged one and a missing resource are each reported differently. The last test has
 * a dictionary write and read itself.
 */
#include "engine/core/TypeBuilder.h"
#include "engine/files/Files.h"
#include "engine/files/Folders.h"
#include "engine/files/PreferenceStore.h"
#include "game/saving/BinaryDataObject.h"
#include "game/saving/DocsDataManager.h"
#include "game/saving/ResourcesDataManager.h"
#include "game/saving/SerializableDictionary.h"
#include "game/scenes/TransformValue.h"
#include "tests/support/TemporaryFolder.h"
#include "tests/support/TestWorld.h"

#include <gtest/gtest.h>

using engine::LogKind;

namespace
{

class DocumentsTest : public testing::Test
{
protected:
    DocumentsTest()
    {
        // The types have to be known, and the reader added, before a test reads or writes a
        // document.
        engine::TypeRegistry::Instance().Add<TransformValue>("Game");
        BinaryDataObject::AddReader();
        engine::Folders::SetCurrent(engine::Folders::Below(folder.Path()));
        place.SetPosition({1.0f, 2.0f, 3.0f});
    }

    engine::PreferenceStore& Preferences() { return *test.world.Outside().preferences; }

    std::string OldFile() const
    {
        return engine::Folders::Current().persistent + "/Places/home.txt";
    }

    static constexpr const char* key = "Places/home";
    static constexpr const char* missing = "====DATA LOADING: File not found at Places/home";

    // Declared first, and so destroyed last: the folder is still there while the members after it
    // are taken down.
    TemporaryFolder folder;
    TestWorld test;
    engine::LogCapture log;
    DocsDataManager documents;
    TransformValue place;
};

} // namespace

TEST_F(DocumentsTest, ADocumentReadsBackUntilItIsReplaced)
{
    EXPECT_EQ(documents.LoadData<TransformValue>(key), nullptr);
    EXPECT_TRUE(log.Has(LogKind::Log, missing));

    documents.SaveData(key, place);
    // Saving a null pointer must leave the stored document as it is, neither emptying nor removing
    // it.
    documents.SaveData(key, std::shared_ptr<TransformValue>());
    EXPECT_EQ(*documents.LoadData<TransformValue>(key), place) << "nothing is no document";

    documents.SaveData(key, TransformValue());
    EXPECT_EQ(*documents.LoadData<TransformValue>(key), TransformValue());
}

TEST_F(DocumentsTest, AFileOfAnEarlierVersionMovesToThePreferencesAndWins)
{
    // Both places hold a document, with different contents, so the result shows which one wins.
    // The second load below finds no file any more, and must get the same value from the
    // preferences.
    documents.SaveData(key, TransformValue());
    engine::WriteFile(OldFile(), engine::Serialise(place));

    EXPECT_EQ(*documents.LoadData<TransformValue>(key), place);
    EXPECT_FALSE(engine::FileExists(OldFile()));
    EXPECT_EQ(*documents.LoadData<TransformValue>(key), place);
}

TEST_F(DocumentsTest, DamageIsLoggedAndKeptAndCountsAsMissing)
{
    // The first text fails as Base64 already; the second can be decoded, but gives no document.
    for (const char* damaged : {"no Base64!", "AAAA"})
    {
        log.Clear();
        Preferences().SetText(key, damaged);
        EXPECT_EQ(documents.LoadData<TransformValue>(key), nullptr);
        EXPECT_EQ(log.Texts(LogKind::Error).size(), 1u) << damaged;
    }
    documents.SaveData(key, place);
    // Each damaged text is kept under a name of its own, the second with a number, and saving a
    // new document leaves both in place.
    EXPECT_EQ(Preferences().GetText(std::string(key) + ".damaged"), "no Base64!");
    EXPECT_EQ(Preferences().GetText(std::string(key) + ".damaged2"), "AAAA");
}

TEST_F(DocumentsTest, ResourcesHoldDocumentsInBothForms)
{
    // The same folder serves both managers. Keys come without an ending: one manager finds the
    // .document file, the other the .xml.
    engine::Resources::SetFolders({folder.Path()});
    engine::WriteFile(folder / "Places/small.document", engine::Serialise(place));
    engine::WriteFile(folder / "Places/written.xml",
                      engine::Serialise(place, engine::DocumentForm::Xml));

    EXPECT_EQ(*BinaryResourcesDataManager().LoadData<TransformValue>("Places/small"), place);
    EXPECT_EQ(*XMLResourcesDataManager().LoadData<TransformValue>("Places/written"), place);
    EXPECT_EQ(BinaryResourcesDataManager().LoadData<TransformValue>("Places/none"), nullptr);
    // A missing resource gives null without a word in the log, unlike a missing document.
    EXPECT_TRUE(log.Messages().empty());
}

TEST(SerializableDictionary, WritesItselfEntryByEntry)
{
    using Prices = SerializableDictionary<std::string, int>;
    const Prices prices{{"horn", 5}, {"wheel", 70}};
    Prices read;
    // The dictionary goes through XML here and through its object data below, and must keep its
    // entries in both.
    read.ReadXml(prices.WriteXml());
    EXPECT_EQ(read.At("wheel"), 70);
    EXPECT_EQ(read.begin()->first, "horn");
    EXPECT_EQ(Prices(prices.GetObjectData()).At("horn"), 5);
    // XML with another root element is refused with an exception, not read as an empty dictionary.
    EXPECT_THROW(read.ReadXml("<Other/>"), engine::SerialiseError);
}
