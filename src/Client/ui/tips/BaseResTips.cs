namespace Client;

/// <summary>Shows the icon of a resource or an item on the node's sprite.</summary>
public sealed class BaseResTips : WoxComponent
{
    UISprite? m_resSp;
    bool is_init, is_havedata;

    public int p_protoId { get; private set; }

    /// <summary>An offset for positioning the tip. Only scripts use it.</summary>
    public int m_posydis { get; private set; }

    public bool getIsReady() => is_init && is_havedata;

    /// <param name="needsp">Whether the sprite shows the icon. If false, the sprite does not change.</param>
    public void setProtoId(int protoId, int posydis, bool needsp)
    {
        if (!is_init) m_resSp = Node.Get<UISprite>();
        is_init = true;
        CloseTip();
        p_protoId = protoId;
        m_posydis = posydis;
        is_havedata = true;
        if (needsp) m_resSp?.SpriteName = ItemUtil.getRespath(protoId);
    }

    protected override void onDestroyed() => CloseTip();

    static void CloseTip() => Global.tipsMgr?.DirectCloseItemTip();
}
