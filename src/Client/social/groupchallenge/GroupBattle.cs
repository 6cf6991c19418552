namespace Client;

/// <summary>A battle of the player's group in Undertown. The player can choose copies of all members' heroes.</summary>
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
    /// <summary>The heroes that can fight. Excludes those of members who have left the group.</summary>
    public override List<BattleheroStatusVo> Heroes => base.Heroes.FindAll(hero => groups.GetAllMembers().Exists(member => member.p_heros.Exists(brought => brought.heroid == hero.p_heroid)));
    public override bool FillsTeam => false;
    /// <summary>The heroes of the previous battle. Empty if one of them does not belong to the current group.</summary>
    public override IEnumerable<long> LastTeam => Array.TrueForAll(lastTeam, id => Heroes.Exists(hero => hero.p_heroid == id)) ? lastTeam : [];
    public override void RememberTeam(battle_location[] team) => lastTeam = [.. team.Select(static member => member.heroid)];

    public override void Back(Action close)
    {
        if (SceneManager.Instance.getIsInBattleScene() && !PopWindowManager.Instance.isOpen(WndNameDefine.GROUP_CHALLENGE_CHOOSE_WND))
            groups.BackFormBattle(level, true);
        close();
    }

    public override void Leave(BattleReturn result) => groups.BackFormBattle(result.LevelId, result.IsOwn);
}
