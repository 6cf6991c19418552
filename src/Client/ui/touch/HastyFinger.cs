using System.Numerics;

namespace Client;

/// <summary>
/// The second tap of a hasty finger is meant for the button that has opened or closed a window, and not for what lies in
/// the same place of the window that is there now.
/// </summary>
sealed class HastyFinger(World world)
{
    /// <summary>Frames between two taps.</summary>
    const int Haste = Clock.FramesPerSecond / 3;
    const float SamePlace = 2 * UiTouch.ClickReach;

    long lastTap = -Haste;
    Vector2 lastPlace;

    public static void Start(World world) => world.Ui.Touch.IsMistaken = new HastyFinger(world).IsMistaken;

    bool IsMistaken(Node node)
    {
        var (now, place, before) = (world.Clock.Frame, world.Ui.Touch.Position, lastTap);
        var isSecond = now - before < Haste && Vector2.Distance(place, lastPlace) < SamePlace;
        (lastTap, lastPlace) = (now, place);
        return isSecond && HasComeSince(before, node);
    }

    static bool HasComeSince(long frame, Node node)
    {
        for (var window = node.GetAbove<BaseWnd>(); window is not null; window = window.Node.Parent?.GetAbove<BaseWnd>())
            if (window.SeenSince >= frame) return true;
        return false;
    }
}
