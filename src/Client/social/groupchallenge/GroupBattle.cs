namespace Client;

/// <summary>A battle of the group: everybody lines up the heroes of all, who come as copies.</summary>
sealed class GroupBattle(GroupChallengeManager groups) : BattleMode
{
    List<BattleheroStatusVo> offered = [];
    long[] lastTeam = [];
    int level;

    public override void Offer(battle_before_info_s2c battle)
    {
        (level, offered) = (battle.outpost_id, [.. battle.heros_range.Select(static hero => new BattleheroStatusVo(hero))]);
        base.Offer(battle);
    }

    public override string LineUpWnd => WndNameDefine.GROUP_BATTLE_PREPARE_WND;
    public override int? Price => GroupChallengeManager.PriceOf(groups.GetGroupChallengeEntrance());
    public override List<BattleheroStatusVo> Heroes => [.. offered];
    public override bool FillsUp => false;
    /// <summary>In another group only some of them would be there.</summary>
    public override IEnumerable<long> LastTeam => Array.TrueForAll(lastTeam, id => offered.Exists(hero => hero.p_heroid == id)) ? lastTeam : [];
    public override void Remember(battle_location[] team) => lastTeam = [.. team.Select(static place => place.heroid)];
    public override bool HasCopies => true;
    public override BaseData? HeroOf(long id) => offered.Find(hero => hero.p_heroid == id)?.p_herodata;

    /// <summary>Back to the outposts. Over the field of the last battle their window has gone.</summary>
    public override void Back(Action close)
    {
        if (SceneManager.Instance.getIsInBattleScene() && !PopWindowManager.Instance.isOpen(WndNameDefine.GROUP_CHALLENGE_CHOOSE_WND)) groups.BackFormBattle(level, true);
        close();
    }

    public override void Home(BattleReturn way) => groups.BackFormBattle(way.LevelId, way.IsOwn);
}
