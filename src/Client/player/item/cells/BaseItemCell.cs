using static Shared.ItemAttrKey;

namespace Client;

/// <summary>
/// A cell for an item, a resource, a hero's card or shards. A tap shows a tip about the item, unless the cell's owner handles taps.
/// </summary>
[Template("BaseItem/BaseItemCell")]
public sealed partial class BaseItemCell : NewQorBaseCell<ItemVo>
{
    const int TipGap = 60, UseBadgePadding = 18;

    // The callbacks below must be set before the cell gets its item.
    /// <summary>Called before a tap shows the tip about the item. If the callback returns false, the tip is not shown.</summary>
    public Func<ItemVo, bool>? onPriorityClick;
    /// <summary>Called when the cell is tapped. If this is set, the cell does not react to taps in any other way.</summary>
    public Action<ItemVo>? onClick;
    public Action<ItemVo, bool>? onPress;
    public bool is_needAction = true;
    public bool is_needShowCount = true;
    public bool is_needShowName;
    /// <summary>Returns a text to show instead of the name.</summary>
    public Func<ItemVo, string>? nameOf;
    /// <summary>Whether a hero's card plays an effect when it appears.</summary>
    public bool p_showeffect;

    [Node("countLb")] UILabel m_countLb;
    [Node("countBg")] Node m_countBg;
    [Node("nameLb")] UILabel m_nameLb;
    [Node("ChooseGo")] Node m_chooseGo;
    [Node("item")] UISprite m_itembgSp;
    [Node("item")] HitBox m_itemBox;
    [Node("item/itemsp")] UISprite m_itemSp;
    [Node("item/UseSp")] Node m_useSp;
    [Node("item/UseSp/Label")] UILabel m_useLb;
    [Node("Hero")] Node m_heroGo;
    [Node("Hero")] UIEffect m_heroEffect;
    [Node("Hero/herobgSp")] UISprite m_herobgSp;
    [Node("Hero/herobgSp")] HitBox m_heroBox;
    [Node("Hero/herobgSp/heroSp")] UISprite m_heroSp;
    [Node("Hero/herobgSp/chipsSp")] UISprite m_chipsSp;

    float? scale;

    ItemDefine.ItemType Type => (ItemDefine.ItemType)m_data.getValueInt32(ITEM_ATTR_TYPE);
    int Proto => m_data.getValueInt32(ITEM_ATTR_PROTO);

    int HeroOfCard => item_proto.Instance.FindById(Proto)?.use_param is [var first, ..] ? first.list[0] : 0;

    protected override void initCell()
    {
        if (m_data is not null) updateUI();
    }

    public void updateUI()
    {
        m_itemBox.Enabled = m_heroBox.Enabled = is_needAction;
        var isHero = Type is ItemDefine.ItemType.HERO or ItemDefine.ItemType.HERO_CHIP;
        (m_itembgSp.Node.Active, m_heroGo.Active) = (!isHero, isHero);
        m_nameLb.Node.Active = is_needShowName;
        switch (Type)
        {
            case ItemDefine.ItemType.HERO_CHIP:
                ShowShard();
                break;
            case ItemDefine.ItemType.HERO:
                ShowHero(HeroOfCard);
                break;
            default:
                ShowItem();
                break;
        }
        if (nameOf is not null) m_nameLb.Text = nameOf(m_data);
        undateCount();
        (m_countLb.Node.Active, m_countBg.Active) = (is_needShowCount, is_needShowCount);
        if (scale is { } size) Node.LocalScale = new Vector3(size, size, 1);
    }

    /// <summary>Shows a mark if the item can be used. Only the bag shows this mark.</summary>
    void ShowUse() => m_useSp.Active = m_data?.getValueInt32(ITEM_ATTR_CANUSE) == 1 && Node.GetInParents<ItemWnd>() is not null;

    public void undateCount() => m_countLb.Text = NumberTexts.Of(m_data.getValueInt32(ITEM_ATTR_COUNT));

    public override void OnCellClick()
    {
        if (m_data is not null) onClick?.Invoke(m_data);
    }

    public void ChooseItem(bool state) => m_chooseGo.Active = state;

    public void setIsGray(bool isgray)
    {
        foreach (var sprite in (ReadOnlySpan<UISprite>)[m_itembgSp, m_itemSp, m_herobgSp, m_heroSp]) UIUtils.SetEnabledColor(sprite, !isgray);
    }

    /// <summary>Sets the cell's scale, which is applied when the cell shows its next item.</summary>
    public void setSizeAction(float size) => scale = size;

    [ForScripts] public void setNameFontSize(int fontsize) => m_nameLb.FontSize = fontsize;

    [ForScripts] public void setNamePos(float posx, float posy) => m_nameLb.Node.LocalPosition = new Vector3(posx, posy, 0);

    [ForScripts] public void setNameoverflowMethod(Overflow type, int width) => (m_nameLb.Overflow, m_nameLb.Width) = (type, width);

    public void setNameoverflowShrinkContentMethod(int width, int height)
    {
        m_nameLb.Overflow = Overflow.Shrink;
        m_nameLb.SetSize(width, height);
    }

    public UIWidget getGuideArea() => m_itemSp;

    /// <summary>Shows the tip while the cell is pressed, unless the owner handles presses.</summary>
    [ForScripts] public void onPressItem(Node go, bool pressed)
    {
        if (m_data is null) return;
        if (onPress is not null)
        {
            onPress(m_data, pressed);
            return;
        }
        if (!is_needAction || Type == ItemDefine.ItemType.HERO || ItemUtil.getIsNeedOpenWnd(Proto) || ItemUtil.getIsNeedOpenPropoWnd(Proto)) return;
        if (!pressed)
        {
            TipsManager.Instance.DirectCloseItemTip();
            return;
        }
        SoundManager.Instance.playUIEffectSound("click.mp3");
        OpenTip(Node.Parent!.Position);
    }

    protected override void onCreated()
    {
        m_useLb.Text = Text("ITEM_USE_STR");
        FitUseBadge();
        m_itembgSp.Node.OnClick(onCheck);
        m_herobgSp.Node.OnClick(onCheck);
    }

    /// <summary>Widens the badge for long words. Its right edge stays at the corner of the tile.</summary>
    void FitUseBadge()
    {
        var badge = m_useSp.Get<UISprite>()!;
        var missing = Math.Max(0, m_useLb.Width + UseBadgePadding - badge.Width);
        badge.Width += missing;
        m_useSp.LocalPosition -= new Vector3(missing / 2f, 0, 0);
    }

    protected override void onDisabled() => Global.tipsMgr?.DirectCloseItemTip();

    void ShowItem()
    {
        ItemUtil.setItemBgSp(m_itembgSp, Proto);
        m_itemSp.SpriteName = ItemUtil.getIconPath(Proto);
        if (is_needShowName) ItemUtil.setItemNameLb(m_nameLb, m_data);
        ShowUse();
    }

    void ShowShard()
    {
        m_heroSp.SpriteName = ItemUtil.getIconPath(Proto);
        ItemUtil.setHeroBgSp(m_herobgSp, m_data.getValueInt32(ITEM_ATTR_STARLEVEL));
        m_chipsSp.Node.Active = true;
        ItemUtil.setHeroChspBgSp(m_chipsSp, m_data.getValueInt32(ITEM_ATTR_STARLEVEL));
        if (is_needShowName) ItemUtil.setItemNameLb(m_nameLb, m_data);
    }

    void ShowHero(int hero)
    {
        var row = servant_hero_proto.Instance.FindById(hero);
        m_chipsSp.Node.Active = false;
        HeroUtil.setHeroIconSp(m_heroSp, hero);
        ItemUtil.setHeroBgSp(m_herobgSp, row?.star ?? 0);
        if (p_showeffect) m_heroEffect.play();
        if (!is_needShowName) return;
        m_nameLb.Text = Text(row?.namekey);
        m_nameLb.Color = ColorDefine.WHITE;
    }

    void onCheck()
    {
        if (!is_needAction || m_data is null) return;
        SoundManager.Instance.playUIEffectSound("click.mp3");
        if (onClick is not null)
        {
            onClick(m_data);
            // Usually, the cell does nothing else if its owner handles taps. However, if the owner has removed onClick while handling this tap, the
            // cell reacts as if there were no handler.
            if (onClick is not null || !is_needAction) return;
        }
        if (onPriorityClick?.Invoke(m_data) == false) return;
        if (Type == ItemDefine.ItemType.HERO) HeroInfoManager.ShowGeneralInfo(BaseData.OfHero(HeroOfCard));
        else OpenTip(Node.Position);
    }

    void OpenTip(Vector3 position) => TipsManager.Instance.DirectOpenItemTip(m_data, position, TipGap, TipGap, false, null, 0);
}
