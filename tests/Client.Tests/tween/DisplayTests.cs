/*
 * Checks how animations, sprite sequences, effects and models behave on nodes that are shown,
 * hidden or destroyed while they run. The animation tests get a node from AddPlayer, start states
 * by name and let time pass with RunSeconds or World.Run, then look at callbacks and at the screen
 * lock read by IsScreenLocked. The effect and model tests first register a prefab under the path
 * that the component will ask for. Several asserts follow a change without a frame in between,
 * which shows that the change takes effect at once.
 */
using System.Numerics;
using Engine;

namespace Client.Tests.Motion;

public class DisplayTests : GameFixture
{
    readonly Node top;

    public DisplayTests() => top = new Node("top");

    /// <summary>
    /// The player works on the Animator of its own node, so the node gets one with the interface
    /// states. A test of missing animations has to build its node by hand.
    /// </summary>
    QorPlayAnimtion AddPlayer(string name = "thing")
    {
        var node = new Node(name, top);
        node.Add<UIWidget>();
        node.Add<Animator>().States = StateSets.Interface;
        return node.Add<QorPlayAnimtion>();
    }

    static bool IsScreenLocked => LoadingManager.Instance.ActiveTypes.Contains(LoadingType.WIAIACTION);

    /// <summary>
    /// The second call asks for the state that is already playing, so its callback is dropped. The
    /// first callback starts any_in from inside the end of any_out, and that new state must not be
    /// cleared when the callback returns.
    /// </summary>
    [Fact]
    public void State_end_callback_is_called_once_and_may_start_the_next_state()
    {
        var player = AddPlayer();
        var ends = new List<string>();
        player.PlayAndReset("any_out", () =>
        {
            ends.Add("out");
            player.PlayAndReset("any_in", () => ends.Add("in"));
        });
        player.Play("any_out", () => ends.Add("ignored"));
        RunSeconds(0.25);
        Assert.Equal(["out"], ends);
        RunSeconds(0.5);
        Assert.Equal(["out", "in"], ends);
        Assert.False(player.getIsPlaying());
    }

    /// <summary>
    /// The first call finds no Animator and the second an Animator without states. Both must still
    /// call back, or a caller waiting for the end would hang, and neither may leave the screen
    /// locked.
    /// </summary>
    [Fact]
    public void Callback_runs_at_once_if_there_is_no_animation()
    {
        var ended = 0;
        var player = new Node("bare", top).Add<QorPlayAnimtion>();
        player.Play("anything", () => ended++, lockScreen: true);
        player.Node.Add<Animator>();
        player.Play("anything", () => ended++, lockScreen: true);
        Assert.Equal((2, false), (ended, IsScreenLocked));
        Assert.Contains(Errors, static error => error.Contains("bare", StringComparison.Ordinal));
    }

    /// <summary>
    /// With a time scale of 0, normal time would not move at all. Ten fixed steps of 0.0666 s add
    /// up to 0.666 s, and divided by the length of 3.08 s the reported part is about 0.216.
    /// </summary>
    [Fact]
    public void Fixed_steps_ignore_the_time_scale()
    {
        var player = AddPlayer();
        var parts = new List<float>();
        World.Clock.TimeScale = 0;
        player.Play("SysgoNewTips", null, parts.Add, AnimatorMode.Normal, playInFixTime: true);
        World.Run(10);
        Assert.Equal(10 * 0.0666f / 3.08f, parts[^1], 0.001f);
    }

    [Fact]
    public void Screen_is_locked_only_while_an_animation_plays()
    {
        var (first, second) = (AddPlayer("first"), AddPlayer("second"));
        first.Play("a_out", lockScreen: true);
        second.Play("b_in", lockScreen: true);
        RunSeconds(0.25);
        // a_out has ended by now but b_in has not, so the lock has to last until the longer of the
        // two is over.
        Assert.True(IsScreenLocked, "the screen is not locked although the longer animation is still playing");
        RunSeconds(0.25);
        Assert.False(IsScreenLocked);

        // The screen lock must also end when the node is hidden or destroyed, or when another animation replaces the first one.
        first.Play("a_out", lockScreen: true);
        first.Node.Active = false;
        Assert.False(IsScreenLocked);
        // Playing on a hidden node just stores the request. The lock begins when the node is
        // shown, since a hidden animation could not end and release it.
        first.Play("b_in", lockScreen: true);
        Assert.False(IsScreenLocked, "the screen is locked before the animation starts");
        first.Node.Active = true;
        Assert.True(IsScreenLocked);
        // The new animation does not ask for a lock, so replacing d the old one also gives its
        // lock back.
        first.Play("c_in");
        Assert.False(IsScreenLocked);
        first.Play("d_in", lockScreen: true);
        first.Node.Destroy();
        // Unlike hiding, destroying is checked after a frame has passed.
        World.Step();
        Assert.False(IsScreenLocked);
    }

    /// <summary>
    /// The node is hidden either before the call or after three frames of play. The hidden second
    /// is longer than the animation, yet it does not count: the state is still running 0.2 s after
    /// the node is shown and ends within the next 0.2 s.
    /// </summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Animation_on_a_hidden_node_starts_when_it_is_shown(bool hasBegun)
    {
        var player = AddPlayer();
        player.Node.Active = hasBegun;
        var ended = false;
        player.PlayAndReset("any_in", () => ended = true);
        World.Run(3);
        player.Node.Active = false;
        RunSeconds(1);
        Assert.False(ended);
        player.Node.Active = true;
        RunSeconds(0.2);
        Assert.Equal((true, false), (player.Node.Get<Animator>()!.IsInState("any_in"), ended));
        RunSeconds(0.2);
        Assert.True(ended);
    }

    [Fact]
    public void Sprite_animation_shows_its_images_in_order()
    {
        var art = (NullUiArt)World.Ui.Art;
        // The image named other lies outside the prefix spark, so it must not turn up in the
        // sequence.
        foreach (var name in new[] { "spark1", "spark2", "spark3", "other" }) art.Sprite(name);
        var sprite = new Node("flip", top).Add<UISprite>();
        var flip = sprite.Node.Add<QorSpriteAnimation>();
        flip.namePrefix = "spark";
        flip.loop = false;
        flip.ResetToBeginning();
        var seen = new List<string>();
        for (var frame = 0; frame < 30; frame++)
        {
            // Adds a name just when it differs from the last one, so an image that stays for
            // several frames is listed once.
            if (seen.LastOrDefault() != sprite.SpriteName) seen.Add(sprite.SpriteName);
            World.Step();
        }
        Assert.Equal(["spark1", "spark2", "spark3"], seen);
        Assert.False(flip.isPlaying);
        flip.namePrefix = "other";
        flip.Play();
        World.Run(10);
        // One image matches the new prefix, and a sequence of one does not replace the sprite,
        // which keeps spark3.
        Assert.Equal((1, "spark3"), (flip.frames, sprite.SpriteName));
    }

    /// <summary>
    /// The steps are given as 5, 1, 3 and must be drawn as 1, 3, 5, so the step decides and not the
    /// order of creation. OfType drops the draw commands that do not belong to a UISortBehaviour.
    /// </summary>
    [Fact]
    public void Effects_and_models_are_drawn_above_their_widget_in_the_order_of_their_steps()
    {
        var plate = new Node("plate", top).Add<UISprite>();
        plate.SpriteName = "plate";
        var behaviours = new[] { 5, 1, 3 }.Select(step =>
        {
            var behaviour = new Node($"{step}", plate.Node).Add<UISortBehaviour>();
            behaviour.init(plate, step);
            return behaviour;
        }).ToArray();
        Assert.Equal([behaviours[1], behaviours[2], behaviours[0]], World.Ui.Draw().Commands.Select(c => c.CustomDrawing).OfType<UISortBehaviour>());
        Assert.All(behaviours, behaviour => Assert.Equal(Layer.UI, behaviour.Node.Layer));
    }

    [Fact]
    public void Effect_is_shown_hidden_and_removed_with_its_node()
    {
        const string path = "Prefabs/PublishEffects/UI/UI_test.prefab";
        Assets.Add(path, GameTemplates.Shared.Find(SceneFiles.Login)!);
        var effects = UIParticleEffectManager.Instance;
        var effect = new Node("holder", top).Add<UIEffect>();
        effect.FxName = "UI_test";
        // Gives the effect some frames to load; after that a key other than 0 identifies it in the
        // manager.
        World.Run(3);
        var key = effect.effectKey;
        Assert.NotEqual(0, key);
        effect.play();
        // Ending hides the effect but keeps its key, so it can be played again without a new one.
        effect.playEnd();
        Assert.True(effects.isHide(key));
        effect.play();
        effect.DisableRemove = true;
        // Hiding the node sets the key back to 0 even with DisableRemove set, and the next play
        // gets a new key.
        effect.Node.Active = false;
        Assert.Equal(0, effect.effectKey);
        effect.Node.Active = true;
        effect.play();
        Assert.NotEqual(key, effect.effectKey);
        effect.Node.Destroy();
        World.Run(2);
        Assert.Equal(0, effect.effectKey);
    }

    [Fact]
    public void Model_is_drawn_above_its_widget_and_released()
    {
        const string path = "Prefabs/Item/test.prefab";
        Assets.Add(path, GameTemplates.Shared.Find(SceneFiles.Login)!);
        // The node starts inactive so that the model has its settings before activation creates
        // the child.
        var node = new Node("place", top, active: false);
        node.Add<UISprite>();
        var model = node.Add(new UIModel { TemplatePath = path, AwakePlay = false, Scale = 2, Euler = new Vector3(0, 90, 0) });
        node.Active = true;
        var shown = Assert.Single(node.Children);
        // With AwakePlay off, the child already exists with its scale and angle but stays hidden
        // until play is called.
        Assert.Equal((200, false, 2, 90), (node.LocalPosition.Z, shown.Active, shown.LocalScale.X, MathF.Round(shown.LocalAngles.Y)));
        model.play();
        Assert.True(shown.Active);
        node.Destroy();
        World.Step();
        // The list must hold the path once: destroying the node releases the asset, and does so a
        // single time.
        Assert.Equal([path], Assets.Released);
    }
}
