namespace StandIn;

/// <summary>
/// The first fights after a start take ten times as long as later ones, until the machine is used to them, and whoever needs a hundred at once would keep
/// everybody waiting. So people of the town practise before that, one fight at a time.
/// </summary>
static class BattleWarmUp
{
    internal const int Fights = 60;
    const int Force = 8000;
    static readonly TimeSpan before = TimeSpan.FromSeconds(20), between = TimeSpan.FromMilliseconds(200);

    /// <summary>Ends with the servers at the latest.</summary>
    public static async Task Begin(GameServer server)
    {
        await Task.Delay(before);
        try
        {
            for (var fight = 0; fight < Fights; fight++)
            {
                server.Run(game => Fight(game, fight));
                await Task.Delay(between);
            }
        }
        catch (ObjectDisposedException)
        {
            // Nobody needs it any more.
        }
    }

    internal static void Fight(Game game, int number)
    {
        int[] groups = [.. game.Table<zombie_tide_group_proto>()._table.Select(static row => row.Number)];
        new BattleSimulator(game).Fight(EnemyScaling.Of(game, groups[number * groups.Length / Fights]), BotPlayers.Team(game.Role(BotPlayers.IdOf(number % BotPlayers.Visitors)), number, Force));
    }
}
