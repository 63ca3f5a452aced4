/*
 * Drives the assets service with a scripted HTTP client and real files, and checks which copy of a
 * file it hands out and what it leaves in its cache. AssetsWorld starts the Core with the settings
 * below; its WidthOf makes one request, steps the world and reads the picture's width, so the
 * width tells which scripted answer a picture came from. Restart ends and starts the Core over the
 * same folder, which shows what outlives a run. Two tests repeat an update while the disk fails,
 * or the process ends, one disk step later each round.
 */
#include "engine/core/Log.h"
#include "engine/files/Files.h"
#include "engine/render/Texture.h"
#include "framework/assets/AssetsRequestStatusCode.h"
#include "framework/assets/AssetsService.h"
#include "framework/assets/AssetsUtility.h"
#include "framework/assets/Cache.h"
#include "tests/framework/FrameworkWorld.h"

#include <gtest/gtest.h>
#include <sys/wait.h>
#include <unistd.h>

#include <cerrno>

using namespace Stavix;
using namespace Stavix::Assets;
using Status = AssetsRequestStatusCode;

namespace
{

// "map" has two variants and no default, so its bare name is not enough until a default variant is
// added. "logo" needs version 2 and version 3 comes with the program, so the shipped copy is new
// enough. "pack" is the one loaded as a bundle.
constexpr const char* settings = R"({"CoreAssets": {
    "serverConfig": {"url": "http://server/"},
    "resources": [
        {"identifier": "map", "variants": [
            {"identifier": "small", "serverRelativePath": "/s/map", "requiredVersion": 2},
            {"identifier": "large", "serverRelativePath": "/l/map"}]},
        {"identifier": "logo", "defaultVariant": {"serverRelativePath": "logo.png",
            "requiredVersion": 2, "streamingAssetsPath": "logo", "versionInStreamingAssets": 3}},
        {"identifier": "pack", "defaultVariant": {"serverRelativePath": "pack",
            "resourceName": "pack"}}]}})";

std::string Picture(int width)
{
    return std::string(engine::AsText(engine::Texture(width, 1).ToPng()));
}

class AssetsWorld : public FrameworkWorld
{
public:
    AssetsWorld() : FrameworkWorld(settings)
    {
        Core::Initialize();
        assets = Core::Assets();
    }

    // The cast is unchecked: it holds only while the world's HTTP client is a ScriptedHttpClient.
    ScriptedHttpClient& Http() const
    {
        return static_cast<ScriptedHttpClient&>(*world.Outside().http);
    }

    // Keeps the folder and the scripted answers but replaces the service, so `assets` has to be
    // fetched again from the new Core.
    void Restart()
    {
        Core::Deinitialize();
        Core::Initialize();
        assets = Core::Assets();
    }

    /// The width of a picture from the network or the cache; 0 when there is none.
    int WidthOf(const std::string& url, std::uint32_t version)
    {
        const auto request = assets->LoadTemporaryTexture(url, version);
        // Answers scripted without `frames` arrive within these three steps. The check of IsDone
        // tells a request that is still running from one that ended without a picture, since both
        // would give 0.
        Step(3);
        EXPECT_TRUE(request->IsDone());
        return request->loadedTexture != nullptr ? request->loadedTexture->Width() : 0;
    }

    engine::Ref<IAssetsService> assets;
    // As a member it exists before the constructor's body runs, so it also captures what
    // Core::Initialize logs.
    engine::LogCapture log;
};

} // namespace

TEST(Assets, ANewVersionTakesThePlaceOfTheOldOne)
{
    AssetsWorld world;
    const std::string url = "http://server/news.png";
    const engine::HttpFields png = {{"Content-Type", "image/png"}};
    // Answers for one address are used up in order, one for each request that reaches the network.
    // Five loads follow but only three requests: the second load of version 1 and the last load of
    // version 2 come from the cache.
    world.Http().Answer(url, {.body = Picture(1), .headers = png});
    world.Http().Answer(url, {.body = Picture(2), .headers = png});
    world.Http().Answer(url, {.body = Picture(3)}); // now without its kind
    EXPECT_EQ(world.WidthOf(url, 1), 1);
    EXPECT_EQ(world.WidthOf(url, 1), 1);
    EXPECT_TRUE(world.assets->GetCachedTemporaryResourcePath(url)->ends_with(".png"));
    EXPECT_EQ(world.WidthOf(url, 2), 2);
    EXPECT_EQ(world.WidthOf(url, 3), 3);
    EXPECT_EQ(world.WidthOf(url, 2), 3) << "a newer one will do";
    EXPECT_EQ(world.Http().requests.size(), 3u);
    // The count stays at two although the picture was replaced twice and its last answer gave no
    // content type, so nothing of the earlier versions lies beside the present one.
    EXPECT_EQ(engine::ListFiles(world.folder / "persistent/Temp").size(), 2u);

    world.assets->DeleteTemporaryResource(url);
    EXPECT_FALSE(engine::FolderExists(world.folder / "persistent/Temp"));
}

TEST(Assets, ADiskThatFailsAtAnyStepLeavesWhatWasThere)
{
    const std::string url = "http://server/news.png";
    bool hasFailed = true;
    // Each round lets one more disk step succeed. If an update took 4 steps, rounds 0 to 3 would
    // fail from that step onwards, and round 4 would meet no failure and end the loop.
    for (int lastStep = 0; hasFailed; ++lastStep)
    {
        AssetsWorld world;
        world.Http().Answer(url, {.body = Picture(1)});
        world.Http().Answer(url, {.body = Picture(2), .headers = {{"Content-Type", "image/png"}}});
        EXPECT_EQ(world.WidthOf(url, 1), 1);

        hasFailed = false;
        // The counter lives inside the lambda and goes on from call to call. An errno value makes
        // the disk step fail, 0 lets it pass; once lastStep is reached all later steps fail too,
        // as on a full disk.
        engine::SetDiskFault([&, step = 0]() mutable {
            const bool fails = step++ >= lastStep;
            hasFailed |= fails;
            return fails ? ENOSPC : 0;
        });
        const bool isNew = world.WidthOf(url, 2) == 2;
        // The checks below need a working disk, so the fault is taken off first.
        engine::SetDiskFault({});
        // What the service says of the version has to agree with the picture it just delivered: a
        // failed update must not be recorded as version 2, nor a finished one be forgotten.
        EXPECT_EQ(world.assets->IsTemporaryResourceUpToDate(url, 2), isNew) << lastStep;
        EXPECT_EQ(world.WidthOf(url, 1), isNew ? 2 : 1) << lastStep;
        Core::Deinitialize();
    }
}

TEST(Assets, ASuddenEndAtAnyStepLeavesAWholeFile)
{
    const std::string url = "http://server/news.png";
    // isFinished receives the wait status of the child: 0 after _exit(0), and not 0 (256 on Linux)
    // after _exit(1). The loop therefore ends with the first child that got through the update
    // before reaching lastStep.
    for (int lastStep = 0, isFinished = 0; !isFinished; ++lastStep)
    {
        AssetsWorld world;
        world.Http().Answer(url, {.body = Picture(1)});
        world.Http().Answer(url, {.body = Picture(2), .headers = {{"Content-Type", "image/png"}}});
        EXPECT_EQ(world.WidthOf(url, 1), 1);
        const pid_t child = fork();
        if (child == 0)
        {
            engine::SetDiskFault([&, step = 0]() mutable {
                if (step++ == lastStep)
                {
                    // _exit runs no destructors and no exit handlers, so the child leaves the
                    // files just as they are at this step, and the folder it shares with the
                    // parent stays.
                    _exit(0);
                }
                return 0;
            });
            world.WidthOf(url, 2);
            _exit(1);
        }
        waitpid(child, &isFinished, 0);

        // The parent did not load version 2 itself, so a true here comes from what the child left
        // on disk.
        const bool isNew = world.assets->IsTemporaryResourceUpToDate(url, 2);
        // The second answer is still unused in the parent, whose memory is apart from the child's.
        // If the old file were lost, a new download would give 2 where 1 is expected.
        EXPECT_EQ(world.WidthOf(url, 1), isNew ? 2 : 1) << lastStep;
        EXPECT_TRUE(isNew || !isFinished);
        Core::Deinitialize();
    }
}

TEST(Assets, NamedFilesAreDownloadedOnceAndKept)
{
    AssetsWorld world;
    world.Http().Answer("http://server/s/map",
                        {.body = Picture(4), .headers = {{"Content-Type", "image/png"}}});
    EXPECT_THROW(world.assets->LoadTexture("map"), std::invalid_argument) << "which one?";
    EXPECT_THROW(world.assets->LoadTexture("moon"), std::invalid_argument);
    // From here on the bare name "map" means the small variant, which is why the calls below work
    // with either form.
    world.assets->AddDefaultVariant("small");

    int finished = 0;
    const auto first = world.assets->LoadTexture("map", {[&](TextureRequest&) { ++finished; }, {}});
    EXPECT_TRUE(world.assets->IsDownloadingResource({"map", "small"}));
    // A second request for a file on its way does not join the first: it is refused at once, and
    // the callback of the first still runs just once.
    const auto second = world.assets->LoadTexture("map");
    EXPECT_EQ(second->StatusCode(), Status::AlreadyDownloading);
    world.Step(2);
    EXPECT_EQ(first->loadedTexture->Width(), 4);
    EXPECT_EQ(finished, 1);
    EXPECT_FALSE(world.assets->IsDownloadingResource("map"));

    // No resource in the settings leads to this path. Its .meta file makes it look like a proper
    // cached file, yet the next start has to remove it, while the small map stays.
    engine::WriteFile(world.folder / "persistent/AssetBundles/old/thing", "x");
    engine::WriteFile(world.folder / "persistent/AssetBundles/old/thing.meta",
                      R"({"fileVersion":1})");
    world.Restart();
    EXPECT_TRUE(world.assets->IsResourceUpToDate({"map", "small"}));
    EXPECT_FALSE(engine::FolderExists(world.folder / "persistent/AssetBundles/old"));
}

TEST(Assets, CopiesThatComeWithTheProgramOrLieElsewhereAreUsed)
{
    AssetsWorld world;
    const std::string shipped = engine::Folders::Current().streamingAssets + "/logo";
    engine::WriteFile(shipped, Picture(5));
    // No step is needed: a shipped copy is ready when LoadTexture returns.
    EXPECT_EQ(world.assets->LoadTexture("logo")->loadedTexture->Width(), 5);

    engine::Delete(shipped);
    // The copy lies under a name with an extension while its .meta gives none. The service is to
    // find it and have it at the path without extension; version 2 is just what the settings
    // require.
    engine::WriteFile(world.folder / "persistent/AssetBundles/logo.png", Picture(6));
    engine::WriteFile(world.folder / "persistent/AssetBundles/logo.png.meta",
                      R"({"fileVersion":2,"fileExtension":""})");
    world.Restart();
    EXPECT_EQ(world.assets->LoadTexture("logo")->loadedTexture->Width(), 6);
    EXPECT_TRUE(world.assets->GetCachedResourcePath("logo").ends_with("AssetBundles/logo"));
    EXPECT_TRUE(engine::FileExists(world.assets->GetCachedResourcePath("logo")));
    EXPECT_TRUE(world.Http().requests.empty());
}

TEST(Assets, ACancelledRequestEndsOnce)
{
    AssetsWorld world;
    // The answer takes five frames and the test steps seven after cancelling, so a late answer
    // that ended the request again would show in `finished` or in the status.
    world.Http().Answer("http://server/l/map", {.body = Picture(1), .frames = 5});
    int finished = 0;
    const AssetName name("map", "large");
    const auto request =
        world.assets->LoadTexture(name, {[&](TextureRequest&) { ++finished; }, {}});
    world.assets->CancelDownload(name);
    EXPECT_EQ(request->StatusCode(), Status::ClientClosedRequest);
    world.Step(7);
    EXPECT_EQ(finished, 1);
    EXPECT_EQ(request->StatusCode(), Status::ClientClosedRequest);
    EXPECT_FALSE(world.assets->IsDownloadingResource(name));
    world.assets->CancelDownload(name);
    EXPECT_TRUE(world.log.Has(engine::LogKind::Warning,
                              "There is no asset download request being active for the resource: "
                              "map with variant large."));
}

TEST(Assets, BundlesAreInMemoryOnce)
{
    AssetsWorld world;
    const engine::Bytes packed =
        AssetBundle::Pack("pack", {{"hello", engine::Bytes{'h', 'i'}}, {"empty", {}}});
    world.Http().Answer("http://server/pack", {.body = std::string(engine::AsText(packed))});
    const auto request = world.assets->LoadBundle("pack");
    world.Step(3);
    // An ASSERT, since the lines below go through the bundle and would follow a null reference if
    // loading had failed.
    ASSERT_TRUE(request->IsSuccessful()) << request->Error();
    EXPECT_EQ(engine::AsText(*request->bundle->File("hello")), "hi");
    EXPECT_EQ(world.assets->LoadBundle("pack")->bundle, request->bundle);
    // A bundle that is still in memory cannot be loaded a second time, even from the same bytes.
    EXPECT_EQ(AssetBundle::Load(packed), nullptr);

    // Lets go of the bundle first. While it is in memory Load gives null anyway, and the loop
    // would pass without testing that bytes cut short at any length are refused.
    request->bundle = nullptr;
    for (std::size_t length = 0; length < packed.size(); ++length)
    {
        EXPECT_EQ(AssetBundle::Load(engine::ByteView(packed).first(length)), nullptr) << length;
    }
}

TEST(Assets, TemporaryFilesGoWhenNobodyUsesThem)
{
    engine::DateTime::SetClock({}); // files bear the machine's time
    AssetsWorld world;
    const std::string url = "http://server/news";
    world.Http().Answer(url, {.body = Picture(1)});
    world.WidthOf(url, 1);
    const engine::DateTime now = engine::DateTime::UtcNow();
    // Six and eight days lie on either side of the limit of seven. Both count from the same `now`,
    // and the file still goes in the second round, so neither the restart nor the question in the
    // first round counts as a use.
    for (const int days : {6, 8})
    {
        engine::DateTime::SetClock([=] { return now + engine::TimeSpan::FromDays(days); });
        world.Restart();
        EXPECT_EQ(world.assets->IsTemporaryResourceUpToDate(url, 1), days < 7);
    }
}

TEST(Assets, PathsInTheCacheNeverChange)
{
    // Worked out by hand from the sum over the letters.
    EXPECT_EQ(AssetsUtility::GetTemporaryCachePathForUrl("a"),
              "Temp/a_" + std::to_string([] {
                  // Unsigned arithmetic wraps at 32 bits: (177573 ^ 97) is 177604, the product
                  // wraps to 371851769, and the sum is 372029373, so the path is
                  // "Temp/a_372029373". A negative sum is widened before its sign is turned, as
                  // the lowest 32-bit number has no positive counterpart.
                  const auto sum =
                      static_cast<std::int32_t>(((5381u * 33u) ^ 'a') + 5381u * 1566083941u);
                  return sum < 0 ? -static_cast<std::int64_t>(sum) : sum;
              }()));
    EXPECT_EQ(AssetsUtility::GetFilePathInCache("//a/b"), "AssetBundles/a/b");
    EXPECT_EQ(AssetsUtility::CombineUri("http://x//", "//y"), "http://x/y");
    EXPECT_THROW(AssetsUtility::CombineUri("", "y"), std::invalid_argument);
}

TEST(Assets, WhatDownloadsLeftBehindGoesAtTheNextStart)
{
    AssetsWorld world;
    const std::string url = "http://server/news.png";
    world.Http().Answer(url, {.body = Picture(1), .headers = {{"Content-Type", "image/png"}}});
    world.WidthOf(url, 1);
    // None of these has a .meta file beside it. They have to go, and the emptied AssetBundles
    // folder with them, while the finished download in the same Temp folder stays.
    for (const char* stray : {"Temp/news_7.1.download", "Temp/old.png", "AssetBundles/map/x.new"})
    {
        engine::WriteFile(world.folder / ("persistent/" + std::string(stray)), "half");
    }
    world.Restart();
    EXPECT_EQ(engine::ListFiles(world.folder / "persistent/Temp").size(), 2u);
    EXPECT_FALSE(engine::FolderExists(world.folder / "persistent/AssetBundles"));
    EXPECT_TRUE(world.assets->IsTemporaryResourceUpToDate(url, 1));
}

TEST(Assets, AddressesMayBeLong)
{
    AssetsWorld world;
    // Common file systems allow 255 bytes for a file name, so the last part of this address cannot
    // be used whole as a name in the cache.
    const std::string url = "http://server/" + std::string(3000, 'n') + ".png?a=1";
    world.Http().Answer(url, {.body = Picture(1)});
    EXPECT_EQ(world.WidthOf(url, 1), 1);
    EXPECT_TRUE(world.assets->IsTemporaryResourceUpToDate(url, 1));
}
