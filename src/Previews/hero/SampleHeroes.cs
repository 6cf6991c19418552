/*
 * Supplies the base class with a function per window that returns the window's arguments. These
 * are functions because the heroes are read from the client's list, which has to be loaded by the
 * time one is called. Prepare sets up the matching heroes on the server beforehand, and the
 * lookups below depend on it.
 */
namespace StandIn;

/// <summary>Opens the windows about heroes. These windows show a well-trained hero of whom the player owns duplicates.</summary>
public sealed class SampleHeroes() : Showcase(new()
{
    [HERO_INFO_WND] = static () => [OpenHeroInfotype.Normal, All, 0],
    [HERODOLLINFO_WND] = static () => [OpenHeroInfotype.Normal, All, 0, true, 1],
    [HEROMATION_WND] = static () => [TrainedHero],
    [HEROLEVELUP_WND] = static () => [OpenHeroUpType.BREAK, TrainedHero],
    [HEROUPSUC_WND] = static () => [TrainedHero.getValueInt64(ATTR_ID), OpenBreakType.OpenBreakSuc, Gains],
    [CHOSEHERO_WND] = static () => [Copies, new List<BaseData>(), 1, 0, HeroUpManager.ReplacementItemOf(HeroUtil.Row(TrainedHero)!)],
    [CHOSESPECIAL_WND] = static () => [TrainedHero.getValueInt64(ATTR_ID), HeroUtil.Row(TrainedHero)!.specialids.Take(3).ToArray()],
    [SPECIALTIPS_WND] = SendSpecialityOffer,
    [HEROBATCH_WND] = static () => [All],
    [FAVOR_WND] = static () => [TrainedHero, false],
    [SHARE_WND] = static () => [TrainedHero.getValueString(ATTR_PROTOID)],
})
{
    const int Rowan = 50101;

    static readonly int[] heroIds = [Rowan, 40301, 40101, 20201, 30501];

    static List<BaseData> All => HeroListManager.Instance.getAllHeroData();

    // Finds the copy that Prepare has raised, as it has the most breakthroughs. Without any copy
    // of Rowan the result would be null.
    static BaseData TrainedHero => Copies.MaxBy(static hero => hero.getValueInt32(ATTR_BREAK_TIMES))!;

    static List<BaseData> Copies => HeroListManager.Instance.getHeroDataByProto(Rowan);

    /// <summary>Example values for the attributes gained by a breakthrough.</summary>
    static kvobject[] Gains =>
    [
        new() { key = ATTR_FIGHTFORCE, value = 320L }, new() { key = ATTR_HPMAX, value = 640L }, new() { key = ATTR_ATTACK, value = 48 }, new() { key = ATTR_DEFENSE, value = 12 },
    ];

    // Hands the client an offer of the hero's first three specialities as if the server had sent
    // it, so the window itself needs no arguments.
    static object?[] SendSpecialityOffer()
    {
        HeroUpManager.Instance.recv_hero_enhance_init_s2c(new hero_enhance_init_s2c(0, TrainedHero.getValueInt64(ATTR_ID), [.. HeroUtil.Row(TrainedHero)!.specialids.Take(3)]));
        return [];
    }

    public override void Prepare(Role role)
    {
        // Adds just the heroes that are missing, so that preparing twice creates no further
        // copies.
        foreach (var hero in heroIds) if (!role.Company.Heroes.Exists(own => own.Proto == hero)) role.Join(hero);
        while (role.Company.Heroes.Count(static own => own.Proto == Rowan) < 4) role.Join(Rowan);
        var grown = role.Company.Heroes.Find(static hero => hero.Proto == Rowan)!;
        grown.Level = 45;
        grown.BreakThroughs = 3;
        grown.Trust = 120;
        grown.TrustLevel = 3;
    }
}
