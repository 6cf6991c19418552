using static Client.WndNameDefine;

namespace Client;

// Opens the expedition's windows, and returns the player to the city after they are closed.
public sealed partial class ExpeditionManager
{
    /// <summary>The result of a lost expedition, to be shown after the battle.</summary>
    expedition_lose_s2c? m_losedata;

    /// <summary>
    /// Opens the map of the current expedition. If today's expedition has not started yet or is already over, opens the start window instead.
    /// </summary>
    public void OnGoEnterExpedition(bool isfrombattleandwin, int difficulty)
    {
        var windows = PopWindowManager.Instance;
        if (GetIsInApply() || GetIsFinish())
        {
            windows.hide(EXPEDITION_ENTERSECTION_WND, false);
            windows.open(EXPEDITION_ENTER_WND, [difficulty]);
            return;
        }
        windows.hide(EXPEDITION_ENTER_WND, false);
        windows.hide(EXPEDITION_PREPARE_WND, false);
        windows.open(EXPEDITION_ENTERSECTION_WND, [m_data, isfrombattleandwin]);
    }

    /// <summary>Opens the expedition's window. If the player is not in the city, returns there first.</summary>
    public void BackToGoEnterExpedition()
    {
        if (SceneManager.Instance.P_IsInMainCity)
        {
            OnGoEnterExpedition(false, 0);
            return;
        }
        WorldManager.Instance.addSceneChangedFunc(_ => OnGoEnterExpedition(false, 0), null, WorldManager.SceneCallPriority.BACK_WND, null, false);
        WorldManager.Instance.backToMainCity(true, BackCityFrom.NORMAL);
    }

    /// <summary>Called when the player closes an expedition window. If a battlefield is behind the window, returns to the city.</summary>
    public void BackFromExpedition()
    {
        if (!m_isbackformbattle || BattleManager.Instance.IsInbattle) return;
        m_isbackformbattle = false;
        WorldManager.Instance.ReturnToTown();
    }

    /// <summary>Opens the expedition's window after a battle. The battlefield remains visible behind it.</summary>
    public void BackFormBattle(bool iswin)
    {
        OnGoEnterExpedition(iswin, 0);
        DoAfterBackFromExpeditionBattle();
        m_isbackformbattle = true;
    }

    public void DoAfterBackFromExpeditionBattle()
    {
        if (m_losedata is { } lost) DoShowLoseWnd(lost);
        m_losedata = null;
    }

    public void DoShowLoseWnd(expedition_lose_s2c gg) => PopWindowManager.Instance.open(EXPEDITION_FAIL_WND, [gg]);
}
