namespace Client;

/// <summary>Calculates a checksum of a sequence of numbers. The order of the numbers matters.</summary>
static class Fnv
{
    const ulong Prime = 1099511628211;

    public const ulong Start = 14695981039346656037;

    public static ulong Fold(ulong sum, long value) => unchecked((sum ^ (ulong)value) * Prime);
}

// Calculates a checksum that shows whether two runs of a battle went the same way.
public sealed partial class BattleCore
{
    /// <summary>
    /// A checksum of all fighters' health and of the state of the random number generator. It is updated at each turn and at the end of the battle.
    /// </summary>
    public ulong Checksum { get; private set; } = Fnv.Start;

    void UpdateChecksum()
    {
        Fold(m_roundNum);
        foreach (var team in m_teams)
        {
            foreach (var member in team.getMembers())
            {
                Fold(member.p_id);
                Fold(member.p_data.getCurHp());
            }
        }
        var (a, b, c) = BattleRandom.State;
        Fold(a);
        Fold(b);
        Fold(c);
    }

    const int KeptRounds = 3;

    readonly Queue<(int Round, ulong Checksum, (long Id, long Health)[] Fighters)> lastRounds = [];

    void RecordRound()
    {
        if (lastRounds.Count == KeptRounds) lastRounds.Dequeue();
        lastRounds.Enqueue((m_roundNum, Checksum, [.. m_teams.SelectMany(static team => team.getMembers()).Select(static member => (member.p_id, member.p_data.getCurFixHp()))]));
    }

    /// <summary>Describes the last rounds for the log: the checksum and all fighters' health at the end of each round.</summary>
    public string LastRounds => string.Join('\n', lastRounds.Select(static round =>
        $"round {round.Round}, checksum {round.Checksum:x16}, health: {string.Join(", ", round.Fighters.Select(static fighter => $"{fighter.Id} has {fighter.Health}"))}"));

    void Fold(long value) => Checksum = Fnv.Fold(Checksum, value);
}
