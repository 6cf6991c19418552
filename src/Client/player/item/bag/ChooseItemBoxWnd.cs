using static Shared.ItemAttrKey;

namespace Client;

public enum ChooseItemType { Hero = 1, Item = 2 }

/// <summary>Lets the player choose one of the heroes or items in a box.</summary>
public sealed partial class ChooseItemBoxWnd : BaseWnd
{
    const int TipGap = 60, ItemsWidth = 584, OwnedTextGap = 14, OwnedTextHeight = 28;
    /// <summary>The position of a box with items. It leaves space for the tip about the chosen item.</summary>
    const float BesideTipX = -290;

    [Argument] ItemVo m_data;
    [Asset("Base/BaseWndBagMiddleNode")] Template heroFrame;
    [Asset("Base/BaseWndBagSmallNode")] Template itemFrame;
    [Asset(PathManager.BASE_HEROLIST_CELL_PATH)] Template heroRow;
    [Asset(PathManager.BASE_HERO_HALF_CELL_PATH)] Template heroCard;
    [Asset(PathManager.BASE_ITEM_CELL_PATH)] Template itemCell;
    [Node("HeroNode")] Node m_HeroNode;
    [Node("HeroNode/Content/Node")] QorGridList m_herogrid;
    [Node("ItemNode")] Node m_ItemNode;
    [Node("ItemNode/Content/Node")] QorGridList m_itemgrid;
    [Node("{HeroNode,ItemNode}/TitleLb")] UILabel[] m_titles;
    [Node("{HeroNode,ItemNode}/useBtn")] Node[] m_chooseBtns;
    [Node("{HeroNode,ItemNode}/useBtn/Label")] UILabel[] m_chooseLbs;

    object[] m_choices = [];
    /// <summary>The index of the chosen hero or item (counted from 0). -1 if nothing is chosen.</summary>
    int m_chooseindex = -1;

    bool IsHeroBox => m_data.getValueInt32(ITEM_ATTR_DETAILTYPE) == (int)ChooseItemType.Hero;

    int[][] OfferedChoices =>
        [.. (item_proto.Instance.FindById(m_data.getValueInt32(ITEM_ATTR_PROTO))?.use_param ?? []).Select(static choice => choice.list.ToArray())];

    protected override void OnArguments() => m_chooseindex = -1;

    protected override void initFixLb()
    {
        foreach (var title in m_titles) title.Text = Text("CHOOSEONCE_STR");
        foreach (var button in m_chooseLbs) button.Text = Text("Common_notice_text_0001");
    }

    protected override void onInitLoadCompleted()
    {
        var frame = AddNamedFrame(IsHeroBox ? heroFrame : itemFrame, m_data.getValueString(ITEM_ATTR_NAME) ?? "");
        if (IsHeroBox)
        {
            MakeHeroList();
            return;
        }
        MakeItemList();
        foreach (var part in (Node[])[frame, m_ItemNode]) part.LocalPosition = part.LocalPosition with { X = BesideTipX };
    }

    protected override void registEvent()
    {
        foreach (var button in m_chooseBtns) button.OnClick(ClickBtn);
    }

    protected override void initWnd()
    {
        (m_HeroNode.Active, m_ItemNode.Active) = (IsHeroBox, !IsHeroBox);
        m_choices = IsHeroBox ? [.. OfferedChoices.Select(choice => BaseData.OfHero(choice[0]))]
            : [.. OfferedChoices.Select(choice => ItemRow.Item(choice[0], choice[1]))];
        (IsHeroBox ? m_herogrid : m_itemgrid).SetData(m_choices);
        RefreshOnChange(UpdateOwnedAmounts);
    }

    void UpdateOwnedAmounts()
    {
        foreach (var cell in m_itemgrid.GetAllCells().OfType<BaseItemCell>()) cell.updateUI();
    }

    void MakeHeroList()
    {
        m_herogrid.cellTemplateObj = CreateHiddenCell(heroRow);
        m_herogrid.InitWith<HeroListCell>(made =>
        {
            made.getbasecell(heroCard);
            made.setOpenType(HeroChoseType.Chip);
            (made.p_clickHandler, made.p_choseHandler) = (ClickCellHandler, hero => IsChosen(hero) ? HerochoseState.Chose : HerochoseState.Normal);
        });
    }

    void MakeItemList()
    {
        m_itemgrid.cellTemplateObj = CreateHiddenCell(itemCell);
        // Reduces the distance between the items if there are many, so that all are visible.
        m_itemgrid.cellW = Math.Min(m_itemgrid.cellW, ItemsWidth / Math.Max(1, OfferedChoices.Length));
        m_itemgrid.m_startX = m_itemgrid.cellW / 2;
        m_itemgrid.InitWith<BaseItemCell>(cell =>
        {
            cell.onClick = ClickItemFunc;
            cell.is_needShowName = true;
            cell.nameOf = OwnedText;
            cell.setNameoverflowShrinkContentMethod(m_itemgrid.cellW - OwnedTextGap, OwnedTextHeight);
        });
    }

    static string OwnedText(ItemVo item) => Text("CHOOSEONCE_OWNED_STR", NumberTexts.Of(ItemUtil.getItemNum(item.getValueInt32(ITEM_ATTR_PROTO))));

    bool IsChosen(object choice) => Array.IndexOf(m_choices, choice) is >= 0 and var index && index == m_chooseindex;

    void ClickCellHandler(HeroListCell cell)
    {
        m_chooseindex = Array.IndexOf(m_choices, cell.Hero);
        foreach (var each in m_herogrid.GetAllCells().OfType<HeroListCell>()) each.UpdateChooseItem();
    }

    void ClickItemFunc(ItemVo item)
    {
        m_chooseindex = Array.IndexOf(m_choices, item);
        foreach (var each in m_itemgrid.GetAllCells().OfType<BaseItemCell>()) each.ChooseItem(IsChosen(each.GetData()!));
        TipsManager.Instance.DirectOpenItemTip(item, Node.Position, TipGap, TipGap, false, null, 0);
    }

    /// <summary>Handles taps on the button and the other items while a tip is open, so that the tip does not block them.</summary>
    protected override void OnTouchOutsideTip(Node touched)
    {
        if (m_chooseBtns.Contains(touched)) ClickBtn();
        else if (touched.GetInParents<BaseItemCell>()?.GetData() is ItemVo item) ClickItemFunc(item);
    }

    void ClickBtn()
    {
        if (m_chooseindex < 0)
        {
            Notify("CHOOSEONCETIPS_STR");
            return;
        }
        ItemManager.Instance.send_item_custom_box_choose_c2s(m_data.getValueInt32(ITEM_ATTR_SLOT), (byte)(m_chooseindex + 1));
        Hide();
    }
}
