/*
 * Loads every effect in the content folder, plays a copy of it and expects living particles within
 * 15 frames. New effect files are covered without a change here, provided that each has a particle
 * system on itself or below.
 */
#include "engine/RegisterTypes.h"
#include "engine/core/Log.h"
#include "engine/files/Files.h"
#include "engine/particles/ParticleSystem.h"
#include "engine/scene/Templates.h"
#include "game/RegisterTypes.h"
#include "tests/support/BuiltContent.h"
#include "tests/support/TestWorld.h"

#include <gtest/gtest.h>

using namespace engine;

TEST(Effects, AllThrowParticlesWhenPlayed)
{
    TestWorld test;
    LogCapture log;
    // Both sets of types have to be registered before loading, since the templates are built from
    // components known by name.
    RegisterEngineTypes();
    RegisterGameTypes();
    Resources::SetFolders({RepositoryFolder() + "/content"});
    for (const std::string& file : ListFiles(RepositoryFolder() + "/content/Effects"))
    {
        // Templates are loaded without extension, so the name is cut at its first dot.
        const Ref<SceneObject> effect =
            Templates::Load("Effects/" + file.substr(0, file.find('.')));
        ASSERT_NE(effect, nullptr) << file;
        const SceneObject& copy = Instantiate(*effect);
        const Ref<ParticleSystem> particles = copy.GetComponentInChildren<ParticleSystem>();
        particles->Play();
        for (int frame = 0; frame < 15; ++frame)
        {
            copy.Transform().Translate({0, 0, 0.3f}); // some need a wheel that rolls
            test.Step();
        }
        EXPECT_GT(particles->Count(), 0) << file;
    }
    // One capture spans the whole run, so an error logged by any effect or by the registration
    // fails the test here.
    EXPECT_TRUE(log.Texts(LogKind::Error).empty());
}
