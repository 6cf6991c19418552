using static Client.ExploreDefine;
using static Client.LoadingBaseTransferWnd;

namespace Client;

// From site to site. What awaits the team there happens once it has arrived.
public sealed partial class ExploreEnterSectionWnd
{
    bool m_isrowmoving;
    int m_cursuitId;
    /// <summary>What kind of site the latest move led to; 0 before the first.</summary>
    int m_cursuitType;
    /// <summary>Counts the moves: whoever waits for the end of one sees whether another has begun.</summary>
    int move;
    bool isFloorLeft;

    public bool GetIsMoving() => m_isrowmoving;

    void _playMoveToCurAction(int updateType, int site, int siteType)
    {
        m_pathcells.ForEach(static cell => cell.SetStartMoving());
        (m_cursuitId, m_cursuitType, m_isrowmoving) = (site, siteType, true);
        move++;
        switch ((EnterSiteCurUpdateType)updateType)
        {
            case EnterSiteCurUpdateType.PROP_UPDATE:
                m_marker.Vanish(Leap);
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

    void Leap()
    {
        _initCurSitePos(m_cursuitId);
        m_marker.Appear(OnRowMoveEnd);
    }

    void LeaveFloor()
    {
        m_marker.StopEffect();
        isFloorLeft = true;
        var left = move;
        LoadingManager.Instance.ShowLoadTransfer(LoadingTransferType.BATTLE_TO_NEXTBATTLE, true, () =>
        {
            if (IsDestroyed || left != move) return;
            TakeNewFloor();
            m_marker.Appear(OnRowMoveEnd);
        });
    }

    /// <summary>The new floor comes up below the still of the old one.</summary>
    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (isFloorLeft && LoadingManager.Instance.GetIsShowLoadingTransfer()) TakeNewFloor();
    }

    void TakeNewFloor()
    {
        if (!isFloorLeft) return;
        isFloorLeft = false;
        ShowFloor();
    }

    void OnRowMoveEnd()
    {
        m_isrowmoving = false;
        ExploreManager.Instance.OnMoveToSiteEndToAction();
        // The way on begins at once, and these ways belong to the floor that it leaves.
        if (m_isrowmoving) return;
        m_pathcells.ForEach(static cell => cell.UpdateIsGoNext());
        ShowWaysOf(m_data.p_cur_site);
    }
}
