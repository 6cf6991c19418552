using Client;

namespace StandIn.Tests;

/// <summary>What chance has decided for a role stays decided.</summary>
public sealed class LuckTests : RoleFixture, IDisposable
{
    const int Ticket = 3101;

    public LuckTests() => Luck.Surprise();

    public void Dispose() => Luck.Repeat(1);

    /// <summary>Whoever asks for something else as well, which is refused unless the right guests come, has paid for those who came.</summary>
    [Fact]
    public async Task A_refusal_does_not_send_guests_away()
    {
        Luck.Surprise();
        Own(static role =>
        {
            role.Give([new rw(Ticket, 40, 0)]);
            role.GrowTown(15);
        });
        var state = Path.Combine(Servers.Folder, "state");
        var kept = Copy(state, Servers.Folder + "/kept");
        var first = await Draw();
        await Servers.Without(() =>
        {
            Directory.Delete(state, recursive: true);
            Copy(kept, state);
        });
        var heroes = Own(static role => role.Company.Heroes.Count);
        // What is refused itself is taken back as ever.
        var answer = await Player.AskAll([new bar_draw_c2s(10, 0), new signature_modify_c2s("Hello"), new bar_draw_c2s(0, 0)]);
        Assert.Equal(first, Assert.Single(answer.OfType<bar_draw_success_s2c>()).hero_protoids);
        Assert.Single(answer.OfType<bar_error_s2c>());
        Assert.Empty(answer.OfType<signature_modify_success_s2c>());
        await Servers.Restart();
        Assert.Equal((30, heroes + 10, ""), Own(static role => ((int)role.Count(Ticket), role.Company.Heroes.Count, role.State<RoleRecord>().Texts[RoleKey.Signature])));
        Assert.NotEqual(first, await Draw());
    }

    /// <summary>Who has found out what the next ten bring cannot have ten others by asking for a single one first.</summary>
    [Fact]
    public async Task Ten_guests_are_those_who_would_come_one_by_one()
    {
        Luck.Surprise();
        Own(static role =>
        {
            role.Give([new rw(Ticket, 20, 0)]);
            role.GrowTown(15);
            role.State<Tavern>().Guests = 1;
        });
        var state = Path.Combine(Servers.Folder, "state");
        var kept = Copy(state, Servers.Folder + "/kept");
        var all = await Draw();
        await Servers.Without(() =>
        {
            Directory.Delete(state, recursive: true);
            Copy(kept, state);
        });
        List<int> guests = [];
        while (guests.Count < all.Length) guests.AddRange((await Ask<bar_draw_success_s2c>(new bar_draw_c2s(1, 0))).hero_protoids);
        Assert.Equal(all, guests);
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
