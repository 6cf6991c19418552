using System.Globalization;

namespace Client.Tests.Exploration;

/// <summary>Sends the client the messages that describe a level in progress.</summary>
static class SampleRun
{
    public static readonly int[] Heroes = [50101, 40101, 30201, 20201];

    /// <summary>Creates a team of four.</summary>
    /// <param name="health">The health of each hero, in percent.</param>
    public static void Team(params int[] health) =>
        Tests.Heroes.Heroes.SetOwned([.. Heroes.Select((proto, i) => Tests.Heroes.Heroes.Of(i + 1, proto, 40 - 4 * i, hp: 40L * health.ElementAtOrDefault(i), hpMax: 4000))]);

    /// <param name="floor">The floor's ID. The floor's layout has the same ID.</param> <param name="visited">The visited sites; the last one is the
    /// team's position.</param>
    public static explore_floor Floor(int floor, params int[] visited)
    {
        var layout = explore_section_floor_scheme_proto.Instance.FindById(floor)!;
        explore_site[] sites = [.. layout.map.Split(',').Select(static site => site.Split(':')).Select(static site => new explore_site(Number(site[0]), (byte)Number(site[1])))];
        return new explore_floor(floor, 1, floor, sites, visited);

        static int Number(string text) => int.Parse(text, CultureInfo.InvariantCulture);
    }

    public static explore_return_s2c Return(int floor, params int[] visited) => new(floor / 10, Floor(floor, visited), visited[^1],
        [.. Heroes.Select(static (_, i) => new battle_hero_status(i + 1, (byte)(i % 4 + 1), new display_hero(), []))], [], new explore_stuff(), [], 0);

    public static void Find(int finds, int trophies)
    {
        for (var i = 1; i <= finds; i++)
            ExploreManager.Instance.recv_explore_addition_add_s2c(new explore_addition_add_s2c(new explore_stuff((byte)i, 11000 + i, (short)(i % 3), 0)));
        ExploreManager.Instance.recv_explore_trophy_add_s2c(new explore_trophy_add_s2c([.. Enumerable.Range(0, trophies)
            .Select(static i => new explore_trophy((ushort)i, i % 2 == 0 ? 2 + i % 6 : 4011, 12 * i + 3, 0))]));
    }
}
