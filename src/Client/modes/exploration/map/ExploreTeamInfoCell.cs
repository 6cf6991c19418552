namespace Client;

/// <summary>A hero of the team. Fallen heroes have a button to revive them. The price rises each time.</summary>
[Template("Explore/ExploreTeamInfoCell")]
public sealed partial class ExploreTeamInfoCell : NewQorBaseCell<BattleheroStatusVo>
{
    [Node] Node heronode;
    [Node("revival")] Node m_revivalnode;
    [Node("revival/deadLb")] UILabel m_deadLb;
    [Node("revival/revivalBtn")] Node m_revivalBtn;
    [Node("revival/revivalBtn/btnLb")] UILabel m_revivalBtnLb;
    [Node("revival/revivalBtn/cost/costLb")] PriceLabel m_costLb;

    BaseHeroHalfStateCell m_herohalfstateCell = null!;

    public override object? GetDataId() => m_data.p_heroid;

    public void SetHeroHalfCellGo(Template state, Template life, Template card)
    {
        m_herohalfstateCell = state.Create(heronode).Add<BaseHeroHalfStateCell>();
        m_herohalfstateCell.SetHeroHalfCellGo(life, card);
        m_herohalfstateCell.AddLongPressEvent().p_pressAction = _ => OnLongPressCell();
        m_deadLb.Text = Text("EXPLORE_DEAD_STR");
        m_revivalBtnLb.Text = Text("EXPLORE_RELIVE_BTN_STR");
        m_revivalBtn.OnClick(() => ExploreManager.Instance.Revive(m_data.p_heroid));
    }

    protected override void initCell()
    {
        m_herohalfstateCell.SetData(m_data);
        UpdateRelived();
    }

    public void UpdateRelived()
    {
        m_revivalnode.Active = m_data.GetIsDead();
        m_costLb.Show(ResourceTypeDefine.GOLD, ExploreManager.Instance.GetHeroRelivedCost());
        m_herohalfstateCell.SetCureVisible(!m_revivalnode.Active);
        if (!m_revivalnode.Active) m_herohalfstateCell.UpdateHeroState();
    }

    void OnLongPressCell()
    {
        if (m_data.p_herodata is { } hero) HeroInfoManager.ShowOwnHero(hero);
    }
}
