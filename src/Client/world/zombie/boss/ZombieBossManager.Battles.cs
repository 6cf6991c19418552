namespace Client;

// The way into a fight against a boss, and back to the boss window.
public sealed partial class ZombieBossManager
{
    /// <summary>Whether the boss window is open over the battlefield. The town is loaded when the window closes.</summary>
    bool m_isbackformbattle;
    bool m_isfightselfboss;
    /// <summary>The player whose boss was fought last.</summary>
    long m_bossownId;

    public void send_zombie_boss_fight_c2s(long id, bool isfightselfboss, long bossownId)
    {
        (m_isfightselfboss, m_bossownId) = (isfightselfboss, bossownId);
        ZombieBossPacket.send_zombie_boss_fight_c2s(id);
    }

    /// <summary>Returns to the boss window, or to the town if there is no boss any more.</summary>
    public void BackFormBattle(bool iswin)
    {
        if (!m_isfightselfboss)
        {
            WorldManager.Instance.addSceneChangedFunc(_ => AskAgain(), null, WorldManager.SceneCallPriority.BACK_WND, null, false);
            WorldManager.Instance.backToMainCity(true, BackCityFrom.NORMAL);
        }
        else if (GetHadBoss())
        {
            m_isbackformbattle = true;
            send_zombie_boss_query_info_c2s();
        }
        else WorldManager.Instance.backToMainCity(true, BackCityFrom.NORMAL);
    }

    /// <summary>Called when the boss window has closed. Returns to the town after a fight.</summary>
    public void BackFromZombieBoss()
    {
        if (!m_isbackformbattle || BattleManager.Instance.IsInbattle) return;
        m_isbackformbattle = false;
        WorldManager.Instance.ComeHome();
    }

    void AskAgain()
    {
        send_zombie_boss_query_friend_list_c2s();
        if (m_bossownId != 0) send_zombie_boss_query_friend_boss_c2s(m_bossownId);
    }
}
