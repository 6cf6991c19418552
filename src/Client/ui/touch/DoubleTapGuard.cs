namespace Client;

/// <summary>
/// Protects players from accidental clicks. Ignores the second of two quick taps if something new, such as a button of a new window, has appeared at
/// that position since the first tap.
/// </summary>
sealed class DoubleTapGuard : IWorldService
{
    /// <summary>The number of frames that a player needs to notice a change on the screen and to react to it.</summary>
    const int ReactionFrames = Clock.FramesPerSecond / 3;
    const float MaxTapDistance = 4 * UiTouch.DragThreshold;

    /// <summary>The last tap that was accepted. The initial value ensures that the first tap is accepted.</summary>
    (long Frame, Vector2 Place) last = (long.MaxValue, default);

    World world = null!;
    long lastChangeFrame = -1;
    double ignoreTapsUntil;
    /// <summary>Taps are ignored up to this frame, because the player cannot see earlier that something has disappeared.</summary>
    long ignoreTapsUntilFrame;

    static DoubleTapGuard Current => World.Current.Service<DoubleTapGuard>();

    /// <summary>The frame of the latest call to <see cref="IgnoreSecondTap"/>, or -1 if there has been no call yet.</summary>
    public static long LastChangeFrame => Current.lastChangeFrame;

    void IWorldService.Join(World world) => this.world = world;

    /// <summary>Starts to ignore accidental taps.</summary>
    /// <returns>An action that makes the game accept all taps again.</returns>
    public static Action Start(World world)
    {
        var touch = world.Ui.Touch;
        touch.IsMistaken = world.Service<DoubleTapGuard>().IsMistaken;
        return () => touch.IsMistaken = null;
    }

    /// <summary>
    /// Makes the game ignore a quick second tap at the same position. Must be called when a tap makes something disappear or change. Windows call
    /// this method when they close.
    /// </summary>
    public static void IgnoreSecondTap() => Current.lastChangeFrame = World.Current.Clock.Frame;

    /// <summary>
    /// Makes the game ignore all taps for a moment. Must be called when something that covers the screen disappears by itself, because the player may
    /// have been about to tap it. Uses real time, because slow frames do not make players tap more slowly.
    /// </summary>
    /// <param name="seconds">How long taps are ignored. Callers pass a longer time if the player was tapping quickly.</param>
    public static void OnVanished(float seconds = 0.5f)
    {
        var (guard, clock) = (Current, World.Current.Clock);
        (guard.ignoreTapsUntil, guard.ignoreTapsUntilFrame) = (Math.Max(guard.ignoreTapsUntil, clock.RealTime + seconds), clock.Frame + 2);
    }

    bool IsMistaken(Node node)
    {
        var (now, position) = (world.Clock.Frame, world.Ui.Touch.Position);
        if (world.Clock.RealTime < ignoreTapsUntil || now <= ignoreTapsUntilFrame) return true;
        if (node.GetInParents<BaseWnd>()?.CanBeClicked(node) == false) return true;
        // Ignores a tap shortly after a list has changed, since the player meant to tap the row that was there before.
        if (node.GetInParents<QorGridList>()?.LastShiftFrame > now - ReactionFrames) return true;
        var changed = Math.Max(VisibleSinceFrame(node), lastChangeFrame);
        if (changed >= last.Frame && now - changed < ReactionFrames && Vector2.Distance(position, last.Place) < MaxTapDistance) return true;
        last = (now, position);
        return false;
    }

    static long VisibleSinceFrame(Node node)
    {
        var latest = long.MinValue;
        for (var window = node.GetInParents<BaseWnd>(); window is not null; window = window.Node.Parent?.GetInParents<BaseWnd>())
            latest = Math.Max(latest, window.VisibleSinceFrame);
        return latest;
    }
}

static class SingleClickBinding
{
    extension(Node node)
    {
        /// <summary>
        /// Adds a click handler that ignores the second click of a double click. Use it for choices: the second click would undo the first one.
        /// </summary>
        public void OnSingleClick(Action handler) => node.OnClick(() =>
        {
            DoubleTapGuard.IgnoreSecondTap();
            handler();
        });
    }
}
