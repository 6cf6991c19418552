namespace Client;

/// <summary>Shows how much of a resource the player has earned during the current attack. The icons of new rewards fly to this cell.</summary>
[Template("NewZombie/WatchRes")]
public sealed partial class ZombieRegistResCell : RollingAmount
{
    [Node("numLb")] UILabel m_resLb;
    [Node("iconSp")] UISprite m_resSp;

    int m_restype;

    protected override UILabel Label => m_resLb;
    protected override long Owned => ZombieManager.Instance.GetTideAccRewardNum(m_restype);
    protected override bool PulsesForOne => false;

    /// <summary>Sets the cell's resource. Later calls are ignored.</summary>
    public void setResType(int restype)
    {
        if (m_restype != 0) return;
        m_restype = restype;
        m_resSp.SpriteName = ItemUtil.getSmallIconPath(restype);
        FlyWordManager.Instance.addResGo(restype, m_resSp.Node, Node);
        AtEnd(() => Global.flyWordMgr?.removeResGo(restype, m_resSp.Node, Node));
        SetResValue();
    }

    public int GetResType() => m_restype;

    public void OnResChange(object? old, object? value) => OnChange(old, value);

    /// <summary>
    /// Shows the amount. Power is always visible, since every attack brings some. Other resources are hidden while their amount is 0.
    /// </summary>
    protected override void Show(long amount)
    {
        m_resLb.Text = amount.ToString(CultureInfo.InvariantCulture);
        Node.Active = amount > 0 || m_restype == ResourceTypeDefine.ELECTOR;
    }

    protected override void onEnabled()
    {
        if (m_restype != 0) SetResValue();
    }
}
