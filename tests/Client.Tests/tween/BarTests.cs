/*
 * Runs the progress bar tweens frame by frame and checks the values, texts, pale bars and
 * callbacks they produce. A test builds its widgets under top with Bar and Label, hands them to a
 * tween component, starts it and advances it with World.Step or World.Run. Callbacks write to
 * calls, so one list shows both how often and in what order they ran. The frame counts between
 * asserts pick out phases such as filling, pausing and finishing, so they depend on the speed of
 * the tweens.
 */
using System.Numerics;
using Engine;

namespace Client.Tests.Motion;

public class BarTests : GameFixture
{
    readonly Node top;
    /// <summary>
    /// xUnit creates a new instance of the class for a test case, so this list starts empty. A test
    /// that plays several tweens clears it or tells the entries apart by their text.
    /// </summary>
    readonly List<string> calls = [];

    public BarTests()
    {
        LoadGameTables();
        top = new Node("top");
    }

    /// <summary>
    /// The foreground is 200 wide, so a value of 0.5 stands for a length of 100. The bar starts
    /// empty, which is why the test of lost health sets it to 1 first.
    /// </summary>
    UIProgressBar Bar(string name = "bar")
    {
        var bar = new Node(name, top);
        var fore = new Node("fore", bar).Add<UISprite>();
        fore.SpriteName = "fill_200x20";
        fore.SetSize(200, 20);
        var made = bar.Add<UIProgressBar>();
        made.Value = 0;
        return made;
    }

    UILabel Label() => new Node("label", top).Add<UILabel>();

    /// <summary>
    /// Two wraps from 0.5 to 0.3 make the bar travel 0.5 + 1 + 0.3 = 1.8 lengths, passing its full
    /// end twice. The label climbs just once from 100 to 400 in that time.
    /// </summary>
    [Fact]
    public void Step_bar_wraps_around_and_counts_up()
    {
        var (bar, label) = (Bar(), Label());
        var steps = top.Add<QorBar>();
        steps.setTargetBar(bar);
        steps.setTargetLable(label, 100, 400, "{0} points");
        steps.play(2, 0.5f, 0.3f, () => calls.Add($"end {bar.Value}"), () => calls.Add("full"), null);
        var numbers = new List<int>();
        for (var frame = 0; frame < 60; frame++)
        {
            World.Step();
            numbers.Add(int.Parse(label.Text.Split(' ')[0]));
        }
        Assert.Equal(["full", "full", "end 0.3"], calls);
        // Sorting leaves the list unchanged if the number does not drop between frames, not even
        // where the bar jumps back to empty.
        Assert.Equal(numbers.Order(), numbers);
        Assert.Equal((true, 400), (numbers[0] is > 100 and < 130, numbers[^1]));
        calls.Clear();
        // With no wraps and a negative step, the bar runs down from 0.8 to 0.25.
        steps.setLastAdd(-0.1f);
        steps.play(0, 0.8f, 0.25f, () => calls.Add($"end {bar.Value}"), null, null);
        World.Run(10);
        Assert.Equal(["end 0.25"], calls);
    }

    /// <summary>
    /// One gained level runs from 0.3 to full, rests at 0 and goes on to 0.6. Counted from the
    /// start, the bar is nearly full after 15 frames, reset in the 16th, still empty after 26,
    /// close to 0.6 after 35 and finished after 37.
    /// </summary>
    [Fact]
    public void Each_gained_level_fills_the_bar_once_with_a_pause_for_the_effect()
    {
        var bar = Bar();
        var thumb = new Node("thumb", top).Add<UISprite>();
        thumb.SetSize(20, 20);
        var tween = top.Add<ExpChangebarTween>();
        tween.SetBarUI(bar, new Node("effect", top).Add<UIEffect>(), thumb);
        tween.PlayForwad(0.3f, 0.6f, 1, 1, () => calls.Add("end"), null, left => calls.Add($"full, {left} left"));
        World.Run(15);
        Assert.True(bar.Value > 0.99f);
        // The tip of the 200 wide foreground lies at 200 * value - 100, so a value of 0.75 would
        // put the thumb at 50.
        Assert.Equal(200 * bar.Value - 100, thumb.Node.LocalPosition.X, 0.01f);
        World.Step();
        Assert.Equal((0f, "full, 0 left"), (bar.Value, Assert.Single(calls)));
        World.Run(10);
        Assert.Equal(0, bar.Value);
        World.Run(9);
        Assert.True(bar.Value is > 0.55f and <= 0.6f);
        World.Run(2);
        Assert.Equal((0.6f, "end", false), (bar.Value, calls[^1], thumb.Node.Active));

        tween.PlayForwad(0, 0.2f, 3, 1, () => calls.Add("jump"), null);
        World.Run(3);
        // Finishing early skips the remaining levels and goes straight to 0.2. The second call
        // must not run the end callback again.
        tween.PlayFinishi();
        tween.PlayFinishi();
        Assert.Equal((0.2f, 1), (bar.Value, calls.Count(call => call == "jump")));
    }

    /// <summary>
    /// The gain is the difference of the two values: 0.5 - 0.2 is written as +30%. A whole
    /// percentage has no space before its sign, but 0.555 gives a decimal and a space.
    /// </summary>
    [Fact]
    public void Gain_is_shown_as_a_percentage_and_a_pale_bar()
    {
        var (bar, pale, percent, gain) = (Bar(), Bar("pale"), Label(), Label());
        var tween = top.Add<QorTweenBar>();
        tween.SetChangeUI(bar, percent, pale, gain, null, true, true);
        tween.Play(0.2f, 0.5f, 0.5f, () => calls.Add("end"));
        Assert.Equal((true, "20%"), (pale.Node.Active, percent.Text));
        World.Run(10);
        Assert.Equal(("50%", "+30%", false, 0.5f, 1), (percent.Text, gain.Text, pale.Node.Active, bar.Value, calls.Count));
        tween.Play(0.2f, 0.555f, 0.5f, null);
        World.Run(10);
        Assert.Equal("55.5 %", percent.Text);
    }

    [Fact]
    public void Lost_health_drains_from_the_pale_bar_and_hits_add_up()
    {
        var (bar, now, pale, label) = (Bar(), Bar("now"), Bar("pale"), Label());
        bar.Value = now.Value = 1;
        var life = top.Add<HpChangeTween>();
        life.SetHpChangeUI(bar, label, pale);
        life.PlayForwad(0.5f, 900, () => calls.Add("end"));
        World.Run(5);
        Assert.True(bar.Value == 0.5f && pale.Value is > 0.5f and < 1);
        World.Run(7);
        // The label shows the remaining share of the maximum: 0.5 * 900 = 450.
        Assert.Equal(("450", false, 1), (label.Text, pale.Node.Active, calls.Count));

        bar.Value = 1;
        var battle = top.Add<HpChangeTweenTypeTwo>();
        battle.SetHpChangeUI(bar, now, label, pale);
        // The first number over the maximum goes to now and the second to bar. Until a call passes
        // true, the tween keeps playing and the pale bar stays at 1, the value from before the
        // first hit, so the losses of several hits show together.
        battle.PlayForwad(80, 90, 100, false, null);
        battle.PlayForwad(60, 70, 100, false, null);
        World.Run(20);
        Assert.Equal((1f, 0.6f, 0.7f, true), (pale.Value, now.Value, bar.Value, battle.getIsPlaying()));
        battle.PlayForwad(30, 40, 100, true, () => calls.Add("battle"));
        Assert.Equal((1f, 0.3f, "30"), (pale.Value, now.Value, label.Text));
        World.Run(11);
        Assert.Equal(("battle", false), (calls[^1], battle.getIsPlaying()));
    }

    [Fact]
    public void Gauge_fills_behind_its_pale_bar()
    {
        var (bar, pale, label) = (Bar(), Bar("pale"), Label());
        var gauge = top.Add<UIProgressBarTween>();
        gauge.SetBarChangeUI(bar, pale, label);
        // Passing true sets 20 / 100 at once and leaves the callback out, so calls later holds a
        // single entry.
        gauge.PlayForwad(20, 100, true, () => calls.Add("never"));
        gauge.PlayForwad(70, 100, false, () => calls.Add("end"));
        World.Run(8);
        // The pale bar moves towards 0.7 first, while the real bar still waits at 0.2.
        Assert.True(bar.Value == 0.2f && pale.Value is > 0.3f and < 0.7f);
        World.Run(4);
        Assert.Equal((0.7f, "end", "70"), (bar.Value, Assert.Single(calls), label.Text));

        // Setting a value without an animation cancels the running animation.
        gauge.PlayForwad(90, 100, false, () => calls.Add("late"));
        World.Run(3);
        gauge.PlayForwad(10, 100, true, null);
        World.Run(15);
        Assert.Equal((0.1f, false, 1), (bar.Value, pale.Node.Active, calls.Count));
    }

    [Fact]
    public void Bars_can_use_one_or_several_sprites()
    {
        var sprite = top.Add<UISprite>();
        ((NullUiArt)World.Ui.Art).Set("fill", new Region { Size = new Vector2(200, 20), Slice = new Vector4(10, 0, 10, 0) });
        sprite.SpriteName = "fill";
        sprite.SetSize(200, 20);
        var bar = top.Add<QorSlicedBar>();
        (int, bool, bool) At(float value)
        {
            bar.value = value;
            return (sprite.Width, sprite.Sliced, sprite.Enabled);
        }
        // The slice borders take 10 + 10 of the width. 0.05 * 200 = 10 has no room for both, so
        // the sprite is drawn unsliced; 100 has room; a width of 1 switches the sprite off. The
        // calls run from left to right, so each tuple is read before the next value is set.
        Assert.Equal([(10, false, true), (100, true, true), (1, false, false)], [At(0.05f), At(0.5f), At(0.005f)]);

        var parts = new Node("parts", top);
        var sprites = Enumerable.Range(0, 4).Select(i => new Node($"Sp{i}", parts).Add<UISprite>()).ToArray();
        var several = parts.Add<MultiPartBar>();
        float[] Fill(float value)
        {
            several.Value = value;
            return [.. sprites.Select(s => MathF.Round(s.FillAmount, 3))];
        }
        // The value is spread over four sprites: 0.6 * 4 = 2.4 fills two of them and 0.4 of the
        // third.
        Assert.Equal([1, 1, 0.4f, 0], Fill(0.6f));
        Assert.Equal([1, 1, 1, 1], Fill(1));
        Assert.Equal([0.8f, 0, 0, 0], Fill(0.2f));
    }
}
