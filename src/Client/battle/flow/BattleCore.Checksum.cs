namespace Client;

/// <summary>A checksum that depends on every number and its position.</summary>
static class Fnv
{
    const ulong Prime = 1099511628211;

    public const ulong Start = 14695981039346656037;

    public static ulong Fold(ulong sum, long value) => unchecked((sum ^ (ulong)value) * Prime);
}

// Shows whether two runs of a battle went the same way.
public sealed partial class BattleCore
{
    /// <summary>Covers everybody's health and the state of the random numbers, at each turn and at the end.</summary>
    public ulong Checksum { get; private set; } = Fnv.Start;

    void Note()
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

    void Fold(long value) => Checksum = Fnv.Fold(Checksum, value);
}
