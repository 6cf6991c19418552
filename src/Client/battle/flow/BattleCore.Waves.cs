namespace Client;

// The start and end of battles and waves, and the deaths of fighters. Only one team defends at a time, until the next wave replaces it.
public sealed partial class BattleCore
{
    readonly List<BattleBaseController> dead_trigger = [];

    /// <summary>Called when a wave has been won and there are more. The callback must prepare and start the next wave.</summary>
    public Action? OnNextWave { get; set; }
    /// <summary>Called after the banner of a new round.</summary>
    public Action? OnBigRound { get; init; }
    /// <summary>Called at the end of the battle. The argument is true if the attackers have won.</summary>
    public Action<bool>? OnEnd { get; set; }

    /// <summary>Called when all fighters have been created. Applies their permanent effects.</summary>
    public void OnTeamsReady()
    {
        teamMembersForeach(static member => member.MoveToFormation());
        teamMembersForeach(static member => member.onTeamInitFin());
        RecalculateAttributes();
    }

    /// <summary>
    /// Recalculates the attributes of all fighters. Called after fighters have been added, since they can affect fighters who were added earlier.
    /// </summary>
    internal void RecalculateAttributes() => teamMembersForeach(static member => member.p_battleAttrsMgr.apply_changed(false));

    public void startWorld()
    {
        m_statu = BattleStatu.BATTLE;
        foreach (var team in m_teams) team.onStartBattle();
        foreach (var team in m_teams) team.InitRoundActionTimesBeforeAction();
        if (!getIsPVEBattle) getSelfTeamInfo().p_battlerandom.GoOnAlone();
        getSelfTeamInfo().StartRecordCheck();
        p_screen?.InitBattle();
        DoAotuChooseTarget();
    }

    public void deadTrigger(BattleBaseController deader, int teamIndex) => dead_trigger.Add(deader);

    public void UpdateWhenSomeOneDead(BattleBaseController dead) => dead.p_teaminfo.UpdateWhenSomeOneDead(dead);

    void proc_dead_trigger()
    {
        // Does not check for beaten teams while a fighter is being revived, since the revived fighter keeps the team in the battle.
        if (dead_trigger.Count == 0 || GetHasDynamicController) return;
        foreach (var deader in dead_trigger)
        {
            if (WaveWinFaction == AttackStatu.FIGHTING && deader.p_teaminfo.GetIsTeamDown()) onTeamDown(deader.p_teaminfo);
        }
        dead_trigger.Clear();
    }

    void onTeamDown(BattleTeamInfo team)
    {
        team.p_isDown = team.p_summoner.p_isDown = true;
        if (m_teams.TrueForAll(each => each.p_faction != team.p_faction || each.p_isDown)) onCalBattleResult();
    }

    /// <summary>
    /// Determines the winner of the wave. If the last fighters of both sides die at the same time, the attackers win, even if the defenders have
    /// substitutes.
    /// </summary>
    void onCalBattleResult() =>
        WaveWinFaction = m_teams.TrueForAll(static team => team.p_faction != Faction.DEFENCE || team.GetIsFieldEmpty) ? AttackStatu.FACTION_ATTACK : AttackStatu.FACTION_DEFENCE;

    /// <summary>Ends the wave when a replay has no commands left.</summary>
    public void onForceDown() => onCalBattleResult();

    void onOneWaveBattleEnd()
    {
        foreach (var member in getTeamInfo((int)WaveWinFaction)!.Living) member.p_battleEffectMgr.on_one_wave_end();
        var hasNext = WaveWinFaction == AttackStatu.FACTION_ATTACK && p_battledata.getIsHadNextWave();
        if (hasNext && getTeamAliveNum(BattleDefine.BATTLE_TEAM_ATTACK_INDEX) > 0)
        {
            m_statu = BattleStatu.PREPARE;
            if (GetIsNeedChooseSkill()) DoShowChooseSkillAction();
            else OnNextWave?.Invoke();
            return;
        }
        if (hasNext) WaveWinFaction = AttackStatu.FACTION_DEFENCE;
        WinFaction = WaveWinFaction;
        onBattleEnd();
    }

    void onBattleEnd()
    {
        teamMembersForeachByFaction(static member => member.OnBattleEndForAssistantStatic(), Faction.ATTACK);
        foreach (var team in m_teams) team.procBattleEnd((int)team.p_faction == (int)WinFaction);
        removeAllVitro();
        m_statu = BattleStatu.END;
        UpdateChecksum();
        RecordRound();
        OnEnd?.Invoke(WinFaction == AttackStatu.FACTION_ATTACK);
    }

    /// <summary>Replaces the defenders with those of the current wave. The caller has already increased the wave's number.</summary>
    public void prepareNextWave()
    {
        getSelfTeamInfo().RecordWaveEnd();
        goNextRound();
        m_newwaveroundNum = m_roundNum;
        p_joincommands.Clear();
        m_monsterprecommands.Clear();
        m_monstercommandIndex = 0;
        removeAllVitro();
        closeAllActionEffect();
        m_jointshow?.Clear();
        m_jointshow = null;
        getSelfTeamInfo().procClearToNext();
        Remove(Defenders);
        p_bossController = null;
        prepareBattleTeam(p_battledata.getTeamBattleDefenseWaveIndex(p_battledata.p_currentdefendwave), Faction.DEFENCE);
        getSelfTeamInfo().RecordRandomState();
        Defenders.p_summoner.onJoinWorld();
        Defenders.getMembers().ForEach(static member => member.onJoinWorld());
    }

    BattleTeamInfo Defenders => getTeamInfo(BattleDefine.BATTLE_TEAM_DEFENCE_INDEX)!;

    void Remove(BattleTeamInfo team)
    {
        m_teams.Remove(team);
        foreach (var fighter in team.AllMembers.Concat(m_dynamicCreating.Select(static call => call.p_controller).Where(called => called.p_teaminfo == team)).ToArray())
        {
            fighter.ToDestroy();
            m_creatures.Remove(fighter.p_id);
        }
        m_dynamicCreating.RemoveAll(call => call.p_controller.p_teaminfo == team);
    }

    public void onNextWavePrepareFininsh()
    {
        Defenders.getMembers().ForEach(static member => member.onTeamInitFin());
        teamMembersForeach(static member => member.MoveToFormation());
    }

    public void startNextBattle()
    {
        m_actionStatu = BattleActionStatu.NULL;
        m_actionStep = m_actionFinIndex = 0;
        Enter(BattleFightStatu.NULL);
        WaveWinFaction = AttackStatu.FIGHTING;
        m_statu = BattleStatu.BATTLE;
        Defenders.onStartBattle();
        getSelfTeamInfo().onReStartBattle();
        RecalculateAttributes();
        DoAotuChooseTarget();
    }

    // The skills that a team learns between two waves of an adventure

    /// <summary>
    /// Lets the player choose one of the listed skills, and then calls the given action, which starts the next wave. Null if the battle runs without
    /// a screen.
    /// </summary>
    public Action<List<int>, Action>? OnChooseSkill { get; init; }

    public bool GetIsNeedChooseSkill() => Rules.TeamSkillsOfLevel is not null;

    public static List<int> TeamSkillsOf(BattleType type, int level) => BattleRules.TeamSkillsOf(type, level);

    /// <summary>
    /// Offers the player three random skills, or fewer if not enough are left. In battles without a screen, the team always learns the first
    /// available skill, so that the same battle always has the same result.
    /// </summary>
    void DoShowChooseSkillAction()
    {
        m_statu = BattleStatu.CHOOSE_TEAMSKILL;
        List<int> left = GetIsHadActionCommandBattle ? [] : [.. TeamSkillsOf(m_battletype, p_battledata.p_s_extra_args.FirstOrDefault())];
        foreach (var known in p_battledata.GetTeamSkillChooseIndexs()) left.Remove(known);
        if (left.Count > 0 && OnChooseSkill is { } ask)
        {
            ask([.. GameUtils.getRandomList(left.Count).Take(BattleDefine.BATTLE_INSTANCE_EXPLORE_TEAMSKILL_NUM).Select(index => left[index]).Order()], FinishSkillChoice);
            return;
        }
        AddChooseSkillId(GetIsHadActionCommandBattle ? p_battledata.GetChooseTeamSkillIndex() : left.FirstOrDefault());
        FinishSkillChoice();
    }

    void FinishSkillChoice()
    {
        // The record must contain one choice for each wave. If the player closed the window without choosing a skill, records 0.
        if (!GetIsHadActionCommandBattle && p_battledata.GetTeamSkillChooseIndexs().Count < p_battledata.p_currentdefendwave) AddChooseSkillId(0);
        OnNextWave?.Invoke();
    }

    /// <summary>
    /// Adds the team skill that the player has chosen. If the ID is 0, no skill is added. The choice is also recorded, unless the battle is a replay.
    /// </summary>
    public void AddChooseSkillId(int skillId)
    {
        if (!GetIsHadActionCommandBattle) p_battledata.recordChooseIndex(skillId);
        if (skillId <= 0) return;
        getSelfTeamInfo().p_summoner.AddChooseTeamSkill(skillId);
        p_screen?.AddChooseTeamSkill(skillId);
    }
}
