namespace Client;

/// <summary>A battle of the player's group. Copies of all members' heroes can be lined up.</summary>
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
    /// <summary>The heroes that can fight, without those of members who have left the group.</summary>
    public override List<BattleheroStatusVo> Heroes => base.Heroes.FindAll(hero => groups.GetAllMembers().Exists(member => member.p_heros.Exists(brought => brought.heroid == hero.p_heroid)));
    public override bool FillsUp => false;
    /// <summary>The heroes of the last battle. Empty if one of them does not belong to the current group.</summary>
    public override IEnumerable<long> LastTeam => Array.TrueForAll(lastTeam, id => Heroes.Exists(hero => hero.p_heroid == id)) ? lastTeam : [];
    public override void Remember(battle_location[] team) => lastTeam = [.. team.Select(static place => place.heroid)];

    /// <summary>Returns to the window of outposts, and reopens it if it was closed for the battle.</summary>
    public override void Back(Action close)
    {
        if (SceneManager.Instance.getIsInBattleScene() && !PopWindowManager.Instance.isOpen(WndNameDefine.GROUP_CHALLENGE_CHOOSE_WND)) groups.BackFormBattle(level, true);
        close();
    }

    public override void Home(BattleReturn way) => groups.BackFormBattle(way.LevelId, way.IsOwn);
}
