using static Shared.ExploreDefine;
using static Client.LoadingBaseTransferWnd;

namespace Client;

// Shows the team's moves between sites.
public sealed partial class ExploreEnterSectionWnd
{
    bool m_isrowmoving;
    int m_cursuitId;
    /// <summary>The type of the site to which the latest move led. 0 before the first move.</summary>
    int m_cursuitType;
    /// <summary>The number of the current move, so that a callback can check whether a newer move has started.</summary>
    int move;
    bool hasLeftFloor;

    public bool GetIsMoving() => m_isrowmoving;

    void _playMoveToCurAction(int updateType, int site, int siteType)
    {
        m_pathcells.ForEach(static cell => cell.SetStartMoving());
        m_cursuitId = site;
        m_cursuitType = siteType;
        m_isrowmoving = true;
        move++;
        switch ((EnterSiteCurUpdateType)updateType)
        {
            case EnterSiteCurUpdateType.PROP_UPDATE:
                m_marker.Vanish(TeleportMarker);
                break;
            case EnterSiteCurUpdateType.TRANSPORT_UPDATE:
                m_marker.Vanish(LeaveFloor);
                break;
            default:
                m_marker.Walk(GetSiteCellPos(site), Arrive);
                break;
        }
    }

    void Arrive()
    {
        _initCurSitePos(m_cursuitId);
        OnRowMoveEnd();
    }

    void TeleportMarker()
    {
        _initCurSitePos(m_cursuitId);
        m_marker.Appear(OnRowMoveEnd);
    }

    void LeaveFloor()
    {
        m_marker.StopEffect();
        hasLeftFloor = true;
        var left = move;
        LoadingManager.Instance.ShowLoadTransfer(LoadingTransferType.BATTLE_TO_NEXTBATTLE, true, () =>
        {
            if (IsDestroyed || left != move) return;
            ShowNewFloor();
            m_marker.Appear(OnRowMoveEnd);
        });
    }

    /// <summary>Shows the new floor as soon as the transition covers the old one.</summary>
    protected override void OnUpdate()
    {
        if (hasLeftFloor && LoadingManager.Instance.GetIsShowLoadingTransfer()) ShowNewFloor();
    }

    void ShowNewFloor()
    {
        if (!hasLeftFloor) return;
        hasLeftFloor = false;
        ShowFloor();
    }

    void OnRowMoveEnd()
    {
        m_isrowmoving = false;
        ExploreManager.Instance.OnMoveToSiteEndToAction();
        // If the next move has already started, does not update the routes yet. They are updated at the end of that move.
        if (m_isrowmoving) return;
        m_pathcells.ForEach(static cell => cell.UpdateIsGoNext());
        UpdatePathsOf(m_data.p_cur_site);
    }
}
