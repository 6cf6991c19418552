namespace Client;

/// <summary>Lets the player choose the copies of a hero that an awakening uses up. Items can replace missing copies.</summary>
public sealed partial class ChoseHeroWnd : BaseWnd
{
    [Argument] List<BaseData> m_alldata;
    [Argument] List<BaseData> m_chosedata;
    [Argument] int m_maxchosenum;
    [Argument(4)] int m_protoid;
    [Asset(PathManager.BASE_HERO_HALF_CELL_PATH)] Template heroCard;
    [Node("Content")] Node content;
    [Node("Content/Node")] QorGridList m_grid;
    [Node("NoneNode")] Node noneNode;
    [Node("ChoseBtn")] Node choseBtn;
    [Node("UseItemBtn")] Node useItemBtn;
    [Node("UseItemBtn/costnode/costSp")] UISprite costSp;
    [Node("UseItemBtn/costnode/costLb")] PriceLabel costLb;
    [Node("ButtomNode/ChosenumLb")] UILabel chosenumLb;
    [Node("ButtomNode/chooseBtn")] Node filterBtn;
    [Node("ButtomNode/chooseBtn/tagsp")] Node filterMark;
    [Node("ResourceNode")] Node resourceNode;
    [Node("ResourceNode1")] Node resourceNode1;

    List<BaseData> m_allshowdata = [], m_closedata = [];

    bool IsFull => m_chosedata.Count >= m_maxchosenum;

    /// <summary>The number of copies of the hero that are still missing for the awakening. Items can replace these copies.</summary>
    int m_clickweakCount => m_maxchosenum - m_chosedata.Count;

    public override void SetFrame(Template frame) => AddFrame(frame, "BATTLE_PREPARE_EXPLORE_CHOOSE");

    /// <summary>
    /// m_chosedata belongs to the window that opened this one, but this window changes it directly. m_closedata is a copy, which restores the
    /// previous choice if the player cancels.
    /// </summary>
    protected override void OnArguments() => m_closedata = [.. m_chosedata];

    protected override void onInitLoadCompleted()
    {
        m_grid.InitWith<HeroListCell>(cell =>
        {
            cell.getbasecell(heroCard);
            cell.setOpenType(HeroChoseType.List);
            cell.p_showweaktimes = true;
            cell.p_clickHandler = OnTap;
            cell.p_choseHandler = StateOf;
        });
    }

    protected override void registEvent()
    {
        choseBtn.OnClick(() => HideWithResult(false, m_chosedata, 0));
        useItemBtn.OnClick(OnclickUseItem);
        filterBtn.OnClick(() =>
        {
            SettingManager.Instance.SaveWeakChooseState(SettingManager.Instance.getWeakChooseState() == 1 ? 2 : 1);
            UpdateTips();
        });
    }

    protected override void initWnd()
    {
        ShowResources();
        costSp.SpriteName = ItemUtil.getIconPath(m_protoid);
        UpdateTips();
        RefreshOnChange(ShowChoice);
    }

    /// <summary>Restores the previous choice and closes the window.</summary>
    public override void CloseWnd(bool formclickcloseBtn) => HideWithResult(true, m_closedata, 0);

    void HideWithResult(bool isClose, List<BaseData> chosen, int items) => PopWindowManager.Instance.hide(MyWndname, isClose, [chosen, items]);

    void ShowResources()
    {
        // m_protoid is the item that can replace missing copies of the hero. Some heroes need ITEM_PROTO_ID_SPECIALUP for this. For these heroes, the
        // usual items are not shown.
        var isMaterial = m_protoid == ResourceTypeDefine.ITEM_PROTO_ID_SPECIALUP;
        resourceNode1.Active = !isMaterial;
        resourceNode.GetOrAdd<TopTitleCell>().setResType(isMaterial ? ResourceTypeDefine.ITEM_PROTO_ID_SPECIALUP : ResourceTypeDefine.ITEM_PROTO_ID_FIVESTARTUP, true, false, false);
        if (!isMaterial) resourceNode1.GetOrAdd<TopTitleCell>().setResType(ResourceTypeDefine.ITEM_PROTO_ID_FOURSTARTUP, true, false, false);
    }

    /// <summary>Shows the copies of the hero that the awakening can use up. If the filter is on, leaves out copies that were trained.</summary>
    void UpdateTips()
    {
        filterMark.Active = SettingManager.Instance.getWeakChooseState() == 1;
        m_allshowdata = [.. m_alldata.Where(hero => !filterMark.Active || HeroValue.IsUntouched(hero))];
        m_chosedata.RemoveAll(hero => !m_allshowdata.Contains(hero));
        HeroListManager.Instance.SortList(m_allshowdata, SortType.ATTR_LEVEL, false);
        (noneNode.Active, content.Active) = (m_allshowdata.Count == 0, m_allshowdata.Count > 0);
        m_grid.SetData([.. m_allshowdata]);
        ShowChoice();
    }

    void ShowChoice()
    {
        foreach (var cell in m_grid.GetAllCells().OfType<HeroListCell>()) cell.UpdateChooseItem();
        chosenumLb.Text = Text("CHOSE_HEROSELECT_STR", m_chosedata.Count, m_maxchosenum);
        var held = ItemManager.Instance.getItemNumByProto(m_protoid);
        useItemBtn.Active = held > 0 && m_clickweakCount > 0;
        costLb.Show(m_protoid, m_clickweakCount);
    }

    HerochoseState StateOf(BaseData hero) =>
        m_chosedata.Exists(chosen => chosen.getValueInt64(ATTR_ID) == hero.getValueInt64(ATTR_ID)) ? HerochoseState.Chose : IsFull ? HerochoseState.Lock : HerochoseState.Normal;

    void OnTap(HeroListCell cell)
    {
        cell.MarkSeen();
        var hero = cell.Hero;
        if (m_chosedata.RemoveAll(chosen => chosen.getValueInt64(ATTR_ID) == hero.getValueInt64(ATTR_ID)) > 0) ShowChoice();
        else if (!IsFull) HeroListManager.Instance.RunIfRemovable(hero, () => Choose(hero));
    }

    void Choose(BaseData hero)
    {
        m_chosedata.Add(hero);
        ShowChoice();
    }

    void OnclickUseItem()
    {
        if (ItemManager.Instance.getItemNumByProto(m_protoid) < m_clickweakCount) Notify("BUILDUP_ITEMLACK_STR");
        else HideWithResult(false, m_chosedata, m_clickweakCount);
    }
}
