/*
 * Steps the world frame by frame and reads the scales of the eye and mouth nodes, which the face
 * animations change, to check blinking, speaking and expressions.
 */
using System.Numerics;
using Engine;

namespace Client.Tests.Entity;

public sealed class FaceTests : ModelFixture
{
    [Fact]
    public void Figure_blinks_speaks_and_shows_expressions()
    {
        var model = Load();
        var (eyes, mouth) = (model.p_HeroNode!.FindDescendant("Eyes")!, model.p_HeroNode!.FindDescendant("Mouth")!);
        Assert.InRange(Closed(600), 4, 32);

        model.playFacePartAnim(WoSpriteAnimator.PART_KEY.MOUTH, WoSpriteAnimator.SPEEK);
        HashSet<Vector3> lips = [];
        for (var i = 0; i < 30; i++) { World.Step(); lips.Add(mouth.LocalScale); }
        // Thirty frames show about ten different shapes, so the mouth holds each for about three
        // frames.
        Assert.InRange(lips.Count, 8, 11);
        model.playFacePartAnim(WoSpriteAnimator.PART_KEY.MOUTH, WoSpriteAnimator.IDLE);
        World.Step();
        Assert.Equal(Vector3.One, mouth.LocalScale);

        model.playFaceAnim("hurt");
        Assert.Equal(200, Closed(200));
        model.playFaceAnim(WoSpriteAnimator.IDLE);
        // No step comes before this check: leaving "hurt" must open the eyes at once.
        Assert.Equal(1, eyes.LocalScale.Y);

        int Closed(int frames)
        {
            var closed = 0;
            for (var i = 0; i < frames; i++)
            {
                World.Step();
                if (eyes.LocalScale.Y < 1) closed++;
            }
            return closed;
        }
    }
}
