/*
 * Runs the plugin manager against a cross-promotion whose start the test holds back. The double is
 * provider and mechanism at once and writes the load, show and hide calls that reach it into a
 * diary. Comparing that diary before and after the start shows which earlier requests were held
 * back and what became of them.
 */
#include "tests/sdk/AdvertWorld.h"

#include <gtest/gtest.h>

namespace
{

/// A cross-promotion that starts when the test says so.
class ScriptedCrossPromotion final : public ScriptedNetworkProvider,
                                     public ICrossPromoProvider,
                                     public ICrossPromoMechanism
{
public:
    static void Describe(engine::TypeBuilder<ScriptedCrossPromotion>& type)
    {
        type.Base<ScriptedNetworkProvider>().Name("PMCrossPromoProvider");
    }

    ICrossPromoMechanism& InitializeOnStart(engine::Transform&) override { return *this; }
    bool IsAfterInitialization() const override { return isStarted; }
    void RefreshConfig(const std::string& url) override { diary += "load " + url + " "; }
    engine::DateTime LastRefreshTime() const override { return {}; }
    void InitFirstAd(bool) override { diary += "first "; }
    void ShowScreenAd(const std::string& location) override { diary += "show " + location + " "; }
    void HideScreenAd() override { diary += "hide "; }

    void Start()
    {
        // Set before the event goes out, so that a handler asking IsAfterInitialization already
        // gets true.
        isStarted = true;
        CrossPromoAfterInitEvent();
    }

    std::string diary;

private:
    bool isStarted = false;
};

} // namespace

TEST(CrossPromotion, TheSdkIsReadyOnceItHasStarted)
{
    // The type has to be known before world.Start: the test adds no instance itself, yet finds one
    // afterwards.
    engine::TypeRegistry::Instance().Add<ScriptedCrossPromotion>("Test");
    AdvertWorld world("");
    world.Start("<PM_CROSS_PROMO_CONFIG>https://cp.test/</PM_CROSS_PROMO_CONFIG>"
                "<ENABLE_VIDEO>FALSE</ENABLE_VIDEO>");
    auto& promotion = *engine::Find<ScriptedCrossPromotion>();
    EXPECT_TRUE(PluginManager::IsPluginManagerReady()) << "its parameters can be read";
    EXPECT_EQ(world.Diary(), "");
    PluginManager::ShowScreenAd();
    PluginManager::HideScreenAd();
    PluginManager::ShowScreenAd();
    EXPECT_EQ(std::exchange(promotion.diary, {}), "load https://cp.test/ ");

    promotion.Start();
    EXPECT_EQ(world.Diary(), "ready ");
    // Show, hide, show were asked for before the start; one hide and one show arrive, not three
    // calls.
    EXPECT_EQ(promotion.diary, "hide show DEFAULT ") << "the latest wish counts";

    promotion.ConfigUpdateEvent({{"ENABLE_VIDEO", "TRUE"}});
    EXPECT_TRUE(PluginManager::IsFunctionalityEnable(PMFunctionality::videos));
}
