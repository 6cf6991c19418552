namespace Client;

/// <summary>
/// A mark above an obstacle in the town editor. Shows a button for selecting the obstacle, or the obstacle's number in the order of clearing.
/// </summary>
public sealed class BuildingEditorCleanUpHead(BuildingVo data) : BuildingEditorBaseHead(data, "Building/BuildingEditorCleanUpHead")
{
    BuildingEditorCleanUpHeadUI? m_headUI;

    public override void updatePos()
    {
        Place(m_headUI?.GetTopForm(), m_topform);
        Place(m_headUI?.GetBottomForm(), m_bottomform);
    }

    public override void UpdateUI() => m_headUI?.UpdateUI();

    protected override void Fill(Node head)
    {
        m_headUI = head.Add<BuildingEditorCleanUpHeadUI>();
        m_headUI.setData(m_data);
    }
}

[Template("Building/BuildingEditorCleanUpHead")]
public sealed partial class BuildingEditorCleanUpHeadUI : WoxComponent
{
    const string ChosenSprite = "qinglidi", QueuedSprite = "qinglidi2";

    [Node("cleanupnode/canclean")] Node m_cancleannode;
    [Node("cleanupnode/canclean/iconsp")] Node m_cleanBtn;
    [Node("cleanupnode/indexsp")] UISprite m_cleanupindexSp;
    [Node("cleanupnode/indexsp/indexLb")] UILabel m_cleanupindexLb;
    BuildingVo m_data = null!;

    public Node GetTopForm() => m_cancleannode;
    public Node GetBottomForm() => m_cleanupindexSp.Node;

    public void setData(BuildingVo data)
    {
        m_data = data;
        m_cleanBtn.OnClick(() => BuildingCityManager.Instance.OnEditorChooseBuilding(m_data));
        UpdateUI();
    }

    /// <summary>
    /// Shows the button for selecting the obstacle. If the obstacle is already selected or waiting to be cleared, shows its position in the order of
    /// clearing instead. Waiting obstacles come before selected ones.
    /// </summary>
    public void UpdateUI()
    {
        var (waits, chosen) = (BuildingManager.Instance.GetRemoveIndexInQueue(m_data.p_id), BuildingCityManager.Instance.GetIndexInChooseBuildingsId(m_data.p_id));
        m_cancleannode.Active = waits < 0 && chosen < 0;
        m_cleanupindexSp.Node.Active = !m_cancleannode.Active;
        m_cleanupindexSp.SpriteName = waits < 0 ? ChosenSprite : QueuedSprite;
        var index = waits < 0 ? BuildingManager.Instance.GetInRemoveQueueCount() + chosen : waits;
        m_cleanupindexLb.Text = (index + 1).ToString(CultureInfo.InvariantCulture);
    }
}
