namespace Client;

public static class AmuletDefance
{
    /// <summary>The row with the gold that new skills cost.</summary>
    public const string REFORMGOLD = "1";
    /// <summary>The row with the item that pays for them in place of gold.</summary>
    public const string REFORMITEMCOUNT = "2";

    // The highest levels of skills.
    public const int MAXMAINSKILL = 1;
    public const int MAXSECENDSKILL = 2;
}
