namespace Client;

/// <summary>All gold packs in a separate window, for players who lack gold.</summary>
[Template("Mall/CommonChargeWnd")]
public sealed partial class CommonChargeWnd : BaseWnd
{
    const int FirstPackX = 117;

    static readonly Vector3 goldTipsPosition = new(148, 108, 0);

    /// <summary>Whether to show only the player's purchased gold instead of all the player's gold.</summary>
    [Argument] bool m_usepay;
    [Asset("Mall/ChargeCell")] Template m_rechargeGo;
    [Node("node/curresnode")] Node m_curresnode;
    [Node("node/curresnode")] HitBox boxCollider;
    [Node("node/curresnode/tips")] Node m_questtipsGo;
    [Node("node/curresnode/ressp")] Node m_curres;
    [Node("node/curresnode/resLb")] UILabel m_curresLb;
    [Node("node/contentview/content")] Node m_gridWd;
    [Node("TopNode")] Node m_LawtopNode;
    [Node("TopNode/Btn{1,2}")] Node[] laws;

    QorGridList m_grid = null!;

    public override void SetFrame(Template frame) => AddFrame(frame, "MALL_TAB_1");

    protected override void registEvent()
    {
        m_grid = GoldPacks.Stock(m_gridWd, CreateHiddenCell(m_rechargeGo), FirstPackX);
        laws[0].OnClick(MallManager.Instance.showLegal1);
        laws[1].OnClick(MallManager.Instance.showLegal2);
        m_curresnode.OnClick(static () => TipsManager.Instance.DirecOpenGoldTips(goldTipsPosition));
        Subscribe(Event.CHARGE_UPDATE, UpdateChargePanel);
    }

    protected override void initWnd()
    {
        ChargeManager.Instance.send_charge_recharge_wnd_c2s();
        RefreshOnChange(ShowGold);
        var isMarl = MallManager.Instance.isMarlPlatForm();
        m_LawtopNode.Active = isMarl || PlatformManager.Instance.CurPlatform?.ChannelType == PlatformChannelType.Brindle;
        laws[1].Active = isMarl;
        m_questtipsGo.Active = boxCollider.Enabled = isMarl && GoldPacks.AreForSale;
        if (!isMarl) laws[0].LocalPosition = Vector3.Zero;
    }

    void UpdateChargePanel()
    {
        if (!Node.ActiveInHierarchy) return;
        GoldPacks.Show(m_grid);
        ShowGold();
    }

    void ShowGold()
    {
        m_curres.GetOrAdd<BaseResTips>().setProtoId(ResourceTypeDefine.GOLD, 0, true);
        m_curresLb.Text = NumberTexts.Of(MainCharManager.Instance.getAttrValueInt64(m_usepay ? AttrKeyDefine.ATTR_SELF_PAY_GOLD : AttrKeyDefine.ATTR_SELF_GOLD));
    }
}
