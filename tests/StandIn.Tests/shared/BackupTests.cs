using Client;

namespace StandIn.Tests;

/// <summary>A copy of former days that something has put back over a part of the files: everybody gets in, with what is left.</summary>
public sealed class BackupTests : RoleFixture
{
    const int Robot = 14009;

    public BackupTests() => Global.isSessionOpen = false;

    string State => Path.Combine(Servers.Folder, "state");

    /// <summary>Names and numbers of all lie in one file.</summary>
    [Fact]
    public async Task Whom_an_older_list_lacks_still_gets_in()
    {
        var old = await Copied("registry.json");
        var second = await Player.InGame(Servers, "Second");
        var newest = Servers.Host.Server.Run(game => game.Role(second.RoleId).Town.Buildings.Max(static building => building.Id));
        await PutBack("registry.json", old);
        // The list of his own roles was empty once, too.
        await Servers.Without(() =>
        {
            foreach (var file in Directory.GetFiles(State + "/accounts", second.Uid + "*"))
                File.WriteAllText(file, File.ReadAllText(file).Replace($"[{second.RoleId}]", "[]", StringComparison.Ordinal));
        });
        Assert.Contains(second.Uid, await second.Web("/login/client", ("account", "second"), ("password", "secret")), StringComparison.Ordinal);
        Assert.Equal(second.RoleId, Assert.Single((await second.LogIn()).OfType<player_role_list_s2c>().Single().roles).roleid);
        Assert.Single((await second.Enter(second.RoleId)).OfType<init_role_finish_s2c>());
        Assert.True(Servers.Host.Server.Run(static game => ++game.Registry.LastBuilding) > newest);
    }

    /// <summary>Heroes and their robots lie in two.</summary>
    [Theory]
    [InlineData("Bag")]
    [InlineData("Company")]
    public async Task Heroes_wear_what_is_there(string older)
    {
        Own(static role => role.Give(5001, 1));
        var file = $"roles/{Player.RoleId}/{older}.json";
        var old = await Copied(file);
        Own(static role =>
        {
            role.Give(Robot, 1);
            (role.Bag.Items.Find(static item => item.Proto == Robot)!.Slot, role.Company.Heroes[0].Gear) = (ItemDefine.EQUIP_SLOT_INDEX, [ItemDefine.EQUIP_SLOT_INDEX, 0]);
        });
        await PutBack(file, old);
        await Player.LogIn();
        Assert.Single((await Player.Enter(Player.RoleId)).OfType<init_role_finish_s2c>());
        Assert.All(Own(static role => role.Bag.Items), static item => Assert.False(item.IsWorn));
        Assert.Equal([0, 0], Own(static role => role.Company.Heroes[0].Gear));
    }

    async Task<string> Copied(string file)
    {
        var text = "";
        await Servers.Without(() => text = File.ReadAllText(Path.Combine(State, file)));
        await Player.LogIn();
        await Player.Enter(Player.RoleId);
        return text;
    }

    Task PutBack(string file, string text) => Servers.Without(() =>
    {
        File.WriteAllText(Path.Combine(State, file), text);
        File.WriteAllText(Path.Combine(State, file + ".former"), text);
    });
}
