/*
 * Loads the prefabs for the line and the ring asynchronously and places them once both exist.
 * SetData stores the points and starts the load if needed, and the load's callback then draws
 * whatever points were stored last. Until then getIsReady is false, so a new start or target is
 * only remembered.
 */
namespace Client;

/// <summary>A line on the ground, with a ring around its target. It becomes visible when the line and the ring have loaded.</summary>
public sealed class MapLineMesh
{
    static readonly string[] MAPLINEMESH_PATH = ["Prefabs/Item/MapLine/MapLine.prefab", "Prefabs/PublishEffects/tongyong/yindaoguangquan.prefab"];
    static readonly Vector3 aboveGround = new(0, 0.03f, 0);

    object[] assets = [];
    Node? m_maplineGo, m_mapTargetCircleGo;
    LuviaLine_Base? m_linerender;
    bool isLoading, m_ishavedata, m_destroy;
    Vector3 m_startPoint, m_targetPoint;

    public int m_instuctId { get; private set; }

    /// <summary>An additional effect at the line's target. Removed together with the line, or when the target changes.</summary>
    public BaseEffect? m_targetEffect { get; set; }

    public void SetData(int instuctId, Vector3 startpos, Vector3 endpos)
    {
        m_instuctId = instuctId;
        m_startPoint = startpos;
        m_targetPoint = endpos;
        m_ishavedata = true;
        // Prevents a second load while one is running. If a load did not deliver both templates,
        // m_linerender is still null, so the next SetData tries again.
        if (!isLoading && m_linerender is null) Load();
        refreshRadarMap();
    }

    [ForScripts] public void updateStartPos(Vector3 startpos)
    {
        m_startPoint = startpos;
        onStartPosUpdate();
    }

    public bool getIsReady() => m_linerender is not null && m_ishavedata;

    public void dispose()
    {
        // Tells a load that is still running to clean up when it ends. A repeated call does no
        // harm, since the assets and nodes are forgotten after the first one.
        m_destroy = true;
        foreach (var asset in assets) GameInterface.sceneAssetMgr!.release(asset);
        assets = [];
        if (m_maplineGo.Exists()) m_maplineGo.Destroy();
        if (m_mapTargetCircleGo.Exists()) m_mapTargetCircleGo.Destroy();
        m_maplineGo = m_mapTargetCircleGo = null;
        m_linerender = null;
        RemoveEffect();
    }

    void Load()
    {
        isLoading = true;
        GameInterface.sceneAssetMgr!.getResourcesInterface(MAPLINEMESH_PATH, found =>
        {
            isLoading = false;
            // Stored before the checks below, so that dispose can release the assets even if no
            // nodes are created.
            assets = [.. found.OfType<object>()];
            // The line was disposed during the load, when there was nothing to release yet, so
            // dispose runs again for the assets that have just arrived.
            if (m_destroy)
            {
                dispose();
                return;
            }
            if (found is not [Template line, Template ring]) return;
            m_maplineGo = line.Create();
            m_mapTargetCircleGo = ring.Create();
            m_linerender = m_maplineGo.Child("MapLine").Get<LuviaLine_Base>();
            refreshRadarMap();
        });
    }

    void refreshRadarMap()
    {
        if (!getIsReady()) return;
        RemoveEffect();
        m_mapTargetCircleGo!.Position = m_targetPoint + aboveGround;
        onStartPosUpdate();
    }

    void onStartPosUpdate()
    {
        if (!getIsReady()) return;
        m_linerender!.reset(2);
        m_linerender.AddPoint(m_startPoint);
        m_linerender.AddPoint(m_targetPoint);
        m_linerender.refreshLine();
    }

    void RemoveEffect()
    {
        m_targetEffect?.endAndDispose();
        m_targetEffect = null;
    }
}
