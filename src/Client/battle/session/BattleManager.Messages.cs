namespace Client;

// Handles the servers' messages about battles, and sends the report after a battle.
public sealed partial class BattleManager
{
    readonly List<int> m_met_monster_features = [];
    int m_last_battle_type;

    /// <summary>The player's level and experience before the battle.</summary>
    public int p_lastTeamLevel { get; private set; }
    public long p_lastTeamExp { get; private set; }
    public long p_lastTeamUpExp { get; private set; }

    public bool GetIsNewMeetFeature(int featureId) => !m_met_monster_features.Contains(featureId);
    public void AddNewMeetFeature(int featureId) => m_met_monster_features.Add(featureId);
    public void UpdataLastBattleType(int type) => m_last_battle_type = type;
    [ForScripts] public bool GetIsLastBattleIsAdventure() => m_last_battle_type == (int)BattleType.INSTANCE_EXPLORE;

    public void recv_battle_init_s2c(battle_init_s2c msg)
    {
        m_last_battle_type = msg.battle_tag;
        m_met_monster_features.Clear();
        m_met_monster_features.AddRange(msg.met_monster_features);
    }

    public void recv_add_met_monster_features_s2c(add_met_monster_features_s2c msg) => m_met_monster_features.AddRange(msg.features);

    public void recv_battle_before_info_s2c(battle_before_info_s2c msg)
    {
        if (IsInbattleScene) BeforeLeaveBattle();
        UpdataLastBattleType(msg.battle_type);
        ModeOf((BattleType)msg.battle_type).Offer(msg);
    }

    public void OpenBattlePrepareWnd(battle_before_info_s2c msg)
    {
        var name = ModeOf((BattleType)msg.battle_type).LineUpWnd;
        // Closes the window first, since it may still be open for a different game mode.
        PopWindowManager.Instance.hide(name, false);
        PopWindowManager.Instance.OpenIfRegistered(name, new BattlePrepareWndData(msg));
    }

    public void recv_battle_data_init_s2c(battle_data_init_s2c msg)
    {
        createBattle(msg);
        RecrodData();
    }

    void RecrodData()
    {
        var player = MainCharManager.Instance;
        p_lastTeamLevel = player.getAttrValueInt32(ATTR_LEVEL);
        p_lastTeamExp = player.getAttrValueInt64(ATTR_SELF_EXP);
        p_lastTeamUpExp = player.getAttrValueInt64(ATTR_SELF_UPEXP);
    }

    /// <summary>The servers have refused the client's report of the battle. Ends the battle without a result.</summary>
    public void recv_battle_error_s2c(battle_error_s2c msg)
    {
        FlyWordManager.Instance.showSystemError(msg.errno, true);
        if (p_statu == BattleMgrStatu.ENDSHOW) Event.ON_REVEIVE_BATTLE_RESULT.Publish();
    }

    public void recv_battle_replay_s2c(battle_replay_s2c msg) => createReplyFromServer(msg.data, BattleType.TEST_REPLAY, ReplayType.SERVER_REPLAY);
    public void recv_battle_result_return_s2c(battle_result_return_s2c msg) => Event.ON_REVEIVE_BATTLE_RESULT.Publish();

    public void recv_battle_result_common_s2c(battle_result_common_s2c msg)
    {
        p_data.p_result = msg;
        CompareWithServers(msg.result);
        // The servers have received the result. From now on, the player loses nothing by quitting the game, so the fight does not count as
        // interrupted.
        InterruptedFight.End();
        Event.ON_REVEIVE_BATTLE_RESULT.Publish();
    }

    /// <summary>
    /// Compares the heroes who have fallen in this battle with those in the servers' result. If there is a difference, logs the last rounds of the
    /// battle. The servers log the rounds that they have calculated, so that developers can compare both logs.
    /// </summary>
    void CompareWithServers(battle_result result)
    {
        if (p_BattleCore is not { } core) return;
        var others = result.hero_infos_after_battle.Where(hero => core.getCreatureById(hero.heroid) is { } seen && seen.p_data.getCurFixHp() == 0 != (hero.left_hp == 0)).ToArray();
        if (others.Length == 0) return;
        var health = string.Join(", ", others.Select(static hero => $"{hero.heroid} has {hero.left_hp}"));
        LoggerHelper.Error($"the battle of stage {GetBattleOutpostId()} ended differently on the servers. Health there: {health}\n{core.LastRounds}");
    }

    public void recv_plot_script_battle_data_s2c(plot_script_battle_data_s2c msg) =>
        p_data.initBattle(msg.instance_protoid, msg.attack, msg.defense, msg.random_key, battle_outpostid: msg.battle_outpostid);

    /// <summary>Asks the servers to start the battle, and remembers the chosen amulet for the next one.</summary>
    public void send_battle_start_c2s(battle_location[] hero_locations, long amulet_itemid)
    {
        NetWorkManager.Instance.SendMsg(new battle_start_c2s(hero_locations, amulet_itemid), true, true);
        AmuletManager.Instance.UpdateLastAmuletId(amulet_itemid);
    }

    // Sends the report of a battle to the servers, which determine the winner.

    public void sendBattleResult()
    {
        List<battle_result_hero_info> attack = [], defense = [];
        List<battle_statistics_info> statistics = [];
        foreach (var team in p_BattleCore!.Teams)
        {
            var results = team.p_faction == BattleCore.Faction.ATTACK ? attack : defense;
            foreach (var member in team.getWithBeSubstituteMembers())
            {
                results.Add(new battle_result_hero_info(member.p_id, member.p_data.getCurFixHp(), 0, [.. member.p_unusualIds]));
                if (team.p_faction == BattleCore.Faction.ATTACK) statistics.Add(StatisticsOf(member));
            }
            foreach (var waiting in team.getSubstituteMembers())
            {
                var data = new BaseData(waiting.hero_info.attrs, waiting.hero_info.objectid);
                results.Add(new battle_result_hero_info(waiting.hero_info.objectid, team.GetIsBePVEBreakThrough() ? 0 : data.getValueInt64(ATTR_HP), 0, []));
            }
        }
        NetWorkManager.Instance.SendMsg(new battle_result_c2s([.. p_data.GetSkillCommandSeqs()], [.. p_data.GetTeamSkillChooseIndexs()], [.. p_data.GetCommandExtraArgs()],
            [.. attack], [.. defense], [.. ExtraResultArguments()], [.. statistics]), true, true);
    }

    /// <summary>
    /// If a loan hero has goals in this battle, returns the counters for these goals. In all other battles, returns the changes to the items that the
    /// player has brought into the battle.
    /// </summary>
    List<int> ExtraResultArguments() =>
        Rules.HasHelperGoals && p_BattleCore!.GetAssistantController() is { } helper ? helper.GetSendAssisQuests() : p_data.GetOtherExtraArgs();

    static battle_statistics_info StatisticsOf(BattleBaseController member) =>
        new(member.p_id, member.GetBattleKillStatics(), member.GetBattleEffectTriggerStatics(), member.GetActionTimes(), member.total_damage);
}
