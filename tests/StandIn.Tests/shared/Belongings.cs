namespace StandIn.Tests;

static class Belongings
{
    /// <summary>Returns how many of an item the player owns. Includes items in the mailbox, where new items arrive if the bag is full.</summary>
    public static long CountWithMails(this Role role, int thing) =>
        role.Count(thing) + role.State<Mailbox>().Letters.SelectMany(static letter => letter.Items).Where(each => each.protoid == thing).Sum(static each => (long)each.count);

    /// <summary>Fills the bag with bandages, so that nothing else fits.</summary>
    public static void FillBag(this Role role)
    {
        var pile = role.Row(Things.Bandage)!.maxpile;
        while (role.HasRoomFor([new rw(Things.Bandage, pile, 0)])) role.Give(Things.Bandage, pile);
    }

    /// <summary>
    /// The number of times that the player has done each type of action. Leaves out types that describe a state, such as the level of a building.
    /// </summary>
    public static Dictionary<PlayerAction, long> ActionCounts(this Role role) =>
        role.State<AchievementProgress>().ActionCounts.Where(static action => action.Key < PlayerAction.BuildingLevel).ToDictionary();

    public static SortedDictionary<string, long> CountValuables(this Role role)
    {
        SortedDictionary<string, long> all = [];
        for (var resource = ResourceTypeDefine.GOLD; resource <= RoleKey.LastResource; resource++)
            if (ResourceTypeDefine.getTabType(resource) != 0) all[$"resource {resource}"] = role.Count(resource);
        foreach (var (resource, spent) in new[] { (ResourceTypeDefine.GOLD, PlayerAction.SpentGold), (ResourceTypeDefine.PHYSICAL, PlayerAction.SpentStamina), (ResourceTypeDefine.ELECTOR, PlayerAction.SpentPower) })
            all[$"resource {resource}, left and spent"] = role.Count(resource) + ActionCounts(role).GetValueOrDefault(spent);
        foreach (var item in role.Bag.Items)
        {
            Add($"item {item.Proto}", item.Count);
            Add("levels of items", item.Level + item.Grade + item.Chips.Values.Sum(static chip => chip.Level));
        }
        foreach (var hero in role.Company.Heroes)
        {
            Add($"hero {hero.Proto}", 1);
            Add("levels of heroes", hero.Level + hero.BreakThroughs + hero.Awakenings);
            Add("trust", hero.Trust);
            Add("health", -hero.LostHealth);
        }
        foreach (var letter in role.State<Mailbox>().Letters) Add("letters with things", letter.Items.Length);
        foreach (var key in (int[])[GuildDefine.GUILD_MATERIALS, GuildDefine.GUILD_EXP, GuildDefine.GUILD_PROSPERITY])
            Add($"guild {key}", role.Guild?[key] ?? 0);
        return all;

        void Add(string what, long count) => all[what] = all.GetValueOrDefault(what) + count;
    }
}
