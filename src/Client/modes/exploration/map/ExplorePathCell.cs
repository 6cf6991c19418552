namespace Client;

/// <summary>A route between two sites on the map.</summary>
[Template("Explore/ExplorePathCell")]
public sealed partial class ExplorePathCell : NewQorBaseCell<int>
{
    /// <summary>Returns a site's position on the map. Must be set before SetData is called.</summary>
    public Func<int, Vector3> p_getSitePos = null!;

    [Node] Node passnode;
    [Node("passnode/pathsp")] UISprite m_pathSp;
    [Node("passnode/hadpassnode")] UISprite m_hadpassnode;
    [Node("effectnode")] Node m_effectnode;

    int m_pathId => m_data;

    protected override void initCell()
    {
        var (first, way) = Measure();
        Node.LocalPosition = first;
        PathStrip.Lay(passnode, way, m_pathSp, m_hadpassnode);
        UpdateIsPassed();
        UpdateIsGoNext();
    }

    public bool ConnectsTo(int site) => ExploreFloorData.SitesOf(m_pathId) is var (first, second) && (first == site || second == site);

    public void UpdateIsPassed()
    {
        var isPassed = ExploreManager.Instance.GetIsPassRoute(m_pathId);
        (m_pathSp.Node.Active, m_hadpassnode.Node.Active) = (!isPassed, isPassed);
    }

    /// <summary>Shows an arrow if the team can take this route next. The arrow points away from the team.</summary>
    public void UpdateIsGoNext()
    {
        m_effectnode.Active = ExploreManager.Instance.GetIsWillGoPassRoute(m_pathId);
        if (!m_effectnode.Active) return;
        var (_, way) = Measure();
        var isForward = ExploreManager.Instance.GetIsCurrentSite(ExploreFloorData.SitesOf(m_pathId).First);
        m_effectnode.LocalPosition = isForward ? Vector3.Zero : way;
        m_effectnode.LocalAngles = new Vector3(0, 0, PathStrip.AngleOf(way) + (isForward ? 0 : 180));
    }

    public void SetStartMoving() => m_effectnode.Active = false;

    (Vector3 First, Vector3 Way) Measure()
    {
        var (first, second) = ExploreFloorData.SitesOf(m_pathId);
        var start = p_getSitePos(first);
        return (start, p_getSitePos(second) - start);
    }
}
