/*
 * Checks that pictures are downloaded, kept on the device, counted by their users and fetched
 * again when a file is lost or damaged. Offer puts a picture on the scripted server and registers
 * its tag, LoadResource asks for it, and Step lets the work proceed. The outcome comes back
 * through events that the fixture writes into its diary, "icon2 " for a picture two pixels wide
 * and "!icon " for a failure. The last test does the same for PMResourcesManager, which sorts
 * pictures into pools.
 */
#include "engine/files/Files.h"
#include "sdk/config/storage/PMNewResourceManager.h"
#include "sdk/config/storage/PMResourcesManager.h"
#include "tests/sdk/SdkWorld.h"

#include <gtest/gtest.h>

using engine::Colour;
using engine::Ref;
using engine::Texture;

namespace
{

/// Pictures on a server.
class ResourceCache : public testing::Test, public engine::Referable
{
protected:
    // The events belong to the class and not to an instance. The world is a member, so it is
    // already complete when this body runs.
    ResourceCache()
    {
        PMNewResourceManager::ResourceLoadedEvent.Add(this, &ResourceCache::OnLoaded);
        PMNewResourceManager::FailToLoadResourceEvent.Add(this, &ResourceCache::OnFail);
    }

    /// Puts a picture on the server and registers it.
    void Offer(const std::string& tag, bool exists = true)
    {
        // Registered with http but requested with https. The second "http" in the path must
        // survive, which shows that only the scheme is exchanged.
        const std::string address = "http://pictures.test/http/" + tag;
        if (exists)
        {
            const engine::Bytes png = Texture(2, 3, Colour{1, 0, 0}).ToPng();
            // Built from a range, because a PNG contains zero bytes that would cut off a C string.
            sdk.http->Answer(address, {.body = std::string(png.begin(), png.end())});
        }
        // Registers the tag even when the server has no picture, which makes its download fail.
        Cache().AddResourceFromInternet(PMNResourceType::texture, tag, address, false);
    }

    static PMNewResourceManager& Cache() { return PMNewResourceManager::Instance(); }
    std::string Folder() const { return engine::Folders::Current().persistent + "/PMResources"; }

    SdkWorld sdk;
    std::string diary;

private:
    void OnLoaded(Ref<Texture> texture, const std::string& tag)
    {
        diary += tag + std::to_string(texture->Width()) + " ";
    }
    void OnFail(const std::string& tag) { diary += "!" + tag + " "; }
};

} // namespace

TEST_F(ResourceCache, DownloadsOnDemandAndKeepsThePictureOnTheDevice)
{
    Offer("icon");
    Offer("gone", false);
    sdk.test.Step(5);
    EXPECT_EQ(diary, "") << "nobody has asked";

    Cache().LoadResource("icon");
    Cache().LoadResource("gone");
    Cache().LoadResource("unknown");
    sdk.test.Step(8);
    // The unknown tag has no record and needs no download, so its failure is reported before the
    // others.
    EXPECT_EQ(std::exchange(diary, {}), "!unknown icon2 !gone ");
    EXPECT_EQ(sdk.http->requests.back().url, "https://pictures.test/http/gone");
    EXPECT_TRUE(engine::FileExists(Folder() + "/icon"));
    // For the picture that failed the catalogue keeps the address, and for the one on the device
    // its path within the folder.
    EXPECT_EQ(engine::ReadTextFile(Folder() + "/resourcesInfo"),
              "1\nversion 2\n2\ngone\n0\n2\nhttp://pictures.test/http/gone\nicon\n0\n1\n/icon\n");

    Cache().ReleaseResource("icon");
    EXPECT_FALSE(Cache().IsResourceLoaded("icon"));
    const std::size_t requests = sdk.http->requests.size();
    Cache().LoadResource("icon");
    sdk.test.Step(3);
    EXPECT_EQ(diary, "icon2 ");
    EXPECT_EQ(sdk.http->requests.size(), requests) << "it is on the device";
}

TEST_F(ResourceCache, HoldsAPictureForAllWhoStillWantIt)
{
    Offer("icon");
    // The first round downloads the picture. By the second its file is on the device, and the
    // counting has to come out the same.
    for (const char* from : {"the server", "the device"})
    {
        Cache().LoadResource("icon");
        Cache().LoadResource("icon");
        Cache().LoadResource("icon");
        // Three requests less this one leave two holders. The picture is reported once, outlives
        // the first release below and goes with the second.
        Cache().ReleaseResource("icon"); // given up while it is on its way
        sdk.test.Step(8);
        EXPECT_EQ(std::exchange(diary, {}), "icon2 ") << from;
        Cache().ReleaseResource("icon");
        EXPECT_TRUE(Cache().IsResourceLoaded("icon")) << from;
        Cache().ReleaseResource("icon");
        EXPECT_FALSE(Cache().IsResourceLoaded("icon")) << from;
    }
    Cache().LoadResource("icon");
    // With the only request withdrawn before the picture arrives, it is neither kept nor reported.
    Cache().ReleaseResource("icon");
    sdk.test.Step(8);
    EXPECT_FALSE(Cache().IsResourceLoaded("icon")) << "nobody is left";
    EXPECT_EQ(diary, "");
}

TEST_F(ResourceCache, DownloadsAPictureOnceHoweverOftenItIsRegistered)
{
    // Lets registered pictures be downloaded in the background, without a call of LoadResource.
    Cache().SetChacheOnlyOnDemand(false);
    Offer("icon");
    sdk.test.Step();
    Offer("icon"); // by another list, while it is on its way
    Cache().LoadResource("icon");
    // A hundred seconds, long enough for a second download to show if one had been queued.
    sdk.test.Step(200, 0.5);
    EXPECT_EQ(diary, "icon2 ");
    EXPECT_EQ(sdk.http->requests.size(), 1u);
}

TEST_F(ResourceCache, TriesAgainSoonAfterAFailure)
{
    Cache().SetChacheOnlyOnDemand(false);
    Offer("icon", false);
    sdk.test.Step(10);
    EXPECT_EQ(std::ranges::count(sdk.http->requests, "https://pictures.test/http/icon",
                                 &engine::HttpRequest::url),
              1)
        << "but not at once";
    Offer("icon"); // the server has recovered
    // Thirty-five seconds, within which the new attempt must have been made; the ten steps before
    // saw just one.
    sdk.test.Step(70, 0.5);
    EXPECT_TRUE(engine::FileExists(Folder() + "/icon"));
}

TEST_F(ResourceCache, FetchesAPictureAgainWhoseFileIsGone)
{
    Offer("icon");
    Cache().LoadResource("icon");
    sdk.test.Step(5);
    Cache().ReleaseResource("icon");
    // One release more than there were requests. If it were counted, the next request would merely
    // make up for it and the picture would have no holder.
    Cache().ReleaseResource("icon");
    engine::Delete(Folder() + "/icon");
    diary.clear();
    Offer("icon");
    Cache().LoadResource("icon");
    sdk.test.Step(5);
    EXPECT_EQ(diary, "icon2 ");
}

TEST_F(ResourceCache, FetchesAPictureAgainWhoseFileIsDamaged)
{
    Offer("icon");
    Cache().LoadResource("icon");
    sdk.test.Step(5);
    Cache().ReleaseResource("icon");
    engine::WriteFile(Folder() + "/icon", std::string_view("no picture"));
    // The first request finds the damaged file and fails. The second must then go to the server
    // and not to that file again.
    for (const char* outcome : {"!icon ", "icon2 "})
    {
        diary.clear();
        Offer("icon");
        Cache().LoadResource("icon");
        sdk.test.Step(5);
        EXPECT_EQ(diary, outcome);
    }
}

TEST_F(ResourceCache, RefusesTagsThatWouldHarmOtherFiles)
{
    // The first tag leads out of the folder, the second is the name of the catalogue itself, the
    // third would break its lines apart, and the empty one names no file.
    for (const char* tag : {"../../preferences", "resourcesInfo", "a\nb", ""})
    {
        Cache().AddResourceAsObject(tag, Texture(1, 1));
        EXPECT_FALSE(Cache().IsReourceExist(tag)) << tag;
    }
    EXPECT_FALSE(engine::FolderExists(Folder()));
}

TEST_F(ResourceCache, StartsAnewWhenItsCatalogueIsDamaged)
{
    // The catalogue announces seven entries and breaks off within the first, so even the tag that
    // can still be read must not be taken over.
    engine::WriteFile(Folder() + "/resourcesInfo", std::string_view("0\nversion 2\n7\nicon\n"));
    EXPECT_FALSE(Cache().IsReourceExist("icon"));
    Offer("icon");
    sdk.test.Step(4);
    EXPECT_TRUE(engine::FileExists(Folder() + "/icon")) << "in the background by now";
}

TEST(PMResourcesManager, HoldsPicturesByPoolAndTag)
{
    SdkWorld sdk;
    const engine::Bytes png = Texture(2, 3).ToPng();
    sdk.http->Answer("https://pictures.test/a", {.body = std::string(png.begin(), png.end())});
    PMResourcesManager& manager = PMResourcesManager::Instance();
    manager.TryLoadResourceFromUrl(PMResourceType::bubbles, "a", "http://pictures.test/a");
    // The server has no answer for b, so it must not appear in the pool.
    manager.TryLoadResourceFromUrl(PMResourceType::bubbles, "b", "http://pictures.test/b");
    sdk.test.Step(4);
    EXPECT_TRUE(manager.HaveResource(PMResourceType::bubbles, "a"));
    EXPECT_FALSE(manager.HaveResource(PMResourceType::resources, "a"));
    EXPECT_FALSE(manager.HaveResource(PMResourceType::bubbles, "b"));
    manager.ClearResources(PMResourceType::bubbles);
    EXPECT_FALSE(manager.HaveResource(PMResourceType::bubbles, "a"));
}
