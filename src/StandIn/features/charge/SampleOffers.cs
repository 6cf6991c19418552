using Client;

namespace StandIn;

/// <summary>A player who has spent some gold, for the windows that pay it back. They go on for a week: "--days" leads there.</summary>
sealed class SampleOffers : ITrial
{
    const int Gold = 680;

    public bool Leads(string window) => window is WndNameDefine.CHARGEFEEDBACK_WND or WndNameDefine.CHARGEONCEBACK_WND or WndNameDefine.ACC_COST_WND;

    public void Prepare(Role role)
    {
        var (had, spent) = (role.During<Rebates.Purchased>(Almanac.Rebates), role.During<Spending.Spent>(Almanac.Spending));
        had.Amount = spent.Amount = Gold;
        had.Claimed = [100];
        spent.Claimed = [200];
        had.Single = [1001];
    }
}
