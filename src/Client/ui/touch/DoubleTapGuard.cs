namespace Client;

/// <summary>
/// Ignores the second of two quick taps if the object at that position has changed in between, such as a button of a new window or a different row of
/// a list.
/// </summary>
sealed class DoubleTapGuard : IWorldService
{
    /// <summary>The number of frames that players need to notice a change and to aim at something new.</summary>
    const int ReactionFrames = Clock.FramesPerSecond / 3;
    const float MaxTapDistance = 4 * UiTouch.ClickReach;

    /// <summary>The last tap that was accepted. The initial value accepts the first tap.</summary>
    (long Frame, Vector2 Place) last = (long.MaxValue, default);

    World world = null!;
    long uncoveredSince = -1;
    double vanishedUntil;
    /// <summary>The second frame in which the vanished object is no longer visible.</summary>
    long vanishedShown;

    static DoubleTapGuard Current => World.Current.Service<DoubleTapGuard>();

    /// <summary>The frame in which an object that blocked touches last disappeared, or -1.</summary>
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
    /// Must be called when a tap makes something disappear or change. A second tap at the same position is then ignored. Windows call this when they
    /// close.
    /// </summary>
    public static void OnUncovered() => Current.uncoveredSince = World.Current.Clock.Frame;

    /// <summary>
    /// Must be called when something that covered the screen disappears automatically. Taps are then ignored for a moment, since they may have been
    /// meant for it. The limit is in real time, because players tap at the same speed when frames are slow.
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
        // Ignores a tap shortly after the list has changed, since it was meant for the row that was there before.
        if (node.GetInParents<QorGridList>()?.ShiftedSince > now - ReactionFrames) return true;
        var changed = Math.Max(SeenSince(node), uncoveredSince);
        if (changed >= last.Frame && now - changed < ReactionFrames && Vector2.Distance(place, last.Place) < MaxTapDistance) return true;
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
