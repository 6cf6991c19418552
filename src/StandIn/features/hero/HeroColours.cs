/*
 * Lets a player pay for a set of random colours and then dye parts of a hero with them.
 * OfferNewColours replaces the hero's OfferedColours, and Dye accepts only colours from that set,
 * on parts that IsOpen allows for the hero's progress. Resetting removes the dyes.
 */
namespace StandIn;

/// <summary>Dyes heroes. Applying a colour is free, but getting new colours to choose from is not.</summary>
public sealed class HeroColours : IFeature
{
    const int ByBreakThroughs = 1, ByAwakenings = 2;

    /// <summary>
    /// The colour group of each part of the body, by the part's number (from 1): group 1 is clothes, 2 is hair, and 3 is the weapon.
    /// </summary>
    static readonly int[] groups = [0, 1, 1, 1, 2, 3, 3];

    public void Register(Routes on)
    {
        on.Msg<hero_tint_c2s>(Dye);
        on.Msg<hero_tint_reset_c2s>((role, ask) =>
        {
            role.Change(role.Hero(ask.heroid), hero => hero.ClothesColours = Dyes.None());
            role.Send(new hero_tint_reset_s2c(ask.heroid));
        });
        on.Msg<hero_tint_change_range_c2s>(OfferNewColours);
    }

    static void Dye(Role role, hero_tint_c2s ask)
    {
        var hero = role.Hero(ask.heroid);
        // Checks the whole request before changing anything, so one bad part or colour refuses all
        // of it. It also keeps part_index - 1 within range below. SequenceEqual is needed because
        // arrays compare by reference.
        Refusal.If(Array.Exists(ask.list, tint => !IsOpen(role, hero, tint.part_index) || !hero.OfferedColours.Any(colour => colour.SequenceEqual([tint.h, tint.s, tint.v]))), Refusal.Failed);
        role.Change(hero, dyed =>
        {
            int[][] tints = [.. dyed.ClothesColours];
            foreach (var tint in ask.list) tints[tint.part_index - 1] = [tint.h, tint.s, tint.v];
            dyed.ClothesColours = tints;
        });
        role.Report(PlayerAction.DyedHero, [hero.Id]);
        role.Send(new hero_tint_s2c(hero.Id, ask.list));
    }

    static void OfferNewColours(Role role, hero_tint_change_range_c2s ask)
    {
        var hero = role.Hero(ask.heroid);
        Refusal.If(role.HeroRow(hero.Proto).Color.Count == 0, Refusal.Failed);
        // Charged only once the hero is known to have colour groups.
        role.UseOrPay(role.CommonSetting(CommonValueDefine.COMMON_TINT_COST_ITEM), role.CommonSetting(CommonValueDefine.COMMON_TINT_COST_GOLD));
        role.Change(hero, mixed => mixed.OfferedColours = Dyes.Offer());
        role.Send(new hero_tint_change_range_s2c(hero.Id));
    }

    /// <summary>
    /// Part 4 is in group 2, so it uses Color[1]. Part 0 and unknown parts give index -1, which
    /// finds nothing and counts as closed. A row with neither known condition is open.
    /// </summary>
    static bool IsOpen(Role role, Hero hero, int part) => role.HeroRow(hero.Proto).Color.ElementAtOrDefault(groups.ElementAtOrDefault(part) - 1)?.list switch
    {
        [ByBreakThroughs, var breaks, ..] => hero.BreakThroughs >= breaks,
        [ByAwakenings, var awakenings, ..] => hero.Awakenings >= awakenings,
        null => false,
        _ => true,
    };
}
