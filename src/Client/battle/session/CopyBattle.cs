namespace Client;

/// <summary>
/// A battle with copies of the heroes. The servers send the available heroes and their state. What the original heroes are doing does not matter.
/// </summary>
class CopyBattle : BattleMode
{
    List<BattleheroStatusVo> offered = [];

    public override void Offer(battle_before_info_s2c battle)
    {
        offered = [.. battle.heros_range.Select(static hero => new BattleheroStatusVo(hero))];
        base.Offer(battle);
    }

    public override List<BattleheroStatusVo> Heroes => [.. offered];
    public override bool HasCopies => true;
    public override bool HasNoConsequences => true;
    /// <summary>Marks only heroes who have fallen in this mode.</summary>
    public override BaseHeroWithStateChooseCell.BaseHeroWithStateChooseCellType HeroCell => BaseHeroWithStateChooseCell.BaseHeroWithStateChooseCellType.ExploreBattle;
    public override BaseData? HeroOf(long id) => offered.Find(hero => hero.p_heroid == id)?.p_herodata;
}
