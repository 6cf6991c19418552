namespace Client;

/// <summary>Events for the attribution services of the Brindle edition.</summary>
public static class BrindleSDK
{
    public const string EditionName = "Brindle";

    public static void adjust_track_event(string msg) => Track("brindle.adjustEvent", msg);

    public static void tapjoy_track_event(string msg) => Track("brindle.tapjoyEvent", msg);

    /// <summary>Lets the edition show its own offer at a place in the game.</summary>
    public static void show_placement(string name) => Track("brindle.showPlacement", name);

    static void Track(string method, string msg)
    {
        if (GameLauncher.platformName == EditionName) JavaBridge.TryCall(method, out _, msg);
    }
}
