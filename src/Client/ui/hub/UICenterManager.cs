namespace Client;

/// <summary>The screen under all windows: the city's, or the battle's.</summary>
public sealed class UICenterManager : BaseManager<UICenterManager>
{
    /// <summary>The player is asked whether to leave the battle.</summary>
    public bool IsBattleExitAsked { get; private set; }

    public void ShowBattleExitTip() => IsBattleExitAsked = true;

    /// <summary>Shows or hides everything below the windows.</summary>
    public void setMainUILayerActive(bool active) => UIManager.Instance.mainUILayer?.Active = active;

    /// <summary>Windows have opened or closed: some hide parts of the main screen.</summary>
    public void onHideOrShowWndToChangeMainUI() { }
}
