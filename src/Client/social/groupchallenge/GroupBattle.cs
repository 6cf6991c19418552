namespace Client;

/// <summary>A battle of the group: everybody lines up the heroes of all, who come as copies.</summary>
sealed class GroupBattle(GroupChallengeManager groups) : CopyBattle
{
    long[] lastTeam = [];
    int level;

    public override void Offer(battle_before_info_s2c battle)
    {
        level = battle.outpost_id;
        base.Offer(battle);
    }

    public override string LineUpWnd => WndNameDefine.GROUP_BATTLE_PREPARE_WND;
    public override int? Price => GroupChallengeManager.PriceOf(groups.GetGroupChallengeEntrance());
    /// <summary>Whoever has left meanwhile took his heroes along.</summary>
    public override List<BattleheroStatusVo> Heroes => base.Heroes.FindAll(hero => groups.GetAllMembers().Exists(member => member.p_heros.Exists(brought => brought.heroid == hero.p_heroid)));
    public override bool FillsUp => false;
    /// <summary>In another group only some of them would be there.</summary>
    public override IEnumerable<long> LastTeam => Array.TrueForAll(lastTeam, id => Heroes.Exists(hero => hero.p_heroid == id)) ? lastTeam : [];
    public override void Remember(battle_location[] team) => lastTeam = [.. team.Select(static place => place.heroid)];

    /// <summary>Back to the outposts. Over the field of the last battle their window has gone.</summary>
    public override void Back(Action close)
    {
        if (SceneManager.Instance.getIsInBattleScene() && !PopWindowManager.Instance.isOpen(WndNameDefine.GROUP_CHALLENGE_CHOOSE_WND)) groups.BackFormBattle(level, true);
        close();
    }

    public override void Home(BattleReturn way) => groups.BackFormBattle(way.LevelId, way.IsOwn);
}
