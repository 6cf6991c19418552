using static Client.SpellEffectDefine;

namespace Client;

/// <summary>
/// Gives a random buff from a list. The first of the effect's values defines when the buff is given: in each round, or at the start of a wave. All
/// further values are pairs of a buff's ID and its weight.
/// </summary>
[EffectKind(SPELL_EFFECT_ADD_BUFF_RONDOM_ROUNDIN)]
public sealed partial class BattleEffectAddBuffRondomRoundIn
{
    const int EachRound = 1, WaveStart = 2;

    public override void on_big_round_in(bool ismaintarget)
    {
        if (Arg(0) == EachRound) DoEffect();
    }

    public override void on_start_battle()
    {
        if (Arg(0) == WaveStart) DoEffect();
    }

    public override void on_restart_battle() => on_start_battle();

    void DoEffect()
    {
        var total = 0;
        for (var i = 2; i < p_values.Count; i += 2) total += p_values[i];
        var drawn = BattleRandom.uniform(total);
        for (var i = 2; i < p_values.Count; i += 2)
        {
            drawn -= p_values[i];
            if (drawn > 0 || total == 0) continue;
            GiveBuff(p_values[i - 1], Self, Self);
            return;
        }
    }
}

[EffectKind(SPELL_EFFECT_TEAM_ADDBUFF_RANDOM)]
public sealed partial class BattleEffectTeamAddBuffRandom
{
    public override void on_big_round_in(bool ismaintarget)
    {
        if (ismaintarget && GetTargetController() is { } friend) GiveBuff(Arg(0), friend, p_caster);
    }

    BattleBaseController? GetTargetController() => PickOne(Core.getTeamAllController(p_creature.p_teamIndex));
}

[EffectKind(SPELL_EFFECT_TEAM_ADDBUFF_BY_TEAMSKILL)]
public sealed partial class BattleEffectTeamAddBuffByTeamSkill
{
    public override void after_team_skill_use(bool ismaintarget)
    {
        if (!ismaintarget) return;
        foreach (var friend in Friends) GiveBuff(Arg(0), friend, p_caster);
    }
}

[EffectKind(SPELL_EFFECT_BUFF_CHANGE_LEVEL)]
public sealed partial class BattleEffectBuffChangeLevel
{
    const int IncreaseLevel = 1;

    public override void on_big_round_in(bool ismaintarget)
    {
        if (Buff is { } buff && Roll() <= Arg(0)) GiveBuff(buff.p_buffid, Self, Self, Arg(1) == IncreaseLevel ? Arg(2) : -Arg(2));
    }
}

/// <summary>
/// Keeps a count for the owner, which goes up or down with each round or with each attack on the team. While the count is above 0, the owner has one
/// buff. While it is below 0, the owner has a different one. The buff's level is the distance of the count from 0.
/// </summary>
[EffectKind(SPELL_EFFECT_ADDBUFFLEVEL_WITH_COUNT)]
public sealed partial class BattleEffectAddBuffLevelWithCount
{
    const int EachRound = 1, EachAttack = 2, FixedAmount = 1;

    public override void on_big_round_in(bool ismaintarget)
    {
        if (Arg(0) == EachRound) DoChangeCount(1);
    }

    public override void apply_on_any_after_skill_use(List<SpellResult> allSpellResults, BattleHeroActiveSkillData? skill)
    {
        if (Arg(0) != EachAttack || skill is not { p_skillProto.IsAttackSkill: true }) return;
        if (allSpellResults.Count(result => result.p_target.p_teamIndex == Self.p_teamIndex) is > 0 and var hits) DoChangeCount(hits);
    }

    void DoChangeCount(int changenum)
    {
        Self.ChangeSelfCount(changenum * Arg(1) * (Arg(4) == FixedAmount ? 1 : Core.getTeamAliveNum(Self.p_teamIndex)));
        var count = Self.GetSelfCount();
        var (above, below) = (Arg(2), Arg(3));
        if (count <= 0) RemoveBuff(above, Self, Self);
        if (count >= 0) RemoveBuff(below, Self, Self);
        if (count == 0) return;
        var state = count > 0 ? above : below;
        GiveBuff(state, Self, Self, Math.Abs(count) - Self.p_buffMgr.getBuffLevelByBuffId(state));
    }
}
