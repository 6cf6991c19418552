namespace StandIn;

/// <summary>
/// Thrown to refuse a request. All changes of the request are undone. The client shows the text whose key is "Error_" followed by the number.
/// </summary>
/// <param name="price">The price, if the player has too little gold. The client then offers to buy some.</param>
public sealed class Refusal(int number, long price = 0) : Exception($"refused with error {number}")
{
    // Numbers that have a special meaning in the client's code.
    public const int NotEnoughGold = ResourceTypeDefine.GOLD_NOT_ENOUGH;
    public const int NotEnoughStamina = ResourceTypeDefine.PHYSICAL_NOT_ENOUGH;
    public const int NotEnoughBoughtGold = ResourceTypeDefine.LESS_CHARGE_GOLD;

    // Numbers that only select an error text in the client.
    /// <summary>Something that the request needs does not exist, or no feature handles it.</summary>
    public const int NotFound = 1;
    /// <summary>An invalid request, or an error on the servers.</summary>
    public const int Failed = 2;
    public const int NotEnoughItems = 3;
    public const int NameIsTaken = 4;
    public const int InvalidName = 5;
    public const int ClassIsClosed = 6;
    public const int InvalidLogin = 7;
    public const int HeroIsBusy = 8;
    public const int HeroIsLocked = 9;
    public const int NoRoomForHeroes = 10;
    /// <summary>The limit of an upgrade has been reached, such as a hero's maximum level.</summary>
    public const int MaxLevelReached = 11;
    public const int TooEarly = 12;
    public const int InvalidText = 13;
    public const int TooManyComments = 14;
    public const int StoreIsFull = 15;
    public const int ServerIsClosed = 16;
    public const int CodeIsUsed = 31;
    public const int DailyLimitReached = 32;
    public const int SoldOut = 33;
    public const int BagIsFull = 34;
    /// <summary>The player has no attempts left. Used for limits that last longer than a day.</summary>
    public const int NoAttemptsLeft = 37;
    /// <summary>The offer or event has ended, perhaps just before the request.</summary>
    public const int IsOver = 36;
    public const int NoFreePlot = 81;
    public const int NothingRipe = 82;
    public const int NothingIsBroken = 83;
    /// <summary>A saved document cannot be read. The log contains its name.</summary>
    public const int IsDamaged = 35;
    /// <summary>The player's data comes from a newer version of the game.</summary>
    public const int IsOutdated = 38;
    /// <summary>A name or a guild's code has letters of several alphabets.</summary>
    public const int MixesAlphabets = 289;

    public int Number => number;

    /// <summary>
    /// If the player has too little gold, returns a message with the price. This message makes the client show how the player can get more gold. Null
    /// for all other refusals.
    /// </summary>
    internal base_message? NotEnoughGoldMessage => (number, (int)Math.Min(price, int.MaxValue)) switch
    {
        (_, 0) => null,
        (NotEnoughGold, var need) => new gold_less_s2c(need),
        (NotEnoughBoughtGold, var need) => new charge_gold_less_s2c(need),
        _ => null,
    };

    public static void If(bool isRefused, int number)
    {
        if (isRefused) throw new Refusal(number);
    }
}
