/*
 * Plays each state of the shutters' animator over a still picture and has Strip.Draw lay 16 frames
 * side by side, so a whole movement can be seen at once.
 */
using System.Numerics;
using Engine;
using Pictures;

namespace Client.Tests.Motion;

/// <summary>Movements of the interface as strips of frames, for the eye.</summary>
public class MotionPictures : GameFixture
{
    [Theory]
    [InlineData("masknode1", 1.4f)]
    [InlineData("masknode2", 1.4f)]
    [InlineData("masknode3", 1.4f)]
    [InlineData("masknode4", 1.4f)]
    [InlineData("masknode5", 1.4f)]
    [InlineData("actionnode", 1)]
    [InlineData("actionnode_guan", 0.5f)]
    public void Shutters(string state, float length)
    {
        const int frames = 16;
        Strip.Draw($"motion-{state}", World, () =>
        {
            var mask = GameTemplates.Shared.Create("Prefabs/UI/Base/Shutters.prefab", new Node("screen") { Layer = Layer.UI });
            var still = new Node("tearTexture", mask) { SiblingIndex = 0 }.Add<UITexture>();
            still.SetSize(1334, 750);
            still.Depth = 1;
            still.Source = new Picture("login", 1334, 750);
            // Sixteen frames have 15 gaps, so the speed makes one clock step cover a fifteenth of
            // the length and the last frame shows the end. At 60 frames per second, 1.4 seconds
            // would give a speed of 5.6.
            var animator = mask.Add<Animator>();
            (animator.States, animator.Speed) = (StateSets.Interface, length / (frames - 1) * Clock.FramesPerSecond);
            animator.Play(state);
        }, count: frames);
    }
}
