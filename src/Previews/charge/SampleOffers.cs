namespace StandIn;

/// <summary>
/// Prepares a player with bought and spent gold, and opens the windows of the events that reward this. Works even if these events are not running.
/// </summary>
sealed class SampleOffers : IWindowSetup
{
    const int Gold = 680;

    public bool CanOpen(string window) => window is CHARGEFEEDBACK_WND or CHARGEONCEBACK_WND or ACC_COST_WND;

    public void Prepare(Role role)
    {
        var (purchases, spent) = (role.During<Rebates.Purchased>(EventCalendar.Rebates), role.During<Spending.Spent>(EventCalendar.Spending));
        purchases.Amount = spent.Amount = Gold;
        purchases.ClaimedGoals = [100];
        spent.ClaimedGoals = [200];
        purchases.ProductsWithReward = [1001];
    }

    public void Open(StandInHost host, string window, string arguments)
    {
        host.ChangePlayer(static role =>
        {
            var week = (role.Game.Now - Season.Day, role.Game.Now + 6 * Season.Day);
            role.Game.Get<Rebates>().SendState(role, week);
            role.Game.Get<Spending>().SendState(role, week);
        });
    }

    public bool Advance(string window, string arguments)
    {
        if (PopWindowManager.Instance.isOpen(window)) return PopWindowManager.Instance.IsFullyOpen(window);
        if (AccCostManager.Instance.GetIsInActivity() && ChargeFeedbackManager.Instance.SingleFeedIsOpen()) PopWindowManager.Instance.open(window);
        else Global.httpClietnMgr.ForceHeartBeat();
        return false;
    }
}
