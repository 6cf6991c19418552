using static Client.AutoBenefitDefine;
using static Client.ResourceTypeDefine;

namespace Client;

/// <summary>What a crew earns. Client and servers reckon with it alike.</summary>
public static class CrewIncome
{
    /// <summary>What the crew's strength brings: each has a row of auto_benefit_resource_ratio_proto.</summary>
    public static readonly int[] Earned = [ALPHA, BETA, GAMMA, ESSENCE];

    /// <summary>
    /// By resource, in the order in which windows show them: what the crew earns in an hour, then the stamina and, in thousandths, the found things of the
    /// daily extra.
    /// </summary>
    /// <param name="bands">Those that can count; they do when all their heroes are there.</param>
    public static OrderedDictionary<int, int> Of(IReadOnlyCollection<(int Proto, long Force)> crew, IEnumerable<auto_benefit_band_protoItem> bands, Func<int, int> rateOf, Func<string, int> setting)
    {
        var finds = setting(AUTOBENEFIT_COMMAN_DROP_KEY);
        OrderedDictionary<int, int> bonus = [];
        foreach (var resource in Earned) bonus.Add(resource, 1);
        bonus.Add(PHYSICAL, 0);
        bonus.Add(finds, 0);
        foreach (var extra in bands.Where(band => IsTogether(band, crew)).SelectMany(static band => band.addition))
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

    static bool IsTogether(auto_benefit_band_protoItem band, IReadOnlyCollection<(int Proto, long Force)> crew) => band.bands.TrueForAll(hero => crew.Any(member => member.Proto == hero));
}
