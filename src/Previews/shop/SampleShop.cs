namespace StandIn;

/// <summary>
/// Opens the shop for a player with an active card, which brings daily rewards. Can also open the window in which players sell a crop to the Snack
/// Bar.
/// </summary>
public sealed class SampleShop : IWindowSetup
{
    const int CardDays = 12;
    const string DefaultArguments = "0, 0";

    public bool CanOpen(string window) => window is MALL_WND or SNACKINFO_WND;

    public void Prepare(Role role) => role.State<NightCard.Nights>().EndDay = role.Game.Today + CardDays;

    public void Open(StandInHost host, string window, string arguments)
    {
        if (window == SNACKINFO_WND)
        {
            // Does nothing if the player has no crops yet, since the window needs one.
            if (ItemManager.Instance.getCityItemByType((int)ItemDefine.Item_FoodType.CORY) is [var crop, ..]) PopWindowManager.Instance.open(window, [crop]);
        }
        else WindowSetups.Open(window, arguments.Length > 0 ? arguments : DefaultArguments);
    }
}
