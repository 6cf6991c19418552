/*
 * Checks the motions of windows and victory cameras, and the error messages for faulty clip and
 * state texts. The constructor builds a window with a panel, a title node and an animator, and
 * xUnit repeats this for each test case. The window tests start a state through the Play helper
 * and let the world run frame by frame, while the camera test steps its own animator directly.
 */
using System.Numerics;

namespace Engine.Tests;

public sealed class InterfaceMotionTests : IDisposable
{
    readonly World world = new();
    readonly Node window;
    readonly UIPanel panel;
    readonly Animator animator;

    public InterfaceMotionTests()
    {
        window = new Node("wnd", world: world) { LocalPosition = new Vector3(10, 20, 0) };
        panel = window.Add<UIPanel>();
        new Node("titlenode", window) { LocalPosition = new Vector3(0, 170, 0) };
        animator = window.Add(new Animator { States = StateSets.Interface, Mode = AnimatorMode.Unscaled });
    }

    public void Dispose() => world.Dispose();

    void Play(string state, int frames)
    {
        animator.Play(state);
        // The extra frame applies the start of the state, so Play(state, 0) shows the first key
        // and further frames count from there.
        world.Run(1 + frames);
    }

    [Fact]
    public void Window_grows_while_it_fades_in_and_out()
    {
        Play("MessageBox_jin", 0);
        Assert.Equal((0.86f, 0f), (window.LocalScale.X, panel.Alpha));
        // The motion is an offset to the title's own height: 170 + 24 = 194 at the start, and 170
        // again at the end.
        Assert.Equal(194, window.Child("titlenode").LocalPosition.Y, 3);
        world.Run(9);
        Assert.Equal((1f, 1f), (window.LocalScale.X, panel.Alpha));
        Assert.Equal(170, window.Child("titlenode").LocalPosition.Y, 3);

        Play("MessageBox_chu", 5);
        // Closing shrinks the window only to 0.94, not to the 0.86 from which it opened. Five
        // frames after the first are enough to finish.
        Assert.Equal((0.94f, 0f), (window.LocalScale.X, panel.Alpha));
        Assert.True(animator.Current.NormalizedTime >= 1);
    }

    [Fact]
    public void Animation_does_not_overwrite_positions_set_by_code()
    {
        Play("MessageBox_jin", 3);
        window.Child("titlenode").LocalPosition = new Vector3(50, 100, 0);
        window.LocalPosition = new Vector3(-5, 0, 0);
        // Ten more frames give the animator the chance to write its own positions again, which
        // would undo the two assignments above.
        world.Run(10);
        Assert.Equal(new Vector3(50, 100, 0), window.Child("titlenode").LocalPosition);
        Assert.Equal(new Vector3(-5, 0, 0), window.LocalPosition);
    }

    /// <summary>
    /// The expected values are the length in seconds and whether the state loops. A name that
    /// matches nothing still gets a motion, 0.28 seconds long.
    /// </summary>
    [Theory]
    [InlineData("HeroCell_chu", 0.16f, false)]
    [InlineData("BoxSuccessWnd_guan", 0.16f, false)]
    [InlineData("ActionNode_chixu", 2, true)]
    [InlineData("flagnode_idle", 2, true)]
    [InlineData("SysgoNewTips", 3.08f, false)]
    [InlineData("an unknown state", 0.28f, false)]
    public void State_name_selects_the_animation(string state, float length, bool loop)
    {
        Play(state, 0);
        Assert.Equal((length, loop), (animator.Current.Length, animator.Current.Loop));
    }

    [Theory]
    [InlineData("BattleWinNum1_1")]
    [InlineData("BattleWinNum5_3")]
    public void Victory_camera_ends_in_front_of_the_winners_and_faces_them(string state)
    {
        var root = new Node("BattleWinCamera1", world: world);
        var eye = new Node("Camera", root);
        // The animator sits on the root and moves the child named Camera, so the checks read the
        // child.
        var camera = root.Add(new Animator { Set = "cameras" });
        Assert.False(camera.Has("BattleWinNum1_5"));
        foreach (var time in new[] { 0, 0.5f, 1 })
        {
            camera.Play(state, time);
            camera.Step(0);
            var toWinners = Vector3.Normalize(new Vector3(0, 0.95f, 0) - eye.Position);
            // A dot product of 0.97 allows about 14 degrees between the view direction and the
            // point 0.95 above the origin.
            Assert.True(Vector3.Dot(toWinners, eye.Forward) > 0.97f, $"the camera does not face the winners in {state} at {time}");
        }
        Assert.InRange(eye.Position.Z, 3, 7);
    }

    [Fact]
    public void Invalid_lines_are_reported_with_their_location()
    {
        // Both readers report into the same list and go on after a fault, so one run collects all
        // six messages in reading order. Lines and columns count from 1: in "  . glow 0:1" the
        // word glow starts at column 5.
        var faults = new Diagnostics();
        _ = new ClipFile(NodeFile.Parse("open 0.3\n  . glow 0:1\n  . size 0:1:quickly\n  . size", "test.clips", faults));
        StateSets.Read("test", NodeFile.Parse("run run\nrun walk\nhit\n  0.5 0.2 MOVE 0", "test.states", faults));
        Assert.Equal(
        [
            "test.clips:2:5: expected move, turn, size or alpha, not \"glow\"",
            "test.clips:3:10: expected time:value or time:value:ease, not \"0:1:quickly\"",
            "test.clips:4:3: a track needs keys, written as time:value:ease",
            "test.states:2:1: the state \"run\" is defined twice",
            "test.states:3:1: hit lacks its motion, or - for none",
            "test.states:4:7: an event cannot end before it starts",
        ], faults.All.Select(f => f.ToString()));
    }
}
