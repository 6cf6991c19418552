using System.Globalization;
using System.Text.RegularExpressions;
using Client;
using static Shared.AttrKeyDefine;
using static Client.Texts;

namespace StandIn.Tests;

/// <summary>
/// Checks that everything players can improve has the effect in battle that the game's texts and windows promise. Covers all rows of the tables,
/// including new ones.
/// </summary>
public sealed partial class InvestmentTests : ServedFixture
{
    const int Enemy = 102_030, Robot = 14_001, TalentOffset = 10, TeamSize = 4, AmuletSkills = 3, MaxSpecialityLevel = 5, FullTrust = 5, TeamLevel = 40;

    static readonly int[] raisedAttributes = [ATTR_HPMAX, ATTR_ATTACK, ATTR_DEFENSE];

    readonly List<string> errors = [];
    readonly Player player;

    public InvestmentTests()
    {
        Servers.Clock.Stop();
        player = Player.CreateInGame(Servers, "Captain").Result;
        player.SkipsNetwork = true;
    }

    /// <summary>A bonus that the game shows to the player.</summary>
    /// <param name="Effect">The attribute that the bonus changes, as a value of <see cref="AttrEffectDefine"/>.</param>
    readonly record struct ShownBonus(string Name, int Effect, string Text)
    {
        /// <summary>Returns one bonus for each attribute that the skill changes. The skill's text has a single number for all of them.</summary>
        public static IEnumerable<ShownBonus> Of(string name, BaseSkillData? skill, string? text = null) =>
            skill is BeActiveSkillData passive ? passive.p_skilleffectData.args(1)!.Chunk(2).Select(pair => new ShownBonus(name, pair[0], text ?? skill.m_skillEffectDesc))
                : throw new InvalidDataException($"{name} has no skill");

        /// <summary>Returns the bonuses of a robot's attribute. Speed also increases aim and dodge.</summary>
        public static IEnumerable<ShownBonus> OfRobot(string name, int effect, int value) =>
            (effect == AttrEffectDefine.ATTR_EFFECT_SPEED ? [effect, AttrEffectDefine.ATTR_EFFECT_HIT, AttrEffectDefine.ATTR_EFFECT_DODGE] : (int[])[effect])
                .Select(one => new ShownBonus(name, one, $"{value}"));

        public int Attribute => BattleAttrsManager.getAttrKeyByAttrEffectKey(Effect);

        /// <summary>
        /// The bonus as a number. This is the last number in the text, except for explanations in brackets. Percentages are converted to thousandths.
        /// </summary>
        public double Amount => NumberPattern().Match(Text) is { Success: true } found
            ? double.Parse(found.Groups[1].Value, CultureInfo.InvariantCulture) * (found.Groups[2].Length > 0 ? 10 : 1) : 0;
    }

    [GeneratedRegex(@"([+-]?\d+(?:\.\d+)?)(%?)(?: ?\([^)]*\))?\D*$")]
    private static partial Regex NumberPattern();

    [Fact]
    public void Specialities_strengthen_heroes_as_described()
    {
        foreach (var team in AddAllHeroes())
        {
            for (var level = 1; level <= MaxSpecialityLevel; level++)
            {
                Compare(team, (role, hero) => hero.Specialities = new(role.HeroRow(hero.Proto).specialids.Where(id => level <= HeroUtil.getmaxskillbyHeroid(hero.Proto, id))
                    .ToDictionary(static id => id, _ => level)),
                    (_, hero) => hero.Specialities.SelectMany(one => ShownBonus.Of($"speciality {one.Key} at level {one.Value}", SpecialitySkills.At(one.Key, one.Value))));
            }
        }
        Assert.Equal([], errors);
    }

    [Fact]
    public void Amulet_attributes_match_their_level_and_grade()
    {
        var team = AddAllHeroes()[0];
        foreach (var row in WithRole(static role => role.Game.Table<amulet_proto>()._table.ToArray()))
        {
            var amulet = WithRole(role =>
            {
                role.Give(row.Number, 1);
                return role.Bag.Items.Find(item => item.Proto == row.Number)!;
            });
            foreach (var skills in row.secondaryskill.Select(static one => one.list[0]).Chunk(AmuletSkills))
            {
                foreach (var (level, grade) in ((int, byte)[])[(1, 0), (25, 2), (60, 6)])
                {
                    amulet.Level = level;
                    amulet.Grade = grade;
                    amulet.Skills = skills;
                    Compare(team, static (_, _) => { }, (_, _) =>
                    [
                        .. ((int[])[4, 5, 6, 7]).Select(effect => new ShownBonus($"amulet {row.id} at level {level}", effect, $"{AmuletRules.ValueOf(row, effect, level)}")),
                        .. skills.Index().Select(skill => (skill.Item, Level: ItemUtil.getAmuletSkillLevel(skill.Index, grade))).Where(static skill => skill.Level > 0)
                            .SelectMany(skill => ShownBonus.Of($"skill {skill.Item} of amulet {row.id} at level {skill.Level}", SpecialitySkills.At(skill.Item, skill.Level))),
                    ], amulet.Id);
                }
            }
            var (start, core) = StartBattle(team, amulet.Id);
            if (core.getSelfTeamInfo().p_summoner.GetAmuletSkill()?.p_skillProto.m_skillId != row.mainskill)
                errors.Add($"amulet {row.id} does not give the team its skill");
        }
        Assert.Equal([], errors);
    }

    [Fact]
    public void Wounds_weaken_heroes_as_described_until_they_are_healed()
    {
        var team = AddAllHeroes()[0];
        var wounds = WithRole(static role => role.Game.Table<unusual_level_proto>()._table.Select(static row => row.id.Split('_'))
            .Select(static id => (Wound: byte.Parse(id[0], CultureInfo.InvariantCulture), Level: byte.Parse(id[1], CultureInfo.InvariantCulture))).ToArray());
        foreach (var (wound, level) in wounds)
        {
            Compare(team, (_, hero) => hero.Wounds = new() { [wound] = level }, (_, _) => ShownBonus.Of($"wound {wound} at level {level}", TreatManager.Instance.getUnusualSkill(wound, level)));
        }
        foreach (var remedy in WithRole(static role => role.Game.Table<abnormal_card_proto>()._table.ToArray()))
        {
            var hero = team[0];
            foreach (var wound in remedy.effectid)
            {
                if (!Text($"ITEM_{remedy.id}_DES").Contains(Text($"WOUND_{wound}_NAME"), StringComparison.Ordinal))
                    errors.Add($"remedy {remedy.id} does not mention wound {wound} in its text");
            }
            var healthy = StartBattle([hero]);
            WithRole(role => (role.Hero(hero).LostHealth, role.Hero(hero).Wounds) = (4000, new(wounds.DistinctBy(static one => one.Wound).ToDictionary(static one => one.Wound, static _ => (byte)1))));
            var ill = StartBattle([hero]);
            WithRole(role => role.Give(remedy.Number, 1));
            Ask<cure_replenish_s2c>(new cure_replenish_c2s(hero, WithRole(role => role.Bag.Items.Find(item => item.Proto == remedy.Number)!.Slot), 0));
            var cured = StartBattle([hero]);
            // The texts of remedies for wounds do not say how much health the remedies restore. Only the infirmary shows it.
            var gives = new ShownBonus("", 0, Text($"ITEM_{remedy.id}_DES").Replace(",", "", StringComparison.Ordinal)).Amount;
            if (gives == 0)
                gives = HeroListManager.Instance.getSupplyEffect(new BaseData(hero, WithRole(role => HeroAttributes.Of(role, role.Hero(hero)))), remedy.Number);
            if (Value(cured.Core, hero, ATTR_HP) - Value(ill.Core, hero, ATTR_HP) != gives)
                errors.Add($"remedy {remedy.id} restores {Value(cured.Core, hero, ATTR_HP) - Value(ill.Core, hero, ATTR_HP)} health instead of {gives}");
            foreach (var wound in wounds.Select(static one => one.Wound).Distinct())
            {
                var attribute = ShownBonus.Of("", TreatManager.Instance.getUnusualSkill(wound, 1)).First().Attribute;
                if (Value(cured.Core, hero, attribute) == Value(healthy.Core, hero, attribute) != remedy.effectid.Contains(wound))
                    errors.Add($"remedy {remedy.id}: wrong effect on wound {wound}");
            }
            WithRole(role => (role.Hero(hero).LostHealth, role.Hero(hero).Wounds) = (0, []));
        }
        Assert.Equal([], errors);
    }

    [Fact]
    public void Trust_gives_the_shown_bonuses()
    {
        foreach (var team in AddAllHeroes())
        {
            Compare(team, static (_, hero) => hero.TrustLevel = FullTrust, static (role, hero) =>
                from level in Enumerable.Range(1, FullTrust)
                let row = role.Game.Table<intimacy_effect_proto>().Find($"{hero.Proto}_{level}")
                where row is { skilllist.Count: > 0 }
                from promise in ShownBonus.Of($"trust {row.id}", BaseSkillData.createSkillProtoData(row.skilllist.Single(), 1), Text(row.skilldes))
                select promise);
        }
        Assert.Equal([], errors);
    }

    [Fact]
    public void Robots_and_chips_give_the_shown_bonuses()
    {
        var team = AddAllHeroes()[0];
        var robots = WithRole(static role => role.Game.Table<robot_proto>()._table.ToArray());
        // Breakthroughs would increase the bonuses of robots, so the heroes must not have any.
        WithRole(static role => role.Company.Heroes.ForEach(static hero => hero.BreakThroughs = 0));
        foreach (var row in robots)
        {
            var stars = WithRole(role => role.Row(row.Number)!.starlevel);
            var bearer = row.heroproto == 0 ? team[0] : WithRole(role => role.Company.Heroes.Find(hero => hero.Proto == row.heroproto)!.Id);
            var effects = WithRole(static role => role.Game.Table<robot_attr_proto>()._table.Select(static attribute => attribute.Number).ToArray());
            Compare([bearer], (role, hero) => Wear(role, hero, row.Number).Effects = new(effects.ToDictionary(static effect => effect, static effect => effect)),
                (_, _) => effects.SelectMany(effect => ShownBonus.OfRobot($"attribute {effect} of robot {row.id}", effect, ItemUtil.AttrLevelStar2Value(effect, stars, effect))));
            WithRole(role => Wear(role, role.Hero(bearer), row.Number));
            if (row.specialskill > 0 && !StartBattle([bearer]).Start.attack[0].members[0].skillids.Contains(row.specialskill))
                errors.Add($"robot {row.id} does not give its skill to the hero");
            WithRole(role => role.Hero(bearer).RobotSlots = [0, 0]);
        }
        var ends = WithRole(static role => role.Game.Table<robot_ic_activation_attr_proto>()._table.Select(static row => row.Number).ToArray());
        foreach (var (i, row) in WithRole(static role => role.Game.Table<robot_ic_proto>()._table.ToArray()).Index())
        {
            // Two identical chips, connected by the ports between them.
            const int level = 5;
            var end = ends[i % ends.Length];
            var value = RobotManage.Instance.geticbaseVal(ItemManager.Instance.GetItemfromIcport(new RobotIcs(1, row.color, row.Number, level, 0, [])));
            var linked = RobotManage.PortValue(new IcPort(end, 1), level + 1);
            WithRole(role => Wear(role, role.Hero(team[0]), Robot));
            Compare([team[0]], (role, hero) =>
            {
                var chips = role.ItemAt(hero.RobotSlots[0]).Chips;
                foreach (var slot in (int[])[1, 2])
                    chips[slot] = new Chip { Proto = row.Number, Level = level, Ports = [new((byte)(slot == 1 ? 2 : 1), end), new((byte)(slot == 1 ? 1 : 3), end)] };
            }, (_, _) => Enumerable.Repeat(0, 2).SelectMany(_ => ShownBonus.OfRobot($"chip {row.id}", row.basekey, value).Concat(ShownBonus.OfRobot($"port attribute {end} of chip {row.id}", end, linked))));
        }
        Assert.Equal([], errors);

        static BagItem Wear(Role role, Hero hero, int proto)
        {
            role.Bag.Items.Clear();
            role.Give(proto, 1);
            var robot = role.Bag.Items.Single();
            robot.Effects.Clear();
            robot.Slot = ItemDefine.EQUIP_SLOT_INDEX;
            hero.RobotSlots = [robot.Slot, 0];
            return robot;
        }
    }

    /// <summary>The hero's page shows in advance which attributes the next levels, breakthrough or awakening will bring.</summary>
    [Fact]
    public void Hero_growth_matches_the_preview()
    {
        foreach (var team in AddAllHeroes())
        {
            Grow("10 levels", team, static hero => hero.Level += 10, static (_, now) => GrowthPreview.AfterLevels(now, 10));
            Grow("a breakthrough", team, static hero => hero.BreakThroughs++, static (row, now) => GrowthPreview.AfterBreakThrough(now, row.break_add));
            Grow("an awakening", team, static hero => hero.Awakenings++, static (row, now) => GrowthPreview.AfterBreakThrough(now, row.weak_add));
        }
        Assert.Equal([], errors);

        void Grow(string what, long[] team, Action<Hero> grow, Func<servant_hero_protoItem, BaseData, long[]> foretell)
        {
            var before = StartBattle(team).Core;
            var expected = WithRole(role => team.ToDictionary(static id => id, id => foretell(role.HeroRow(role.Hero(id).Proto), new BaseData(id, HeroAttributes.Of(role, role.Hero(id))))));
            WithRole(role => Array.ForEach(team, id => grow(role.Hero(id))));
            var (start, after) = StartBattle(team);
            foreach (var id in team)
            {
                var sent = SentAttributes(start, id);
                foreach (var (i, key) in raisedAttributes.Index())
                    if (Math.Abs(sent[key] - expected[id][i]) > 1 || Value(after, id, key) <= Value(before, id, key))
                        errors.Add($"{what} of hero {sent[ATTR_PROTOID]}, attribute {key}: expected {expected[id][i]}, but got {sent[key]}");
            }
        }
    }

    [Fact]
    public void Every_talent_changes_at_least_one_battle()
    {
        const int fights = 200;
        var all = AddAllHeroes().SelectMany(static team => team).ToArray();
        WithRole(role =>
        {
            var field = new BattleSimulator(role.Game);
            var company = all.Select(role.Hero).ToArray();
            // Some talents only affect one type of enemy, so the battles use one enemy of each type.
            var foes = role.Game.Table<creature_proto>()._table.GroupBy(static row => row.Number / 1000)
                .Select(static kind => kind.MinBy(static row => Math.Abs(row.level - TeamLevel))!.Number).ToArray();
            foreach (var (i, hero) in company.Index())
            {
                var talent = hero.Proto * 100 + TalentOffset;
                if (!Enumerable.Range(0, fights).Any(luck => Run(luck, true) != Run(luck, false))) errors.Add($"talent {talent}");

                ulong Run(int luck, bool hasTalent)
                {
                    Combatant[] team = [.. Enumerable.Range(0, TeamSize).Select(index => Copy(company[(i + index * (luck + 1)) % company.Length])).DistinctBy(static one => one.Proto)];
                    if (!hasTalent) team[0].Skills = [.. team[0].Skills.Where(skill => skill != talent)];
                    GameRandom.SetSeed(luck);
                    return field.Fight(new Stage { Type = (int)BattleType.ZOMBIE_TIDE, Waves = [[.. Enumerable.Repeat(foes[luck % foes.Length], TeamSize)]] }, team).checksum;
                }
            }

            Combatant Copy(Hero hero)
            {
                var copy = Combatant.CopyOf(role, hero);
                copy.Id = Combatant.IdOfCopy(role.Id, hero.Id);
                return copy;
            }
        });
        Assert.Equal([], errors);
    }

    /// <summary>Gives the player all available heroes at the same level, and returns their IDs in teams.</summary>
    long[][] AddAllHeroes()
    {
        return WithRole(static role =>
        {
            role.Company.SlotPurchases = 200;
            role.Company.Heroes.Clear();
            foreach (var row in role.Game.Table<servant_hero_proto>()._table.Where(static row => row.Isopen == 1))
            {
                var hero = role.Join(row.Number);
                (hero.Level, hero.BreakThroughs) = (TeamLevel, 2);
            }
            return role.Company.Heroes.Select(static hero => hero.Id).Chunk(TeamSize).ToArray();
        });
    }

    T WithRole<T>(Func<Role, T> read) => Servers.Host.Server.Run(game => read(game.Role(player.RoleId)));

    void WithRole(Action<Role> act) => Servers.Host.Server.Run(game => act(game.Role(player.RoleId)));

    T Ask<T>(base_message request) => player.Ask(request).Result.OfType<T>().Single();

    /// <summary>Starts a battle on the server, and returns its state before the first attack.</summary>
    (battle_data_init_s2c Start, BattleCore Core) StartBattle(long[] team, long amulet = 0)
    {
        WithRole(static role => role.Game.Get<Battles>().Offer(role, new Stage { Type = (int)BattleType.TESTBATTLE, Waves = [[Enemy]] }));
        var start = Ask<battle_data_init_s2c>(new battle_start_c2s([.. team.Select(static (hero, i) => new battle_location((byte)(i + 1), hero))], amulet));
        return (start, Fighter.Begin(start));
    }

    static Dictionary<int, long> SentAttributes(battle_data_init_s2c start, long hero) =>
        start.attack[0].members.Single(member => member.hero_info.objectid == hero).hero_info.attrs.Where(static attr => attr.value is IConvertible)
            .ToDictionary(static attr => (int)attr.key, static attr => Convert.ToInt64(attr.value, CultureInfo.InvariantCulture));

    static long Value(BattleCore core, long hero, int attribute) => core.getCreatureById(hero)!.p_data.getValueInt64(attribute);

    /// <summary>Compares battles with and without an improvement, and records attributes that do not change as promised.</summary>
    void Compare(long[] team, Action<Role, Hero> invest, Func<Role, Hero, IEnumerable<ShownBonus>> read, long amulet = 0)
    {
        var was = WithRole(role => team.ToDictionary(static id => id, id => (role.Hero(id).Specialities, role.Hero(id).Wounds, role.Hero(id).TrustLevel)));
        var (start, plain) = StartBattle(team);
        WithRole(role => Array.ForEach(team, id => invest(role, role.Hero(id))));
        var grown = StartBattle(team, amulet).Core;
        foreach (var id in team)
        {
            var sent = SentAttributes(start, id);
            foreach (var same in WithRole(role => read(role, role.Hero(id)).ToArray()).GroupBy(static promise => promise.Attribute))
            {
                var expected = same.Sum(promise => promise.Effect > AttrEffectDefine.ATTR_EFFECT_PERSENT_INDEX ? sent[same.Key] * promise.Amount / Units.PerMille : promise.Amount);
                var came = Value(grown, id, same.Key) - Value(plain, id, same.Key);
                if (expected == 0 || Math.Abs(expected - came) > 1)
                    errors.Add($"{string.Join(", ", same.Select(static promise => $"{promise.Name} \"{promise.Text}\""))}: expected {expected:0.#}, but got {came}");
            }
        }
        WithRole(role => Array.ForEach(team, id => (role.Hero(id).Specialities, role.Hero(id).Wounds, role.Hero(id).TrustLevel) = was[id]));
    }
}
