namespace Client;

/// <summary>A plug-in of the phone that receives reports. In this build all plug-ins are switched off, and nothing is contacted.</summary>
sealed class Plugin(string javaClass)
{
    object? sdkInstance;

    public bool android_open;

    /// <summary>Returns the plug-in, or null if it is not available. After a failure, does not try to load it again in this run.</summary>
    public object? getSdkInstance()
    {
        if (!android_open || sdkInstance is not null) return android_open ? sdkInstance : null;
        android_open = JavaBridge.TryCall(javaClass + ".getInstance", out sdkInstance);
        return sdkInstance;
    }

    /// <summary>Drops reports that come before the plug-in has been loaded.</summary>
    public void Report(string method, params object[] arguments)
    {
        if (sdkInstance is not null) JavaBridge.TryCall($"{javaClass}.{method}", out _, arguments);
    }
}
