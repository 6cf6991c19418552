namespace Client;

/// <summary>Debug mode, in which the launcher reads a different configuration and marks the version.</summary>
public static class DebugUtil
{
    public const string key = "DebugFlagKey";

    const string AddressKey = "DEBUG_ADMISSION_URL", HostKey = "DEBUG_HOST";
    const string Accepted = "ok";
    const float TimeLimit = 10;

    /// <summary>The service that decides which devices may enter debug mode.</summary>
    public static string getidurl => Setting(AddressKey);

    /// <summary>The address of a server for developers. Only scripts use it.</summary>
    public static string debughost => Setting(HostKey);

    public static bool isDebug() => Preferences.Has(key);

    public static void openDebugVersion() => Preferences.Store(key, 1);

    public static void closeDebugVersion() => Preferences.Store(key, null);

    /// <summary>
    /// Asks a service whether this device may enter debug mode. Calls back with false if the request fails, but not at all if the service refuses.
    /// </summary>
    public static void openDebugWnd(Action<bool> result)
    {
        if (isDebug())
        {
            result(true);
            return;
        }
        WebLoader.Instance.loadText(getidurl, answer =>
        {
            if (answer.Text == Accepted) result(true);
        }, _ => result(false), TimeLimit);
    }
}
