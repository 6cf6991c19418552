namespace Client;

/// <summary>A list of resources, with the amount of each that the player can store.</summary>
public sealed partial class ResDetailWnd : BaseWnd
{
    [Node("contentview/content")] QorGridList m_grid;

    protected override void init()
    {
        m_grid.OnCreateCell += node => node.GetOrAdd<ResDetailCell>();
        m_grid.init(needDrag: false);
    }

    protected override void initWnd() => m_grid.SetData([.. ResourceTypeDefine.RES_TYPE_ARR]);
}

/// <summary>A resource in the list. Scripts add the amounts.</summary>
[Template("Base/ResDetailWnd", "ResDetailCell")]
public sealed partial class ResDetailCell : NewQorBaseCell
{
    [Node("resSp")] UISprite m_resSp;

    int m_resType;

    public override void SetData(object data)
    {
        m_resType = Convert.ToInt32(data, CultureInfo.InvariantCulture);
        base.SetData(data);
    }

    protected override void initCell() => m_resSp.SpriteName = ItemUtil.getRespath(m_resType);
}
