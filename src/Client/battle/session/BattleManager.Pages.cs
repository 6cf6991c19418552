namespace Client;

// The battle that runs, and the pages about its fighters.
public sealed partial class BattleManager
{
    /// <summary>Nobody is looked at in the midst of a blow.</summary>
    public void DoOpenBattleBuffInfoWnd(BattleBaseController? controller, BattleCheckInfoWnd.BattleCheckInfoWndType type, object? firstparames)
    {
        if (controller is not null && IsInbattle && !controller.getIsInAction(true))
            OpenPausing(WndNameDefine.BATTLE_CHECKINFO_WND, [new BattleCheckInfoWndData(controller, type, firstparames)]);
    }
}
