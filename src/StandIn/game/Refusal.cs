namespace StandIn;

/// <summary>
/// Ends a request that cannot be granted. Whatever it had changed is taken back, and the player sees the text
/// "Error_" with the number.
/// </summary>
/// <param name="price">What was asked for, when gold is missing: the player is then offered some.</param>
public sealed class Refusal(int number, long price = 0) : Exception($"refused with error {number}")
{
    // Numbers that the client knows by heart.
    public const int NotEnoughGold = ResourceTypeDefine.GOLD_NOT_ENOUGH;
    public const int NotEnoughStamina = ResourceTypeDefine.PHYSICAL_NOT_ENOUGH;
    public const int NotEnoughBoughtGold = ResourceTypeDefine.LESS_CHARGE_GOLD;

    // Ours.
    /// <summary>The servers cannot do this yet.</summary>
    public const int NotThere = 1;
    /// <summary>No sound client asks for this, or the fault is ours.</summary>
    public const int Failed = 2;
    public const int NotEnoughItems = 3;
    public const int NameIsTaken = 4;
    public const int WrongName = 5;
    public const int ClassIsClosed = 6;
    public const int WrongLogin = 7;
    public const int HeroIsBusy = 8;
    public const int HeroIsLocked = 9;
    public const int NoRoomForHeroes = 10;
    /// <summary>The hero, item or amulet is as far as it can be.</summary>
    public const int IsHighest = 11;
    public const int TooEarly = 12;
    public const int WrongText = 13;
    public const int TooManyComments = 14;
    /// <summary>What the town yields has no room there.</summary>
    public const int StoreIsFull = 15;
    public const int ServerIsClosed = 16;
    public const int CodeIsUsed = 31;
    public const int EnoughForToday = 32;
    public const int SoldOut = 33;
    public const int BagIsFull = 34;
    /// <summary>Of what is counted for longer than a day.</summary>
    public const int NoTriesLeft = 37;
    /// <summary>An offer or an act that has ended, perhaps under the player's finger.</summary>
    public const int IsOver = 36;
    public const int NoFreePlot = 81;
    public const int NothingRipe = 82;
    public const int NothingIsBroken = 83;
    /// <summary>A file of the servers cannot be read; their log names it.</summary>
    public const int IsDamaged = 35;
    /// <summary>The player has things that only a newer game knows.</summary>
    public const int IsOutdated = 38;

    public int Number => number;

    /// <summary>Tells the client what is missing, where the number alone says nothing to the player.</summary>
    internal base_message? Lack => (number, (int)Math.Min(price, int.MaxValue)) switch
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
