namespace Client;

/// <summary>How far this player has come in the story of how it all began. What was seen, answered or won does not come again when the program was closed meanwhile.</summary>
public static class PrologueProgress
{
    /// <summary>The steps in their order; behind them come the waves of the battle.</summary>
    public const int Question = 1, Film = 2;

    static string Key => $"beginning_{LoginData.Instance.serverID}_{MainCharManager.Instance.getAttrValueInt64(AttrKeyDefine.ATTR_ID)}";

    static int Done => Preferences.GetInt(Key);

    /// <summary>Waves that have been won.</summary>
    public static int Waves => Math.Max(0, Done - Film);

    public static bool IsPast(int step) => Done >= step;

    public static void PassWave(int wave) => Pass(Film + wave);

    public static void Pass(int step)
    {
        if (IsPast(step)) return;
        Preferences.SetInt(Key, step);
        Preferences.Save();
    }

    /// <summary>The servers know that it is over.</summary>
    public static void End() => Preferences.Delete(Key);
}
