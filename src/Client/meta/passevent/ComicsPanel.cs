namespace Client;

/// <summary>A picture in the comic of the Lamp Pass.</summary>
public sealed class ComicsCellData(int stage, string name, string icon)
{
    public int p_stage = stage;
    public string p_name = name, p_icon = icon;
}

/// <summary>A page of the comic, with several pictures.</summary>
public sealed class ComicsPanelData
{
    public int p_comicstype, maxcount;
    public List<ComicsCellData> m_allCells = [];
    /// <summary>The path of the layout, and the layout itself once it is loaded.</summary>
    public string m_cellstring = "";
    public Template? m_celltemplate;

    public ComicsPanelData() { }

    public ComicsPanelData(int comicstype)
    {
        p_comicstype = comicstype;
        if (linkage_comics_proto.Instance.FindById(comicstype) is not { } row) return;
        (maxcount, m_cellstring) = (row.maxcount, PathManager.Instance.getUITemplatePath("Linkage/ComicsCells/" + row.templatenames));
    }

    public ComicsPanelData Clone() => (ComicsPanelData)MemberwiseClone();
}

/// <summary>Shows a page of the story.</summary>
[Template("Linkage/LinkStagePanel", "ComicNode/CellGo")]
public sealed partial class ComicsPanel : NewQorBaseCell<ComicsPanelData>
{
    Node? m_CellsGo;
    Template? m_layout;

    protected override void registEvent() => Node.GetOrAdd<QorDragScrollView>();

    protected override void initCell()
    {
        if (m_layout != m_data.m_celltemplate)
        {
            m_CellsGo?.Destroy();
            m_layout = m_data.m_celltemplate;
            m_CellsGo = m_layout?.Create(Node);
        }
        for (var i = 0; i < m_data.maxcount && m_CellsGo?.Find($"Node{i}") is { } slot; i++)
        {
            slot.Active = i < m_data.m_allCells.Count;
            if (slot.Active) slot.GetOrAdd<ComicsCell>().SetData(m_data.m_allCells[i]);
        }
    }
}
