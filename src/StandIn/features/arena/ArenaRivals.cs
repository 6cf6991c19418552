namespace StandIn;

/// <summary>Arena data shared by all players.</summary>
public sealed class ArenaBoard
{
    public SortedSet<long> Players = [];
    /// <summary>The number of attacks that each player's team has repelled.</summary>
    [JsonPropertyName("Held")] public SortedDictionary<long, int> RepelledAttacks = [];

    public void Hold(long role) => RepelledAttacks[role] = RepelledAttacks.GetValueOrDefault(role) + 1;

    public void Forget(long role)
    {
        Players.Remove(role);
        RepelledAttacks.Remove(role);
    }
}

sealed class ArenaRivals(Game game)
{
    const int Count = 9, TeamSize = 4, MaxPlayers = 3;
    const int RivalsLifetime = 6 * Season.Hour;
    /// <summary>The strength of rivals, compared to the player's own strength.</summary>
    const int MinStrengthPerMille = 700, MaxStrengthPerMille = 1150;
    /// <summary>Simulated players have their normal strength up to this grade.</summary>
    const int LastEasyGrade = 4;
    /// <summary>The increase for each higher grade, in thousandths of the normal strength.</summary>
    const int StrengthPerGrade = 30;
    /// <summary>In the ranking, the strength of simulated players depends only on their first level.</summary>
    const int ForcePerLevel = 260, MinForce = 2_000;
    /// <summary>Friends only appear as rivals if their level is similar to the player's level. The strength of their teams does not matter.</summary>
    const int MaxLevelDifference = 10;

    public static ArenaBoard Board(Game game) => game.Store.Get<ArenaBoard>("arena");

    /// <summary>Creates a list of nine rivals, the weakest first. Prefers friends and guild members to other players.</summary>
    public void CreateList(Role role, ArenaProgress progress)
    {
        var force = BotPlayers.StrengthOf(role, TeamSize);
        var friends = RivalsFromFriends(role).ToArray();
        var players = friends.Concat(RivalsFromPlayers(role, force).ExceptBy(friends.Select(static rival => rival.Role), static rival => rival.Role)).Take(MaxPlayers).ToArray();
        progress.ListedPlayers = [.. players.Select(static rival => rival.Role)];
        var bots = RandomBots([]);
        progress.Rivals =
        [
            .. players.Concat(bots.Take(Count - players.Length).Select((id, i) => CreateBot(id, force * RelativeStrength(progress, i, Count - players.Length) / Units.PerMille)))
                .OrderBy(static rival => BotPlayers.Force(rival.Team)),
        ];
        foreach (var (index, rival) in progress.Rivals.Index()) rival.Position = (byte)(index + 1);
        progress.RivalsExpiryTime = game.Now + RivalsLifetime;
    }

    /// <summary>Adds new friends to the current list. Each replaces a simulated player of similar strength.</summary>
    public void Join(Role role, ArenaProgress progress)
    {
        foreach (var friend in RivalsFromFriends(role).Where(friend => !progress.ListedPlayers.Contains(friend.Role)).ToArray())
        {
            var force = BotPlayers.Force(friend.Team);
            if (progress.ListedPlayers.Count >= MaxPlayers || progress.Rivals.Where(static rival => !rival.IsBeaten && BotPlayers.Is(rival.Role))
                .MinBy(rival => Math.Abs(BotPlayers.Force(rival.Team) - force)) is not { } other) return;
            friend.Position = other.Position;
            progress.Rivals[progress.Rivals.IndexOf(other)] = friend;
            progress.ListedPlayers.Add(friend.Role);
        }
    }

    /// <summary>
    /// Creates a rival for a position in the list. The new rival is about as strong as the previous one at this position, and is not in the list yet.
    /// </summary>
    public Rival CreateReplacement(Role role, ArenaProgress progress, byte position)
    {
        var known = progress.Rivals.Select(static rival => rival.Role).ToHashSet();
        var other = CreateBot(RandomBots(known).First(), BotPlayers.StrengthOf(role, TeamSize) * RelativeStrength(progress, position - 1, Count) / Units.PerMille);
        other.Position = position;
        return other;
    }

    public mirror_rival ToWire(Rival rival) =>
        new(rival.Position, game.Role(rival.Role).Display(), (int)BotPlayers.Force(rival.Team), [.. rival.Team.Select(static hero => hero.Display())],
            (byte)(rival.IsBeaten ? 1 : 0), RepelledAttacksOf(rival.Role));

    public Combatant[] DefendersOf(Role viewer, long id)
    {
        var role = game.Role(id);
        if (Board(game).Players.Contains(id)) return TeamOf(role, viewer);
        return BotPlayers.ExistsIn(game, id) ? BotPlayers.Team(role, (int)id, MinForce + ForcePerLevel * BotPlayers.FirstLevelOf(id)) : [];
    }

    /// <summary>Returns how many attacks a player has repelled. For simulated players, this includes a made-up number.</summary>
    int RepelledAttacksOf(long id) => Board(game).RepelledAttacks.GetValueOrDefault(id) + (BotPlayers.ExistsIn(game, id) ? (int)(id * 7 % 23) : 0);

    IEnumerable<long> RandomBots(HashSet<long> known)
    {
        long[] bots = [.. BotPlayers.All(game).Where(id => !known.Contains(id))];
        GameRandom.Shuffle(bots);
        return bots;
    }

    static Rival Create(long id, Combatant[] team) => new() { Role = id, Team = team };

    Rival CreateBot(long id, long force) => Create(id, BotPlayers.Team(game.Role(id), GameRandom.Next(int.MaxValue), force, TeamSize));

    /// <summary>Friends and guild members of a similar level, including those who have never fought in the arena.</summary>
    static IEnumerable<Rival> RivalsFromFriends(Role role) => role.Companions
        .Where(other => other.Has(FunctionOpenDefine.FUNC_MIRROR) && Math.Abs(other[RoleKey.Level] - role[RoleKey.Level]) <= MaxLevelDifference)
        .Select(other => Create(other.Id, TeamOf(other, role))).Where(static rival => rival.Team.Length > 0);

    IEnumerable<Rival> RivalsFromPlayers(Role role, long force) =>
        Board(game).Players.Where(id => id != role.Id).Select(id => Create(id, TeamOf(game.Role(id), role)))
            .Where(rival => rival.Team.Length > 0 && BotPlayers.Force(rival.Team) * Units.PerMille / Math.Max(1, force) is >= MinStrengthPerMille and <= MaxStrengthPerMille);

    /// <summary>Returns the team of the player's last arena fight, or the strongest heroes if there was none.</summary>
    static Combatant[] TeamOf(Role role, Role viewer)
    {
        var team = role.State<ArenaProgress>().Team;
        if (team.Length == 0)
            return [.. Combatant.CopiesOf(role, viewer).OrderByDescending(static hero => hero.Attributes[AttrKeyDefine.ATTR_FIGHTFORCE]).DistinctBy(static hero => hero.Proto).Take(TeamSize)];
        var copies = Combatant.CopiesOf(role, viewer).Zip(role.Company.Heroes).ToDictionary(static pair => pair.Second.Id, static pair => pair.First);
        return [.. team.Where(copies.ContainsKey).Select(hero => copies[hero])];
    }

    static int RelativeStrength(ArenaProgress progress, int index, int of) =>
        (MinStrengthPerMille + (MaxStrengthPerMille - MinStrengthPerMille) * index / Math.Max(1, of - 1))
            * (Units.PerMille + StrengthPerGrade * Math.Max(0, progress.Grade - LastEasyGrade)) / Units.PerMille;
}
