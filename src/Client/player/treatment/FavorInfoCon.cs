namespace Client;

[Template("Favor/FavorInfoCon")]
public sealed partial class FavorInfoCon : NewQorBaseCell<BaseData>
{
    const int Width = 524, ShortListHeight = 314, TallListHeight = 460, TipGap = 60;

    static readonly Vector3 lowPosition = new(117, -31, 0), highPosition = new(117, 127, 0);

    [Node("BottomNode")] Node m_bottomNode;
    [Node("BottomNode/LockNode")] Node m_lockNode;
    [Node("BottomNode/LockNode/LockBtn/btnbg")] Node m_lockBtn;
    [Node("BottomNode/BreakNode")] Node m_breakNode;
    [Node("BottomNode/BreakNode/CellNode/{0..3}")] Node[] m_items;
    [Node("BottomNode/BreakNode/CellNode/{0..3}/icon")] UISprite[] m_itemSps;
    [Node("BottomNode/BreakNode/CellNode/{0..3}/Label")] PriceLabel[] m_itemLbs;
    [Node("BottomNode/BreakNode/BreakBtn/{bg1,bg2}")] Node[] m_glows;
    [Node("BottomNode/BreakNode/BreakBtn")] Animator m_breakMotion;
    [Node("BottomNode/BreakNode/BreakBtn/btnbg")] UISprite m_breakBtn;
    [Node("BottomNode/BreakNode/BreakBtn/btnbg/Sprite")] UISprite m_breakSp;
    [Node("Content")] Node m_content;
    [Node("Content/Node")] Node m_gridNode;
    [Node("Content/Cell")] Node m_cell;

    QorGridList m_grid = null!;
    bool m_itemenough, m_levelenough;

    long HeroId => m_data.getValueInt64(ATTR_ID);

    hero_intimacy? Favor => FavorManager.Instance.getDataById(HeroId);

    /// <summary>The cost of the next trust level: pairs of an item and its amount.</summary>
    int[][] Price => [.. (HeroUtil.Row(m_data)?.favorbreakitems.ElementAtOrDefault((Favor?.level ?? 0) - 1)?.list ?? []).Chunk(2).Take(m_items.Length)];

    public bool getismax(int level) => level == 0 || level >= int.Parse(intimacy_level_proto.Instance.Last()?.id ?? "0", CultureInfo.InvariantCulture);

    public override void init()
    {
        m_cell.Active = false;
        m_grid = m_gridNode.Add<QorGridList>();
        m_grid.cellW = 520;
        m_grid.cellH = 70;
        m_grid.m_startX = 260;
        m_grid.m_startY = -26;
        m_grid.m_riskdis = -16;
        m_grid.totaladd = false;
        m_grid.irregularity = true;
        (m_grid.direction, m_grid.cellTemplateObj) = (QorGridList.ScrollDirection.VERTICAL, m_cell);
        m_grid.InitWith<FavorInfoCell>(cell => cell.setHeroId(HeroId));
    }

    protected override void registEvent()
    {
        m_lockBtn.OnClick(() => FavorManager.Instance.send_intimacy_unlock_c2s(HeroId));
        m_breakBtn.Node.OnClick(OnclickBreak);
        foreach (var (i, item) in m_items.Index()) item.OnClick(() => ClickItem(i));
        foreach (var change in (Event<long>[])[Event.FAVOR_UPDATESTATE, Event.FAVOR_UPDATLEVEL, Event.FAVOR_UPDAT])
            Subscribe(change, id =>
            {
                if (id == HeroId) UpdateState();
            });
    }

    protected override void initCell()
    {
        foreach (var line in m_grid.GetAllCells().OfType<FavorInfoCell>()) line.setHeroId(HeroId);
        m_grid.SetData([.. FavorManager.Instance.getinfoList(Favor?.level ?? 0, m_data.getValueInt32(ATTR_PROTOID))]);
        RefreshOnChange(UpdateState);
    }

    /// <summary>Shows the price of the next level. At the highest level there is no price, so the list uses this space, too.</summary>
    void UpdateState()
    {
        var isMax = getismax(Favor?.level ?? 0);
        m_bottomNode.Active = !isMax;
        m_content.LocalPosition = isMax ? highPosition : lowPosition;
        m_grid.UpdateComponentSize(Width, isMax ? TallListHeight : ShortListHeight);
        if (isMax) return;
        (m_lockNode.Active, m_breakNode.Active) = (false, true);
        ShowPrice();
        var max = intimacy_level_proto.Instance.FindById(Favor!.level)?.upvalue ?? 0;
        m_levelenough = max > 0 && Favor.intimacy >= max;
        var isReady = m_breakMotion.Enabled = m_itemenough && m_levelenough;
        foreach (var glow in m_glows) glow.Active = isReady;
        m_breakBtn.Color = m_breakSp.Color = isReady ? ColorDefine.WHITE : ColorDefine.SYSTEM_GRAY;
    }

    void ShowPrice()
    {
        var price = Price;
        m_itemenough = true;
        for (var i = 0; i < m_items.Length; i++)
        {
            m_items[i].Active = i < price.Length;
            if (i >= price.Length) continue;
            var (item, need) = (price[i][0], price[i][1]);
            m_itemSps[i].SpriteName = ItemUtil.getIconPath(item);
            m_itemLbs[i].ShowNeeded(item, need);
            m_itemenough &= ItemUtil.getItemNum(item) >= need;
        }
    }

    void ClickItem(int index) => TipsManager.Instance.ShowItemTip(m_items[index], Price[index][0], TipGap, Price[index][1]);

    void OnclickBreak()
    {
        if (m_itemenough && m_levelenough) FavorManager.Instance.send_intimacy_break_c2s(HeroId);
        else NotifyError(m_levelenough ? "FAVORUPTIPS2_STR" : "FAVORUPTIPS1_STR");
    }
}
