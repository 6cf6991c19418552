using static Client.ResourceTypeDefine;

namespace StandIn;

/// <summary>What a gold is worth in other things, so that all modes pay alike.</summary>
static class ExchangeRates
{
    static readonly Dictionary<int, int> ofOneGold = new() { [GOLD] = 1, [PHYSICAL] = 1, [ESSENCE] = 60, [ELECTOR] = 100, [ALPHA] = 20, [BETA] = 20, [GAMMA] = 20 };

    /// <summary>So much of a resource as the gold would buy. Marks of modes cost one each.</summary>
    public static rw Of(int resource, double gold) => new(resource, (int)Math.Round(gold * ofOneGold.GetValueOrDefault(resource, 1)), 0);
}
