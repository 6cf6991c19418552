namespace Client;

/// <summary>A place for a guard of a building, with the hero's bonus for the building.</summary>
[Template("Building/BuildingGarrisonWnd", "BuildingChooseShowCell")]
public sealed partial class BuildingGarrisonSelectShowCell : HeroSlotCell
{
    [Node("chooseBtn/heronode/addition/effective/valueLb")] UILabel m_effectionLb;
    [Node("chooseBtn/heronode/addition/durable/valueLb")] UILabel m_durableLb;

    protected override void ShowHero(BaseData hero)
    {
        base.ShowHero(hero);
        m_effectionLb.Text = GameUtils.getPercentNumShow(HeroUtil.GetHeroGarrisonEffective(hero));
        m_durableLb.Text = GameUtils.getPercentNumShow(HeroUtil.GetHeroGarrisonDurable(hero));
    }
}
