using static Shared.CommonValueDefine;

namespace StandIn;

/// <summary>Sends players their heroes. Players can lock and dismiss heroes, buy slots for more, and summon heroes with shards.</summary>
public sealed class Heroes(Game game) : IFeature
{
    /// <summary>Pim and Old Bram, who join the player together with the first hero.</summary>
    static readonly int[] companions = [20101, 20201];

    /// <summary>Runs after the feature that sends the items. Heroes wear some of the items, so clients need the items first.</summary>
    public int Order => 20;

    public void Register(Routes on)
    {
        on.Msg<hero_lock_c2s>((role, ask) => Lock(role, ask.heroid, true, new hero_lock_success_s2c(ask.heroid)));
        on.Msg<hero_unlock_c2s>((role, ask) => Lock(role, ask.heroid, false, new hero_unlock_success_s2c(ask.heroid)));
        on.Msg<hero_check_new_hero_c2s>((role, ask) => role.Change(role.Hero(ask.heroid), hero => hero.IsNew = false));
        on.Msg<hero_expand_bag_c2s>((role, _) => BuySlot(role));
        on.Msg<hero_decompose_c2s>(DismissHeroes);
        on.Msg<hero_chip_compose_c2s>(RecruitFromShards);
    }

    public void OnLogin(Role role)
    {
        var company = role.Company;
        if (!company.HasFirstTeam) foreach (var hero in (int[])[.. companions, role.FirstHero]) role.Join(hero).IsNew = false;
        company.HasFirstTeam = true;
        role.UseHeroCards();
        role.Send(new hero_init_s2c([.. company.Heroes.Select(role.ToWire)]));
        role.Send(new skill_init_s2c([.. company.Heroes.Select(role.Skills)]));
        if (company.Heroes.Exists(hero => hero.OfferedSpecialities.Count > 0)) role.SendSpecialityChoice();
    }

    static void Lock(Role role, long id, bool isLocked, base_message success)
    {
        role.Change(role.Hero(id), hero => hero.IsLocked = isLocked);
        role.Send(success);
    }

    void BuySlot(Role role)
    {
        var next = game.Table<hero_bag_expand_proto>().FindById(role.Company.SlotPurchases + 1) ?? throw new Refusal(Refusal.MaxLevelReached);
        role.Pay(Shared.ResourceTypeDefine.GOLD, next.expandnum);
        role.Company.SlotPurchases++;
        role.UpdateHeroCapacity();
        role.Send(new hero_expand_bag_success_s2c());
    }

    void DismissHeroes(Role role, hero_decompose_c2s ask)
    {
        Refusal.If(ask.heroids.Length == 0, Refusal.Failed);
        Hero[] heroes = [.. ask.heroids.Distinct().Select(role.GetIdleHero)];
        Refusal.If(Array.Exists(heroes, hero => hero.IsLocked), Refusal.HeroIsLocked);
        Refusal.If(Array.Exists(heroes, hero => hero.Id == role.Company.Mascot || role.HeroRow(hero.Proto).resourcetype != 0), Refusal.Failed);
        rw essence = new(Shared.ResourceTypeDefine.ESSENCE, heroes.Sum(hero => DismissalEssenceOf(role, hero)), 0);
        role.Dismiss(heroes);
        role.Give(essence);
        role.Send(new hero_decompose_success_s2c([essence], [.. heroes.GroupBy(hero => hero.Proto).Select(kind => new msg_heros(kind.Key, kind.Count()))]));
    }

    /// <summary>
    /// Returns the essence that the player gets for dismissing a hero: four fifths of the essence spent on this hero, and a fixed amount for the hero
    /// and for each copy used in awakenings.
    /// </summary>
    int DismissalEssenceOf(Role role, Hero hero)
    {
        var copies = 1 + Enumerable.Range(1, hero.Awakenings).Sum(step => game.Table<hero_weak_proto>().FindById(step)!.nums);
        return HeroGrowth.EssenceRefundOf(role, hero) + copies * role.HeroRow(hero.Proto).dec_exp;
    }

    void RecruitFromShards(Role role, hero_chip_compose_c2s ask)
    {
        var shards = role.ItemAt(ask.slot);
        Refusal.If(role.TypeOf(shards.Proto) != Shared.ItemDefine.ItemType.HERO_CHIP, Refusal.Failed);
        var hero = role.Row(shards.Proto)!.use_param[0].list[0];
        role.Take(shards, role.CommonSetting(role.HeroRow(hero).star switch { 5 => COMMON_FIVECHIPS, 4 => COMMON_FOURCHIPS, _ => COMMON_THREECHIPS }));
        role.Join(hero);
        role.Send(new hero_chip_compose_success_s2c(hero));
    }
}
