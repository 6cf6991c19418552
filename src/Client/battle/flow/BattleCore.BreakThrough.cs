using static Client.BattleDefine;

namespace Client;

// The break-through: a team that has saved up for it strikes as one. What is shown of that halts the battle; the blow falls in the next step.
public sealed partial class BattleCore
{
    public enum BreakThroughSkillStep
    {
        NULL = 0, BREAK_WAIT_START = 1, BREAK_IN_UI = 2, PRE_ACTION = 3, ATTACK_UI = 4, SINGLE_ATTACK = 5, BE_ATTACK = 6, BREAK_OUT = 7, BREAK_OUT_UI = 8, BREAK_IN_ONLYUI = 9,
        BREAK_HURT_ACTION = 10,
    }

    const int BREAK_BE_HURT_WAITTIME = 1000, BurstEffect = 9000;
    const string BaseShare = "50", PointShare = "51";

    BreakThroughSkillStep m_breakthroughStep;
    int m_breakthroughteamindex, m_breakthroughpoint, m_breakthroughtargetteamnum, m_breakthroughIndexTime;
    JointSkillShow? m_jointshow;

    public bool GetIsCastingBreakThrough => m_breakthroughStep != BreakThroughSkillStep.NULL;

    public void CastTeamBreakThrough(int teamIndex, BattleTeamInfoActionCommand command)
    {
        m_breakthroughteamindex = teamIndex;
        m_breakthroughtargetteamnum = getTeamAliveNum(getOpposeTeam(teamIndex));
        m_breakthroughpoint = command.p_costunitnums;
        m_breakthroughStep = BreakThroughSkillStep.BREAK_WAIT_START;
        getTeamInfo(teamIndex)!.SetHadTriggerBreakScheme();
        PrepareBreakThrough();
    }

    /// <summary>The player may have switched the long show off.</summary>
    void PrepareBreakThrough() => Show((screen, done) =>
    {
        if (SettingManager.Instance.GetUnionSkillOpen()) (m_jointshow ??= new JointSkillShow(this)).Begin(screen, m_breakthroughteamindex, done);
        else screen.PlayJointSkillInAction(m_breakthroughteamindex, null, done);
    });

    void UpdateJointSkill(int FrameTime)
    {
        switch (m_breakthroughStep)
        {
            case BreakThroughSkillStep.BREAK_WAIT_START:
                OnBreakThroughEnd();
                break;
            case BreakThroughSkillStep.BREAK_HURT_ACTION:
                m_breakthroughIndexTime += FrameTime;
                if (m_breakthroughIndexTime >= BREAK_BE_HURT_WAITTIME) m_breakthroughStep = BreakThroughSkillStep.NULL;
                break;
        }
    }

    /// <summary>What each living opponent suffers.</summary>
    public long GetBreakSchemeDamage()
    {
        if (m_breakthroughtargetteamnum == 0) return 0;
        var force = getTeamAllController(m_breakthroughteamindex).Sum(static hero => hero.p_data.getValueInt64(AttrKeyDefine.ATTR_FIGHTFORCE));
        return force * (GameUtils.getCommanValue(BaseShare) + GameUtils.getCommanValue(PointShare) * m_breakthroughpoint) / (m_breakthroughtargetteamnum * 1000L);
    }

    void OnBreakThroughEnd()
    {
        var damage = GetBreakSchemeDamage();
        var foes = getTeamAllController(getOpposeTeam(m_breakthroughteamindex));
        var highest = 0L;
        foreach (var foe in foes)
        {
            highest = Math.Max(highest, foe.p_data.getCurHp());
            foe.ChangeHp(-damage, true);
            foe.procHurtAction(false);
            foe.ShowWord(FlyBattleWordCellData.NewBattleFlyType.Damage, HP_EFFECT_TYPE_NORMAL, damage);
        }
        if (p_screen is not null) EffectManager.Instance.createWorldEffect(BurstEffect, BattleFormation.CenterOf(getOpposeTeam(m_breakthroughteamindex)).toVector3(), System.Numerics.Vector3.Zero, false)?.play();
        (m_breakthroughStep, m_breakthroughIndexTime) = (BreakThroughSkillStep.BREAK_HURT_ACTION, 0);
        if (damage >= highest && !IsBoosBattle) WinByBreakThrough();
        p_screen?.OnBattleBreakSchemeEnd(m_breakthroughteamindex);
    }

    /// <summary>Nobody withstood it: whoever waits to step in does not come any more.</summary>
    void WinByBreakThrough()
    {
        m_breakthroughStep = BreakThroughSkillStep.NULL;
        getTeamInfo(BATTLE_TEAM_DEFENCE_INDEX)!.SetBePVEBreakThrough();
        WaveWinFaction = AttackStatu.FACTION_ATTACK;
        Show(static (screen, done) => screen.PlayBreakSchemeTip(done));
    }
}
