namespace Client;

// Shows the player's fallen heroes one after the other, while the battle waits.
public sealed partial class BattleCore
{
    /// <summary>The delay after the first death, since the same attack may kill others.</summary>
    const int DeadShowDelay = 5 * BattleDefine.FRAME_TIME;

    readonly Queue<BattleBaseController> m_needdeadshowlist = [];
    int? m_firstdeadTime;
    Action? m_deadshowhold;

    public void addDeadShow(BattleBaseController deadcontroller)
    {
        m_needdeadshowlist.Enqueue(deadcontroller);
        if (m_deadshowhold is null) m_firstdeadTime ??= m_battleTime;
    }

    void UpdateBattleDeadShow()
    {
        if (m_battleTime - m_firstdeadTime is not >= DeadShowDelay) return;
        m_firstdeadTime = null;
        m_deadshowhold = Hold();
        updateDeadShow();
    }

    void updateDeadShow()
    {
        if (m_needdeadshowlist.TryDequeue(out var dead))
        {
            BattleManager.Instance.OpenPausing(WndNameDefine.BATTLE_HERO_DEAD_WND, [dead.p_data.getValueInt32(AttrKeyDefine.ATTR_CLOTH_DISPLAYID)], dead.setRealDeadAction);
            return;
        }
        CallOnce(ref m_deadshowhold);
    }

    /// <summary>Called when a fallen hero's death animation has ended.</summary>
    public void onRealDeadActionEnd()
    {
        if (m_deadshowhold is not null) updateDeadShow();
    }
}
