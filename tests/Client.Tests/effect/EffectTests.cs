using System.Numerics;
using Engine;

namespace Client.Tests.Effects;

public class EffectTests : GameFixture
{
    static readonly int hit = EffectRows.IdOf("hit", "fire");
    static readonly int sign = EffectRows.IdOf("brave", "fire");
    static readonly int castEffect = EffectRows.IdOf("cast", "frost");
    readonly Node place;
    int shown;

    static EffectManager effects => EffectManager.Instance;

    public EffectTests()
    {
        LoadGameTables();
        place = new Node("place") { LocalPosition = new Vector3(3, 0, 4), LocalAngles = new Vector3(0, 90, 0) };
    }

    BaseEffect Play(int id, bool isKept = true, float scale = 1)
    {
        var effect = effects.createEffectWithParent(id, place, Vector3.Zero, isKept)!;
        effect.play(() => shown++, scale);
        return effect;
    }

    [Fact]
    public void Effect_IDs_follow_from_kind_and_element() => Assert.Equal((2011, 2099), (hit, EffectRows.IdOf("rain", "blood")));

    /// <summary>Buff rows refer to their effects by number. A new type of effect must not change the existing numbers.</summary>
    [Fact]
    public void Buff_effect_numbers_do_not_change() =>
        Assert.Equal((2171, 2208, 2331, 2376), (sign, EffectRows.IdOf("cracked", "ash"), EffectRows.IdOf("burning", "fire"), EffectRows.IdOf("poisoned", "gloom")));

    [Fact]
    public void Handle_of_an_ended_effect_cannot_end_the_next_one()
    {
        var first = Play(castEffect);
        var node = first.p_effect;
        World.Run(40);
        Assert.Equal((EffectDefine.RUBBISH, null), (first.state, first.p_effect));
        Assert.Equal(1, effects.getEffectCachedFinishNum(castEffect));

        var second = Play(castEffect, scale: 2);
        Assert.Same(node, second.p_effect);
        first.endAndDispose();
        first.setDisplay(false);
        first.Remove();
        World.Run(5);
        Assert.True(second.getIsRunning());
        Assert.True(node!.Active);
        Assert.Equal(2, node.LocalScale.X);
        Assert.Equal(2, shown);
    }

    /// <summary>
    /// Effects are reused. If the previous use has also scaled the effect's particles, the next use must start with their original size.
    /// </summary>
    [Fact]
    public void Reused_effect_has_its_original_particle_size()
    {
        float? made = null;
        foreach (var (scale, isWholeOnly) in new[] { (1f, false), (2f, true), (1f, false), (2f, false), (2f, true) })
        {
            var effect = effects.createEffectWithParent(castEffect, place, Vector3.Zero, needCache: true)!;
            effect.play(scale: scale, ignoreinnerscale: isWholeOnly);
            var size = effect.p_effect!.GetAll<ParticleSystem>()[0].StartSize;
            made ??= size;
            Assert.Equal((scale, made * (isWholeOnly ? 1 : scale)), (effect.p_effect.LocalScale.X, size));
            World.Run(40);
        }
        Assert.Equal(1, effects.getEffectCachedFinishNum(castEffect));
    }

    [Fact]
    public void Effects_follow_their_target_or_stay_in_place()
    {
        var (riding, staying) = (Play(sign), effects.createEffectByNode(EffectRows.IdOf("blast", "fire"), place, new Vector3(0, 45, 0))!);
        staying.play();
        place.LocalPosition = new Vector3(8, 0, 0);
        Assert.Equal(new Vector3(8, 0, 0), riding.p_effect!.Position);
        Assert.True(Vector3.Distance(new Vector3(3, 0, 4), staying.p_effect!.Position) < 0.001f);
        Assert.Equal(45, staying.p_effect.WorldAngles.Y, 3);
        place.Destroy();
        World.Run(2);
        Assert.Equal((EffectDefine.RUBBISH, 0), (riding.state, effects.getEffectCachedFinishNum(sign)));
        Assert.True(staying.getIsRunning());
    }

    [Fact]
    public void Looping_effect_fades_out_after_its_end()
    {
        var effect = Play(sign);
        World.Run(300);
        Assert.True(effect.getIsRunning());
        effect.endAndDispose();
        Assert.Equal(EffectDefine.END, effect.state);
        World.Run(59);
        effect.endAndDispose();
        Assert.Equal(EffectDefine.END, effect.state);
        World.Run(4);
        Assert.Equal(EffectDefine.RUBBISH, effect.state);
    }

    [Fact]
    public void Missing_or_ended_effects_still_call_back()
    {
        // The ID 77 is unknown. For unknown IDs, some methods return null, and others return an effect that has already ended.
        Assert.Null(effects.createEffectByNode(77, place, Vector3.Zero));
        effects.createEffect(77, place, Vector3.Zero, Vector3.Zero, false)!.play(() => shown++);
        Assert.Equal((1, 100), (shown, effects.PreCacheEffect(77).p_loadPercent));

        Assets.IsHoldingBack = true;
        var late = Play(hit);
        late.endAndDispose();
        Assert.Equal((2, 100), (shown, late.p_loadPercent));
        Assets.Deliver();
        World.Run(2);
        Assert.Equal((2, 0), (shown, effects.Count));
        Assert.DoesNotContain(Assets.Held, held => held.Contains("hit_fire"));
    }

    [Fact]
    public void Empty_effect_is_replaced_by_a_placeholder()
    {
        Assets.Add("Prefabs/PublishEffects/hit_fire.prefab", GameTemplates.Shared.Find("Prefabs/UI/FlyTip/SysgoNewTips.prefab")!);
        Assert.NotEmpty(Play(hit).p_effect!.GetAll<ParticleSystem>());
        Assert.Contains(Errors, error => error.Contains("shows nothing"));
    }

    [Fact]
    public void Scene_change_removes_effects_except_permanent_ones()
    {
        var (own, lasting) = (Play(sign), Play(sign));
        lasting.p_autoClearOnSceneLoad = false;
        effects.PreCacheEffect(hit);
        effects.onSceneLoadClear();
        Assert.Equal((1, 0), (effects.Count, effects.getEffectCachedFinishNum(hit)));
        Assert.Equal((EffectDefine.RUBBISH, true), (own.state, lasting.getIsRunning()));
        lasting.Remove();
        World.Run(2);
        Assert.DoesNotContain(Assets.Held, held => held.Contains("PublishEffects"));
    }

    [Fact]
    public void Pause_stops_effects()
    {
        var effect = Play(hit);
        World.Run(5);
        Global.schedulerMgr.pauseGame();
        World.Run(60);
        Assert.True(effect.getIsRunning());
        Global.schedulerMgr.resumeGame();
        World.Run(10);
        Assert.False(effect.getIsRunning());
    }

    [Fact]
    public void Beam_grows_towards_its_target()
    {
        var effect = effects.createEffectByNode(EffectRows.IdOf("beam", "tech"), new Node("figure") { LocalPosition = Vector3.Zero }, Vector3.Zero);
        Assert.Null(effect);
        var figure = new Node("figure");
        _ = new Node("Bip001", figure);
        effect = effects.createEffectByNode(EffectRows.IdOf("beam", "tech"), figure, Vector3.Zero)!;
        effect.play();
        effect.setTargetPos(place);
        World.Run(14);
        var end = UtilsGame.GetChild(effect.p_effect!, EffectDefine.UIEFFECT_CODE_LASER_POINT)!;
        Assert.True(Vector3.Distance(place.Position, end.Position) < 0.02f);
    }

    [Fact]
    public void Window_effects_expire_hide_and_end_with_their_window()
    {
        var windows = UIParticleEffectManager.Instance;
        windows.start();
        var widget = new Node("widget").Add<UIWidget>();
        int Add(string tag, int duration, bool canRepeat = true) => windows.addUIParticleFX("Main", tag, "UI_dianji", widget.Node, duration, candup: canRepeat);
        var (brief, lasting) = (Add("", 1000), Add("group", 0));
        Assert.Equal(0, Add("group", 0, canRepeat: false));
        World.Run(32);
        Assert.Null(windows.getFXByKey(brief));
        windows.hideByKey(lasting);
        windows.hideByKey(lasting);
        windows.showByKey(lasting);
        Assert.True(windows.isHide(lasting));
        windows.showByKey(lasting);
        Assert.True(windows.getFXByKey(lasting)!.p_go!.Active);
        windows.removeAllByWndName("Main", "other");
        Assert.NotNull(windows.getFXByKey(lasting));
        windows.removeAllByWndName("Main");
        World.Step();
        Assert.Empty(widget.Node.Children);
        Assert.DoesNotContain(Assets.Held, held => held.Contains("UI_dianji"));
    }

    [Fact]
    public void Unseen_effect_in_a_row_is_released_with_the_row()
    {
        UIParticleEffectManager.Instance.start();
        var row = new Node("row");
        row.Add<UIWidget>();
        (row.Add<UIEffect>().FxName, row.Get<UIEffect>()!.AwakePlay) = ("UI_dianji", false);
        var copy = row.Clone(new Node("tab", active: false));
        copy.Get<UIEffect>()!.play();
        World.Run(5);
        Assert.Contains(Assets.Held, static held => held.Contains("UI_dianji"));
        copy.DestroyNow();
        Assert.DoesNotContain(Assets.Held, static held => held.Contains("UI_dianji"));
    }

    [Fact]
    public void Running_effects_allocate_hardly_any_memory()
    {
        for (var i = 0; i < 20; i++) Play(sign);
        World.Run(60);
        var before = GC.GetAllocatedBytesForCurrentThread();
        World.Run(30);
        Assert.InRange(GC.GetAllocatedBytesForCurrentThread() - before, 0, 30 * 200);
    }
}
