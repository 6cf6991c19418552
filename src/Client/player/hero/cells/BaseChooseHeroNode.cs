namespace Client;

/// <summary>A panel for choosing heroes from a sortable list. <see cref="BaseChooseHeroNodeData"/> contains the heroes and the callback.</summary>
[Template("BaseHero/BaseChooseHeroNode")]
public sealed partial class BaseChooseHeroNode : BaseComponent
{
    [Asset(PathManager.BASE_HERO_CELL_PATH)] Template? m_herocellGo;
    [Asset(PathManager.BASE_HERO_CHOOSE_CELL_PATH)] Template chooseCell;
    [Asset(PathManager.BASE_DROP_DOWN_MENU_PATH)] Template sortMenu;
    [Node("toppanel")] Node m_toppanelform;
    [Node("choosecondition/allcontion")] Node m_allconditionform;
    [Node("chooseview")] UIPanel m_view;
    [Node("chooseview/content")] Node m_content;

    QorGridList m_pregrid = null!;
    WoxDropMenu m_dropmenu = null!;
    BaseChooseHeroNodeData? m_data;
    OpenChooseHeroType m_openType = OpenChooseHeroType.TreatMent;
    SortType m_currentsorttype = SortType.ATTR_LEVEL;
    bool m_asce = true;
    bool m_isloading;
    /// <summary>
    /// Whether the next pick ignores the hero's state. Normally, busy heroes cannot be picked. However, if all heroes are busy, the first one is
    /// still picked automatically.
    /// </summary>
    bool m_isfirst;
    BaseData? m_chosedata;

    public void SetData(BaseChooseHeroNodeData data, OpenChooseHeroType type, BaseData? hero)
    {
        m_data = data;
        m_openType = type;
        m_chosedata = hero;
        if (GetIsReady()) Build();
        else if (!m_isloading) Load();
    }

    public bool GetIsReady() => m_herocellGo is not null;

    /// <summary>Sets the depth of the list. The sort menu gets a higher depth, so that it is always in front of the list.</summary>
    public void setDepth(int depth)
    {
        m_view.Depth = depth;
        m_toppanelform.Get<UIPanel>()!.Depth = depth + 1;
    }

    public DropMenuType GetDropMnueType(OpenChooseHeroType type) => DropMenuType.TreatMent + (Enum.IsDefined(type) ? (int)type : 0);

    void Load()
    {
        m_isloading = true;
        LoadAssets(() =>
        {
            MakeMenu();
            MakeList();
            Build();
        });
    }

    void MakeMenu() => m_dropmenu = HeroSortMenu.Create(sortMenu, m_toppanelform, m_allconditionform.Position, (type, asce) =>
    {
        if (type == m_currentsorttype) return;
        (m_currentsorttype, m_asce) = (type, asce);
        SortAndShow();
    }, asce =>
    {
        m_asce = asce;
        SortAndShow();
    });

    void MakeList()
    {
        m_pregrid = m_content.Add<QorGridList>();
        m_pregrid.cellW = 146;
        m_pregrid.cellH = 164;
        m_pregrid.colNum = 2;
        m_pregrid.rowNum = 1;
        m_pregrid.m_startX = 88;
        m_pregrid.m_startY = -72;
        m_pregrid.changePageDis = 100;
        (m_pregrid.direction, m_pregrid.totaladd) = (QorGridList.ScrollDirection.VERTICAL, false);
        m_pregrid.cellTemplateObj = chooseCell.Create(m_content.Parent);
        m_pregrid.cellTemplateObj.Active = false;
        m_pregrid.InitWith<BaseHeroChooseCell>(SetUpCell);
    }

    void SetUpCell(BaseHeroChooseCell cell)
    {
        cell.p_choosecallFunc = Pick;
        cell.p_getSort = () => m_currentsorttype;
        cell.p_getIsChooseFunc = GetIsChooseHero;
        if (m_data!.m_choosetype == ChooseCellType.CHOOSE) cell.p_ItemIsSelect = SelectCell;
        cell.p_isneedshowhp = m_data.p_isshowHp;
        cell.p_showbreakNum = m_data.p_showbreakNum;
        cell.p_favortype = m_data.p_favortype;
        cell.setOpenType(m_openType);
        cell.SetHeroCellGo(m_herocellGo!);
    }

    void Build()
    {
        var menu = GetDropMnueType(m_openType);
        var index = DropMenuManager.Instance.getDropIndex(menu);
        m_currentsorttype = HeroSortMenu.TypeAt(index);
        m_dropmenu.SetData(menu, index);
        Refill();
    }

    void Refill()
    {
        SortAndShow();
        PickDefaultHero();
    }

    void SortAndShow()
    {
        HeroListManager.Instance.SortList(m_data!.p_herodatas, m_currentsorttype, m_asce);
        m_pregrid.SetData([.. m_data.p_herodatas]);
    }
}
