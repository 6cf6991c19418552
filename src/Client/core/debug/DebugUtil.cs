namespace Client;

/// <summary>Debug mode, in which the launcher reads a different configuration and adds a mark to the displayed version number.</summary>
public static class DebugUtil
{
    public const string key = "DebugFlagKey";

    const string AddressKey = "DEBUG_ADMISSION_URL", HostKey = "DEBUG_HOST";
    const string Accepted = "ok";
    const float TimeLimit = 10;

    /// <summary>The address of the service that decides which devices may enter debug mode.</summary>
    public static string getidurl => Setting(AddressKey);

    /// <summary>The address of a server for developers. Only scripts use it.</summary>
    public static string debughost => Setting(HostKey);

    public static bool isDebug() => Preferences.Has(key);

    public static void openDebugVersion() => Preferences.Store(key, 1);

    public static void closeDebugVersion() => Preferences.Store(key, null);

    /// <summary>
    /// Asks a service whether this device may enter debug mode. Calls back with true if it may, and with false if the request fails. If the service
    /// refuses, does not call back at all.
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
