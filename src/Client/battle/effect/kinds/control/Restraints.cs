using static Client.SpellEffectDefine;

namespace Client;

// Effects that take away a fighter's turn or choice of target. The battle checks for these effects before it runs a command of the fighter.

/// <summary>Prevents the owner from acting. If the owner is frozen, each refused command removes a level of the buff.</summary>
[EffectKind(SPELL_EFFECT_DEACTIVE_PARALYSIS)]
public sealed partial class BattleEffectParalysis
{
    const int Frozen = 1;

    public bool GetIsHasMotionLess() => Arg(0) == Frozen;

    /// <summary>
    /// In a duel, the owner's team may already have acted in this round. The buff then lasts a round longer, since it would otherwise end before the
    /// owner's next turn.
    /// </summary>
    public override void apply_effected(bool isMainTarget)
    {
        if (!Core.getIsPVEBattle && p_creature.p_teaminfo.P_GetIsFinAction) Buff?.addBuffDuration(1, 0);
    }

    protected override void OnAdded()
    {
        p_creature.interrupt_skill();
        if (!p_creature.GetIsSkillEndBack) p_creature.interrupt_move();
        p_creature.procStatuMotionLess(this);
        if (GetIsHasMotionLess()) ShowFrozen();
    }

    protected override void OnRemoved()
    {
        p_creature.procStatuMotionLessFin(this);
        if (GetIsHasMotionLess()) EndFrozen();
    }

    public void ResumeValue()
    {
        if (GetIsHasMotionLess()) ChangeOwnLevel(-1);
    }
}

/// <summary>
/// Cancels the owner's commands. Each cancelled command removes levels from the buff that has this effect: one level for each bead of the command.
/// </summary>
[EffectKind(SPELL_EFFECT_COMA)]
public sealed partial class BattleEffectComa
{
    const int EndTextId = 5, CostTextId = 7;

    public void ResumeValue(int value)
    {
        if (Buff is not { } buff) return;
        Self.p_buffMgr.removeBuffLevel(buff.p_buffid, value);
        var isOver = buff.p_reallevel < 1;
        Self.ShowWord(FlyBattleWordCellData.NewBattleFlyType.EFFECT, EffectType, isOver ? EndTextId : CostTextId);
        if (isOver && effect_show_proto.Instance.FindById(EffectType)?.target_end_sound is { Length: > 1 } sound) Self.p_creature?.playSkillSound(sound, false);
    }
}

/// <summary>Cancels the owner's next command. The owner then loses health equal to the buff's value.</summary>
[EffectKind(SPELL_EFFECT_HOCUS)]
public sealed partial class BattleEffectHocus
{
    public void ResumeToEffect()
    {
        if (Buff is not { } buff) return;
        ChangeHealth(Self, -RemainingValue, Self);
        RemoveBuff(buff.p_buffid, Self, Self);
    }
}

[EffectKind(SPELL_EFFECT_CONFUSION)]
public sealed partial class BattleEffectConfusion
{
    public BattleBaseController? getAttackTarget()
    {
        List<BattleBaseController> others = [.. Core.Living.Where(member => member != p_creature)];
        return others.Count == 1 ? others[0] : PickOne(others);
    }
}

/// <summary>Base class for effects with which a fighter provokes the owner. The owner must then attack this fighter.</summary>
[EffectKind]
public abstract partial class TauntEffect
{
    public BattleBaseController? getAttackTarget() => p_caster is BattleBaseController { isDeadHp: false } provoker ? provoker : null;
}

/// <summary>Forces the owner to attack the provoking fighter with a normal attack.</summary>
[EffectKind(SPELL_EFFECT_BEMOCK)]
public sealed partial class BattleEffectBeMock : TauntEffect;

/// <summary>Forces the owner to attack the provoking fighter, but does not change the chosen skill.</summary>
[EffectKind(SPELL_EFFECT_BEMOCK_SINGLE)]
public sealed partial class BattleEffectBeMockSingle : TauntEffect;

/// <summary>Forces all enemies to attack the owner.</summary>
[EffectKind(SPELL_EFFECT_BEMOCK_ALL)]
public sealed partial class BattleEffectBeMockAll;

/// <summary>Gives the affected fighter a chance of losing its turn.</summary>
[EffectKind(SPELL_EFFECT_JUMP_ROUND)]
public sealed partial class BattleEffectJumpRound
{
    public bool getCanAttack() => Roll() >= Arg(0);
}

/// <summary>
/// Uses up levels of a certain buff in each of the owner's turns. Each used level adds to the chance that the owner loses this turn.
/// </summary>
[EffectKind(SPELL_EFFECT_JUMPROUND_BYCOSTBUFFLEVEL)]
public sealed partial class BattleEffectJumpRoundByCostBuffLevel
{
    public bool getCanAttackByCostBuffLevel()
    {
        if (Self.p_buffMgr.getBuffById(Arg(0)) is not { } buff) return true;
        var levels = Math.Min(Arg(1), buff.p_reallevel);
        GiveBuff(Arg(0), Self, Self, -levels);
        if (Roll() > levels * Arg(2)) return true;
        Self.ShowWord(FlyBattleWordCellData.NewBattleFlyType.EFFECT, EffectType, 0);
        return false;
    }
}
