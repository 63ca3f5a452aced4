/*
 * Draws a white game with a promotion over it through GlDevice and measures the captured picture.
 * Brightness is the sum of three colour channels, from 0 for black to 3 for white.
 */
#include "engine/app/Window.h"
#include "engine/render/GlDevice.h"
#include "sdk/crosspromo/PMCrossPromoProvider.h"
#include "tests/sdk/PromotionWorld.h"

#include <gtest/gtest.h>

using namespace engine;

TEST(PromotionPicture, LiesOverTheDarkenedGame)
{
    Window window("Test", {640, 360, 60}, true);
    PromotionWorld world({640, 360, 60}, {}, std::make_shared<GlDevice>());
    Camera& game = world.test.Add<Camera>("Game");
    game.clearMode = ClearMode::Colour;
    game.background = Colour::White();
    // The game's camera draws first, and the promotion's camera clears only depth, so the game's
    // colours stay visible below it.
    game.depth = -1;
    world.camera->clearMode = ClearMode::DepthOnly;
    world.Start();
    const auto brightnessAt = [](int x, int y) {
        const Colour colour = Screen::Capture()->Pixel(x, y);
        return colour.r + colour.g + colour.b;
    };
    EXPECT_GT(brightnessAt(20, 20), 2.9f);

    Find<PMCrossPromoProvider>()->ShowAd("menu");
    world.test.Step(2);
    EXPECT_LT(brightnessAt(20, 20), 1.5f) << "the game";
    EXPECT_GT(brightnessAt(560, 315), 2.5f) << "the middle of the cross";
}
