namespace Client;

public static class AmuletDefance
{
    /// <summary>The row with the gold price of new skills.</summary>
    public const string REFORMGOLD = "1";
    /// <summary>The row with the ID of the item that can pay for new skills instead of gold.</summary>
    public const string REFORMITEMCOUNT = "2";

    // The highest levels of an amulet's main skill and of its additional skills.
    public const int MAXMAINSKILL = 1;
    public const int MAXSECENDSKILL = 2;
}
