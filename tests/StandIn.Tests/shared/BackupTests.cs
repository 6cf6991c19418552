using Client;

namespace StandIn.Tests;

/// <summary>
/// Restores some of the files from an older backup. All players must still be able to log in, even if some of their data is missing.
/// </summary>
public sealed class BackupTests : RoleFixture
{
    const int Robot = 14009;

    public BackupTests() => Global.isSessionOpen = false;

    string State => Path.Combine(Servers.Folder, "state");

    /// <summary>The registry has the names and IDs of all players. Its older version does not contain the new player.</summary>
    [Fact]
    public async Task Player_missing_from_an_older_registry_can_still_log_in()
    {
        var old = await ReadSaved("registry.json");
        var second = await Player.CreateInGame(Servers, "Second");
        var newest = Servers.Host.Server.Run(game => game.Role(second.RoleId).Town.Buildings.Max(static building => building.Id));
        await RestoreFile("registry.json", old);
        // Also removes the role from its account's file, as in a backup from before the role was created.
        await Servers.WhileDown(() =>
        {
            foreach (var file in Directory.GetFiles(State + "/accounts", second.Uid + "*"))
                File.WriteAllText(file, File.ReadAllText(file).Replace($"[{second.RoleId}]", "[]", StringComparison.Ordinal));
        });
        Assert.Contains(second.Uid, await second.PostForm("/login/client", ("account", "second"), ("password", "secret")), StringComparison.Ordinal);
        Assert.Equal(second.RoleId, Assert.Single((await second.LogIn()).OfType<player_role_list_s2c>().Single().roles).roleid);
        Assert.Single((await second.Enter(second.RoleId)).OfType<init_role_finish_s2c>());
        Assert.True(Servers.Host.Server.Run(static game => ++game.Registry.LastBuildingId) > newest);
    }

    /// <summary>
    /// Heroes and their robots are saved in two files. If one file is older than the other, a hero may wear a robot that does not exist.
    /// </summary>
    [Theory]
    [InlineData("Bag")]
    [InlineData("Company")]
    public async Task Missing_equipment_is_removed_from_heroes(string older)
    {
        WithRole(static role => role.Give(5001, 1));
        var file = $"roles/{Player.RoleId}/{older}.json";
        var old = await ReadSaved(file);
        WithRole(static role =>
        {
            role.Give(Robot, 1);
            (role.Bag.Items.Find(static item => item.Proto == Robot)!.Slot, role.Company.Heroes[0].RobotSlots) = (ItemDefine.EQUIP_SLOT_INDEX, [ItemDefine.EQUIP_SLOT_INDEX, 0]);
        });
        await RestoreFile(file, old);
        await Player.LogIn();
        Assert.Single((await Player.Enter(Player.RoleId)).OfType<init_role_finish_s2c>());
        Assert.All(WithRole(static role => role.Bag.Items), static item => Assert.False(item.IsWorn));
        Assert.Equal([0, 0], WithRole(static role => role.Company.Heroes[0].RobotSlots));
    }

    /// <summary>
    /// Heroes are in one file, and their activities in others. If the heroes' file is older, an activity may refer to a missing hero.
    /// </summary>
    [Theory]
    [InlineData("bed")]
    [InlineData("road")]
    [InlineData("guard")]
    [InlineData("errand")]
    [InlineData("barge")]
    public async Task Activities_of_a_missing_hero_end(string place)
    {
        const int rowan = 50101, joined = 30501;
        WithRole(static role =>
        {
            role.UpgradeTown(3);
            role.Give(5001, 1);
        });
        var file = $"roles/{Player.RoleId}/Company.json";
        var old = await ReadSaved(file);
        WithRole(role =>
        {
            var (hero, old) = (role.Join(joined).Id, role.Company.Heroes.Find(static hero => hero.Proto == rowan)!.Id);
            var level = role.Game.Table<explore_section_proto>().First()!;
            if (place == "bed") role.State<InfirmaryState>().Beds[0] = new Bed { Hero = hero, StartTime = role.Game.Now, EndTime = role.Game.Now + 60 };
            if (place == "road") role.Journey.Run = new Run { Level = level.Number, Floor = level.floors[0], Site = new FloorPlan(role.Game, level.floors[0]).Start, Heroes = [old, hero] };
            if (place == "guard") role.SetGuards(role.Town.Buildings[0], [hero]);
            if (place == "barge") role.State<Boathouse>().Crew[1] = hero;
            if (place == "errand") role.State<ErrandBoard>().Slots[1] = new Errand { Data = new sally_data { id = 1, protoid = 1, status = 2, heroids = [hero], infos = [], base_rewards = [], extra_rewards = [] }, EndTime = role.Game.Now + 60 };
        });
        await RestoreFile(file, old);
        Servers.Clock.Ahead += TimeSpan.FromMinutes(2);
        await Player.LogIn();
        Assert.Single((await Player.Enter(Player.RoleId)).OfType<init_role_finish_s2c>());
        if (place == "road") await Ask<explore_return_s2c>(new explore_return_c2s());
        Assert.Equal(place == "road" ? 1 : 0, WithRole(static role => role.Journey.Run?.Heroes.Count ?? 0));
    }

    /// <summary>The guild's folder is gone, but all lists still contain the guild, and the player is a member.</summary>
    [Fact]
    public async Task Missing_guild_does_not_block_its_members()
    {
        var guild = WithRole(static role => Guild.Create(role.Game, role.Id, "Soup Society", "SUN", new GuildEmblem(1, 1, 1, 1).ToSymbol(), GuildJoinRules.Open, 1).Id);
        await Servers.WhileDown(() => Directory.Delete(Path.Combine(State, $"guilds/{guild}"), recursive: true));
        await Player.LogIn();
        Assert.Single((await Player.Enter(Player.RoleId)).OfType<init_role_finish_s2c>());
        Assert.Null(WithRole(static role => role.Guild));
        Assert.NotEqual(0, WithRole(static role => Guild.Create(role.Game, role.Id, "Soup Society", "SUN", new GuildEmblem(1, 1, 1, 1).ToSymbol(), GuildJoinRules.Open, 1).Id));
    }

    /// <summary>
    /// The town's file is replaced by an older copy, in which the infirmary is still a ruin. In a different file, a hero is still in one of the
    /// infirmary's beds.
    /// </summary>
    [Fact]
    public async Task Patient_is_healed_although_an_older_file_ruined_the_infirmary()
    {
        WithRole(static role => role.Give(5001, 1));
        var file = $"roles/{Player.RoleId}/Town.json";
        var old = await ReadSaved(file);
        WithRole(static role =>
        {
            role.UpgradeTown(3);
            var hero = role.Company.Heroes[0];
            hero.LostHealth = 200;
            role.State<InfirmaryState>().Beds = [new Bed { Hero = hero.Id, StartTime = role.Game.Now, EndTime = role.Game.Now + 60 }];
        });
        await RestoreFile(file, old);
        await Player.LogIn();
        Assert.Single((await Player.Enter(Player.RoleId)).OfType<init_role_finish_s2c>());
        Servers.Clock.Ahead += TimeSpan.FromMinutes(2);
        await Player.Ask(null);
        Assert.Equal(0, WithRole(static role => role.Company.Heroes[0].LostHealth));
    }

    async Task<string> ReadSaved(string file)
    {
        var text = "";
        await Servers.WhileDown(() => text = File.ReadAllText(Path.Combine(State, file)));
        await Player.LogIn();
        await Player.Enter(Player.RoleId);
        return text;
    }

    Task RestoreFile(string file, string text) => Servers.WhileDown(() =>
    {
        File.WriteAllText(Path.Combine(State, file), text);
        File.WriteAllText(Path.Combine(State, file + ".former"), text);
    });
}
