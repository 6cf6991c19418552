namespace Client;

/// <summary>A guard's slot, with the hero's bonuses.</summary>
[Template("Building/BuildingGarrisonWnd", "BuildingChooseShowCell")]
public sealed partial class BuildingGarrisonSelectShowCell : HeroSlotCell
{
    [Node("chooseBtn/heronode/addition/effective/strLb")] UILabel m_effectionstrLb;
    [Node("chooseBtn/heronode/addition/effective/valueLb")] UILabel m_effectionLb;
    [Node("chooseBtn/heronode/addition/durable/strLb")] UILabel m_durablestrLb;
    [Node("chooseBtn/heronode/addition/durable/valueLb")] UILabel m_durableLb;

    public override void SetHeroHalfCellGo(Template card)
    {
        base.SetHeroHalfCellGo(card);
        m_effectionstrLb.Text = Text("BUIDLING_EFFICIENCY_ADD_STR");
        m_durablestrLb.Text = Text("BUIDLING_DURABLE_ADD_STR");
    }

    protected override void ShowHero(BaseData hero)
    {
        base.ShowHero(hero);
        m_effectionLb.Text = GameUtils.getPercentNumShow(HeroUtil.GetHeroGarrisonEffective(hero));
        m_durableLb.Text = GameUtils.getPercentNumShow(HeroUtil.GetHeroGarrisonDurable(hero));
    }
}
