using static Shared.AutoBenefitDefine;
using static Shared.ResourceTypeDefine;

namespace Shared;

/// <summary>Calculates the income of a crew. The client and the server both use this class.</summary>
public static class CrewIncome
{
    /// <summary>The resources of which a stronger crew earns more. Each of these resources has a row in auto_benefit_resource_ratio_proto.</summary>
    public static readonly int[] StrengthBasedResources = [ALPHA, BETA, GAMMA, ESSENCE];

    /// <summary>
    /// Returns the crew's income by resource, in the order in which windows show it: first the hourly amounts, then the stamina and the found items
    /// of the daily extra income. The number of found items is given in thousandths of an item.
    /// </summary>
    /// <param name="bands">The unlocked bands. A band counts if all its heroes are in the crew.</param>
    public static OrderedDictionary<int, int> Of(IReadOnlyCollection<(int Proto, long Force)> crew, IEnumerable<auto_benefit_band_protoItem> bands, Func<int, int> rateOf, Func<string, int> setting)
    {
        var finds = setting(AUTOBENEFIT_COMMAN_DROP_KEY);
        OrderedDictionary<int, int> bonus = [];
        foreach (var resource in StrengthBasedResources) bonus.Add(resource, 1);
        bonus.Add(PHYSICAL, 0);
        bonus.Add(finds, 0);
        foreach (var extra in bands.Where(band => IsBandComplete(band, crew)).SelectMany(static band => band.addition))
            if (bonus.TryGetValue(extra.list[0], out var sum)) bonus[extra.list[0]] = sum + extra.list[1];

        var strength = MathF.Sqrt(crew.Sum(static hero => hero.Force));
        OrderedDictionary<int, int> income = [];
        foreach (var (resource, added) in bonus)
        {
            income.Add(resource, resource switch
            {
                _ when crew.Count == 0 => 0,
                PHYSICAL => setting(AUTOBENEFIT_COMMAN_PHY_BASE_KEY) + added,
                _ when resource == finds => setting(AUTOBENEFIT_COMMAN_PROP_BASE_KEY) + added,
                _ => (int)MathF.Floor(strength * rateOf(resource) * added),
            });
        }
        return income;
    }

    static bool IsBandComplete(auto_benefit_band_protoItem band, IReadOnlyCollection<(int Proto, long Force)> crew) =>
        band.bands.TrueForAll(hero => crew.Any(member => member.Proto == hero));
}
