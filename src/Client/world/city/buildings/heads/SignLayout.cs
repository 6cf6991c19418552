using System.Numerics;

namespace Client;

/// <summary>
/// Who comes first where signs are in each other's way: the chosen building's name, a hero's answer, what one touch settles; then what stays for
/// longer, as the groups of the gloom and levels that wait, and last the time that runs.
/// </summary>
public enum SignRank { Chosen, Answer, Call, Danger, Offer, Time }

/// <summary>
/// Room for the signs over the city, beside each other and beside what the screen itself shows. Each hangs above its thing if it can, else as
/// near to that as possible, and waits off the screen as long as there is no room within reach. When one goes, the others stay where they are for
/// a moment: whoever touches one after the other aims at the next already.
/// </summary>
public sealed class SignLayout
{
    const float Up = 30, Down = 44, Far = 160, Gap = 2, Beside = 20, Everywhere = 100_000, Rest = 0.25f, WatchBar = 76, Calm = 1.5f;

    static readonly float[] sideways = [0, -22, 22, -44, 44, -66, 66];

    static readonly Vector3 away = new(0, -Everywhere, 0);

    readonly record struct Sign(Node Part, UiRectangle Area, float Height, SignRank Rank);

    static readonly Comparison<Sign> order = static (a, b) => a.Rank != b.Rank ? a.Rank.CompareTo(b.Rank) : b.Area.Top.CompareTo(a.Area.Top);

    readonly List<Sign> signs = [];
    readonly List<UiRectangle> taken = [];
    readonly IntervalTimer pulse = new(Rest);
    /// <summary>How far from its own place each hangs, now and the last time.</summary>
    Dictionary<Node, Vector2> ways = [], before = [];
    double calmUntil;
    bool isStale, isOnGuard;

    /// <summary>A sign has come, gone or changed; or it is time to look what else lies over the city now.</summary>
    public bool IsTimeToShare(float passed) => pulse.Tick(passed) || isStale;

    public void ShareSoon() => isStale = true;

    public void Clear() => signs.Clear();

    /// <summary>It hangs at its place until all others have been asked.</summary>
    public void Ask(Node part, Vector3 head, Vector3 foot, SignRank rank)
    {
        part.Position = GameUtils.ChangePosFormWorldToUI(head);
        ShareSoon();
        if (!part.ActiveInHierarchy || UiRectangle.Around(part) is var area && !area.Overlaps(View)) return;
        signs.Add(new(part, area, part.Position.Y - GameUtils.ChangePosFormWorldToUI(foot).Y, rank));
    }

    public void Share()
    {
        isStale = false;
        if (signs.Count == 0) return;
        signs.Sort(order);
        Compare();
        // They stand around the chosen building, and its name between them.
        var buttons = UICenterManager.Instance.p_mainWnd?.ChoiceButtons;
        CoverScreen(buttons);
        foreach (var sign in signs)
        {
            if (sign.Rank != SignRank.Chosen && buttons is not null)
            {
                CoverChoice(buttons);
                buttons = null;
            }
            Hang(sign);
        }
    }

    /// <summary>Another sign between the buttons, or right beside them, would seem to belong to them.</summary>
    void CoverChoice(Node buttons)
    {
        var first = taken.Count;
        FreeSpace.Cover(buttons, taken);
        if (taken.Count == first) return;
        var all = taken[first];
        for (var i = first + 1; i < taken.Count; i++) all = all.Including(taken[i]);
        taken.Add(all.Grown(Beside));
    }

    void Compare()
    {
        (before, ways) = (ways, before);
        ways.Clear();
        foreach (var part in before.Keys)
        {
            var isThere = false;
            foreach (var sign in signs) isThere |= sign.Part == part;
            if (!isThere) calmUntil = World.Current.Clock.RealTime + Calm;
        }
    }

    void Hang(in Sign sign)
    {
        var found = WayBefore(sign) ?? WayFor(sign, Up, MathF.Max(Down, sign.Height));
        // The night does not end before the guard has tapped everybody, also those behind the window's edge.
        if (isOnGuard) found ??= WayFor(sign, Far, Far);
        // The chosen building keeps its name, and a lesson what it points at, however far the next room is.
        if (found is null && (sign.Rank == SignRank.Chosen || GuideManager.Instance.IsPointingInto(sign.Part))) found = WayFor(sign, View.Height, View.Height) ?? Vector2.Zero;
        if (found is not { } way)
        {
            sign.Part.Position = away;
            return;
        }
        if (way != Vector2.Zero) sign.Part.Position += new Vector3(way, 0);
        taken.Add(sign.Area.Moved(way));
        ways[sign.Part] = way;
    }

    /// <returns>None when it need not stay there, or cannot.</returns>
    Vector2? WayBefore(in Sign sign)
    {
        if (World.Current.Clock.RealTime >= calmUntil || !before.TryGetValue(sign.Part, out var way)) return null;
        var area = sign.Area.Moved(way);
        foreach (var other in taken)
            if (other.Overlaps(area)) return null;
        return way;
    }

    /// <returns>None when there is no room within reach.</returns>
    Vector2? WayFor(in Sign sign, float up, float down)
    {
        Vector2? best = null;
        foreach (var aside in sideways)
        {
            if (best is { } found && MathF.Abs(aside) >= found.Length()) break;
            Try(sign.Area, aside, 1, up, ref best);
            Try(sign.Area, aside, -1, down, ref best);
        }
        return best;
    }

    /// <summary>Goes up or down until nothing is in the way.</summary>
    void Try(in UiRectangle area, float aside, int direction, float reach, ref Vector2? best)
    {
        var way = new Vector2(aside, 0);
        for (var i = 0; i < taken.Count; i++)
        {
            if (!taken[i].Overlaps(area.Moved(way))) continue;
            way.Y = direction > 0 ? taken[i].Top - area.Bottom + Gap : taken[i].Bottom - area.Top - Gap;
            if (MathF.Abs(way.Y) > reach) return;
            // What was free before may be in the way now.
            i = -1;
        }
        if (best is not { } found || way.LengthSquared() < found.LengthSquared()) best = way;
    }

    static UiRectangle View => UiRectangle.Around(Vector2.Zero, new(World.Current.Ui.View.Width, World.Current.Ui.View.Height));

    void CoverScreen(Node? except)
    {
        taken.Clear();
        var view = View;
        taken.Add(new(-Everywhere, view.Top, Everywhere, Everywhere));
        taken.Add(new(-Everywhere, -Everywhere, Everywhere, view.Bottom));
        taken.Add(new(-Everywhere, -Everywhere, view.Left, Everywhere));
        taken.Add(new(view.Right, -Everywhere, Everywhere, Everywhere));
        var ui = UIManager.Instance;
        for (var i = 0; i < ui.mainUILayer?.Children.Count; i++)
            if (ui.mainUILayer.Children[i] is var screen && screen != ui.mainUIHeadLayer && screen != ui.mainUIUpHeadLayer) FreeSpace.Cover(screen, taken, except);
        var watch = PopWindowManager.Instance.getWndByname(WndNameDefine.ZOMBIEREGISTWND);
        isOnGuard = watch is not null;
        if (watch is null) return;
        FreeSpace.Cover(watch.Node, taken);
        // Between its bar and the edge, in the dark, nobody would see a sign.
        taken.Add(new(-Everywhere, view.Top - WatchBar, Everywhere, Everywhere));
    }
}
