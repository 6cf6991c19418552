namespace StandIn;

/// <summary>Opens the windows of packs, gifts and meals for the player of <see cref="SampleLogin"/>, with sample data.</summary>
public sealed class SampleGifts : IWindowSetup
{
    const int DefaultPackId = 1711;

    public bool CanOpen(string window) => window is GIFTINFO_WND or ACTIVECHARGE_WND or GAIN_PHYSICAL_NAME;

    /// <param name="arguments">For the window of a gift, the gift's index. For the window of a pack, the pack's product number.</param>
    public void Open(StandInHost host, string window, string arguments)
    {
        if (window == GIFTINFO_WND)
            PopWindowManager.Instance.open(window, [ChargeManager.Instance.getAllGift(GiftType.TIME)[int.TryParse(arguments, CultureInfo.InvariantCulture, out var index) ? index : 0]]);
        else host.ChangePlayer(role => Begin(role, window, arguments));
    }

    static void Begin(Role role, string window, string arguments)
    {
        if (window == ACTIVECHARGE_WND)
        {
            TriggeredOffers.Offer(role, int.TryParse(arguments, CultureInfo.InvariantCulture, out var gift) ? gift : DefaultPackId);
            return;
        }
        (role.State<Meals.MealState>().ReadyMeals, role.State<Meals.MealState>().LastCountedTime) = ([1, 2], role.Game.Now);
        Meals.SendMeals(role);
    }

    public bool Advance(string window, string arguments)
    {
        if (PopWindowManager.Instance.IsFullyOpen(window)) return true;
        if (PopWindowManager.Instance.isOpen(window)) return false;
        if (window == ACTIVECHARGE_WND && ActiveChargeManager.Instance.getAllCharge() is [.., var newest]) PopWindowManager.Instance.open(window, [newest]);
        else if (window == GAIN_PHYSICAL_NAME && BuyResonManager.Instance.getHadGainPhysical()) PopWindowManager.Instance.open(window);
        else Global.httpClietnMgr.ForceHeartBeat();
        return false;
    }
}
