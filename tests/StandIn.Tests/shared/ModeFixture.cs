using Client;

namespace StandIn.Tests;

/// <summary>
/// The base class for tests of game modes other than exploration. The player has level 30 and four strong heroes, and fights by sending requests.
/// </summary>
public abstract class ModeFixture : RoleFixture
{
    protected static readonly int[] Team = [50101, 30401, 30101, 40101];

    /// <summary>
    /// The server runs the client's battle code, but must not use the client's managers. Closes the client's session, so that creating one of these
    /// managers fails.
    /// </summary>
    protected ModeFixture() => Global.isSessionOpen = false;

    /// <summary>Prepares the player. If a season is given and is not running, moves the clock to its first day.</summary>
    protected void Begin(Season? season = null) => WithRole(role =>
    {
        role.Game.ShareTables();
        role[RoleKey.Level] = 30;
        role[RoleKey.Stamina] = 600;
        role.Company.SlotPurchases += Team.Length;
        foreach (var proto in Team) role.Join(proto).Level = 60;
        if (season is { } wanted && wanted.At(role.Game).State != Season.Running)
            Servers.Clock.Ahead += TimeSpan.FromSeconds(wanted.UntilNext(role.Game) + 3600);
    });

    protected battle_location[] Heroes =>
        WithRole(static role => role.Company.Heroes.TakeLast(Team.Length).Select(static (hero, i) => new battle_location((byte)(i + 1), hero.Id)).ToArray());

    /// <summary>Requests a fight and plays it. Returns all responses from the start of the battle on.</summary>
    protected async Task<base_message[]> Win(base_message request, battle_location[]? team = null)
    {
        Assert.Single((await Player.Ask(request)).OfType<battle_before_info_s2c>());
        var begun = await Player.Ask(new battle_start_c2s(team ?? Heroes, 0));
        var battle = Assert.Single(begun.OfType<battle_data_init_s2c>());
        return [.. begun, .. await Player.Ask(Fighter.Report(battle))];
    }

    protected static T One<T>(base_message[] answer) => Assert.Single(answer.OfType<T>());

    protected static bool IsWon(base_message[] answer) => One<battle_result_common_s2c>(answer).result.result == 1;

    protected long Count(int thing) => WithRole(role => role.Count(thing));
}
