/*
 * Checks that figures catch up with the battle when a pose, a buff or a model arrives late. The
 * tests control time with World.Run and World.Step, and loading with Assets.IsHoldingBack and
 * Assets.Deliver.
 */
using Client.Tests.Entity;
using Engine;

namespace Client.Tests.Battle;

/// <summary>
/// Tests figures on the screen that lag behind the state of the battle, because their models load slowly or their animations take longer.
/// </summary>
public sealed class FighterShowTests : FigureFixture
{
    const int Variant = 2;

    [Fact]
    public void Buff_pose_ends_with_the_buff_even_after_a_hit()
    {
        Stand([Hero(1)], Monster(1));
        World.Run(3);
        var (hero, figure) = (Core.getCreatureById(1)!, Figure(1));
        // Adds the state for the buff's pose to the animators, reusing the idle clip, so that the
        // figure has something to switch to.
        foreach (var animator in figure.p_Model!.p_ModelNode!.GetAll<Animator>().Where(static each => each.States is not null))
            animator.States = new StateSet("variant", [.. animator.States!.States, new State($"idle_battle_{Variant}", "idle")], animator.States.Clips);
        hero.AddChangeAction(Variant);
        hero.setAction("hurt");
        // The hurt animation covers the pose for a while. The loop waits at most 60 steps for the
        // pose to return, so a failure ends in the assertion and not in an endless loop.
        for (var i = 0; i < 60 && figure.getCurSetAction() != $"idle_battle_{Variant}"; i++) World.Step();
        Assert.Equal($"idle_battle_{Variant}", figure.getCurSetAction());
        hero.RemoveChangeAction(Variant);
        Assert.Equal("idle_battle", figure.getCurSetAction());
    }

    [Fact]
    public void Buff_added_before_the_model_loads_is_shown_unless_it_has_ended()
    {
        // Models stay unloaded until Deliver, so both effects are added, and the second is
        // released, before there is anything to attach them to.
        Assets.IsHoldingBack = true;
        var data = Data([Hero(1), Hero(2)], [Monster(1)]);
        var core = new BattleCore(data, BattleType.MAIN_QUEST, screen: UICenterManager.Instance) { MakeFigure = MakeFigure };
        Begin(data, core);
        var shows = new[] { 1, 2 }.Select(id => core.getCreatureById(id)!.p_displayEffectMgr.addDisPlayEffect(EffectRows.IdOf("aura", "fire"), 0, null)!).ToArray();
        shows[1].Release(true);
        Assets.IsHoldingBack = false;
        Assets.Deliver();
        World.Run(3);
        Assert.Equal([true, false], new[] { 1, 2 }.Select(id => core.getCreatureById(id)!.p_creature!.p_Model!.p_ModelNode!.GetAll<ParticleSystem>().Any()));
    }

    [Fact]
    public void Fighters_are_hidden_until_their_entrance()
    {
        var data = Data([Hero(1)], [Monster(1)]);
        var core = new BattleCore(data, BattleType.MAIN_QUEST) { MakeFigure = MakeFigure };
        // Prepares the battle without starting the entrance, so the models are loaded but must
        // still be inactive after three frames.
        core.prepareBattle(data.p_attack[0], data.p_defense[0], data.p_random_key);
        World.Run(3);
        core.teamMembersForeach(static member => Assert.False(member.p_creature!.p_Model!.p_BoneRoot!.Active));
    }
}
