using static Shared.GuildTerritoryDefine;

namespace Shared;

/// <summary>What players find while they guard a plot.</summary>
public static class GuardRules
{
    const int GuaranteedRate = 1000;

    /// <summary>Returns how many of an item a player can find while guarding a plot, and the probability in percent.</summary>
    /// <param name="bonus">Returns the plot's bonus by its type and, if it only applies to one item, this item.</param>
    /// <param name="prosperity">The guild's prosperity. If it is 0, the inspiration bonus has no effect.</param>
    /// <param name="rate">The probability without any bonuses, in thousandths.</param>
    public static (int Count, int Percent) Find(Func<int, int, int> bonus, int prosperity, int thing, int count, int rate)
    {
        var gain = (1 + 0.2f * bonus(GuildTerritoryBonusType_InSpire, 0)) * (prosperity / 1000f) + 1;
        var found = (int)MathF.Round(gain * count * (bonus(GuildTerritoryBonusType_Income, thing) / 1000f + 1));
        if (rate == GuaranteedRate) return (found, 100);
        return (found, Math.Min(GuaranteedRate, (int)(gain * rate + bonus(GuildTerritoryBonusType_Rate, thing))) / 10);
    }
}
