using static Client.WndNameDefine;

namespace Client;

// Opens the expedition, also after a fight.
public sealed partial class ExpeditionManager
{
    /// <summary>The result of a lost expedition, to be shown after the battle.</summary>
    expedition_lose_s2c? m_losedata;

    /// <summary>Opens the map of the current expedition, or the start of a new one.</summary>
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

    /// <summary>Opens the expedition in the city, and returns there first if necessary.</summary>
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

    /// <summary>Called when the player closes an expedition window. Returns to the city if a battlefield is behind it.</summary>
    public void BackFromExpedition()
    {
        if (!m_isbackformbattle || BattleManager.Instance.IsInbattle) return;
        m_isbackformbattle = false;
        WorldManager.Instance.ComeHome();
    }

    /// <summary>Opens the expedition after a battle. The battlefield remains behind the window.</summary>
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
