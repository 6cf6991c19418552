using static Shared.BuildingDefine;

namespace StandIn;

// The role's heroes, and the player's own level.
public sealed partial class Role
{
    const int TalentOffset = 10;

    public HeroRoster Company => State<HeroRoster>();
    public Handbook Handbook => State<Handbook>();

    /// <summary>The table ID of the role's first hero, which depends on the chosen class.</summary>
    public int FirstHero => (Game.Table<class_proto>().FindById(Class) ?? Game.Table<class_proto>()._table[0]).model_id;

    public Hero Hero(long id) => Company.Heroes.Find(hero => hero.Id == id) ?? throw new Refusal(Refusal.Failed);

    public Hero GetIdleHero(long id)
    {
        var hero = Hero(id);
        Refusal.If(IsBusy(id), Refusal.HeroIsBusy);
        return hero;
    }

    /// <summary>Returns one of the role's heroes. Refuses heroes on an exploration. All other heroes can be trained, even if they are busy.</summary>
    public Hero HeroAtHome(long id)
    {
        Refusal.If(IsExploring(id), Refusal.HeroIsBusy);
        return Hero(id);
    }

    public bool IsExploring(long hero) => Journey.Run?.Heroes.Contains(hero) == true;

    public bool IsBusy(long hero) => Game.Features.OfType<IHeroOccupier>().Any(feature => feature.Occupies(this, hero));

    /// <summary>
    /// Whether a hero can take part in battles. False if the hero has no health left, or is busy elsewhere, for example in the infirmary.
    /// </summary>
    public bool CanFight(Hero hero) =>
        hero.LostHealth < HeroCondition.MaxHealth(this, hero)
        && !Game.Features.OfType<IHeroOccupier>().Any(feature => !feature.CanHeroesFight && feature.Occupies(this, hero.Id));

    public servant_hero_protoItem HeroRow(int proto) => Game.Table<servant_hero_proto>().GetOrRefuse(proto);

    public int HeroCapacity =>
        TownEffect((int)BuildingEffectType.HERO_PACKAGE_EXPAND) + CommonSetting(CommonValueDefine.HERO_BAGONCEADDNUM) * Company.SlotPurchases;

    public int TrainingLevelCap => TownEffect((int)BuildingEffectType.TRAIN_MAXLEVEL);

    /// <summary>Returns the highest level that the hero can reach before the next breakthrough.</summary>
    public int LevelCap(Hero hero)
    {
        var limits = Game.Table<hero_break_limit_proto>();
        return (limits.FindById(hero.BreakThroughs + 1) ?? limits.Last()!).maxlevel + AwakenedLevels(hero);
    }

    public int AwakenedLevels(Hero hero) => Enumerable.Range(1, hero.Awakenings).Sum(step => Game.Table<hero_weak_proto>().FindById(step)!.level);

    public int ExperienceToNextLevel(Hero hero) => Game.Table<level_proto>().FindById(hero.Level - AwakenedLevels(hero))?.hero_exp ?? 0;

    /// <summary>Changes a hero, and sends the changed attributes to the client. Returns the differences in the hero's main attributes.</summary>
    public kvobject[] Change(Hero hero, Action<Hero> change)
    {
        var before = HeroAttributes.Of(this, hero);
        change(hero);
        var after = HeroAttributes.Of(this, hero);
        var changed = ChangedAttributes(before, after);
        if (changed.Length > 0) Send(new hero_update_statu_s2c(hero.Id, changed, []));
        return HeroAttributes.Difference(before, after);
    }

    public void GainTrust(Hero hero, int worth)
    {
        hero.Trust += worth;
        Send(new intimacy_update_intimacy_s2c(hero.Id, hero.Trust));
    }

    /// <summary>Adds a new hero. Sends skills and trust first, since the client's windows need them as soon as they show the hero.</summary>
    public Hero Join(int proto)
    {
        Refusal.If(Company.Heroes.Count >= HeroCapacity, Refusal.NoRoomForHeroes);
        HeroRow(proto);
        var joined = new Hero { Id = ++Company.LastId, Proto = proto, JoinTime = Game.Now, OfferedColours = Dyes.Offer(), ClothesColours = Dyes.None() };
        joined.Level = joined.FreeLevel = NewHeroLevel(joined);
        Company.Heroes.Add(joined);
        Send(new skill_add_list_s2c([Skills(joined)]));
        Send(new intimacy_add_list_s2c([new hero_intimacy { heroid = joined.Id, level = joined.TrustLevel }]));
        Send(new hero_add_s2c([ToWire(joined)]));
        if (Handbook.Heroes.Add(proto))
        {
            Send(new collection_hero_add_s2c([proto]));
            UpdateLeaderboard(RankDefine.RankType.COLLECT_RATE);
        }
        AddPortrait(proto);
        return joined;
    }

    /// <summary>
    /// Returns the starting level of a new hero. It is slightly lower than the level of the player's fourth-best hero, so that the new hero fits into
    /// the team.
    /// </summary>
    int NewHeroLevel(Hero guest)
    {
        const int team = 4, max = 40;
        var fourth = Company.Heroes.Select(static hero => hero.Level).OrderDescending().ElementAtOrDefault(team - 1);
        return Math.Clamp(fourth * 9 / 10, 1, Math.Min(max, LevelCap(guest)));
    }

    /// <summary>
    /// Raises heroes to the level at which a new hero would start, so that any of them can join the team. Excludes heroes on an exploration. The
    /// essence already spent on a hero still counts for refunds.
    /// </summary>
    public void RaiseWeakHeroes()
    {
        foreach (var hero in Company.Heroes.Where(hero => hero.Level < NewHeroLevel(hero) && !IsExploring(hero.Id)).ToArray())
            Change(hero, behind => (behind.PaidEssence, behind.Experience, behind.Level, behind.FreeLevel) = (HeroGrowth.EssenceSpentOn(this, behind), 0, NewHeroLevel(behind),
                NewHeroLevel(behind) - AwakenedLevels(behind)));
    }

    /// <summary>
    /// Removes heroes. Their robots return to the bag. If the player still had to choose a speciality for one of these heroes, this choice is
    /// cancelled.
    /// </summary>
    public void Dismiss(IReadOnlyCollection<Hero> heroes)
    {
        if (heroes.Count == 0) return;
        foreach (var hero in heroes)
            foreach (var slot in hero.RobotSlots.Where(slot => slot > 0)) Change(ItemAt(slot), item => item.Slot = FindFreeSlot(item.Proto));
        long[] leaving = [.. heroes.Select(static hero => hero.Id)];
        foreach (var feature in Game.Features.OfType<IHeroDependent>()) feature.Miss(this, leaving);
        Company.Heroes.RemoveAll(heroes.Contains);
        Send(new hero_delete_s2c(leaving));
        if (heroes.Any(hero => hero.OfferedSpecialities.Count > 0)) SendSpecialityChoice();
        UseHeroCards();
    }

    /// <summary>Sends the next choice of speciality that the player has to make, or a message that there is none.</summary>
    public void SendSpecialityChoice()
    {
        if (Company.Heroes.Find(hero => hero.OfferedSpecialities.Count > 0) is { } hero)
            Send(new hero_enhance_init_s2c(0, hero.Id, [.. hero.OfferedSpecialities]));
        else Send(new hero_enhance_nothing_to_handle_s2c());
    }

    /// <summary>Updates the number of heroes that the player can have. If there are free slots, hero cards in the bag turn into heroes.</summary>
    public void UpdateHeroCapacity()
    {
        this[RoleKey.HeroCapacity] = HeroCapacity;
        UseHeroCards();
    }

    /// <summary>Turns hero cards in the bag into heroes while there are free slots.</summary>
    public void UseHeroCards()
    {
        while (Company.Heroes.Count < HeroCapacity && Bag.Items.Find(item => TypeOf(item.Proto) == Shared.ItemDefine.ItemType.HERO) is { } card)
        {
            SetCount(card, card.Count - 1);
            Join(Row(card.Proto)!.use_param[0].list[0]);
        }
    }

    public ho ToWire(Hero hero) => new(hero.Id, HeroAttributes.Of(this, hero), []);

    public hero_skill Skills(Hero hero)
    {
        var first = hero.Proto * 100;
        return new hero_skill(hero.Id,
        [
            .. ((int[])[first + 1, first + 2, first + 3, first + TalentOffset]).Select(skill => new magic_skill(skill, 1, [])),
            .. hero.Specialities.Select(skill => new magic_skill(skill.Key, skill.Value, [])),
        ]);
    }

    public IEnumerable<int> SkillsFromTrust(Hero hero) =>
        Enumerable.Range(1, hero.TrustLevel).SelectMany(level => Game.Table<intimacy_effect_proto>().Find($"{hero.Proto}_{level}")?.skilllist ?? []);

    void JoinByCard(int card, int count)
    {
        var joining = Math.Clamp(HeroCapacity - Company.Heroes.Count, 0, count);
        for (var i = 0; i < joining; i++) Join(Row(card)!.use_param[0].list[0]);
        if (count > joining) GiveItems(card, count - joining);
    }

    /// <summary>Adds experience, which may raise the player's level. Each level gives stamina.</summary>
    void GainExperience(int count)
    {
        var levels = Game.Table<level_proto>();
        var level = (int)this[RoleKey.Level];
        var experience = this[RoleKey.Experience] + count;
        var stamina = 0;
        while (levels.FindById(level) is { } row && levels.FindById(level + 1) is { } next && experience >= row.lord_exp)
        {
            experience -= row.lord_exp;
            level++;
            stamina += next.addplysical;
        }
        // 0 at the last level. Further experience is kept, and counts if levels are added later.
        this[RoleKey.NextLevelExperience] = levels.FindById(level + 1) is null ? 0 : levels.FindById(level)!.lord_exp;
        this[RoleKey.Experience] = experience;
        this[RoleKey.Level] = level;
        if (stamina == 0) return;
        this[RoleKey.Stamina] += stamina;
        Report(PlayerAction.PlayerLevel);
    }
}
