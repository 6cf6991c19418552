namespace Client;

/// <summary>Lets the player publish a wish for items, which other guild members can donate. Each player has one wish a day.</summary>
public sealed partial class DonateApplyWnd : BaseWnd
{
    /// <summary>The donation that the player has already requested from the guild. Null if there is none.</summary>
    [Argument] g_donate? m_donate;
    [Asset(PathManager.BASE_ITEM_CELL_PATH)] Template itemCell;
    [Node("Content/Node")] QorGridList m_grid;
    [Node] Node BtnNode;
    [Node("Bgnode/curresnode/ressp")] Node resSp;
    [Node("Bgnode/curresnode/resLb")] UILabel resLb;

    guild_donate_protoItem? m_chooseItem;

    static int Level => GuildManager.Instance.getData().p_guild_level;

    public override void SetFrame(Template frame) => AddFrame(frame, "GUILD_TASK_PUBLISH_STR", GuildManager.HostSprite);

    protected override void registEvent()
    {
        m_grid.OnCreateCell += node =>
        {
            var cell = node.GetOrAdd<DonateApplyCell>();
            cell.setItemGo(itemCell);
            cell.setAction(ClickAction);
        };
        m_grid.init();
        BtnNode.OnClick(OnClickBtn);
    }

    protected override void initWnd()
    {
        resSp.GetOrAdd<BaseResTips>().setProtoId(ResourceTypeDefine.GUILD_SCORE, 0, true);
        RefreshOnChange(InitCurRes);
        m_grid.SetData([.. RowsForLevel(guild_donate_proto.Instance._table, Level)], 0, false, false);
    }

    /// <summary>
    /// Returns one table row for each item: the row with the highest level that the guild has reached, or the row with the lowest level if the guild
    /// has reached none.
    /// </summary>
    internal static List<guild_donate_protoItem> RowsForLevel(IEnumerable<guild_donate_protoItem> rows, int level)
    {
        var offered = new List<guild_donate_protoItem>();
        foreach (var row in rows)
        {
            var held = offered.Find(each => each.demandid == row.demandid);
            if (held is not null && !IsBetter(row.level, held.level, level)) continue;
            if (held is not null) offered.Remove(held);
            offered.Add(row);
        }
        return offered;
    }

    static bool IsBetter(int next, int held, int level) =>
        next == level || held < next && next < level || level < next && next < held || next < level && level < held;

    void InitCurRes() => resLb.Text = NumberTexts.Of(MainCharManager.Instance.getAttrValueInt32(AttrKeyDefine.ATTR_SELF_GUILD_SCORE));

    void ClickAction(guild_donate_protoItem? row)
    {
        m_chooseItem = row ?? m_chooseItem;
        foreach (var cell in m_grid.GetAllCells().OfType<DonateApplyCell>()) cell.setChooseAction(m_chooseItem);
    }

    void OnClickBtn()
    {
        if (m_chooseItem is null) Notify("GUILD_DONATETIPS_1_STR");
        else if (DonateManager.Instance.getIsIssue()) Notify("GUILD_DONATETIPS_4_STR");
        else if (Level < m_chooseItem.level) Notify("GUILD_DONATETIPS_3_STR");
        else if (m_donate is null || IsFulfilled(m_donate)) Publish();
        else DialogManager.Instance.showDialog(Text("GUILD_DONATETIPS_STR", RefundOf(m_donate)), _ => Publish(), null);
    }

    static bool IsFulfilled(g_donate wish) => guild_donate_proto.Instance.FindById(wish.protoid) is { } row && wish.cur_value >= row.demandnum;

    /// <summary>Replacing a wish refunds the price of the items that have not been donated yet.</summary>
    internal static int RefundOf(g_donate wish) => guild_donate_proto.Instance.FindById(wish.protoid) is { demandnum: > 0 } row
        ? (int)((float)(row.demandnum - wish.cur_value) / row.demandnum * row.demandpoint)
        : 0;

    void Publish() => DonateManager.Instance.send_guild_donate_publish_c2s(m_chooseItem!.Number);
}

[Template("Guild/DonateApplyCell")]
public sealed partial class DonateApplyCell : NewQorBaseCell<guild_donate_protoItem>
{
    [Node] Node bg;
    [Node("bg/ItemNode")] Node ItemNode;
    [Node("bg/ChooseSp")] Node ChooseSp;
    [Node("bg/nameLb")] UILabel nameLb;
    [Node("bg/PointNode")] Node PointNode;
    [Node("bg/PointNode/PointDesLb")] UILabel PointDesLb;
    [Node("bg/PointNode/ressp")] Node ressp;
    [Node("bg/PointNode/PointNumLb")] PriceLabel PointNumLb;
    [Node("bg/OpenDesLb")] UILabel OpenDesLb;

    Template itemCell = null!;
    Action<guild_donate_protoItem?> choose = null!;

    [NotForScripts]
    public void setItemGo(Template template) => itemCell = template;

    [NotForScripts]
    public void setAction(Action<guild_donate_protoItem?> action) => choose = action;

    public void setChooseAction(guild_donate_protoItem? chosen) => ChooseSp.Active = chosen is not null && chosen.demandid == m_data?.demandid;

    protected override void registEvent() => bg.OnClick(() => choose(m_data));

    protected override void initCell()
    {
        const int gap = 10, wide = 25;
        GuildItemDisplay.Show(ItemNode, itemCell, m_data.demandid, m_data.demandnum);
        nameLb.Text = $"{ItemUtil.getItemName(m_data.demandid)} ×{m_data.demandnum}";
        var isOpen = GuildManager.Instance.getData().p_guild_level >= m_data.level;
        (OpenDesLb.Node.Active, PointNode.Active) = (!isOpen, isOpen);
        OpenDesLb.Text = Text("GUILD_OPENLEVEL_STR", m_data.level);
        PointNumLb.Show(ResourceTypeDefine.GUILD_SCORE, m_data.demandpoint);
        var x = PointDesLb.Node.LocalPosition.X + PointDesLb.Width + gap;
        (ressp.LocalPosition, PointNumLb.Node.LocalPosition) = (new Vector3(x + gap, ressp.LocalPosition.Y, 0), new Vector3(x + gap + wide, PointNumLb.Node.LocalPosition.Y, 0));
        choose(null);
    }
}
