using System.Globalization;

namespace Client;

/// <summary>What a night has brought of one resource. What is won flies here.</summary>
[Template("NewZombie/WatchRes")]
public sealed partial class ZombieRegistResCell : RollingAmount
{
    [Node("numLb")] UILabel m_resLb;
    [Node("iconSp")] UISprite m_resSp;

    int m_restype;

    protected override UILabel Label => m_resLb;
    protected override long Owned => ZombieManager.Instance.GetTideAccRewardNum(m_restype);
    protected override bool JumpsForOne => false;

    /// <summary>Only the first call counts.</summary>
    public void setResType(int restype)
    {
        if (m_restype != 0) return;
        m_restype = restype;
        m_resSp.SpriteName = ItemUtil.getSmallIconPath(restype);
        FlyWordManager.Instance.addResGo(restype, m_resSp.Node, Node);
        // The session may be over: its manager, not a new one.
        AtEnd(() => Global.flyWordMgr?.removeResGo(restype, m_resSp.Node, Node));
        SetResValue();
    }

    public int GetResType() => m_restype;

    public void OnResChange(object? old, object? value) => OnChange(old, value);

    /// <summary>Power comes with every night; of all else only what has come stands there.</summary>
    protected override void Show(long amount)
    {
        m_resLb.Text = amount.ToString(CultureInfo.InvariantCulture);
        Node.Active = amount > 0 || m_restype == ResourceTypeDefine.ELECTOR;
    }

    protected override void onEnabled()
    {
        base.onEnabled();
        if (m_restype != 0) SetResValue();
    }
}
