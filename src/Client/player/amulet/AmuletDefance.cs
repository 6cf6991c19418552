namespace Client;

public static class AmuletDefance
{
    /// <summary>The ID of the row in amulet_common_proto with the price of new skills, in gold.</summary>
    public const string REFORMGOLD = "1";
    /// <summary>
    /// The ID of the row in amulet_common_proto that names an item. Players can use this item instead of gold to pay for new skills.
    /// </summary>
    public const string REFORMITEMCOUNT = "2";

    // The highest levels of an amulet's main skill and of its additional skills.
    public const int MAXMAINSKILL = 1;
    public const int MAXSECENDSKILL = 2;
}
