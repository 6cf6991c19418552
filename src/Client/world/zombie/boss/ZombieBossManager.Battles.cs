namespace Client;

// The way into a fight with a boss, and back to its window.
public sealed partial class ZombieBossManager
{
    /// <summary>The window stands over the field of the battle; behind it, the city waits.</summary>
    bool m_isbackformbattle;
    bool m_isfightselfboss;
    /// <summary>Before whose wall the last fight was.</summary>
    long m_bossownId;

    public void send_zombie_boss_fight_c2s(long id, bool isfightselfboss, long bossownId)
    {
        (m_isfightselfboss, m_bossownId) = (isfightselfboss, bossownId);
        ZombieBossPacket.send_zombie_boss_fight_c2s(id);
    }

    /// <summary>Back to the boss, if there still is one.</summary>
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

    /// <summary>The window of a boss has closed.</summary>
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
