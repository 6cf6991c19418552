using System.Numerics;

namespace Client;

/// <summary>
/// A hasty finger taps on where it has just tapped. What has come there meanwhile, or was uncovered by something that has gone, is not
/// what it means: a button of the next window, of the one below, or of the main screen, or the row that has moved up in a list.
/// </summary>
sealed class DoubleTapGuard(World world)
{
    /// <summary>Frames in which nobody sees what is new, and aims at it.</summary>
    const int Haste = Clock.FramesPerSecond / 3;
    const float SamePlace = 4 * UiTouch.ClickReach;

    /// <summary>The last tap that was meant. Nothing has come since before the first one.</summary>
    (long Frame, Vector2 Place) last = (long.MaxValue, default);

    /// <returns>Ends it.</returns>
    public static Action Start(World world)
    {
        var touch = world.Ui.Touch;
        touch.IsMistaken = new DoubleTapGuard(world).IsMistaken;
        return () => touch.IsMistaken = null;
    }

    bool IsMistaken(Node node)
    {
        var (now, place) = (world.Clock.Frame, world.Ui.Touch.Position);
        if (PopWindowManager.Instance.HasJustVanished) return true;
        var changed = Math.Max(SeenSince(node), PopWindowManager.Instance.UncoveredSince);
        if (changed >= last.Frame && now - changed < Haste && Vector2.Distance(place, last.Place) < SamePlace) return true;
        last = (now, place);
        return false;
    }

    static long SeenSince(Node node)
    {
        var latest = node.GetInParents<QorGridList>()?.ShiftedSince ?? long.MinValue;
        for (var window = node.GetInParents<BaseWnd>(); window is not null; window = window.Node.Parent?.GetInParents<BaseWnd>()) latest = Math.Max(latest, window.SeenSince);
        return latest;
    }
}
