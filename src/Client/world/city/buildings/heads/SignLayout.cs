namespace Client;

/// <summary>
/// The priorities of the markers in the town. If two markers would overlap, the one with the higher priority is placed first. From the highest to the
/// lowest: the selected building's name, heroes' answers and the dangerous zombie group, speech bubbles that ask for the player's attention, other
/// zombie groups, speech bubbles for possible upgrades, and remaining times.
/// </summary>
public enum SignRank { Chosen, Answer, Call, Danger, Offer, Time }

/// <summary>
/// Arranges the markers in the town, so that they overlap neither each other nor the main screen's buttons. Each marker is moved to the nearest free
/// space, or hidden if there is none nearby. After a marker has disappeared, the others stay in place for a moment, since the player may be about to
/// tap one of them.
/// </summary>
public sealed class SignLayout
{
    const float MaxOffsetUp = 30, MaxOffsetDown = 44, MaxOffsetOnGuard = 160;
    const float Gap = 2, ButtonAreaMargin = 20, GuardBarOffset = 76;
    const float OffScreenDistance = 100_000;
    const float UpdateInterval = 0.25f, KeepOffsetSeconds = 1.5f;

    static readonly float[] sideOffsets = [0, -22, 22, -44, 44, -66, 66];

    static readonly Vector3 hiddenPosition = new(0, -OffScreenDistance, 0);

    readonly record struct Sign(Node Part, UiRectangle Area, float Height, SignRank Rank);

    static readonly Comparison<Sign> order = static (a, b) => a.Rank != b.Rank ? a.Rank.CompareTo(b.Rank) : b.Area.Top.CompareTo(a.Area.Top);

    readonly List<Sign> signs = [];
    readonly List<UiRectangle> occupiedAreas = [];
    readonly IntervalTimer updateTimer = new(UpdateInterval);
    /// <summary>How far each marker is moved away from the point above its object, in the current layout and in the previous one.</summary>
    Dictionary<Node, Vector2> offsets = [], previousOffsets = [];
    double keepOffsetsUntil;
    bool isStale, isOnGuard;

    /// <summary>
    /// Whether the markers must be arranged again. This is the case after a marker has changed, and also at regular intervals, since windows can open
    /// above the town at any time.
    /// </summary>
    public bool IsUpdateDue(float passed) => updateTimer.Tick(passed) || isStale;

    public void Invalidate() => isStale = true;

    public void Clear() => signs.Clear();

    /// <summary>Places a marker above its object. If the marker is visible, includes the marker in the next layout.</summary>
    public void Add(Node part, Vector3 head, Vector3 foot, SignRank rank)
    {
        part.Position = GameUtils.ChangePosFormWorldToUI(head);
        Invalidate();
        if (!part.ActiveInHierarchy || UiRectangle.Around(part) is var area && !area.Overlaps(View)) return;
        signs.Add(new(part, area, part.Position.Y - GameUtils.ChangePosFormWorldToUI(foot).Y, rank));
    }

    public void Arrange()
    {
        isStale = false;
        if (signs.Count == 0) return;
        signs.Sort(order);
        Compare();
        // The selected building's name belongs between the building's buttons. Therefore, ReserveScreenArea leaves these buttons out, and their area
        // is only reserved after the name has been placed.
        var buttons = UICenterManager.Instance.p_mainWnd?.ChoiceButtons;
        ReserveScreenArea(buttons);
        foreach (var sign in signs)
        {
            if (sign.Rank != SignRank.Chosen && buttons is not null)
            {
                ReserveButtonArea(buttons);
                buttons = null;
            }
            PlaceSign(sign);
        }
    }

    /// <summary>
    /// Keeps other markers away from the selected building's buttons. Otherwise, those markers would seem to belong to the selected building.
    /// </summary>
    void ReserveButtonArea(Node buttons)
    {
        var first = occupiedAreas.Count;
        FreeSpace.Cover(buttons, occupiedAreas);
        if (occupiedAreas.Count == first) return;
        var all = occupiedAreas[first];
        for (var i = first + 1; i < occupiedAreas.Count; i++) all = all.Union(occupiedAreas[i]);
        occupiedAreas.Add(all.Inflate(ButtonAreaMargin));
    }

    void Compare()
    {
        (previousOffsets, offsets) = (offsets, previousOffsets);
        offsets.Clear();
        foreach (var part in previousOffsets.Keys)
        {
            var isThere = false;
            foreach (var sign in signs) isThere |= sign.Part == part;
            if (!isThere) keepOffsetsUntil = World.Current.Clock.RealTime + KeepOffsetSeconds;
        }
    }

    void PlaceSign(in Sign sign)
    {
        var found = PreviousOffset(sign) ?? FindOffset(sign, MaxOffsetUp, MathF.Max(MaxOffsetDown, sign.Height));
        // During guard duty, markers can move farther than usual. The player must be able to tap the marker of every zombie, even if the window's
        // edge covers the zombie itself.
        if (isOnGuard) found ??= FindOffset(sign, MaxOffsetOnGuard, MaxOffsetOnGuard);
        // Always shows the selected building's name and the marker that the tutorial points at, even if the nearest free space is far away.
        if (found is null && (sign.Rank == SignRank.Chosen || GuideManager.Instance.IsPointingInto(sign.Part)))
            found = FindOffset(sign, View.Height, View.Height) ?? Vector2.Zero;
        if (found is not { } way)
        {
            sign.Part.Position = hiddenPosition;
            return;
        }
        if (way != Vector2.Zero) sign.Part.Position += new Vector3(way, 0);
        occupiedAreas.Add(sign.Area.Offset(way));
        offsets[sign.Part] = way;
    }

    /// <summary>
    /// Returns the offset that a marker had in the previous layout. Markers keep this offset for a moment after another marker has disappeared.
    /// </summary>
    /// <returns>Null if the marker is new or may move again, or if its previous position is no longer free.</returns>
    Vector2? PreviousOffset(in Sign sign)
    {
        if (World.Current.Clock.RealTime >= keepOffsetsUntil || !previousOffsets.TryGetValue(sign.Part, out var way)) return null;
        var area = sign.Area.Offset(way);
        foreach (var other in occupiedAreas)
            if (other.Overlaps(area)) return null;
        return way;
    }

    /// <summary>Returns the offset that brings a marker to the nearest free space.</summary>
    /// <returns>Null if there is no free space nearby.</returns>
    Vector2? FindOffset(in Sign sign, float up, float down)
    {
        Vector2? best = null;
        foreach (var aside in sideOffsets)
        {
            if (best is { } found && MathF.Abs(aside) >= found.Length()) break;
            TryOffset(sign.Area, aside, 1, up, ref best);
            TryOffset(sign.Area, aside, -1, down, ref best);
        }
        return best;
    }

    /// <summary>
    /// Moves an area up or down until it overlaps no other marker. If the resulting offset is the shortest one so far, stores it in best.
    /// </summary>
    void TryOffset(in UiRectangle area, float aside, int direction, float reach, ref Vector2? best)
    {
        var way = new Vector2(aside, 0);
        for (var i = 0; i < occupiedAreas.Count; i++)
        {
            if (!occupiedAreas[i].Overlaps(area.Offset(way))) continue;
            way.Y = direction > 0 ? occupiedAreas[i].Top - area.Bottom + Gap : occupiedAreas[i].Bottom - area.Top - Gap;
            if (MathF.Abs(way.Y) > reach) return;
            // Starts again with the first area, since the new position may overlap one that was checked earlier.
            i = -1;
        }
        if (best is not { } found || way.LengthSquared() < found.LengthSquared()) best = way;
    }

    static UiRectangle View => UiRectangle.Around(Vector2.Zero, new(World.Current.Ui.View.Width, World.Current.Ui.View.Height));

    void ReserveScreenArea(Node? except)
    {
        occupiedAreas.Clear();
        var view = View;
        occupiedAreas.Add(new(-OffScreenDistance, view.Top, OffScreenDistance, OffScreenDistance));
        occupiedAreas.Add(new(-OffScreenDistance, -OffScreenDistance, OffScreenDistance, view.Bottom));
        occupiedAreas.Add(new(-OffScreenDistance, -OffScreenDistance, view.Left, OffScreenDistance));
        occupiedAreas.Add(new(view.Right, -OffScreenDistance, OffScreenDistance, OffScreenDistance));
        var ui = UIManager.Instance;
        for (var i = 0; i < ui.mainUILayer?.Children.Count; i++)
            if (ui.mainUILayer.Children[i] is var screen && screen != ui.mainUIHeadLayer && screen != ui.mainUIUpHeadLayer)
                FreeSpace.Cover(screen, occupiedAreas, except);
        var watch = PopWindowManager.Instance.getWndByname(WndNameDefine.ZOMBIEREGISTWND);
        isOnGuard = watch is not null;
        if (watch is null) return;
        FreeSpace.Cover(watch.Node, occupiedAreas);
        // Keeps markers out of the dark strip between the upper edge of the screen and the bar of the guard window.
        occupiedAreas.Add(new(-OffScreenDistance, view.Top - GuardBarOffset, OffScreenDistance, OffScreenDistance));
    }
}
