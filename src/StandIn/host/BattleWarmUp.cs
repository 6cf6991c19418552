namespace StandIn;

/// <summary>
/// Runs some battles in the background after startup, so that .NET compiles the battle code. Before that, battles take ten times as long, and a
/// request that simulates dozens of battles would block all players.
/// </summary>
static class BattleWarmUp
{
    internal const int BattleCount = 60;
    const int Force = 8000;
    static readonly TimeSpan startDelay = TimeSpan.FromSeconds(20), interval = TimeSpan.FromMilliseconds(200);

    public static async Task Begin(GameServer server)
    {
        await Task.Delay(startDelay);
        try
        {
            for (var fight = 0; fight < BattleCount; fight++)
            {
                server.Run(game => Fight(game, fight));
                await Task.Delay(interval);
            }
        }
        catch (ObjectDisposedException)
        {
            // The servers have shut down, so the warm-up stops.
        }
    }

    internal static void Fight(Game game, int number)
    {
        int[] groups = [.. game.Table<zombie_tide_group_proto>()._table.Select(static row => row.Number)];
        new BattleSimulator(game).Fight(EnemyScaling.Of(game, groups[number * groups.Length / BattleCount]), BotPlayers.Team(game.Role(BotPlayers.IdOf(number % BotPlayers.Visitors)), number, Force));
    }
}
