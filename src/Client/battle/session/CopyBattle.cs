namespace Client;

/// <summary>A battle of copies: the servers say who can go, and how they are there. What keeps the heroes themselves at home does not count.</summary>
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
    /// <summary>Only who has fallen here is marked.</summary>
    public override BaseHeroWithStateChooseCell.BaseHeroWithStateChooseCellType HeroCell => BaseHeroWithStateChooseCell.BaseHeroWithStateChooseCellType.ExploreBattle;
    public override BaseData? HeroOf(long id) => offered.Find(hero => hero.p_heroid == id)?.p_herodata;
}
