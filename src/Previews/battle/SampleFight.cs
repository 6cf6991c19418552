namespace StandIn;

/// <summary>Opens windows that appear during a battle. First starts a battle with a boss, since these windows need one.</summary>
public sealed class SampleFight : IWindowSetup
{
    const string Battle = "battle", Boss = "boss";

    static readonly Dictionary<string, Func<object?[]>> windows = new()
    {
        [BATTLE_CHECKINFO_WND] = static () => [new BattleCheckInfoWndData(Enemies[0], BattleCheckInfoWnd.BattleCheckInfoWndType.NULL, null)],
        [BATTLE_MONSTERINFO_WND] = static () => [new BattleMonsterInfoWndData(0, Enemies.ConvertAll(static foe => Describe(foe.p_data.getValueInt32(ATTR_PROTOID))))],
        [BATTLE_MEET_MONSTER_FEATURE_WND] = static () => [new BattleMeetMonsterFeatureWndData([1002, 1005])],
        [BATTLE_CHOOSE_SKILL_WND] = static () => [new BattleChooseSkillWndData([5001, 5002, 5003])],
        [BATTLE_HERO_DEAD_WND] = static () => [50101],
        [BATTLE_WAVEUI_WND] = static () => [2],
        [BATTLE_ENDSHOW_WND] = static () => [],
        ["FirstScenarioWnd"] = static () => [],
        [BATTLE_PAUSE_WND] = static () => [],
        [BATTLE_RETRY_WND] = static () => [new BattleReTryWndData(BattleType.EXPLORE, 1)],
        [BATTLE_RESULT_WND] = static () => [CreateVictory()],
    };

    readonly SampleBattle battle = new();

    static List<BattleBaseController> Enemies => BattleManager.Instance.p_BattleCore!.getTeamInfo(2)!.getMembers();

    static BattlePrepareFeatureVo Describe(int foe) => new((int)BattleType.MAIN_QUEST, foe, [.. creature_proto.Instance.FindById(foe)?.passiveskills ?? []]);

    /// <summary>Returns the result of a victory in which the first hero has fallen and others are wounded.</summary>
    static BattleResultData CreateVictory()
    {
        List<BaseData> team = [.. HeroListManager.Instance.getAllHeroData().Take(4)];
        return new BattleResultData(BattleType.MAIN_QUEST,
            new battle_result(BattleManager.WON, [.. team.Select(static (hero, i) => new battle_result_hero_info(hero.getValueInt64(ATTR_ID), 400 * i, 1200, []))],
                [new rw(ResourceTypeDefine.ESSENCE, 1200, 0), new rw(Things.Bandage, 3, 0), new rw(Things.HoneyCake, 1, 0)]),
            team[^1], false);
    }

    public bool CanOpen(string window) => windows.ContainsKey(window);

    public void Open(StandInHost host, string window, string arguments)
    {
        if (!BattleManager.Instance.IsInbattle) battle.Open(host, Battle, Boss);
    }

    public bool Advance(string window, string arguments)
    {
        var all = PopWindowManager.Instance;
        if (!all.isOpen(window) && battle.Advance(Battle, Boss)) all.open(window, windows[window]());
        return all.IsFullyOpen(window);
    }
}
