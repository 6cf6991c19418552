namespace StandIn.Tests;

/// <summary>Tests that players cannot change random results by trying again.</summary>
public sealed class LuckTests : RoleFixture, IDisposable
{
    const int Ticket = 3101;

    public void Dispose() => GameRandom.SetSeed(1);

    /// <summary>
    /// Refused requests must not use up random numbers. Otherwise, players could send refused requests until the next recruitment brings the heroes
    /// that they want.
    /// </summary>
    [Fact]
    public async Task Refused_request_does_not_change_the_next_recruits()
    {
        GiveTickets();
        var state = Path.Combine(Servers.Folder, "state");
        var kept = Copy(state, Servers.Folder + "/kept");
        var first = await Draw();
        await Servers.WhileDown(() =>
        {
            Directory.Delete(state, recursive: true);
            Copy(kept, state);
        });
        for (var i = 0; i < 5; i++)
        {
            // Sends a batch that ends with an invalid draw, so that the server refuses the whole batch. The first two requests use random numbers,
            // but must not change which heroes the player gets from the next valid draw.
            await Player.AskAll([new random_create_role_c2s(1), new bar_draw_c2s(10, 0), new bar_draw_c2s(0, 0)]);
        }
        Assert.Equal(40, WithRole(static role => role.Count(Ticket)));
        Assert.Equal(first, await Draw());
        Assert.NotEqual(first, await Draw());
    }

    /// <summary>
    /// If one request fails, all requests of its batch are undone. Players could therefore send a draw together with a request that fails unless the
    /// draw gives a certain hero. After the failure, they would know the result of the next draw before paying for it.
    /// </summary>
    [Fact]
    public async Task Requests_after_a_draw_in_the_same_batch_are_refused()
    {
        GiveTickets();
        Assert.DoesNotContain(await Player.AskAll([new bar_draw_c2s(10, 0), new fetch_http_msg_c2s()]), static answer => answer is bar_draw_success_s2c);
        Assert.Equal(40, WithRole(static role => role.Count(Ticket)));
        Assert.Single((await Player.AskAll([new fetch_http_msg_c2s(), new bar_draw_c2s(10, 0)])).OfType<bar_draw_success_s2c>());
    }

    /// <summary>
    /// Players can restore a backup after a draw of ten. If they then draw the guests one by one, they must get the same ten guests. Otherwise, they
    /// could repeat draws until they like the result.
    /// </summary>
    [Fact]
    public async Task Ten_recruits_are_the_same_as_ten_single_ones()
    {
        GiveTickets();
        WithRole(static role => role.State<Tavern>().GuestCount = 1);
        var state = Path.Combine(Servers.Folder, "state");
        var kept = Copy(state, Servers.Folder + "/kept");
        var all = await Draw();
        await Servers.WhileDown(() =>
        {
            Directory.Delete(state, recursive: true);
            Copy(kept, state);
        });
        List<int> guests = [];
        while (guests.Count < all.Length) guests.AddRange((await Ask<bar_draw_success_s2c>(new bar_draw_c2s(1, 0))).hero_protoids);
        Assert.Equal(all, guests);
    }

    /// <summary>Also turns off the fixed random numbers with which test servers start.</summary>
    void GiveTickets()
    {
        GameRandom.UseRandomSeed();
        WithRole(static role =>
        {
            role.Give([new rw(Ticket, 40, 0)]);
            role.UpgradeTown(15);
        });
    }

    async Task<int[]> Draw() => (await Ask<bar_draw_success_s2c>(new bar_draw_c2s(10, 0))).hero_protoids;

    static string Copy(string from, string to)
    {
        foreach (var file in Directory.GetFiles(from, "*", SearchOption.AllDirectories))
        {
            var target = Path.Combine(to, Path.GetRelativePath(from, file));
            Directory.CreateDirectory(Path.GetDirectoryName(target)!);
            File.Copy(file, target, overwrite: true);
        }
        return to;
    }
}
