namespace Client;

/// <summary>
/// A plug-in on the phone that passes events on to an analytics service. In this build, all plug-ins are disabled, so nothing is reported.
/// </summary>
sealed class Plugin(string javaClass)
{
    object? sdkInstance;

    public bool android_open;

    /// <summary>
    /// Returns the plug-in, or null if it is not available. If the plug-in fails to load, does not try to load it again until the game is restarted.
    /// </summary>
    public object? getSdkInstance()
    {
        if (!android_open || sdkInstance is not null) return android_open ? sdkInstance : null;
        android_open = JavaBridge.TryCall(javaClass + ".getInstance", out sdkInstance);
        return sdkInstance;
    }

    /// <summary>Sends a report to the plug-in. Does nothing if the plug-in has not been loaded yet.</summary>
    public void Report(string method, params object[] arguments)
    {
        if (sdkInstance is not null) JavaBridge.TryCall($"{javaClass}.{method}", out _, arguments);
    }
}
