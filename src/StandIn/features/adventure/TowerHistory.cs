namespace StandIn;

/// <summary>Replays of simulated players' victories on each tower floor. A fight is only calculated when somebody watches it.</summary>
public sealed class TowerHistory(Game game) : IFeature
{
    const int WinnersPerList = 5, LevelAdvantage = 8, Size = 4, MaxTries = 12, IdsPerMonsterKind = 1000;
    /// <summary>The start of the year 2026, in Unix time. The dates of each floor's first victories are counted from here.</summary>
    const int HistoryStart = 1_767_225_600;

    public void Register(Routes on)
    {
        on.Msg<adventure_query_lineup_c2s>((role, ask) =>
        {
            var floor = Towers.FloorRow(role, ask.id);
            role.Send(new adventure_lineup_s2c([.. Winners(ask.id, 0).Select((botIndex, i) => ToWire(ask.id, botIndex, HistoryStart + (2 * floor.index + i) * Season.Day))],
                [.. Winners(ask.id, WinnersPerList).Select((botIndex, i) => ToWire(ask.id, botIndex, game.Now - (i + 1) * Season.Day / 2))]));
        });
        on.Msg<adventure_look_video_c2s>((role, ask) =>
        {
            var floor = Towers.FloorRow(role, ask.id);
            Refusal.If(!Winners(ask.id, 0).Concat(Winners(ask.id, WinnersPerList)).Contains(ask.recordid), Refusal.NotFound);
            role.Send(new adventure_video_s2c(SimulateVictory(floor, CreateTeam(ask.id, ask.recordid))));
        });
    }

    /// <summary>
    /// Returns the indexes of the simulated players who have won on a floor. These are always the same for a floor, but a simulated player is left
    /// out if a real player has the same name.
    /// </summary>
    IEnumerable<int> Winners(int floor, int from) =>
        Enumerable.Range(from, WinnersPerList).Select(i => (floor * 7 + i * 11) % BotPlayers.Count).Where(botIndex => BotPlayers.ExistsIn(game, BotPlayers.IdOf(botIndex)));

    adventure_lineup ToWire(int floor, int botIndex, int time) =>
        new(floor, botIndex, Math.Min(time, game.Now), game.Role(BotPlayers.IdOf(botIndex)).Display(), [.. CreateTeam(floor, botIndex).Select(static hero => hero.ToBattleStatus().hero)]);

    /// <summary>Creates a team whose level is somewhat higher than that of the floor's enemies.</summary>
    Combatant[] CreateTeam(int floor, int botIndex)
    {
        var level = Stage.WavesOf(game, BattleType.INSTANCE_EXPLORE, floor)[^1][0] % IdsPerMonsterKind + LevelAdvantage;
        return BotPlayers.Team(game.Role(BotPlayers.IdOf(botIndex)), floor * 100 + botIndex, Size * (500 + 45 * level), Size);
    }

    /// <summary>Simulates fights until the team wins, and returns this fight for the replay. After each defeat, the team gets stronger.</summary>
    battle_data SimulateVictory(instance_explore_level_protoItem floor, Combatant[] team)
    {
        var (field, stage) = (new BattleSimulator(game), Towers.StageOf(game, BattleType.INSTANCE_EXPLORE, floor, true, []));
        for (var i = 0; i < MaxTries; i++)
        {
            var outcome = field.Fight(stage, team);
            if (outcome.IsWon) return BattleRecord.Of(outcome).ToWire();
            foreach (var hero in team) hero.Strengthen(5, 4);
        }
        throw new Refusal(Refusal.NotFound);
    }
}
