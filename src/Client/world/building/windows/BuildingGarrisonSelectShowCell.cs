namespace Client;

/// <summary>A slot for a guard.</summary>
/// <param name="index">Starts at 1.</param>
public sealed class BuildingGarrisonSelectShowCellData(int index)
{
    public int p_index => index;
    public BaseData? p_herodata;
}

/// <summary>A guard's slot, with the hero's bonuses. It can also be empty or still locked.</summary>
[Template("Building/BuildingGarrisonWnd", "BuildingChooseShowCell")]
public sealed partial class BuildingGarrisonSelectShowCell : QorBaseCell
{
    // Must be set before SetData.
    public Action<BaseData>? p_choosecallFunc;
    public Func<int, bool>? p_getIsLocked;

    [Node("chooseBtn")] Node m_chooseBtn;
    [Node("chooseBtn/heronode")] Node m_heronode;
    [Node("chooseBtn/heronode/heropos")] Node m_heropos;
    [Node("chooseBtn/heronode/addition/effective/strLb")] UILabel m_effectionstrLb;
    [Node("chooseBtn/heronode/addition/effective/valueLb")] UILabel m_effectionLb;
    [Node("chooseBtn/heronode/addition/durable/strLb")] UILabel m_durablestrLb;
    [Node("chooseBtn/heronode/addition/durable/valueLb")] UILabel m_durableLb;
    [Node("chooseBtn/emptynode")] Node m_emptynode;
    [Node("chooseBtn/emptynode/unlocknode")] Node m_unlocknode;
    [Node("chooseBtn/emptynode/locknode")] Node m_locknode;

    BaseHeroHalfCell m_herohalfcell = null!;
    BuildingGarrisonSelectShowCellData? m_data;

    public override object? GetData() => m_data;
    public override object? GetDataId() => m_data?.p_index;

    public void SetHeroCell(Template card)
    {
        m_herohalfcell = card.Create(m_heropos).Add<BaseHeroHalfCell>();
        m_herohalfcell.p_canclick = false;
        m_effectionstrLb.Text = Text("BUIDLING_EFFICIENCY_ADD_STR");
        m_durablestrLb.Text = Text("BUIDLING_DURABLE_ADD_STR");
        m_chooseBtn.OnClick(() =>
        {
            if (m_data?.p_herodata is { } hero) p_choosecallFunc?.Invoke(hero);
        });
    }

    public override void SetData(object data)
    {
        m_data = (BuildingGarrisonSelectShowCellData)data;
        Draw();
    }

    public void Draw()
    {
        if (m_data is null) return;
        var hero = m_data.p_herodata;
        (m_heronode.Active, m_emptynode.Active) = (hero is not null, hero is null);
        m_locknode.Active = p_getIsLocked?.Invoke(m_data.p_index) == true;
        m_unlocknode.Active = !m_locknode.Active;
        if (hero is null) return;
        m_herohalfcell.SetData(hero);
        m_effectionLb.Text = GameUtils.getPercentNumShow(HeroUtil.GetHeroGarrisonEffective(hero));
        m_durableLb.Text = GameUtils.getPercentNumShow(HeroUtil.GetHeroGarrisonDurable(hero));
    }
}
