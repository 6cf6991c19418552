namespace Client;

/// <summary>The player's progress in the prologue. If the program is closed, the prologue continues after the last completed part.</summary>
public static class PrologueProgress
{
    /// <summary>The first steps of the prologue. Each later step is a wave of the battle.</summary>
    public const int Question = 1, Film = 2;

    static string Key => $"beginning_{LoginData.Instance.serverID}_{MainCharManager.Instance.getAttrValueInt64(AttrKeyDefine.ATTR_ID)}";

    static int Done => Preferences.GetInt(Key);

    /// <summary>The number of waves that have been won.</summary>
    public static int Waves => Math.Max(0, Done - Film);

    public static bool IsPast(int step) => Done >= step;

    public static void PassWave(int wave) => Pass(Film + wave);

    public static void Pass(int step)
    {
        if (IsPast(step)) return;
        Preferences.Store(Key, step);
    }

    /// <summary>Deletes the progress. Call it once the server knows that the prologue is over.</summary>
    public static void End() => Preferences.Delete(Key);
}
