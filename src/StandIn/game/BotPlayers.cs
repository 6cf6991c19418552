using static Shared.BuildingDefine;

namespace StandIn;

/// <summary>Simulated players, whom players can visit. Their towns are created when they are first needed.</summary>
public static partial class BotPlayers
{
    const long First = 9_001;
    const string Uid = "neighbours";
    const int DefaultFrame = 16_001, MinTownLevel = 4, MaxTownLevel = 15;
    const int House = 508, Lamp = 504, Bench = 502, Flowers = 503, Statue = 501, Signpost = 505, Banner = 506, Stall = 507, Fire = 509, Field = 901, Pear = 1001, Cherry = 1002, Plum = 1003;
    const int Wall = 401, Tower = 402, Turret = 403, Mill = 802, Quarry = 803, Still = 804, Glass = 805, Tumble = 1301, Flutter = 1302;

    /// <param name="PortraitHero">The hero in the portrait.</param>
    /// <param name="Town">The town's name, or empty.</param>
    /// <param name="DecorationTypes">Types of the buildings that decorate the town, with repetitions.</param>
    sealed record Bot(string Name, int PortraitHero, int Level, string Town, int Likes, int[] DecorationTypes);

    static readonly Bot[] visitors =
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

    /// <summary>
    /// Additional simulated players, for features that need many of them. Unlike <see cref="visitors"/>, these simulated players never visit a
    /// player's town.
    /// </summary>
    static readonly (string Name, int Face, int Level)[] townspeople =
    [
        ("Alba", 20401, 50), ("Anselm", 30501, 43), ("Beatrix", 40201, 21), ("Benno", 40901, 22), ("Birgit", 50401, 16), ("Caspian", 20301, 58),
        ("Celeste", 30401, 17), ("Clem", 40101, 23), ("Dorothea", 40801, 41), ("Eamon", 50301, 47), ("Edith", 20201, 51), ("Elio", 30301, 54),
        ("Esme", 31001, 37), ("Ezra", 40701, 14), ("Fabian", 50201, 5), ("Flora", 20101, 30), ("Gideon", 30201, 27), ("Gwen", 30901, 19),
        ("Hanno", 40601, 57), ("Harriet", 50101, 33), ("Henrik", 50801, 29), ("Ingrid", 30101, 60), ("Isolde", 30801, 38), ("Ivo", 40501, 49),
        ("Jasper", 41201, 26), ("Jolanda", 50701, 6), ("Kaspar", 20601, 45), ("Lenore", 30701, 24), ("Leopold", 40401, 40), ("Liesel", 41101, 13),
        ("Magnus", 50601, 56), ("Malik", 20501, 35), ("Marlene", 30601, 36), ("Mina", 40301, 10), ("Nadia", 41001, 7), ("Nico", 50501, 20),
        ("Olga", 20401, 42), ("Oskar", 30501, 55), ("Paloma", 40201, 48), ("Percy", 40901, 31), ("Quill", 50401, 12), ("Renata", 20301, 44),
        ("Roderick", 30401, 9), ("Salome", 40101, 8), ("Silas", 40801, 52), ("Thea", 50301, 34), ("Ulric", 20201, 15), ("Winifred", 30301, 28),
    ];

    static readonly Bot[] all = [.. visitors, .. townspeople.Select(static (one, number) => new Bot(one.Name, one.Face, one.Level, "", 4 * one.Level + number % 9, DecorationsOf(number)))];

    public static int Count => all.Length;

    /// <summary>How many simulated players visit towns. These players have the lowest numbers, starting at 0.</summary>
    public static int Visitors => visitors.Length;

    /// <param name="number">The simulated player's number, counted from 0.</param>
    public static long IdOf(int number) => First + number;

    /// <summary>Returns the IDs of all simulated players who exist in this world.</summary>
    public static IEnumerable<long> All(Game game) => Enumerable.Range(0, Count).Select(IdOf).Where(id => ExistsIn(game, id));

    /// <summary>Reserves the names of the simulated players. Skips names that real players already have.</summary>
    public static void Register(Game game)
    {
        for (var i = 0; i < all.Length; i++) game.Registry.Roles.TryAdd(all[i].Name.ToLowerInvariant(), IdOf(i));
    }

    /// <summary>Whether a simulated player exists in this world. Simulated players are left out if a real player has taken their name.</summary>
    public static bool ExistsIn(Game game, long id) => Find(id) is { } bot && game.Registry.Roles.GetValueOrDefault(bot.Name.ToLowerInvariant()) == id;

    /// <summary>
    /// Returns a simulated player's name and portrait, or null for real players. Also works if the simulated player's role has not been created yet.
    /// </summary>
    public static display_role? Display(Role role) =>
        Find(role.Id) is { } bot ? new display_role(role.Id, bot.Name, LevelOf(role, bot), role.PortraitOf(bot.PortraitHero), DefaultFrame, Title) : null;

    /// <summary>Creates the saved role and the town of a simulated player, if they do not exist yet.</summary>
    public static void EnsureCreated(Role role)
    {
        if (Find(role.Id) is not { } bot || role.State<RoleRecord>() is not { Account: "" } record) return;
        record.Account = Uid;
        record.Class = 1;
        record.CreationTime = role.Game.Now;
        (record.Texts[RoleKey.Name], record.Texts[RoleKey.Signature]) = (bot.Name, "");
        record.Numbers[RoleKey.Level] = bot.Level;
        record.Numbers[RoleKey.Icon] = role.PortraitOf(bot.PortraitHero);
        record.Numbers[RoleKey.Frame] = DefaultFrame;
        (role.State<TownProfile>().Name, role.State<TownProfile>().Likes) = (bot.Town, bot.Likes);
        Build(role, bot, (int)(role.Id - First));
    }

    static Bot? Find(long id) => id >= First ? all.ElementAtOrDefault((int)Math.Min(id - First, int.MaxValue)) : null;

    /// <summary>Returns ten decorative buildings of up to four types. A simulated player always gets the same ones.</summary>
    static int[] DecorationsOf(int number)
    {
        int[] all = [House, Lamp, Bench, Flowers, Statue, Signpost, Banner, Stall, Fire, Field, Pear, Cherry, Plum, Wall, Tower, Tumble, Flutter];
        var dice = new Random(number);
        int[] loved = [.. Enumerable.Range(0, 4).Select(_ => all[dice.Next(all.Length)])];
        return [.. Enumerable.Range(0, 10).Select(_ => loved[dice.Next(loved.Length)])];
    }

    static void Build(Role role, Bot bot, int number)
    {
        var town = role.Town;
        Clear(town, role);
        Mirror(town, role, acrossX: number % 2 == 1, acrossY: number / 2 % 2 == 1);
        role.UpgradeTown(Math.Clamp(bot.Level / 2, MinTownLevel, MaxTownLevel));
        Decorate(town, role, bot.DecorationTypes);
        PaveRoads(town, role, (byte)(1 + number % 3));
    }

    /// <summary>Removes most obstacles, so that the town looks lived in.</summary>
    static void Clear(Town town, Role role)
    {
        const int left = 6;
        var isNext = 0;
        town.Buildings.RemoveAll(building => role.TypeRow(building.Type).own_type == (int)BuildingMainOwnType.OBSTACLE && isNext++ % left != 0);
    }

    /// <summary>Mirrors the default layout, so that not all towns look alike.</summary>
    static void Mirror(Town town, Role role, bool acrossX, bool acrossY)
    {
        var (from, to) = TownLand.Bounds(role.Game);
        foreach (var building in town.Buildings)
        {
            var size = role.TypeRow(building.Type).size;
            var x = building.Tile / TownLand.Row;
            var y = building.Tile % TownLand.Row;
            if (acrossX) x = from.X + to.X - x - size[0] + 1;
            if (acrossY) y = from.Y + to.Y - y - size[1] + 1;
            building.Tile = x * TownLand.Row + y;
        }
    }

    static void Decorate(Town town, Role role, int[] loves)
    {
        var (from, to) = TownLand.Bounds(role.Game);
        for (var i = 0; i < loves.Length; i++)
        {
            // Spreads the buildings over the land by a formula, so that the town always looks the same.
            var near = (from.X + 3 + i * 11 % (to.X - from.X - 6)) * TownLand.Row + from.Y + 3 + i * 7 % (to.Y - from.Y - 6);
            var building = new TownBuilding { Id = ++role.Game.Registry.LastBuildingId, Type = loves[i], Tile = TownLand.FindFreePosition(role, town, role.TypeRow(loves[i]), near), Level = 1 };
            town.Buildings.Add(building);
            role.Refresh(building);
        }
    }

    /// <summary>Paves two roads that cross in front of the Lamphouse.</summary>
    static void PaveRoads(Town town, Role role, byte floor)
    {
        const int half = 1;
        var (from, to) = TownLand.Bounds(role.Game);
        var house = town.Buildings.Find(building => building.Type == (int)BuildingType.MAIN_BASE)!;
        var (middleX, middleY) = (house.Tile / TownLand.Row - half - 1, house.Tile % TownLand.Row - half - 1);
        for (var x = from.X; x <= to.X; x++)
        {
            for (var y = from.Y; y <= to.Y; y++)
                if (Math.Abs(x - middleX) <= half || Math.Abs(y - middleY) <= half) town.Paving[x * TownLand.Row + y] = floor;
        }
    }
}
