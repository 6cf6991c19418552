namespace Client;

/// <summary>
/// Ignores the second of two quick taps if something else has appeared at that position in between: a button of the next window, a button below a
/// closed window, or another row of a list.
/// </summary>
sealed class DoubleTapGuard : IWorldService
{
    /// <summary>In frames. Players need this time to notice a change and to aim at something new.</summary>
    const int Haste = Clock.FramesPerSecond / 3;
    const float SamePlace = 4 * UiTouch.ClickReach;

    /// <summary>The last tap that was accepted. The initial value accepts the first tap.</summary>
    (long Frame, Vector2 Place) last = (long.MaxValue, default);

    World world = null!;
    long uncoveredSince = -1;
    double vanishedUntil;
    /// <summary>The second frame in which the vanished object is no longer visible.</summary>
    long vanishedShown;

    static DoubleTapGuard Current => World.Current.Service<DoubleTapGuard>();

    /// <summary>The frame in which something that had blocked touches of what is below it last disappeared, or -1.</summary>
    public static long UncoveredSince => Current.uncoveredSince;

    void IWorldService.Join(World world) => this.world = world;

    /// <returns>An action that ends the guard.</returns>
    public static Action Start(World world)
    {
        var touch = world.Ui.Touch;
        touch.IsMistaken = world.Service<DoubleTapGuard>().IsMistaken;
        return () => touch.IsMistaken = null;
    }

    /// <summary>
    /// Must be called when something disappears or changes at a tap. A second tap at the same position is then ignored. Closed windows do this
    /// automatically.
    /// </summary>
    public static void OnUncovered() => Current.uncoveredSince = World.Current.Clock.Frame;

    /// <summary>
    /// Must be called when something that covered the screen disappears automatically. A tap shortly afterwards may still have been meant for it. The
    /// limit is in real time, because players tap at the same speed when frames are slow.
    /// </summary>
    /// <param name="seconds">Longer if the player was tapping quickly.</param>
    public static void OnVanished(float seconds = 0.5f)
    {
        var (guard, clock) = (Current, World.Current.Clock);
        (guard.vanishedUntil, guard.vanishedShown) = (Math.Max(guard.vanishedUntil, clock.RealTime + seconds), clock.Frame + 2);
    }

    bool IsMistaken(Node node)
    {
        var (now, place) = (world.Clock.Frame, world.Ui.Touch.Position);
        if (world.Clock.RealTime < vanishedUntil || now <= vanishedShown) return true;
        // A tap that is under way when a list changes was meant for the row that stood there.
        if (node.GetInParents<QorGridList>()?.ShiftedSince > now - Haste) return true;
        var changed = Math.Max(SeenSince(node), uncoveredSince);
        if (changed >= last.Frame && now - changed < Haste && Vector2.Distance(place, last.Place) < SamePlace) return true;
        last = (now, place);
        return false;
    }

    static long SeenSince(Node node)
    {
        var latest = long.MinValue;
        for (var window = node.GetInParents<BaseWnd>(); window is not null; window = window.Node.Parent?.GetInParents<BaseWnd>()) latest = Math.Max(latest, window.SeenSince);
        return latest;
    }
}
