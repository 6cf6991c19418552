using static Shared.BattleDefine;
using static Client.SpellEffectDefine;

namespace Client;

// Effects that bring fighters into the battle, revive them or make them sacrifice themselves.

/// <summary>
/// Summons assistants. Active assistants may attack along with the owner. In each full round, in which both teams act, assistants can become active
/// or inactive.
/// </summary>
[EffectKind(SPELL_EFFECT_CALL_ASSISTANT)]
public sealed partial class BattleEffectCallAssistant
{
    readonly List<BattleAssistantController> m_assistants = [];

    public override void apply_effected(bool isMainTarget) => OnEffectTrigger();
    public override void on_big_round_in(bool ismaintarget) => OnEffectTrigger();

    protected override void OnRemoved()
    {
        foreach (var assistant in m_assistants) Self.RemoveAssistant(assistant, false);
        m_assistants.Clear();
    }

    void OnEffectTrigger()
    {
        if (m_assistants.Count > 0) ChangeAssistantState();
        else for (var left = Arg(0); left > 0; left--) SummonAssistant(GetChangeActiveState());
    }

    /// <summary>Makes all inactive assistants active. Each active assistant has a chance of becoming inactive.</summary>
    void ChangeAssistantState()
    {
        var changing = m_assistants.FindAll(assistant => !GetChangeActiveState() || !assistant.GetIsInActive());
        foreach (var assistant in changing)
        {
            m_assistants.Remove(assistant);
            Self.RemoveAssistant(assistant, true);
        }
        foreach (var assistant in changing) SummonAssistant(!assistant.GetIsInActive());
    }

    void SummonAssistant(bool isActive)
    {
        var assistant = Core.createDynamicAssistant(Arg(isActive ? 2 : 1), Self);
        assistant.InitActive(isActive ? BattleAssistantControllerStatu.Active : BattleAssistantControllerStatu.UnActive, Arg(1), Arg(2));
        m_assistants.Add(assistant);
    }

    static bool GetChangeActiveState() => Roll() < 501;
}

/// <summary>Revives each fallen team member, at the cost of the owner's health.</summary>
[EffectKind(SPELL_EFFECT_CALL_DEAD_CONTROLLER)]
public sealed partial class BattleEffectCallDeadController
{
    public override void on_big_round_in(bool ismaintarget)
    {
        foreach (var member in Self.p_teaminfo.getMembers().ToArray())
        {
            if (member.isDeadHp && member != Self && ResumeHp()) Core.ReviveDynamicController(member.p_teamIndex, member.p_position, PerMille);
        }
    }

    bool ResumeHp()
    {
        if (Self.p_data.getCurHpPrecnet() < Arg(1)) return false;
        Self.procHpChange(HP_EFFECT_TYPE_RELIVE_COST, MaxHp(Self) * Arg(0) / PerMille, Self, true, true, null);
        return true;
    }
}

/// <summary>Revives the owner after death. Each revival uses up one charge of an item that the player has brought into the battle.</summary>
[EffectKind(SPELL_EFFECT_RELIVE_MEMBEN)]
public sealed partial class BattleEffectReliveMember
{
    public override void on_self_dead()
    {
        if (!GetCanEffect()) return;
        Core.ChangeStuffPoint(Arg(0), -1, false);
        Self.RecoredReliveShow(p_effectId, Arg(0));
        Core.ReviveDynamicController(Self.p_teamIndex, Self.p_position, Arg(2));
        onTempEffectTrigger(false);
    }

    bool GetCanEffect() => Self.p_teaminfo.GetIsSelfTeam() && Core.p_battledata.GetStuff(Arg(0)) is { } stuff && stuff.points > Arg(1);
}

/// <summary>
/// If the owner dies before the other team members, the owner is revived as soon as all of them have died, too. This works once per battle.
/// </summary>
[EffectKind(SPELL_EFFECT_RELIVE_WHEN_NOT_LAST_DEAD)]
public sealed partial class BattleEffectReliveWhenNotLastDead
{
    public override void on_someone_dead(BattleBaseController deadcontroller, BaseCaster? caster, int changetype)
    {
        if (deadcontroller == Self && Friends.Count > 0 && Self.p_teaminfo.GetMemberHadReliveTimes(Self.p_id) == 0)
            Self.p_teaminfo.AddMemberToReliveWhenNearTeamDown(Self.p_id, Self.p_position, Arg(0));
    }
}

/// <summary>Kills the owner to damage the enemies or the rest of the owner's team.</summary>
[EffectKind(SPELL_EFFECT_SELF_DESTRUCT)]
public sealed partial class BattleEffectSelfDestruct : AfterSkillEffect
{
    // Values of the arguments 0, 1, 2 and 4, with one line for each argument
    const int AfterCast = 1, AfterDeath = 2;
    const int TargetEnemies = 1;
    const int RemainingHealth = 1;
    const int DividedDamage = 1;

    protected override void AfterSkill(List<SpellResult> results, BattleHeroActiveSkillData skill)
    {
        if (Arg(0) == AfterCast) DoSelfDestruct();
    }

    public override void on_someone_dead(BattleBaseController deadcontroller, BaseCaster? caster, int changetype)
    {
        if (deadcontroller == Self && changetype != HP_EFFECT_TYPE_SELFDESTRUCT && Arg(0) == AfterDeath) DoSelfDestruct();
    }

    void DoSelfDestruct()
    {
        var targets = GetAllTargets();
        var health = Self.p_data.getCurHp();
        var damage = (Arg(2) == RemainingHealth ? health : MaxHp(Self)) * Arg(3) / PerMille;
        if (Arg(4) == DividedDamage) damage /= Math.Max(1, targets.Count);
        foreach (var target in targets)
        {
            target.addSpellReflectEffect(SpellReflectType.OTHER_DESTRUCT, damage, Self);
            onEffectShowTargetTrigger(target);
        }
        if (health > 0) Self.addSpellReflectEffect(SpellReflectType.SELF_DESTRUCT, health, Self);
        onEffectShowCarrierTrigger();
    }

    List<BattleBaseController> GetAllTargets() => Arg(1) == TargetEnemies ? Enemies : Friends.FindAll(friend => friend != Self);
}

/// <summary>
/// At the start of each full round (in which both teams act), gives the owner a buff and starts an experiment, which has a certain chance of success.
/// The owner then gets a second buff: one for a success, or a different one for a failure. Depending on the effect's values, the effect pauses for a
/// round after each success or after each failure.
/// </summary>
[EffectKind(SPELL_EFFECT_EXPERIMENT)]
public sealed partial class BattleEffectExperiMent : AfterSkillEffect
{
    const int PauseAfterFailure = 1, PauseAfterSuccess = 2;

    bool m_isresting;
    bool m_ismustsuccess;

    protected override void AfterSkill(List<SpellResult> results, BattleHeroActiveSkillData skill)
    {
        if (skill.p_skillProto.IsNormalSkill) m_ismustsuccess = Roll() <= Arg(4);
    }

    public override void on_big_round_in(bool ismaintarget)
    {
        if (m_isresting)
        {
            m_isresting = false;
            return;
        }
        Give(Arg(0));
        var hasSucceeded = m_ismustsuccess || Roll() <= Arg(1);
        m_ismustsuccess = false;
        if (Arg(2) is not (PauseAfterFailure or PauseAfterSuccess)) return;
        m_isresting = hasSucceeded != (Arg(2) == PauseAfterFailure);
        Give(Arg(m_isresting ? 5 : 3));
    }

    void Give(int state)
    {
        if (state != 0) GiveBuff(state, p_creature, p_creature);
    }
}
