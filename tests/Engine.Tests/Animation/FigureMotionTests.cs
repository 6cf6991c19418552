/*
 * Checks the poses of generated figures and of a building at chosen moments. Build puts a model
 * into the test's world and gives the animator on its node a named state set. The tests then call
 * Play with a state and a start time, given as a fraction of the state's length, and Step(0),
 * which applies the pose without advancing time. Bones may be read only after that step. xUnit
 * creates a new instance for each test case, so cases do not share a world.
 */
using System.Numerics;

namespace Engine.Tests;

public sealed class FigureMotionTests : IDisposable
{
    readonly World world = new();

    public void Dispose() => world.Dispose();

    /// <summary>
    /// Figure.Build must run first, because it puts the animator on the node. The state set
    /// assigned afterwards decides which motion a state name plays.
    /// </summary>
    Animator Build(FigureModel model, string set)
    {
        var node = new Node(model.Name, world: world);
        Figure.Build(node, model);
        var animator = node.Get<Animator>()!;
        animator.States = StateSets.Get(set);
        return animator;
    }

    public static TheoryData<string> Names => [.. ArtBook.Shared.Heroes.Keys, .. ArtBook.Shared.Monsters.Keys];

    [Theory]
    [MemberData(nameof(Names))]
    public void Every_figure_plays_every_state_without_sinking_into_the_ground(string name)
    {
        var model = ArtBook.Shared.Heroes.ContainsKey(name) ? FigureFactory.Hero(name, 0) : FigureFactory.Monster(name, 0);
        foreach (var set in new[] { "battle", "normal", "camp" })
        {
            var animator = Build(model, set);
            var contacts = model.Rig.Recipe.Contacts;
            foreach (var state in animator.States!.States)
            {
                // A missing clip is null and fails this pattern, just like a clip of 0.2 seconds
                // or less.
                Assert.True(animator.Clips!.Find(state.Motion) is { Length: > 0.2f }, $"{name} cannot play {set} {state.Name}");
                for (var time = 0f; time < 1; time += 0.2f)
                {
                    animator.Play(state.Name, time);
                    animator.Step(0);
                    // Each contact is a ball on a bone. Its lowest point is the height of its
                    // centre minus its scaled radius: a centre at 0.12 with radius 0.1, bone scale
                    // 1 and size 1.2 just touches the ground at 0. A figure without contacts
                    // counts as 0 and passes.
                    var lowest = contacts.Select(c =>
                        animator.Node.FindDescendant(c.Bone)!.ToWorld(c.At * Scale(model, c.Bone)).Y - c.Radius * Scale(model, c.Bone).Y * model.Recipe.Size).DefaultIfEmpty(0).Min();
                    Assert.True(lowest > -0.01f, $"{name} is {-lowest} below the ground in {set} {state.Name} at {time}");
                }
            }
        }
    }

    /// <summary>An archer's hand holds the string until the arrow flies.</summary>
    [Theory]
    [InlineData(0.2f)]
    [InlineData(0.34f)]
    public void Drawn_bowstring_stays_in_the_archers_hand(float time)
    {
        var animator = Build(FigureFactory.Hero("ranger", 0), "battle");
        // Play expects a fraction, so the seconds are divided by the clip's length. This is right
        // only while skill_1 plays the attack clip.
        animator.Play("skill_1", time / animator.Clips!.Find("attack")!.Length);
        animator.Step(0);
        var (hand, thread) = (animator.Node.FindDescendant("Bip001 R Hand")!, animator.Node.FindDescendant("String")!);
        Assert.InRange(Vector3.Distance(hand.Position, thread.Position), 0, 0.05f);
    }

    static Vector3 Scale(FigureModel model, string bone) => model.Rest.Scales[model.Rig.IndexOf(bone)];

    [Fact]
    public void Pose_does_not_depend_on_earlier_animations()
    {
        var animator = Build(FigureFactory.Hero("vanguard", 0), "battle");
        animator.Play("idle_battle", 0.3f);
        animator.Step(0);
        var head = animator.Node.FindDescendant("Bip001 Head")!;
        var before = head.Matrix;
        foreach (var state in animator.States!.States)
        {
            animator.Play(state.Name, 0.4f);
            animator.Step(0);
        }
        // Turns the head by hand as well, so the final pose matches only if the animator resets
        // the bone instead of building on its last value.
        head.LocalAngles = new Vector3(40, 0, 0);
        animator.Play("idle_battle", 0.3f);
        animator.Step(0);
        Assert.True((before.Translation - head.Matrix.Translation).Length() < 1e-4f);
        Assert.Equal(before.M11, head.Matrix.M11, 4);
    }

    /// <summary>
    /// An attack moves the figure forward. If another animation interrupts its return, the figure must not move farther than in a single attack.
    /// </summary>
    [Fact]
    public void Interrupted_cross_fade_does_not_lengthen_a_stride()
    {
        var animator = Build(FigureFactory.Monster("sandcoil", 0), "battle");
        animator.Play("skill_1", 0.39f / animator.LengthOf("skill_1"));
        animator.Step(0);
        animator.StrideFactor = 6;
        animator.Step(0);
        // The offset 0.39 seconds into the attack, with the stride factor applied by the second
        // Step(0), is the limit for all the fades below.
        var farthest = animator.ClipOffset.Z;
        Assert.InRange(farthest, 1, 2);
        // The fades start only 0.03 seconds apart. Offsets that added up from one fade to the next
        // would exceed the limit.
        foreach (var state in new[] { "idle_battle", "skill_1", "idle_battle" })
        {
            animator.CrossFade(state);
            animator.Step(0.03f);
            Assert.InRange(animator.ClipOffset.Z, 0, farthest);
        }
    }

    [Fact]
    public void Placed_building_drops_and_is_squashed_briefly()
    {
        var node = new Node("house", world: world) { LocalPosition = new Vector3(3, 0, 2) };
        Prop.BuildBuilding(node, "house", 4);
        var root = node.Child("root");
        var rest = root.LocalScale;
        var animator = node.Get<Animator>()!;
        world.Step();
        Assert.Equal("idle", animator.Current.Name);
        animator.Play("set");
        animator.Step(0);
        Assert.Equal(0.5f, root.Position.Y, 3);
        animator.Step(0.12f);
        // The node stands at height 0, so the root has landed 0.12 seconds after starting 0.5
        // above it, and its height is 86% of the resting scale.
        Assert.Equal((0, rest.Y * 0.86f), (root.Position.Y, root.LocalScale.Y));
        animator.Step(1);
        Assert.Equal(rest, root.LocalScale);
    }

    [Fact]
    public void Loop_with_an_intro_repeats_only_the_part_after_it()
    {
        var clip = new FigureClips(FigureFactory.Hero("vanguard", 0)).Find("win")!;
        Assert.Equal(1.8f, clip.Length);
        // The clip repeats from 0.9 to 1.8 seconds. 2.1 is 0.3 past the end, which gives 0.9 + 0.3
        // = 1.2; a loop without an intro would give 0.3. The next check stays inside the intro,
        // where time is unchanged.
        Assert.Equal(1.2f, clip.Wrap(2.1), 3);
        Assert.Equal(0.3f, clip.Wrap(0.3), 3);
    }
}
