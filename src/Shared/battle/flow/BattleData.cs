namespace Shared;

/// <summary>The initial data of a battle from the server, and the record of its course. Together they are enough to replay it.</summary>
public sealed class BattleData
{
    public battle_result_common_s2c? p_result { get; set; }
    /// <summary>The ID of a row of instance_proto, which defines where the battle takes place.</summary>
    public int p_protoId { get; private set; }
    public List<team_bdata> p_attack { get; private set; } = [];
    public List<team_bdata> p_defense { get; private set; } = [];
    public byte[] p_random_key { get; private set; } = [];
    public List<monster_g_drop>? p_g_rewards { get; private set; }
    public List<rw>? p_extra_rewards { get; private set; }
    public List<rw>? p_kill_boss_rewards { get; private set; }
    public int p_battle_outpostid { get; private set; }
    /// <summary>1 if the player has won this stage before.</summary>
    public byte p_is_won { get; private set; }
    /// <summary>The items that the heroes have brought into the battle.</summary>
    public List<explore_stuff> p_stuffs { get; } = [];
    /// <summary>Values that depend on the game mode. The first one is often the level.</summary>
    public List<int> p_s_extra_args { get; } = [];
    /// <summary>How much the remaining uses of each item have changed in this battle, by item ID.</summary>
    public OrderedDictionary<int, int> p_changestuffs { get; } = [];

    // The record of the player's choices
    public List<command_seq> p_roundactions { get; } = [];
    public List<int> p_chooseIndexs { get; } = [];
    public List<int> p_command_extra_args { get; } = [];

    /// <summary>The number of the current wave, counted from 1.</summary>
    public int p_currentdefendwave { get; set; } = 1;

    /// <summary>
    /// The number of the wave with which the battle starts. It is higher than 1 if the player has already won the earlier waves in a previous battle.
    /// </summary>
    public int FirstWave { get; private set; } = 1;

    /// <summary>Skips waves that have already been won, but never the last one.</summary>
    public void SkipWaves(int waves) => FirstWave = p_currentdefendwave = Math.Clamp(waves + 1, 1, Math.Max(1, p_defense.Count));

    /// <summary>The boss, in whichever wave it appears. Null if there is none.</summary>
    public creature_protoItem? Boss { get; private set; }

    public void initBattle(int instanceProtoId, team_bdata[] attack, team_bdata[] defense, byte[] randomKey, int[]? extra_args = null, monster_g_drop[]? g_rewards = null,
        rw[]? extra_rewards = null, rw[]? kill_boss_rewards = null, int battle_outpostid = 0, byte iswon = 0, explore_stuff[]? stuffs = null)
    {
        onClean();
        p_protoId = instanceProtoId;
        p_attack = [.. attack];
        p_defense = [.. defense];
        p_random_key = randomKey;
        p_g_rewards = g_rewards?.ToList();
        p_extra_rewards = extra_rewards?.ToList();
        p_kill_boss_rewards = kill_boss_rewards?.ToList();
        (p_battle_outpostid, p_is_won) = (battle_outpostid, iswon);
        p_stuffs.AddRange(stuffs ?? []);
        p_s_extra_args.AddRange(extra_args ?? []);
        Boss = defense.Where(team => team.roleid == 0).SelectMany(team => team.members).Select(RowOf).FirstOrDefault(static row => row?.type == CreatureDefine.TYPE_BOSS);
    }

    public hero_bdata? GetTeamHeroData(int teamIndex, long heroId) =>
        (teamIndex == BattleDefine.BATTLE_TEAM_DEFENCE_INDEX ? p_defense : p_attack).SelectMany(team => team.members).FirstOrDefault(hero => hero.hero_info.objectid == heroId);

    public void recordRoundAction(command_seq command) => p_roundactions.Add(command);
    public void recordChooseIndex(int index) => p_chooseIndexs.Add(index);
    public void recordCommandExtraArgs(int value) => p_command_extra_args.Add(value);
    [ForScripts] public void addCommandExtraArgs(int[] values) => p_command_extra_args.AddRange(values);
    [ForScripts] public void addTeamSkillChooseIndexs(int[] indexes) => p_chooseIndexs.AddRange(indexes);

    public void addSkillCommandSeqs(command_seq[] commands, int[] teamskillIndexs, int[] extra_args)
    {
        Replace(p_roundactions, commands);
        Replace(p_chooseIndexs, teamskillIndexs);
        Replace(p_command_extra_args, extra_args);
    }

    public List<command_seq> GetSkillCommandSeqs() => p_roundactions;
    public List<int> GetTeamSkillChooseIndexs() => p_chooseIndexs;
    public List<int> GetCommandExtraArgs() => p_command_extra_args;

    /// <summary>Returns the team skill that was chosen after the current wave, or -1 if there is none.</summary>
    public int GetChooseTeamSkillIndex() => p_currentdefendwave <= p_chooseIndexs.Count ? p_chooseIndexs[p_currentdefendwave - 1] : -1;

    /// <summary>Returns the IDs of the changed items, each followed by the change.</summary>
    public List<int> GetOtherExtraArgs() => [.. p_changestuffs.SelectMany(change => new[] { change.Key, change.Value })];

    public bool getIsHadNextWave() => p_currentdefendwave < p_defense.Count;
    public team_bdata getTeamBattleDefenseWaveIndex(int waveindex) => p_defense[waveindex - 1];
    public int getCurrentInstaceId() => p_protoId;

    public explore_stuff? GetStuff(int stuffId) => p_stuffs.Find(stuff => stuff.stuff_id == stuffId);

    public void ChangeStuffPoint(int stuffId, short changevalue)
    {
        p_changestuffs[stuffId] = p_changestuffs.GetValueOrDefault(stuffId) + changevalue;
        if (GetStuff(stuffId) is { } stuff) stuff.points += changevalue;
    }

    /// <summary>Restores the remaining uses (points) of the items, so that the battle can be fought again.</summary>
    public void UndoStuffChanges()
    {
        foreach (var (stuffId, change) in p_changestuffs)
        {
            if (GetStuff(stuffId) is { } stuff) stuff.points -= (short)change;
        }
        p_changestuffs.Clear();
    }

    public bool GetIsHadBossInAllWave() => Boss is not null;
    [ForScripts] public rw[]? GetNormalDrop(long monsterId) => p_g_rewards?.Find(drop => drop.objectid == monsterId)?.rewards;
    [ForScripts] public List<rw>? GetBattleExtraRewards() => p_extra_rewards;
    [ForScripts] public List<rw>? GetExploreExtraRewards() => p_kill_boss_rewards;

    /// <summary>Clears the record. The teams remain until the next battle.</summary>
    public void onClean()
    {
        p_roundactions.Clear();
        p_chooseIndexs.Clear();
        p_command_extra_args.Clear();
        p_s_extra_args.Clear();
        p_stuffs.Clear();
        p_changestuffs.Clear();
        FirstWave = p_currentdefendwave = 1;
        p_result = null;
    }

    static creature_protoItem? RowOf(hero_bdata member) =>
        Array.Find(member.hero_info.attrs, static attr => attr.key == AttrKeyDefine.ATTR_PROTOID) is { } row ? creature_proto.Instance.FindById(Convert.ToInt32(row.value)) : null;

    static void Replace<T>(List<T> list, T[] values)
    {
        list.Clear();
        list.AddRange(values);
    }
}
