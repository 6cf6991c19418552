namespace Client;

// The battle that runs, and the pages about its fighters.
public sealed partial class BattleManager
{
    /// <summary>The page that was last asked for.</summary>
    public BattleCheckInfoWndData? AskedPage { get; private set; }

    public void DoOpenBattleBuffInfoWnd(BattleBaseController? controller, BattleCheckInfoWnd.BattleCheckInfoWndType type, object? firstparames)
    {
        if (controller is not null && IsInbattle && !controller.getIsInAction(true)) AskedPage = new(controller, type, firstparames);
    }
}
