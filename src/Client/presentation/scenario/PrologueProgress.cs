namespace Client;

/// <summary>The player's progress in the prologue. If the program is closed, the prologue continues after the last completed part.</summary>
public static class PrologueProgress
{
    /// <summary>The first parts of the prologue, a question and a film. Each later part is a wave of the battle.</summary>
    public const int Question = 1, Film = 2;

    static string Key => $"beginning_{LoginData.Instance.serverID}_{MainCharManager.Instance.getAttrValueInt64(AttrKeyDefine.ATTR_ID)}";

    static int CompletedStep => Preferences.GetInt(Key);

    /// <summary>The number of waves that the player has won in the prologue's battle.</summary>
    public static int Waves => Math.Max(0, CompletedStep - Film);

    public static bool IsPast(int step) => CompletedStep >= step;

    public static void PassWave(int wave) => Pass(Film + wave);

    public static void Pass(int step)
    {
        if (IsPast(step)) return;
        Preferences.Store(Key, step);
    }

    /// <summary>Deletes the progress. Call this only when the server knows that the prologue is over.</summary>
    public static void End() => Preferences.Delete(Key);
}
