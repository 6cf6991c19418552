using static Shared.ItemAttrKey;

namespace Client;

/// <summary>A tip about an item. The player can use the item here, or see where to get more.</summary>
public sealed partial class ItemTips : BaseComponent, ITipPanel
{
    const int HeaderFooterHeight = 285, DescriptionMargin = 30, DescriptionBottomMargin = 20, m_btnGotoHeight = 80, m_btnUseHeight = 150;
    const int NumberGap = 10;
    const int UseButtonOffset = 45, UseButtonBelowNumberOffset = 116, NumberOffset = 98, GotoButtonOffset = 43;

    [Node("clickArea")] Node m_clickbgBtn;
    [Node("bg")] UISprite m_bgSp;
    [Node("bg/iconbg")] UISprite m_iconBgSp;
    [Node("bg/iconbg/itemIcon")] UISprite m_itemiconSp;
    [Node("bg/iconbg/HeroIcon")] UISprite m_heroicon;
    [Node("bg/iconbg/HeroIcon/Sprite")] Node m_chipSp;
    [Node("bg/NameLb")] UILabel m_nameLb;
    [Node("bg/desBg")] UISprite m_desBg;
    [Node("bg/desBg/desLb")] UILabel m_desLb;
    [Node("bg/NumNode")] Node m_numGo;
    [Node("bg/NumNode/desLb")] UILabel m_titlenumdesLb;
    [Node("bg/NumNode/numLb")] UILabel m_titlenumLb;
    [Node("bg/useBtn")] Node m_useBtn;
    [Node("bg/useBtn/Label")] UILabel m_useLb;
    [Node("bg/UseNode")] Node m_useNode;
    [Node("bg/UseNode/numtitleLb")] UILabel m_numdesLb;

    int maxnum;
    CountChooser m_useNum = null!;

    /// <summary>Whether to show the use button even if the item cannot be used in the bag.</summary>
    public bool m_showuse { get; set; }
    /// <summary>Receives the item and the amount that the player chose.</summary>
    public Action<ItemVo, int>? p_useHandle { get; set; }

    ItemVo m_data = null!;

    ItemDefine.ItemType Type => (ItemDefine.ItemType)m_data.getValueInt32(ITEM_ATTR_TYPE);
    int Proto => m_data.getValueInt32(ITEM_ATTR_PROTO);

    public Node GetTouchArea() => m_bgSp.Node;
    public float getWidth() => m_bgSp.Width;
    public float getHeight() => m_bgSp.Height;

    /// <param name="list">The item, and the maximum amount that can be used at once. If the maximum is 0, all can be used at once.</param>
    public void setData(object?[] list)
    {
        m_data = (ItemVo)list[0]!;
        maxnum = (int)list[1]! is > 0 and var max ? max : m_data.getValueInt32(ITEM_ATTR_COUNT);
        ShowAmount();
        ShowPicture();
        ItemUtil.setItemNameLb(m_nameLb, m_data);
        m_desLb.Text = Description();
        m_desBg.Height = m_desLb.Height + DescriptionMargin;
        m_bgSp.Height = m_desBg.Height + DescriptionBottomMargin + HeaderFooterHeight + ShowButtons(m_desBg.Node.LocalPosition.Y - m_desBg.Height);
    }

    protected override void onCreated()
    {
        m_clickbgBtn.OnClick(TipsManager.Instance.DirectCloseItemTip);
        SetUpUse();
        SetUpSources();
    }

    void ShowAmount()
    {
        var (title, number) = AmountToShow();
        m_numGo.Active = title.Length > 0;
        m_titlenumdesLb.Text = title;
        m_titlenumLb.Text = number;
        var position = m_titlenumdesLb.Node.LocalPosition;
        m_titlenumLb.Node.LocalPosition = position with { X = position.X + m_titlenumdesLb.Width + NumberGap };
    }

    /// <summary>
    /// For an item of type COST in the bag, returns the size of its stack. For other items, returns the total that the player has. Robots have no
    /// amount.
    /// </summary>
    (string Title, string Number) AmountToShow()
    {
        if (Type == ItemDefine.ItemType.COST && !m_data.getIsProtoData())
            return (Text("ITEM_USE_TIPS_STR"), NumberTexts.Of(m_data.getValueInt32(ITEM_ATTR_COUNT)));
        return Type == ItemDefine.ItemType.EQUIP || (Type == ItemDefine.ItemType.EXPLORE_STUFF && ItemUtil.getItemNum(Proto) == 0) ? ("", "") : (Text("ITEM_OWNER_TIPS_STR"), HeroShards.Owned(m_data));
    }

    void ShowPicture()
    {
        var isShard = Type == ItemDefine.ItemType.HERO_CHIP;
        m_itemiconSp.Node.Active = !isShard;
        m_heroicon.Node.Active = isShard;
        m_chipSp.Active = isShard;
        (isShard ? m_heroicon : m_itemiconSp).SpriteName = m_data.getValueString(ITEM_ATTR_ICON) ?? "";
        ItemUtil.setItemBgSp(m_iconBgSp, Proto);
    }

    string Description()
    {
        var text = m_data.getValueString(ITEM_ATTR_DES) ?? "";
        // For exploration items, the text also says what they are used for during an exploration.
        if (new ExploreStuffVo(Proto).GetStuffDes() is { Length: > 0 } use) return $"{use}\n{text}";
        if (Type != ItemDefine.ItemType.EQUIP || robot_proto.Instance.FindById(Proto) is not { specialskill: > 0 and var skill }) return text;
        return SkillManager.Instance.createSkillData(skill, 1, null) is { } special ? $"{text}\n{special.m_skillEffectDesc}" : text;
    }

    void SetUpUse()
    {
        (m_useLb.Text, m_numdesLb.Text) = (Text("ITEM_USEITEM_STR"), Text("ITEM_USE_TIPS_STR"));
        m_useBtn.OnClick(onClickuse);
        m_useNum = m_useNode.Add<CountChooser>();
    }

    /// <summary>Shows buttons for the possible actions below the description. Returns the height of these buttons.</summary>
    int ShowButtons(float below)
    {
        var canUse = m_data.getIsCanUseable();
        var isSingle = canUse && (Type == ItemDefine.ItemType.CHOOSEBOX || m_data.getValueInt32(ITEM_ATTR_CANBATCHUSE) == 0);
        var hasSources = !canUse && !m_showuse && Sources.Count > 0 && !PopWindowManager.Instance.isOpen(WndNameDefine.EXPLORE_ENTERSECTION_WND);
        m_useBtn.Active = canUse || m_showuse;
        m_useNode.Active = m_useBtn.Active && !isSingle;
        m_gotoBtn.Active = hasSources;
        SetY(m_useBtn, below - (isSingle ? UseButtonOffset : UseButtonBelowNumberOffset));
        SetY(m_useNode, below - NumberOffset);
        SetY(m_gotoBtn, below - GotoButtonOffset);
        m_useNum.Begin(isSingle ? 1 : maxnum, maxnum);
        return m_useNode.Active ? m_btnUseHeight : m_useBtn.Active || hasSources ? m_btnGotoHeight : 0;
    }

    static void SetY(Node node, float y) => node.LocalPosition = node.LocalPosition with { Y = y };

    void onClickuse()
    {
        var (item, count) = (m_data, m_useNum.Take());
        if (p_useHandle is not null) p_useHandle(item, count);
        else if (Type == ItemDefine.ItemType.CHOOSEBOX) PopWindowManager.Instance.open(WndNameDefine.ITEMCHOOSE_WND, [item]);
        else if (Type == ItemDefine.ItemType.RECRUIT) DialogManager.Instance.showDialog(Text("RECRUITRESET_USEITEM_STR"), _ => Use(item, count));
        else Use(item, count);
        TipsManager.Instance.DirectCloseItemTip();
    }

    static void Use(ItemVo item, int count)
    {
        if (IsForRepairs(item) && ZombieManager.Instance.CheckAndDoTipInZombieRegist()) return;
        ItemManager.Instance.send_batch_item_c2s(item.getValueInt32(ITEM_ATTR_SLOT), count);
    }

    static bool IsForRepairs(ItemVo item) =>
        BuildingDefine.HourglassesFrom(BuildingVo.CommonValue(BuildingDefine.BUILDING_REPAIRITEM_ID)).Contains(item.getValueInt32(ITEM_ATTR_PROTO));
}
