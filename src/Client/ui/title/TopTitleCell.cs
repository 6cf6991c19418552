using static Shared.ResourceTypeDefine;

namespace Client;

/// <summary>A counter with the player's amount of a resource or an item. A click shows how to get more.</summary>
[Template("Base/ResCounter")]
public sealed partial class TopTitleCell : RollingAmount
{
    /// <summary>The resources whose counters have a plus button, which shows how to get more.</summary>
    static readonly int[] buyableResources = [GOLD, PHYSICAL, ALPHA, BETA, GAMMA, ESSENCE, ENERGY, MOVE_POINT, DROP_TYPE_BATTERY, HERO_PACKET_CAPACITY_RES_ID];
    /// <summary>The items whose counters open an explanation when clicked.</summary>
    static readonly int[] explainedItems = [ITEM_PROTO_ID_UPDATESPECIAL, ITEM_PROTO_ID_FOURSTARTUP, ITEM_PROTO_ID_FIVESTARTUP];
    const int TipMargin = 60;

    [Node("numLb")] UILabel m_resLb;
    [Node("iconSp")] UISprite m_resSp;
    [Node("resLb")] UILabel? m_resnameLb;
    [Node("addBtn")] Node? m_addSp;

    int m_restype;
    bool m_withaddBtn;
    bool m_forceeshowaddBtn;
    bool m_isready;
    Action? m_clickItemFunc;

    public int ResType => m_restype;

    bool IsHeroCount => m_restype == HERO_PACKET_CAPACITY_RES_ID;

    /// <summary>The key of the player's attribute that contains the resource's amount. 0 for items and heroes.</summary>
    int Attribute => m_restype < MAXVALUE ? getTabType(m_restype) : 0;

    /// <param name="forceshowadd">Whether the counter shows its plus button even for resources that the player cannot buy.</param>
    public void setResType(int restype, bool withaddbtn, bool withresname, bool forceshowadd)
    {
        if (m_isready) StopListening();
        m_restype = restype;
        m_withaddBtn = withaddbtn;
        m_forceeshowaddBtn = forceshowadd;
        m_isready = true;
        registEvent();
        m_resSp.SpriteName = ItemUtil.getSmallIconPath(restype);
        m_resnameLb?.Node.Active = withresname;
        if (withresname) m_resnameLb?.Text = ItemUtil.getItemName(restype);
        ShowButton();
        SetResValue();
        RefreshOnChange(OnOwnedChange);
    }

    public bool getIsReady() => m_isready;

    /// <summary>Makes the counter clickable, and sets the action for clicks. Has no effect if the counter has a plus button.</summary>
    public void RegistClickFunc(Action clickFunc)
    {
        m_clickItemFunc = clickFunc;
        ShowButton();
    }

    [ForScripts] public Node getResTransform() => m_resSp.Node;

    void ShowButton()
    {
        var hasPlus = m_withaddBtn && !explainedItems.Contains(m_restype) && (m_forceeshowaddBtn || buyableResources.Contains(m_restype));
        m_addSp?.Active = hasPlus;
        Node.Get<HitBox>()!.Enabled = m_withaddBtn ? hasPlus || explainedItems.Contains(m_restype) : m_clickItemFunc is not null && !m_forceeshowaddBtn;
    }

    void registEvent()
    {
        Node.OnClick(onClickAdd);
        if (!IsHeroCount) FlyWordManager.Instance.addResGo(m_restype, m_resSp.Node, Node);
        if (Attribute != 0) MainCharManager.Instance.registerPropertyFunc(Attribute, resChange);
    }

    void OnOwnedChange() => ShowChange(rolls: Attribute != 0);

    void StopListening()
    {
        if (Attribute != 0) Global.mainCharMgr?.unregisterPropertyFunc(Attribute, resChange);
        if (!IsHeroCount) Global.flyWordMgr?.removeResGo(m_restype, m_resSp.Node, Node);
    }

    protected override void onEnabled()
    {
        if (m_isready) SetResValue();
    }

    protected override void onDestroyed()
    {
        if (m_isready) StopListening();
    }

    protected override UILabel Label => m_resLb;

    protected override long Owned => IsHeroCount ? HeroListManager.Instance.getAllHeroData().Count : ItemUtil.getItemNum(m_restype);

    protected override void Show(long amount) => m_resLb.Text = m_restype switch
    {
        HERO_PACKET_CAPACITY_RES_ID => AmountText(amount, MainCharManager.Instance.getAttrValueInt32(getTabType(m_restype))),
        PHYSICAL => AmountText(amount, ItemUtil.GetResMaxLimit(PHYSICAL)),
        _ => NumberTexts.Of(amount),
    };

    void resChange(int key, object? old, object? value, object?[]? parames) => OnChange(old, value);

    void onClickAdd()
    {
        if (!m_withaddBtn) m_clickItemFunc?.Invoke();
        else if (explainedItems.Contains(m_restype)) ShowItemTip();
        else if (IsHeroCount) HeroListManager.Instance.AddCapacity();
        else BuyResonManager.Instance.OpenGetMoreWindow(m_restype);
    }

    void ShowItemTip()
    {
        var item = new ItemVo();
        item.initDataByProtoId(m_restype, ItemManager.Instance.getItemNumByProto(m_restype), 0);
        TipsManager.Instance.DirectOpenItemTip(item, Node.Position, TipMargin, TipMargin, false, null, 0);
    }
}
