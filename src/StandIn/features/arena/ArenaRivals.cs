using System.Security.Cryptography;

namespace StandIn;

/// <summary>What the arena knows of everybody.</summary>
public sealed class ArenaBoard
{
    /// <summary>Players who have a team there.</summary>
    public SortedSet<long> Players = [];
    /// <summary>How often somebody's team has held its mirror.</summary>
    public SortedDictionary<long, int> Held = [];

    public void Hold(long role) => Held[role] = Held.GetValueOrDefault(role) + 1;

    public void Forget(long role)
    {
        Players.Remove(role);
        Held.Remove(role);
    }
}

/// <summary>Who stands before the mirrors: players with the teams that they have left there, and people of the town.</summary>
sealed class ArenaRivals(Game game)
{
    const int Count = 9, TeamSize = 4, MostPlayers = 3;
    const int Stay = 6 * 60 * 60;
    /// <summary>The weakest and the strongest, in thousandths of the player's own strength.</summary>
    const int Weakest = 700, Strongest = 1150;
    /// <summary>How strong neighbours are for whom it may concern, by their level.</summary>
    const int ForceOfLevel = 260, LeastForce = 2_000;

    public static ArenaBoard Board(Game game) => game.Store.Get<ArenaBoard>("arena");

    /// <summary>Nine others, the weakest first.</summary>
    public void Renew(Role role, Duels duels)
    {
        var force = Neighbours.StrengthOf(role, TeamSize);
        var players = Players(role, force).Take(MostPlayers).ToArray();
        var people = People([]);
        duels.Rivals =
        [
            .. players.Concat(people.Take(Count - players.Length).Select((id, i) => Neighbour(id, force * ShareOf(i, Count - players.Length) / Client.Units.PerMille)))
                .OrderBy(static rival => Neighbours.Force(rival.Team)),
        ];
        foreach (var (place, rival) in duels.Rivals.Index()) rival.Place = (byte)(place + 1);
        duels.Until = game.Now + Stay;
    }

    /// <summary>Somebody who is not on the list yet, about as strong as the one who goes.</summary>
    public Rival Another(Role role, Duels duels, byte place)
    {
        var known = duels.Rivals.Select(static rival => rival.Role).ToHashSet();
        var other = Neighbour(People(known).First(), Neighbours.StrengthOf(role, TeamSize) * ShareOf(place - 1, Count) / Client.Units.PerMille);
        other.Place = place;
        return other;
    }

    public mirror_rival ToWire(Rival rival) => new(rival.Place, game.Role(rival.Role).Display(), (int)Neighbours.Force(rival.Team), [.. rival.Team.Select(static hero => hero.Display())], (byte)(rival.IsBeaten ? 1 : 0), HeldBy(rival.Role));

    /// <summary>The team that somebody has left there; nobody for whoever has none.</summary>
    public Combatant[] Defenders(Role viewer, long id)
    {
        var role = game.Role(id);
        if (Board(game).Players.Contains(id)) return TeamOf(role, viewer);
        return Neighbours.IsHere(game, id) ? Neighbours.Team(role, (int)id, LeastForce + ForceOfLevel * role.Display().rolelevel) : [];
    }

    /// <summary>How often a team has held its mirror. Neighbours have stood there for long.</summary>
    int HeldBy(long id) => Board(game).Held.GetValueOrDefault(id) + (Neighbours.IsHere(game, id) ? (int)(id * 7 % 23) : 0);

    IEnumerable<long> People(HashSet<long> known)
    {
        long[] people = [.. Enumerable.Range(0, Neighbours.Count).Select(Neighbours.IdOf).Where(id => Neighbours.IsHere(game, id) && !known.Contains(id))];
        RandomNumberGenerator.Shuffle(people.AsSpan());
        return people;
    }

    static Rival Make(long id, Combatant[] team) => new() { Role = id, Team = team };

    Rival Neighbour(long id, long force) => Make(id, Neighbours.Team(game.Role(id), RandomNumberGenerator.GetInt32(int.MaxValue), force, TeamSize));

    IEnumerable<Rival> Players(Role role, long force) =>
        Board(game).Players.Where(id => id != role.Id).Select(id => Make(id, TeamOf(game.Role(id), role)))
            .Where(rival => rival.Team.Length > 0 && Neighbours.Force(rival.Team) * Client.Units.PerMille / Math.Max(1, force) is >= Weakest and <= Strongest);

    static Combatant[] TeamOf(Role role, Role viewer)
    {
        var team = role.State<Duels>().Team;
        var copies = Combatant.Copies(role, viewer).Zip(role.Company.Heroes).ToDictionary(static pair => pair.Second.Id, static pair => pair.First);
        return [.. team.Where(copies.ContainsKey).Select(hero => copies[hero])];
    }

    static int ShareOf(int place, int of) => Weakest + (Strongest - Weakest) * place / Math.Max(1, of - 1);
}
