namespace Client;

/// <summary>
/// The dice of the battle. Whatever can change its course is drawn here, in an order that is part of the rules: a second run
/// from the same key then goes the same way. One battle at a time is played with these dice; whole battles that are fought in one call have their own.
/// </summary>
public static class BattleRandom
{
    sealed class Dice(Dice? before) : IDisposable
    {
        public readonly WichmannHill Battle = new(), Unusual = new(), Boards = new();

        public void Dispose() => aside = before;
    }

    static readonly Dice shared = new(null);
    [ThreadStatic] static Dice? aside;

    static Dice Mine => aside ?? shared;
    static WichmannHill battle => Mine.Battle;
    static WichmannHill unusual => Mine.Unusual;
    internal static WichmannHill Boards => Mine.Boards;

    /// <summary>Other dice for this thread, until what is returned is disposed of: the battle that is being played does not notice.</summary>
    internal static IDisposable Aside() => aside = new Dice(aside);

    public static (int, int, int) State => battle.State;

    public static void seed(int t1, int t2, int t3)
    {
        battle.Seed(t1, t2, t3);
        unusual.Seed(t1, t2, t3);
    }

    public static double uniform() => battle.Next();
    /// <summary>1 to x.</summary>
    public static int uniform(int x) => battle.Next(x);
    public static int uniform(int startvalue, int endvalue) => battle.Next(startvalue, endvalue);

    // Only for the wounds that heroes bring home: they must not shift the course of the battle.
    public static double uniformunusual() => unusual.Next();
    public static int uniformunusual(int x) => unusual.Next(x);

    public static List<int> getRandomList(int randomnum) => battle.Order(randomnum);

    /// <summary>Draws once for each element, not once in all.</summary>
    public static T GetRandonOneFromList<T>(List<T> list) => list[getRandomList(list.Count)[0]];
}

/// <summary>The dice of the command boards. All teams draw from the same ones, unless a team was told to go on alone.</summary>
public sealed class BattleTeamRandom
{
    readonly WichmannHill shared = BattleRandom.Boards;
    WichmannHill board = BattleRandom.Boards;

    public void seed(int t1, int t2, int t3) => board.Seed(t1, t2, t3);

    public int uniformunit(int x) => board.Next(x);
    public int uniformunit(int startvalue, int endvalue) => board.Next(startvalue, endvalue);
    public double uniformunit() => board.Next();

    public List<int> getUnitRandomList(int randomnum) => board.Order(randomnum);

    /// <summary>
    /// From here on the team's draws leave the other's alone: a replay draws nothing for the player, whose commands it knows,
    /// and his opponent must choose as before.
    /// </summary>
    public void GoOnAlone()
    {
        board = new WichmannHill { State = shared.State };
        IsAlone = true;
    }

    public bool IsAlone { get; private set; }

    internal (int, int, int) State
    {
        get => board.State;
        set => board.State = value;
    }
}
