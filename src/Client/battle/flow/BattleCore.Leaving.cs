/*
 * Pauses and resumes the battle by swapping m_statu with a saved state, and tears down its
 * fighters, projectiles and marks in destroyAll.
 */
namespace Client;

// Pauses the battle, and removes its objects from the scene.
public sealed partial class BattleCore
{
    BattleStatu m_pauseBackup;

    public void pauseBattle()
    {
        // Refusing a second pause matters, because it would save GAME_PAUSE as the state to return
        // to, and resumeBattle could then no longer leave the pause.
        if (m_statu is BattleStatu.GAME_PAUSE or BattleStatu.END) return;
        (m_pauseBackup, m_statu) = (m_statu, BattleStatu.GAME_PAUSE);
        foreach (var figure in Figures) figure.pauseAction();
        if (p_screen is not null) EffectManager.Instance.pause();
    }

    [ForScripts] public void resumeBattle()
    {
        if (m_statu != BattleStatu.GAME_PAUSE) return;
        m_statu = m_pauseBackup;
        foreach (var figure in Figures) figure.resumeAction();
        if (p_screen is not null) EffectManager.Instance.resume();
    }

    List<GOBaseCreature> Figures =>
        [.. m_teams.SelectMany(static team => team.getMembers()).Select(static member => member.p_creature).OfType<GOBaseCreature>().Where(static figure => !figure.isDesTroyed)];

    public void destroyAll()
    {
        // Copies the members first, so that ToDestroy may change the teams' lists during the loop.
        foreach (var member in m_teams.SelectMany(static team => team.AllMembers).ToArray()) member.ToDestroy();
        m_dynamicCreating.ForEach(static call => call.p_controller.ToDestroy());
        closeAllActionEffect();
        m_jointshow?.Clear();
        PlaceRings.Release();
        Array.ForEach(AllMarks, static marks => marks.End());
    }
}
