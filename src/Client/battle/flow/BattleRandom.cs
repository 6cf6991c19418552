namespace Client;

/// <summary>
/// The random numbers of the battle. All code that can change the course of the battle must use these random numbers, and always in the same order,
/// so that a replay with the same seed has the same course. Each battle that <see cref="BattleRun"/> simulates has its own random numbers, so that
/// the battle on the screen is not affected.
/// </summary>
public static class BattleRandom
{
    sealed class Dice(Dice? before) : IDisposable
    {
        public readonly WichmannHill Battle = new(), Ailments = new(), Boards = new();

        public void Dispose() => threadDice = before;
    }

    static readonly Dice shared = new(null);
    [ThreadStatic] static Dice? threadDice;

    static Dice Current => threadDice ?? shared;
    static WichmannHill battle => Current.Battle;
    static WichmannHill ailments => Current.Ailments;
    internal static WichmannHill Boards => Current.Boards;

    /// <summary>
    /// Gives this thread its own random numbers until the returned object is disposed, so that the battle on the screen is not affected.
    /// </summary>
    internal static IDisposable IsolateThread() => threadDice = new Dice(threadDice);

    public static (int, int, int) State => battle.State;

    public static void seed(int t1, int t2, int t3)
    {
        battle.Seed(t1, t2, t3);
        ailments.Seed(t1, t2, t3);
    }

    public static double uniform() => battle.Next();
    /// <summary>Returns a number from 1 to x.</summary>
    public static int uniform(int x) => battle.Next(x);
    public static int uniform(int startvalue, int endvalue) => battle.Next(startvalue, endvalue);

    // Random numbers for the wounds that heroes keep after the battle. These numbers come from a separate generator, so that wounds do not change the
    // battle's other random numbers.
    public static double uniformunusual() => ailments.Next();
    public static int uniformunusual(int x) => ailments.Next(x);

    public static List<int> getRandomList(int randomnum) => battle.Order(randomnum);

    /// <summary>Returns a random element of a list. Uses up one random number for each element of the list, although one would be enough.</summary>
    public static T GetRandonOneFromList<T>(List<T> list) => list[getRandomList(list.Count)[0]];
}

/// <summary>
/// The random numbers that determine the beads on a team's command board. All teams share one generator until <see cref="GoOnAlone"/> is called.
/// </summary>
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
    /// Gives this team its own random numbers. Used for the player's team in duels. In a replay, this team's commands come from the record and use no
    /// random numbers. If both teams shared their random numbers, the opponent would therefore make other choices than in the original battle.
    /// </summary>
    public void GoOnAlone()
    {
        board = new WichmannHill { State = shared.State };
        HasOwnGenerator = true;
    }

    public bool HasOwnGenerator { get; private set; }

    internal (int, int, int) State
    {
        get => board.State;
        set => board.State = value;
    }
}
