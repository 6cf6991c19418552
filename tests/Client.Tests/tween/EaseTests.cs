/*
 * Checks the easing formulas, the curves built from control points and the tweens that move a node
 * with them. ValueAt feeds the easing functions the same start, distance and duration, so expected
 * values can be worked out by hand as 10 + 20 * part. Curves finds the functions by reflection for
 * the general test, while the known values pin down the shape of single ones. The last test needs
 * a World of its own, because its tweens advance with the frames.
 */
using System.Numerics;
using Engine;

namespace Client.Tests.Motion;

public class EaseTests
{
    /// <summary>Eases from 10 to 30 in 2 seconds.</summary>
    static float ValueAt(Func<float, float, float, float, float> ease, float time) => ease(time, 10, 20, 2);

    /// <summary>
    /// Picks public static methods by their four parameters, so a new easing function is tested
    /// without being listed here. A method with four parameters of other types would make
    /// CreateDelegate throw.
    /// </summary>
    public static TheoryData<string, Func<float, float, float, float, float>> Curves() => new(
        typeof(EaseFuntion).GetMethods().Where(m => m.IsStatic && m.GetParameters().Length == 4)
            .Select(m => (m.Name, m.CreateDelegate<Func<float, float, float, float, float>>())));

    [Theory, MemberData(nameof(Curves))]
    public void Every_easing_function_runs_from_start_to_end(string name, Func<float, float, float, float, float> ease)
    {
        // At the start and the end, elastic curves may be off by up to a thousandth of the distance.
        Assert.Equal(10, ValueAt(ease, 0), 0.025f);
        // OutIn curves pass the middle value 20 at half time. InOut curves are symmetric about
        // that point, so the values at 0.5 s and 1.5 s add up to 40.
        Assert.Equal(30, ValueAt(ease, 2), 0.025f);
        if (name.EndsWith("OutIn", StringComparison.Ordinal)) Assert.Equal(20, ValueAt(ease, 1), 0.025f);
        else if (name.EndsWith("InOut", StringComparison.Ordinal)) Assert.Equal(40 - ValueAt(ease, 1.5f), ValueAt(ease, 0.5f), 0.001f);
    }

    /// <summary>
    /// Times after the end differ by function: Linear and QuadEaseOut stay at 30, but CubicEaseOut
    /// runs on. At 3 s it gives 10 + 20 * (0.5³ + 1) = 32.5.
    /// </summary>
    [Fact]
    public void Easing_functions_return_known_values()
    {
        (float Expected, float Actual)[] values =
        [
            (15, ValueAt(EaseFuntion.Linear, 0.5f)), (30, ValueAt(EaseFuntion.Linear, 5)),
            (11.25f, ValueAt(EaseFuntion.QuadEaseIn, 0.5f)), (18.75f, ValueAt(EaseFuntion.QuadEaseOut, 0.5f)),
            (30, ValueAt(EaseFuntion.QuadEaseOut, 3)), (30 + 2.5f, ValueAt(EaseFuntion.CubicEaseOut, 3)),
            (12.5f, ValueAt(EaseFuntion.QuadEaseInOut, 0.5f)), (10 + 20 * 0.0625f, ValueAt(EaseFuntion.CubicEaseInOut, 0.5f)),
            (10 + 20 * 0.03125f, ValueAt(EaseFuntion.QuartEaseInOut, 0.5f)), (10 + 20 * 0.015625f, ValueAt(EaseFuntion.QuintEaseInOut, 0.5f)),
            (30 - 20 * MathF.Sqrt(0.5f), ValueAt(EaseFuntion.SineEaseIn, 1)), (10 + 20 / 32f, ValueAt(EaseFuntion.ExpoEaseIn, 1)),
            (10 + 20 * (1 - MathF.Sqrt(0.75f)), ValueAt(EaseFuntion.CircEaseIn, 1)),
            (10 + 20 * (7.5625f * MathF.Pow(0.5f - 0.54545456f, 2) + 0.75f), ValueAt(EaseFuntion.BounceEaseOut, 1)),
            (10 + 20 * -0.08769750f, ValueAt(EaseFuntion.BackEaseIn, 1)), (30 + 20 * 0.08769750f, ValueAt(EaseFuntion.BackEaseOut, 1)),
            (30 + 20 * (MathF.Pow(2, -2.5f) * MathF.Sin((0.25f - 0.075f) * 2 * MathF.PI / 0.3f)), ValueAt(EaseFuntion.ElasticEaseOut, 0.5f)),
            (20 + 10 * 0.25f, ValueAt(EaseFuntion.QuadEaseOutIn, 1.5f)),
            (10 + 20 * (0.25f * (2.5f * 0.5f - 1.5f)), ValueAt((t, b, c, d) => EasingEffectUtil.BackEaseIn(t, b, c, d, 1.5f), 1)),
        ];
        // The index in the message tells which entry failed, as the tuples carry no names of
        // functions.
        foreach (var (i, (expected, actual)) in values.Index()) Assert.True(MathF.Abs(expected - actual) < 0.001f, $"value {i} is {actual}, not {expected}");
    }

    /// <summary>
    /// The inner control points are offsets from the ends. With both at zero, the curve is 3t² -
    /// 2t³ of the way, so t = 0.25 gives 15.625 of 100.
    /// </summary>
    [Fact]
    public void Bezier_curves_follow_their_control_points()
    {
        var line = new Bezier(Vector3.Zero, Vector3.Zero, Vector3.Zero, new Vector3(100, 0, 0));
        Assert.Equal(3 * 0.0625f * 100 - 2 * 0.015625f * 100, line.GetPointAtTime(0.25f).X, 0.001f);
        line.p3.Y = 40;
        line.p1.Y = 80;
        // At t = 0.5, the raised end adds half of 40 and the first control point 3 * 0.5³ * 80 =
        // 30, so Y is 50.
        Assert.Equal(new Vector3(50, 20 + 0.375f * 80, 0), line.GetPointAtTime(0.5f));
        Assert.Equal(new Vector3(0.125f + 0.375f), new CubicBezier(Vector3.One, Vector3.Zero).GetPointAtTime(0.5f));
        var curve = new AnimationCurveTween(0.25f, 0.5f, 0.75f, 0.25f);
        Assert.Equal(20, curve.EvaluateData(0.5f, 10, 20, 2), 0.001f);
        // 1 s of 2 s lies halfway between the points at 0.25 and 0.75, so the part is (0.5 + 0.25)
        // / 2 = 0.375 and the value 10 + 20 * 0.375.
        Assert.Equal(17.5f, curve.EvaluateData(1, 10, 20, 2), 0.001f);
    }

    [Fact]
    public void Object_tweens_end_in_the_frame_that_reaches_their_time()
    {
        using var world = new World();
        var node = new Node("thing");
        var ended = 0;
        var host = node.Add<AutoHost>();
        host.StartTween(new TransformTween(node, TransformTween.TransfromType.LOCAL_SCALE, Vector3.One, new Vector3(2), 0.5f, _ => ended++));
        host.StartTween(new BezierTween(node, Vector3.Zero, new Vector3(0, 50, 0), Vector3.Zero, new Vector3(90, 0, 0), 0.5f, _ => ended++));
        // The first step ran in StartTween, before the first frame.
        world.Run(14);
        Assert.Equal((0, true), (ended, node.LocalScale.X is > 1.9f and < 2));
        world.Run(2);
        // Both callbacks have run once, and the nodes hold the exact end values rather than those
        // of the last partial step.
        Assert.Equal((2, new Vector3(2), new Vector3(90, 0, 0)), (ended, node.LocalScale, node.Position));
    }

    /// <summary>
    /// Gives the test a concrete component on which to call StartTween.
    /// </summary>
    sealed class AutoHost : WoxComponent;
}
