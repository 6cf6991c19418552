using static Shared.CommonValueDefine;

namespace Client;

// A breakthrough: an attack by the whole team. The player can start it after earning enough points with joined beads.
public sealed partial class BattleCore
{
    const int HurtTime = 1000;

    enum BreakThroughStep { None, Attacking, Hurt, Won }

    BreakThroughStep m_breakthroughStep;
    JointSkillShow? m_jointshow;
    bool hasSeenJointShow;
    int m_breakthroughteamindex, m_breakthroughpoint, m_breakthroughtargetteamnum, m_breakthroughIndexTime;

    public bool GetIsCastingBreakThrough => m_breakthroughStep != BreakThroughStep.None;

    /// <summary>Starts a team's breakthrough. The damage follows in the next step, so that players see the attack first.</summary>
    public void CastTeamBreakThrough(int teamIndex, BattleTeamInfoActionCommand command)
    {
        var team = getTeamInfo(teamIndex)!;
        (m_breakthroughteamindex, m_breakthroughpoint) = (teamIndex, command.p_costunitnums);
        m_breakthroughtargetteamnum = getTeamAliveNum(team.p_summoner.p_enemyTeamIndex);
        m_breakthroughStep = BreakThroughStep.Attacking;
        team.SetHadTriggerBreakScheme();
        Show((screen, done) =>
        {
            // Plays the long animation only for the first breakthrough of a battle, and only if the player has not switched it off.
            if (!hasSeenJointShow && SettingManager.Instance.GetUnionSkillOpen()) (m_jointshow ??= new JointSkillShow(this)).Begin(screen, teamIndex, done);
            else screen.PlayJointSkillInAction(teamIndex, null, done);
            hasSeenJointShow = true;
        });
    }

    public void ClearOnBattleSceneChange() => m_breakthroughStep = BreakThroughStep.None;

    public long GetBreakSchemeDamage()
    {
        if (m_breakthroughtargetteamnum == 0) return 0;
        var force = getTeamAllController(m_breakthroughteamindex).Sum(static member => member.p_data.getValueInt64(AttrKeyDefine.ATTR_FIGHTFORCE));
        return force * (GameUtils.getCommanValue(COMMON_BERAKSCHEME_ADD_RATE) + GameUtils.getCommanValue(COMMON_BERAKSCHEME_POINT_RATE) * m_breakthroughpoint) / (m_breakthroughtargetteamnum * 1000L);
    }

    void UpdateJointSkill(int FrameTime)
    {
        switch (m_breakthroughStep)
        {
            case BreakThroughStep.Attacking:
                OnBreakThroughEnd();
                break;
            case BreakThroughStep.Won:
            case BreakThroughStep.Hurt when (m_breakthroughIndexTime += FrameTime) >= HurtTime:
                m_breakthroughStep = BreakThroughStep.None;
                break;
        }
    }

    void OnBreakThroughEnd()
    {
        var enemies = getTeamInfo(getOpposeTeam(m_breakthroughteamindex))!;
        var damage = GetBreakSchemeDamage();
        var highest = 0L;
        foreach (var enemy in getTeamAllController(enemies.p_index))
        {
            highest = Math.Max(highest, enemy.p_data.getCurHp());
            enemy.ChangeHp(-damage, true, true);
            enemy.procHurtAction(false);
            enemy.ShowWord(FlyBattleWordCellData.NewBattleFlyType.Damage, BattleDefine.HP_EFFECT_TYPE_NORMAL, damage);
        }
        if (damage < highest || IsBoosBattle)
        {
            (m_breakthroughStep, m_breakthroughIndexTime) = (BreakThroughStep.Hurt, 0);
        }
        else
        {
            // Lets the wave end in the next step and not immediately, so that players see the announcement first.
            m_breakthroughStep = BreakThroughStep.Won;
            procPVEBreakThrough(enemies);
            Show(static (screen, done) => screen.PlayBreakSchemeTip(done));
        }
        if (p_screen is null) return;
        p_screen.OnBattleBreakSchemeEnd(m_breakthroughteamindex);
        EffectManager.Instance.createWorldEffect(GameValueDefine.EFFECT_ID_JOINT_BEATTACK, enemies.location.toVector3(), System.Numerics.Vector3.Zero, false)?.play();
    }

    /// <summary>Wins the wave. The remaining enemies and their substitutes are beaten, too.</summary>
    void procPVEBreakThrough(BattleTeamInfo enemies)
    {
        enemies.SetBePVEBreakThrough();
        WaveWinFaction = AttackStatu.FACTION_ATTACK;
    }
}
