using System.Numerics;

namespace Client;

/// <summary>Finds room for what comes uncalled, so that it hides nothing that is read or touched.</summary>
public static class FreePlace
{
    const float Pace = 24, Margin = 8;
    /// <summary>Square units. Whatever is larger is the ground on which others lie.</summary>
    const float LargestThing = 80_000;

    /// <summary>Sideways is nearer than up and down: what hangs at an edge stays there, and the middle is where things happen.</summary>
    static readonly Vector2 way = new(1, 3);

    /// <summary>The middle of the place that covers least, and of several the one nearest to where it is wanted.</summary>
    /// <param name="guest">Comes, and is not in its own way.</param>
    public static Vector2 Find(Node guest, Vector2 size, Vector2 wanted)
    {
        var taken = Things(guest);
        var screen = guest.World.Ui.View.Inner.Grown(-Margin);
        var (best, least) = (wanted, (Covered: float.MaxValue, Away: float.MaxValue));
        for (var y = screen.Top - size.Y / 2; y >= screen.Bottom + size.Y / 2; y -= Pace)
        {
            for (var x = screen.Left + size.X / 2; x <= screen.Right - size.X / 2; x += Pace)
            {
                var place = new Vector2(x, y);
                var area = UiRectangle.Around(place, size).Grown(Margin);
                var cost = (taken.Sum(thing => Shared(thing, area)), ((place - wanted) * way).LengthSquared());
                if (cost.CompareTo(least) < 0) (best, least) = (place, cost);
            }
        }
        return best;
    }

    static UiRectangle[] Things(Node guest) =>
    [
        .. UIManager.Instance.uiRoot!.GetAll<UIWidget>().Where(widget => IsSeen(widget) && !IsWithin(widget.Node, guest))
            .Select(static widget => widget.Area.Through(widget.Node.Matrix)).Where(static area => !area.IsEmpty && area.Width * area.Height <= LargestThing),
    ];

    /// <summary>A bare widget only takes room, unless it takes touches.</summary>
    static bool IsSeen(UIWidget widget) => widget.Alpha > 0 && (widget.GetType() != typeof(UIWidget) || widget.Node.Get<HitBox>() is { Enabled: true });

    static bool IsWithin(Node? node, Node above)
    {
        while (node is not null && node != above) node = node.Parent;
        return node is not null;
    }

    static float Shared(UiRectangle thing, UiRectangle area) => thing.Common(area) is { IsEmpty: false } common ? common.Width * common.Height : 0;
}
