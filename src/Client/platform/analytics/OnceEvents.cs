namespace Client;

/// <summary>Events that are reported only once per installation.</summary>
sealed class OnceEvents(string keyHead)
{
    readonly HashSet<string> key_dict = [];

    public void Send(string eventName, Action report)
    {
        var key = keyHead + eventName;
        if (!key_dict.Add(key) || Preferences.Has(key)) return;
        report();
        Preferences.Store(key, "1");
    }

    /// <summary>Forgets which events were reported in this process. For tests, which simulate several installations one after the other.</summary>
    internal void Restore() => key_dict.Clear();
}
