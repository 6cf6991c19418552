using static Client.BuildingDefine;

namespace StandIn;

/// <summary>
/// Other captains, who have towns of their own. Nobody plays them: they are there to be visited, and drop in from time to time. Their
/// towns are built when somebody comes to see them.
/// </summary>
public static class Neighbours
{
    const long First = 9_001;
    const string Uid = "neighbours";
    const int StartFrame = 16_001, LowestLevel = 4, HighestLevel = 15;
    const int House = 508, Lamp = 504, Bench = 502, Flowers = 503, Statue = 501, Signpost = 505, Banner = 506, Stall = 507, Fire = 509, Field = 901, Pear = 1001, Cherry = 1002, Plum = 1003;
    const int Wall = 401, Tower = 402, Turret = 403, Mill = 802, Quarry = 803, Still = 804, Glass = 805, Tumble = 1301, Flutter = 1302;

    /// <param name="Face">The hero whose portrait the captain wears.</param>
    /// <param name="Town">What the captain calls the town, if anything.</param>
    /// <param name="Loves">Types of buildings that there are several of.</param>
    sealed record Neighbour(string Name, int Face, int Level, string Town, int Likes, int[] Loves);

    static readonly Neighbour[] all =
    [
        new("Otis", 20401, 9, "Pumpkin Bend", 41, [Field, Field, Field, Field, Field, Stall, Signpost, Lamp, Lamp]),
        new("Petra", 30801, 14, "Anvil Row", 87, [Quarry, Quarry, House, House, House, Fire, Lamp, Lamp, Lamp, Banner]),
        new("Lumi", 20501, 6, "", 12, [Lamp, Lamp, Lamp, Lamp, Lamp, Lamp, Lamp, Lamp, Lamp, Bench, Bench]),
        new("Bodo", 30401, 18, "Second Helping", 133, [Stall, Stall, Stall, Fire, Bench, Bench, Bench, House, House, Mill]),
        new("Yara", 31001, 22, "Nine Thousand Bees", 264, [Flowers, Flowers, Flowers, Flowers, Flowers, Flowers, Flowers, Flowers, Pear, Cherry, Plum, Bench]),
        new("Casimir", 40901, 27, "The Last Stanza", 190, [Statue, Statue, Statue, Bench, Bench, Lamp, Lamp, Flowers, Flowers, Cherry]),
        new("Greta", 20601, 11, "", 35, [House, House, House, House, Banner, Banner, Signpost, Stall]),
        new("Imani", 30201, 31, "Loud Hill", 301, [Turret, Turret, Turret, Tower, Tower, Wall, Wall, Wall, Wall, Banner, Banner]),
        new("Sorley", 40501, 24, "Low Tide", 158, [Still, Still, House, House, Signpost, Signpost, Lamp, Lamp, Bench, Fire]),
        new("Noor", 40601, 36, "Starcatch", 412, [Glass, Glass, Glass, Lamp, Lamp, Lamp, Lamp, Statue, Flowers, Flowers, Plum]),
        new("Tobias", 40701, 16, "Three Balls", 96, [Tumble, Flutter, Stall, Stall, Banner, Banner, Banner, Banner, Fire]),
        new("Wilma", 41001, 42, "Return to Sender", 530, [House, House, House, House, House, Signpost, Signpost, Lamp, Lamp, Lamp, Flowers, Flowers]),
    ];

    public static int Count => all.Length;

    /// <summary>The role of one of them, by a number from 0.</summary>
    public static long IdOf(int number) => First + number;

    /// <summary>Nobody else may take their names.</summary>
    public static void Register(Game game)
    {
        for (var i = 0; i < all.Length; i++) game.Registry.Roles.TryAdd(all[i].Name.ToLowerInvariant(), IdOf(i));
    }

    /// <summary>How a player sees another one, who may be one of them.</summary>
    public static display_role Display(Role role) =>
        Find(role) is { } neighbour ? new display_role(role.Id, neighbour.Name, neighbour.Level, role.PortraitOf(neighbour.Face), StartFrame, 0) : role.Display();

    /// <summary>Makes one of them a role like all others, with a town to look at. Until then there is only the name.</summary>
    public static void Settle(Role role)
    {
        if (Find(role) is not { } neighbour || role.State<RoleRecord>() is not { Account: "" } record) return;
        (record.Account, record.Class, record.Created) = (Uid, 1, role.Game.Now);
        (record.Texts[RoleKey.Name], record.Texts[RoleKey.Signature]) = (neighbour.Name, "");
        (record.Numbers[RoleKey.Level], record.Numbers[RoleKey.Icon], record.Numbers[RoleKey.Frame]) = (neighbour.Level, role.PortraitOf(neighbour.Face), StartFrame);
        (role.State<Fame>().Name, role.State<Fame>().Likes) = (neighbour.Town, neighbour.Likes);
        Build(role, neighbour, (int)(role.Id - First));
    }

    static Neighbour? Find(Role role) => role.Id >= First ? all.ElementAtOrDefault((int)Math.Min(role.Id - First, int.MaxValue)) : null;

    static void Build(Role role, Neighbour neighbour, int number)
    {
        var town = role.Town;
        Clear(town, role);
        Turn(town, role, acrossX: number % 2 == 1, acrossY: number / 2 % 2 == 1);
        role.GrowTown(Math.Clamp(neighbour.Level / 2, LowestLevel, HighestLevel));
        Decorate(town, role, neighbour.Loves);
        Pave(town, role, (byte)(1 + number % 3));
    }

    /// <summary>They have been here for long: little still lies about.</summary>
    static void Clear(Town town, Role role)
    {
        const int left = 6;
        var isNext = 0;
        town.Buildings.RemoveAll(building => role.TypeRow(building.Type).own_type == (int)BuildingMainOwnType.OBSTACLE && isNext++ % left != 0);
    }

    /// <summary>The same places, seen in a mirror, make another town.</summary>
    static void Turn(Town town, Role role, bool acrossX, bool acrossY)
    {
        var (from, to) = TownLand.Bounds(role.Game);
        foreach (var building in town.Buildings)
        {
            var (size, x, y) = (role.TypeRow(building.Type).size, building.At / TownLand.Row, building.At % TownLand.Row);
            if (acrossX) x = from.X + to.X - x - size[0] + 1;
            if (acrossY) y = from.Y + to.Y - y - size[1] + 1;
            building.At = x * TownLand.Row + y;
        }
    }

    static void Decorate(Town town, Role role, int[] loves)
    {
        var (from, to) = TownLand.Bounds(role.Game);
        for (var i = 0; i < loves.Length; i++)
        {
            // Spread over the land, always in the same way.
            var near = (from.X + 3 + i * 11 % (to.X - from.X - 6)) * TownLand.Row + from.Y + 3 + i * 7 % (to.Y - from.Y - 6);
            var building = new TownBuilding { Id = ++role.Game.Registry.LastBuilding, Type = loves[i], At = TownLand.FreePlace(role, town, role.TypeRow(loves[i]), near), Level = 1 };
            town.Buildings.Add(building);
            role.Refresh(building);
        }
    }

    /// <summary>Two roads cross before the Lamphouse.</summary>
    static void Pave(Town town, Role role, byte floor)
    {
        const int half = 1;
        var (from, to) = TownLand.Bounds(role.Game);
        var house = town.Buildings.Find(building => building.Type == (int)BuildingType.MAIN_BASE)!;
        var (middleX, middleY) = (house.At / TownLand.Row - half - 1, house.At % TownLand.Row - half - 1);
        for (var x = from.X; x <= to.X; x++)
        {
            for (var y = from.Y; y <= to.Y; y++)
                if (Math.Abs(x - middleX) <= half || Math.Abs(y - middleY) <= half) town.Floors[x * TownLand.Row + y] = floor;
        }
    }
}
