using static Client.Event;

namespace Client;

/// <param name="p_lastId">The ID of the floor whose loan hero is shown first. If it is 0, the window starts with a new hero. If no hero is new, it
/// starts with one who has reached all goals.</param>
public sealed record AdventureAssistantWndData(List<AdventureAssistVo> p_assists, int p_lastId);

/// <summary>Shows a tower's loan heroes (heroes whom the player can borrow for one floor each). Each hero has a page.</summary>
public sealed partial class AdventureAssistantWnd : BaseWnd
{
    [Argument] AdventureAssistantWndData m_data;
    [Asset(PathManager.BASE_ITEM_CELL_PATH)] Template itemCell;
    [Asset(PathManager.BASE_HERO_HALF_CELL_PATH)] Template halfCell;
    [Asset(PathManager.BASE_HEROSELET_PATH)] Template selectCell;
    [Node("shownode")] Node shownode;
    [Node("shownode/contentview/content")] QorGridList m_grid;
    [Node("shownode/contentview/leftrow")] Node leftrow;
    [Node("shownode/contentview/rightrow")] Node rightrow;

    UILabel titleLb = null!;

    public override void SetFrame(Template frame)
    {
        var node = AddNamedFrame(frame, "");
        node.SiblingIndex = 0;
        titleLb = (node.Find("shownode/titlenode/titleLb") ?? node.Child("shownode/titleLb")).Get<UILabel>()!;
    }

    /// <summary>Updates the heroes in the window, and removes those whom the player can no longer borrow.</summary>
    public void OnDataReplaced()
    {
        if (!GetIsBaseWndTriggerComplete()) return;
        m_data = new AdventureAssistantWndData([.. m_data.p_assists.Select(static old => AdventureManager.Instance.GetAssistDataById(old.p_id)).OfType<AdventureAssistVo>()], CurrentAssist?.p_id ?? 0);
        if (m_data.p_assists.Count > 0) initWnd();
        else Hide();
    }

    AdventureAssistVo? CurrentAssist => m_grid.getDatas().ElementAtOrDefault(m_grid.CrtPage - 1) as AdventureAssistVo;

    protected override void onInitLoadCompleted()
    {
        m_grid.OnTweenEndCall += InitTitle;
        var rows = shownode.Add<QorGridRow>();
        rows.InitRow(leftrow, rightrow);
        m_grid.InitWith<AdventureAssistantCell>(cell => cell.SetBaseHeroPrefab(selectCell, halfCell, itemCell), rows);
    }

    protected override void registEvent()
    {
        Subscribe(ADVENTURE_ASSIST_DELETE, OnAssistDelete);
        Subscribe(ADVENTURE_ASSIST_ISNEW, id => (m_grid.GetCellById(id) as AdventureAssistantCell)?.UpdateIsNew());
    }

    protected override void initWnd()
    {
        m_grid.SetData([.. m_data.p_assists], FirstPage() + 1, true, true);
        InitTitle();
    }

    int FirstPage()
    {
        var assists = m_data.p_assists;
        if (m_data.p_lastId != 0) return Math.Max(0, assists.FindIndex(assist => assist.p_id == m_data.p_lastId));
        return assists.FindIndex(static assist => assist.GetIsNew()) is >= 0 and var fresh ? fresh : Math.Max(0, assists.FindIndex(static assist => assist.GetIsFin()));
    }

    void InitTitle()
    {
        if (CurrentAssist is { } assist)
            titleLb.Text = Text("ADVENTURE_ASSISTANT_TITLE_STR", Text(instance_explore_level_proto.Instance.FindById(assist.p_id)?.name));
    }

    void OnAssistDelete(int id)
    {
        m_grid.RemoveCellByData(Array.Find(m_grid.getDatas(), data => ((AdventureAssistVo)data).p_id == id));
        if (m_grid.getDatas().Length == 0) Hide();
        else InitTitle();
    }
}
