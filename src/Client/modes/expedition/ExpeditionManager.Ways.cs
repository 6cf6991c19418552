using static Client.WndNameDefine;

namespace Client;

// The ways into the expedition, to its fights and back.
public sealed partial class ExpeditionManager
{
    /// <summary>The run was lost while the battle still showed.</summary>
    expedition_lose_s2c? m_losedata;

    /// <summary>Opens the way where the team stands, or the choice of a new one.</summary>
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

    /// <summary>The same by way of the city.</summary>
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

    /// <summary>The player has closed the mode's window: from a battlefield that leads home.</summary>
    public void BackFromExpedition()
    {
        if (!m_isbackformbattle || BattleManager.Instance.IsInbattle) return;
        m_isbackformbattle = false;
        WorldManager.Instance.ComeHome();
    }

    /// <summary>A battle was left. Its field still stands behind the window that opens.</summary>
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
