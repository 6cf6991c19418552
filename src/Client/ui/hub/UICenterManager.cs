namespace Client;

/// <summary>The screen under all windows: the city's, or the battle's.</summary>
public sealed class UICenterManager : BaseManager<UICenterManager>
{
    /// <summary>The player is asked whether to leave the battle.</summary>
    public bool IsBattleExitAsked { get; private set; }

    public void ShowBattleExitTip() => IsBattleExitAsked = true;
}
