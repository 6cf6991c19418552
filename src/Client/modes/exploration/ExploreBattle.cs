namespace Client;

/// <summary>A story battle. After the battle, the player returns to the exploration level to which the battle belongs.</summary>
class QuestBattle(ExploreManager exploration) : BattleMode
{
    protected ExploreManager Exploration => exploration;

    public override void Leave(BattleReturn result) => exploration.OnBattleLeft(result);
}

/// <summary>A battle at a site of an exploration level, fought by the level's team.</summary>
sealed class ExploreBattle(ExploreManager exploration) : QuestBattle(exploration)
{
    /// <summary>Offers the battle when the team has reached the site.</summary>
    public override void Offer(battle_before_info_s2c battle) => Exploration.OnReciveExploreEnterSite(ExploreDefine.EnterSiteActionType.EXPLORE_BATTLE, battle);

    public override List<BattleheroStatusVo> Heroes => Exploration.GetAllHeroStatusData();
    public override IEnumerable<long> LastTeam => Exploration.GetRecordBattleHeroData().Select(static member => member.heroid);
    public override bool StartsByItself => true;
    public override bool HasMoods => true;
    public override string UnlockTextOf(int position) => Exploration.SlotUnlockText(position);
    public override string? HealingTip => "EXPLORE_CAMP_HEALS_TIP";
    public override bool ShowsDifficulty => true;
    public override BaseHeroWithStateChooseCell.BaseHeroWithStateChooseCellType HeroCell => BaseHeroWithStateChooseCell.BaseHeroWithStateChooseCellType.ExploreBattle;

    public override bool CanGo(BattleheroStatusVo hero, bool isTapped)
    {
        if (!hero.GetIsDead()) return true;
        if (isTapped) Exploration.ShowQuickReliveTip(hero.p_heroid);
        return false;
    }

    public override void RememberTeam(battle_location[] team) => Exploration.RecordBattleHeroData(team);

    public override bool TryAskBeforeClosing()
    {
        Exploration.QuitExplore();
        return true;
    }

    /// <summary>
    /// Asks whether to pause the level or give it up. For a replay, asks the question for ordinary battles, because a replay belongs to no level.
    /// </summary>
    public override DialogArgs LeaveQuestion(Action leave) => BattleManager.Instance.p_replayType != BattleManager.ReplayType.NULL ? base.LeaveQuestion(leave) : Exploration.QuitQuestion(leave, () =>
    {
        Exploration.send_explore_quit_c2s();
        leave();
    });
}
