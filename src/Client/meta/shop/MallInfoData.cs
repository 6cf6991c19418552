namespace Client;

public enum MallInfoType
{
    Mall = 0,
    UseItem = 1,
}

/// <summary>What the window asks in which the player chooses how many to buy or to use.</summary>
/// <param name="name">An empty name or description is taken from the item's row.</param>
/// <param name="clickAction">Takes the number that the player has chosen.</param>
public sealed record MallInfoData(int protoid, int num, int pricetype, int pricevalue, int maxcount, Action<int> clickAction, string name, string des, MallInfoType infotype, string cannotdes);
