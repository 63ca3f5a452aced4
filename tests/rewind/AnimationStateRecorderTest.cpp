/*
 * Feeds a recorder arrivals and departures at hand-set level times, then asks it for frames and
 * reads from the Animator which state is showing and how far it has run. No step of the scene is
 * needed, since SetFrame puts the barrier into its pose for any time, earlier or later. StopRewind
 * drops what was noted after its time, so later frames follow the new course.
 */
#include "game/rewind/AnimationStateRecorder.h"

#include "engine/animation/Animator.h"
#include "tests/support/GameScene.h"

#include <gtest/gtest.h>

using namespace engine;

namespace
{

/// A barrier that takes two seconds to open, and two to close.
class Barrier : public testing::Test
{
protected:
    static GameScene::Files Animations()
    {
        const char* const clip =
            R"({"tracks": {".": {"position": [[0, [0, 0, 0]], [2, [0, 1, 0]]]}}})";
        return {{"open.clip.json", clip}, {"close.clip.json", clip}, {"barrier.animator.json", R"({
                     "parameters": {"OnEntry": "trigger", "OnExit": "trigger"},
                     "states": {"Start": {"clip": "open", "speed": 0},
                                "Otwieranie": {"clip": "open"}, "Zamykanie": {"clip": "close"}}})"}};
    }

    Barrier() { recorder.InitObject(30.0f); }

    // AnimationStart is given no time, so the level's clock has to be set first; LeaveAt works in
    // the same way.
    void ComeAt(float time)
    {
        scene.Level().SetElapsedTime(time);
        recorder.AnimationStart();
    }

    void LeaveAt(float time)
    {
        scene.Level().SetElapsedTime(time);
        recorder.AnimationBack();
    }

    // The share is the part of the two-second clip that has run: half a second after the start it
    // is 0.25.
    void ExpectAt(float time, const char* state, float share)
    {
        recorder.SetFrame(time);
        const AnimatorStateInfo shown = scene.Get<Animator>("Barrier").CurrentState();
        EXPECT_TRUE(shown.Is(state)) << "at " << time;
        EXPECT_NEAR(shown.normalisedTime, share, 0.001f) << "at " << time;
    }

    GameScene scene{R"({"name": "Barrier", "components": [
                         {"type": "Animator", "controller": "barrier"}, {"type": "AnimationStateRecorder"}]})",
                    Animations()};
    AnimationStateRecorder& recorder = scene.Get<AnimationStateRecorder>("Barrier");
};

} // namespace

TEST_F(Barrier, StandsAsFarOpenAsItDidBefore)
{
    ComeAt(10.0f);
    LeaveAt(11.0f);
    ExpectAt(10.5f, "Otwieranie", 0.25f);
    ExpectAt(11.5f, "Otwieranie", 0.75f); // it opens to the end before it closes
    ExpectAt(12.5f, "Zamykanie", 0.25f);
    ExpectAt(15.0f, "Zamykanie", 1.0f);
    // Before the first arrival the barrier shows as closed, which is the end of the closing clip.
    ExpectAt(5.0f, "Zamykanie", 1.0f);

    recorder.StopRewind(10.5f);
    ExpectAt(15.0f, "Otwieranie", 1.0f); // nobody has left on this way
}

TEST_F(Barrier, ClosesBehindTheLastCollider)
{
    ComeAt(10.0f);
    ComeAt(11.0f);
    LeaveAt(20.0f);
    // Two came and one left, so one is still inside and the barrier stays open until the departure
    // at 26.
    ExpectAt(25.0f, "Otwieranie", 1.0f);
    LeaveAt(26.0f);
    ExpectAt(27.0f, "Zamykanie", 0.5f);
}

TEST_F(Barrier, TakesNoVehicleForANewOneThatARewindHasMoved)
{
    ComeAt(3000.0f);
    LeaveAt(3010.0f);
    ExpectAt(3001.0f, "Otwieranie", 0.5f);
    // This forgets the departure at 3010 but keeps the arrival at 3000. If the arrival below were
    // counted as a second vehicle, the one departure at 3008 would not close the barrier.
    recorder.StopRewind(3005.0f);
    ComeAt(3005.0f); // it stands below the barrier again
    // A fresh opening from 3005 would stand at 0.5 here; 1.0 shows that the one from 3000 still
    // holds.
    ExpectAt(3006.0f, "Otwieranie", 1.0f);
    LeaveAt(3008.0f);
    ExpectAt(3009.0f, "Zamykanie", 0.5f);
}
