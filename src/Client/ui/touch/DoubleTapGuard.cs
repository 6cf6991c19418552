using System.Numerics;

namespace Client;

/// <summary>
/// Ignores the second of two quick taps if something else has appeared at that position in between: a button of the next window, a button below a
/// closed window, or another row of a list.
/// </summary>
sealed class DoubleTapGuard(World world)
{
    /// <summary>In frames. Players need this time to notice a change and to aim at something new.</summary>
    const int Haste = Clock.FramesPerSecond / 3;
    const float SamePlace = 4 * UiTouch.ClickReach;

    /// <summary>The last tap that was accepted. The initial value accepts the first tap.</summary>
    (long Frame, Vector2 Place) last = (long.MaxValue, default);

    /// <returns>An action that ends the guard.</returns>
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
        // A tap that is under way when a list changes was meant for the row that stood there.
        if (node.GetInParents<QorGridList>()?.ShiftedSince > now - Haste) return true;
        var changed = Math.Max(SeenSince(node), PopWindowManager.Instance.UncoveredSince);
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
