namespace Client;

/// <summary>A fight on the expedition. It uses copies of the player's heroes, which keep their wounds for the next fights.</summary>
sealed class ExpeditionBattle(ExpeditionManager expedition) : BattleMode
{
    public override int Resource => ResourceTypeDefine.EXPEDITION_SCORE;
    public override List<BattleheroStatusVo> Heroes => [.. expedition.GetAllHeroStatusData().Select(static hero => hero.Status())];
    public override IEnumerable<long> LastTeam => expedition.GetRecordBattleHeroData().Select(static member => member.heroid);
    public override bool HasMoods => true;
    public override bool HasCopies => true;
    public override BaseHeroWithStateChooseCell.BaseHeroWithStateChooseCellType HeroCell => BaseHeroWithStateChooseCell.BaseHeroWithStateChooseCellType.ExpeditionBattle;

    public override void RememberTeam(battle_location[] team) => expedition.RecordBattleHeroData(team);

    /// <summary>Returns to the expedition's map, which may still be open below the line-up window.</summary>
    public override void Back(Action close)
    {
        if (PopWindowManager.Instance.isOpen(WndNameDefine.EXPEDITION_ENTERSECTION_WND))
        {
            close();
            return;
        }
        PopWindowManager.Instance.hide(LineUpWnd, false);
        expedition.BackToGoEnterExpedition();
    }

    public override BaseData? HeroOf(long id) => expedition.GetHeroData(id);

    public override void Leave(BattleReturn result) => expedition.BackFormBattle(result.IsWon);
}
