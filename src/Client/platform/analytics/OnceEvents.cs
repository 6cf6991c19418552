namespace Client;

/// <summary>Reports each event only once per installation.</summary>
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

    /// <summary>Forgets which events were reported in this process. Tests use this to simulate several installations one after the other.</summary>
    internal void Reset() => key_dict.Clear();
}
