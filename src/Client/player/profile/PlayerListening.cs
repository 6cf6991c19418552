namespace Client;

/// <summary>What a window or panel hears of the player's own record. Its owner ends it.</summary>
public sealed class PlayerListening
{
    readonly List<(int Key, AttrListener Listener)> followed = [];

    /// <summary>Shows an attribute again whenever it changes.</summary>
    public void Follow(int key, Action show)
    {
        AttrListener listener = (_, _, _, _) => show();
        MainCharManager.Instance.registerPropertyFunc(key, listener);
        followed.Add((key, listener));
    }

    public void End()
    {
        // The session may be over: its manager, not a new one.
        foreach (var (key, listener) in followed) Global.mainCharMgr?.unregisterPropertyFunc(key, listener);
        followed.Clear();
    }
}
