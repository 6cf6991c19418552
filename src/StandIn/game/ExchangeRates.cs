using static Shared.ResourceTypeDefine;

namespace StandIn;

/// <summary>The value of one gold in other resources. All modes use it, so that their rewards are worth the same.</summary>
static class ExchangeRates
{
    static readonly Dictionary<int, int> amountPerGold = new() { [GOLD] = 1, [PHYSICAL] = 1, [ESSENCE] = 60, [ELECTOR] = 100, [ALPHA] = 20, [BETA] = 20, [GAMMA] = 20 };

    /// <summary>Converts gold to another resource. Resources without a rate are worth one gold each.</summary>
    public static rw Of(int resource, double gold) => new(resource, (int)Math.Round(gold * amountPerGold.GetValueOrDefault(resource, 1)), 0);
}
