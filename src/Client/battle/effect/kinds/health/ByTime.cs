using static Shared.BattleDefine;
using static Client.SpellEffectDefine;

namespace Client;

/// <summary>
/// At the start of each full round (in which both teams act), removes a certain buff and heals the owner by a share of the buff's value.
/// </summary>
[EffectKind(SPELL_EFFECT_HP_TEMP_TO_FIX)]
public sealed partial class BattleEffectHPTempToFix
{
    public override void on_big_round_in(bool ismaintarget)
    {
        if (!Self.GetIsMeetModel(Arg(0)) || Self.p_buffMgr.getBuffById(Arg(2)) is not { } buff) return;
        var value = buff.getDecDurationValue();
        RemoveBuff(Arg(2), Self, Self);
        if (value > 0) ChangeHealth(Self, value * Arg(1) / PerMille, Self);
    }
}

[EffectKind(SPELL_EFFECT_HP_FIX_TO_TEMP)]
public sealed partial class BattleEffectHpFixToTemp
{
    public override void on_big_round_in(bool ismaintarget)
    {
        if (Self.GetIsMeetModel(Arg(0))) GiveBuff(Arg(2), Self, Self, value: MaxHp(Self) * Arg(1) / PerMille);
    }
}

/// <summary>At the end of the battle, turns temporary health into permanent health, up to the health that the owner had at the start.</summary>
[EffectKind(SPELL_EFFECT_HP_TEMP_TO_FIX_AFTERBATTLE)]
public sealed partial class BattleEffectHpTempToFixAfterBattle
{
    public override void apply_on_battle_end()
    {
        var kept = Math.Min(Self.p_data.getCurTempHp(), Self.StartBattleHp - Self.p_data.getCurFixHp());
        if (kept > 0) Self.procHpTempToFix(HP_EFFECT_TYPE_TEMP_TO_FIX, kept, Self);
    }
}

/// <summary>
/// In each full round (in which both teams act), takes a share of the owner's health. Each enemy then loses a share of the health that was taken.
/// </summary>
[EffectKind(SPELL_EFFECT_LOSEHP_TO_DAMAGEENEMY)]
public sealed partial class BattleEffectLoseHpToDanageEnemy
{
    public override void on_big_round_in(bool ismaintarget)
    {
        var health = p_creature.p_data.getCurHp();
        var own = health * Arg(0) / PerMille;
        if (own < 1 || own >= health || own * Arg(1) < PerMille) return;
        ChangeHealth(p_creature, -own, p_creature);
        foreach (var enemy in Core.getTeamAllController(p_creature.p_enemyTeamIndex)) ChangeHealth(enemy, -(own * Arg(1) / PerMille), p_creature);
    }
}

[EffectKind(SPELL_EFFECT_RECOVER_FIXHP_AFTER_WAVE)]
public sealed partial class BattleEffectRecoverFixHpAfterWave
{
    public override void on_one_wave_end()
    {
        if (!Self.isDeadHp) Self.procHpChange(HP_EFFECT_TYPE_BUFF_RECOVER, MaxHp(Self) * Arg(0) / PerMille * Level, Self, true, true, null);
    }
}

/// <summary>At the end of the battle, restores some of the health that the owner has lost in it.</summary>
[EffectKind(SPELL_EFFECT_DEACTIVE_RECOVER_HP_AFTERBATTLE)]
public sealed partial class BattleEffectRecoverHpAfterBattle
{
    long m_startHp;

    public override void on_start_battle() => m_startHp = p_creature.p_data.getCurHp();

    public override void apply_on_battle_end()
    {
        var heal = Math.Min(m_startHp - p_creature.p_data.getCurHp(), MaxHp(p_creature) * Arg(0) / PerMille);
        if (heal > 0) p_creature.procHpChange(HP_EFFECT_TYPE_BUFF_RECOVER, heal, p_creature, true, true, null);
    }
}

/// <summary>Heals the owner after the first turn of each full round (in which both teams act), regardless of which fighter had this turn.</summary>
[EffectKind(SPELL_EFFECT_RECOVER_HP_BY_SOMEONE_ROUND)]
public sealed partial class BattleEffectRecoverHpBySomeoneRound
{
    int m_hadroundnum;

    public override void on_big_round_in(bool ismaintarget) => m_hadroundnum = 0;

    public override void on_some_one_round_out(BattleBaseController controller)
    {
        if (m_hadroundnum++ == 0) ChangeHealth(Self, Health(Arg(0)) * Arg(1) / PerMille, Self);
    }
}

/// <summary>In each full round (in which both teams act), heals the team member with the lowest percentage of health, except the owner.</summary>
[EffectKind(SPELL_RECOVER_MINHP_AFTER_ROUND)]
public sealed partial class BattleEffectRecoverMinHpAfterRound
{
    public override void on_big_round_in(bool ismaintarget)
    {
        if (Core.p_currentWaveroundNum >= Arg(0) && GetTarget() is { } friend) ChangeHealth(friend, MaxHp(friend) * Arg(1) / PerMille, Self);
    }

    BattleBaseController? GetTarget() => Friends.Where(friend => friend != Self).MinBy(friend => friend.p_data.getCurHpPrecnet());
}

[EffectKind(SPELL_EFFECT_HPCURE_BY_LOSTHP_WHEN_ROUNDIN)]
public sealed partial class BattleEffectHpCureByLostHpWhenRoundIn
{
    const int LostHealth = 1;

    public override void on_big_round_in(bool ismaintarget)
    {
        if (!Self.GetIsMeetModel(Arg(3)) || Core.p_currentWaveroundNum < Arg(1)) return;
        var heal = (MaxHp(Self) - (Arg(0) == LostHealth ? Self.p_data.getCurHp() : 0)) * Arg(2) / PerMille;
        if (heal != 0) ChangeHealth(Self, heal, Self);
    }
}

/// <summary>
/// At the end of each member's turn, moves a buff to this member and raises the buff's level by 1. When the buff reaches its highest level, the
/// member who has the buff is healed. The next member gets the buff at level 1.
/// </summary>
[EffectKind(SPELL_EFFECT_TEAM_RECOVER_HP_BY_ROUND)]
public sealed partial class BattleEffectTeamRecoverHpByRound
{
    public override void on_round_out()
    {
        var level = 0;
        if (Self.p_teaminfo.GetTeamMemberBuff(Arg(2), out var holder) is { } buff)
        {
            level = buff.p_reallevel;
            RemoveBuff(Arg(2), holder!, p_caster);
        }
        GiveBuff(Arg(2), Self, p_caster, level < Arg(0) ? level + 1 : 1);
        if (level > 0 && level + 1 == Arg(0)) ChangeHealth(Self, MaxHp(Self) * Arg(1) / PerMille, p_caster);
    }
}

/// <summary>Removes all beads from the board of the commander's team. Each bead heals its hero.</summary>
[EffectKind(SPELL_EFFECT_UNIT_CLEAR_ADN_RECOVER_HP)]
public sealed partial class BattleEffectUnitClearAndRecoverHp
{
    public override void apply_effected(bool isMainTarget)
    {
        if (p_caster is not BattleSummoner { p_teaminfo: var team }) return;
        var units = team.GetAllActionUnits();
        foreach (var member in team.Living)
        {
            var count = Core.RecordOrReplay(team.p_index, units.Count(unit => unit.P_IsControllerUnit(member.p_id)));
            if (count > 0) Heal(member, MaxHp(member) * count * Arg(0) / PerMille);
        }
        team.RemoveAndCreateFixUnits(int.MaxValue);
    }

    void Heal(BattleBaseController member, long heal)
    {
        ChangeHealth(member, heal, p_caster);
        var over = member.p_data.getCurHp() + heal - MaxHp(member);
        if (over > 0) GiveBuff(Arg(1), member, Self, rounds: 1, value: over);
    }
}

/// <summary>
/// If the owner did not act in the last full round (in which both teams act), removes some of the owner's beads and heals the owner for each of them.
/// </summary>
[EffectKind(SPELL_EFFECT_UNITS_RECOVERHP_BY_COSTUNITS_LASTROUND_UNDO)]
public sealed partial class BattleEffectUnitsRecoverHpByCostUnitsLastRoundUndo
{
    bool m_lastroundhadaction = true;

    public override void on_round_in() => m_lastroundhadaction = true;
    public override void on_restart_battle() => m_lastroundhadaction = true;

    public override void on_big_round_in(bool ismaintarget)
    {
        if (!m_lastroundhadaction) DoEffectAction();
        m_lastroundhadaction = false;
    }

    void DoEffectAction()
    {
        var team = Self.p_teaminfo;
        // Stops checking whether the player's recorded moves are possible, since the record does not contain which beads this effect removes.
        team.StopRecordCheck();
        var isReplayed = team.GetIsSelfTeam() && Core.GetIsHadActionCommandBattle;
        var count = Core.RecordOrReplay(team.p_index, isReplayed ? 0 : team.RemoveAndCreateFixNumUnitsByCreature(Self, Arg(2)));
        ChangeHealth(Self, (Arg(0) == 1 ? MaxHp(Self) : Self.p_data.getCurFixHp()) * count * Arg(1) / PerMille, Self);
    }
}
