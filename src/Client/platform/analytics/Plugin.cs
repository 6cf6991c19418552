namespace Client;

/// <summary>A plug-in of the phone that takes reports. Those of this build are switched off: nothing is contacted.</summary>
sealed class Plugin(string javaClass)
{
    object? sdkInstance;

    public bool android_open;

    /// <summary>Fetches the plug-in. One that fails is left alone for the rest of the run.</summary>
    public object? getSdkInstance()
    {
        if (!android_open || sdkInstance is not null) return android_open ? sdkInstance : null;
        android_open = JavaBridge.TryCall(javaClass + ".getInstance", out sdkInstance);
        return sdkInstance;
    }

    /// <summary>Drops what comes before the plug-in was fetched.</summary>
    public void Report(string method, params object[] arguments)
    {
        if (sdkInstance is not null) JavaBridge.TryCall($"{javaClass}.{method}", out _, arguments);
    }
}
