using static Shared.SallyDefine;

namespace Shared;

/// <summary>A team's chance of success on an errand, and the time and the price. The client and the servers share the calculation.</summary>
/// <param name="Rate">The chance of success, in thousandths. The part above 1,000 is the chance of the extra reward.</param>
/// <param name="IsQuicker">Whether the team needs less time because it meets a condition.</param>
public readonly record struct SallyPlan(int Rate, int Seconds, int Stamina, bool IsQuicker)
{
    /// <param name="force">The strength of the whole team.</param>
    /// <param name="met">The effects of the conditions that the team meets.</param>
    /// <param name="common">Returns a value of sally_common_proto.</param>
    public static SallyPlan Of(sally_data_protoItem errand, long force, IEnumerable<(int Type, int Value)> met, Func<string, int> common)
    {
        var effects = met.ToLookup(static effect => (SallyEffectType)effect.Type, static effect => effect.Value);
        var (time, price) = (effects[SallyEffectType.ReduceTime].Sum(), effects[SallyEffectType.ReduceCost].Sum());
        var rate = SuccessRateOf(force, errand.recommend_fight) + effects[SallyEffectType.TaskAddRate].Sum();
        // Conditions can raise the chance of the extra reward, but only if the errand is certain to succeed.
        if (rate >= Units.PerMille) rate += effects[SallyEffectType.TaskExtraAddRate].Sum();
        return new(Math.Min(common(COMMON_SALLY_TASK_RATE_LIMIT_KEY), rate), Share(errand.costtime, COMMON_SALLY_REDUCE_TIME_LIMIT_KEY, time),
            Share(errand.costres, COMMON_SALLY_REDUCE_RES_LIMIT_KEY, price), time != 0);

        int Share(int whole, string min, int saved) => whole * Math.Max(common(min), Units.PerMille - saved) / Units.PerMille;
    }

    public static int SuccessRateOf(long teamcurfight, long taskfight)
    {
        const int thousand = 1000, max = 2000;
        if (teamcurfight <= 0) return 0;
        var r = (float)teamcurfight / taskfight;
        if (teamcurfight <= taskfight) return (int)MathF.Floor(MathF.Pow(r, 1.5f) * thousand);
        return teamcurfight < 3 * taskfight ? (int)MathF.Floor((MathF.Pow(r, 3) + -9 * (r * r) + 27 * r + -11) * 0.125f * thousand) : max;
    }

    /// <summary>Returns how much gold it costs to skip the waiting time. The servers use the same formula.</summary>
    /// <param name="secondsForOne">The seconds that one gold saves.</param>
    public static int CostOfSkipping(int seconds, int secondsForOne) => secondsForOne <= 0 ? 0 : (int)MathF.Ceiling((float)seconds / secondsForOne);
}
