namespace Engine;

public enum TouchPhase { Began, Moved, Stationary, Ended }

/// <summary>A finger or the pressed mouse button. Positions are in pixels from the lower left corner.</summary>
public readonly record struct Touch(int Id, Vector2 Position, Vector2 Delta, TouchPhase Phase);

/// <summary>Keys that edit a text, move between fields or click a button. Space also types a character.</summary>
public enum EditKey { Backspace, Delete, Left, Right, Home, End, Enter, Tab, BackTab, Copy, Cut, Paste, Space, SelectAll }

public readonly record struct KeyStroke(string Text, EditKey? Key = null);

/// <summary>
/// The player's input. A window, a test or a recording can report input at any time, but the state does not change during a logic frame. A press and
/// its release are always in different frames, so that no short tap is lost. Text that is written between two taps reaches the field that the first
/// tap has selected, however long a frame takes.
/// </summary>
public sealed class InputState : IWorldService
{
    public const int MouseId = 0;

    /// <summary>
    /// The maximum number of taps that wait for a frame. Without a limit, fast taps would pile up on a slow machine, and later hit the wrong buttons.
    /// </summary>
    const int MaxPendingTaps = 5;

    enum Kind { Move, Press, Release, Stroke }
    readonly record struct Report(Kind Kind, int Id, Vector2 Position, KeyStroke Stroke = default);

    readonly List<Report> reports = [];
    readonly List<Touch> touches = [];
    readonly List<KeyStroke> strokes = [];
    float pendingWheel;
    bool pendingBack;

    public IReadOnlyList<Touch> Touches => touches;
    public Vector2 MousePosition { get; private set; }
    /// <summary>How many notches the mouse wheel was turned in this frame. Positive values are away from the player.</summary>
    public float Wheel { get; private set; }
    /// <summary>
    /// The keyboard input in this frame, in order. Enter and Tab have a frame of their own, so that all earlier input has been handled.
    /// </summary>
    public IReadOnlyList<KeyStroke> Strokes => strokes;
    public string TypedText => strokes.Count == 0 ? "" : string.Concat(strokes.Select(static stroke => stroke.Text));
    /// <summary>Whether Esc, or the back key of a phone, was pressed to close a window.</summary>
    public bool Back { get; private set; }

    // Reports from devices and tests

    public void ReportMove(Vector2 position, int id = MouseId) => reports.Add(new Report(Kind.Move, id, position));
    public void ReportPress(Vector2 position, int id = MouseId)
    {
        if (reports.Count(static report => report.Kind == Kind.Press) < MaxPendingTaps) reports.Add(new Report(Kind.Press, id, position));
    }
    public void ReportRelease(Vector2 position, int id = MouseId) => reports.Add(new Report(Kind.Release, id, position));
    public void ReportWheel(float notches) => pendingWheel += notches;
    public void ReportText(string text) => ReportStroke(new KeyStroke(text));
    public void ReportKey(EditKey key) => ReportStroke(new KeyStroke("", key));
    public void ReportBack() => pendingBack = true;

    public bool Has(EditKey key)
    {
        foreach (var stroke in strokes)
        {
            if (stroke.Key == key) return true;
        }
        return false;
    }

    void ReportStroke(KeyStroke stroke) => reports.Add(new Report(Kind.Stroke, MouseId, default, stroke));

    void IWorldService.Join(World world) => world.Input += Advance;

    void Advance()
    {
        touches.RemoveAll(static t => t.Phase == TouchPhase.Ended);
        for (var i = 0; i < touches.Count; i++)
            touches[i] = touches[i] with { Phase = TouchPhase.Stationary, Delta = Vector2.Zero };
        strokes.Clear();
        var taken = 0;
        while (taken < reports.Count && TryAdd(reports[taken])) taken++;
        reports.RemoveRange(0, taken);

        (Wheel, pendingWheel) = (pendingWheel, 0);
        (Back, pendingBack) = (pendingBack, false);
    }

    /// <summary>
    /// Adds keyboard input to the current frame. Returns false if it must wait for the next frame. Enter and Tab get a frame without other keys and
    /// taps, so that all earlier input has been handled.
    /// </summary>
    bool TryAdd(KeyStroke stroke)
    {
        if (strokes.Exists(NeedsOwnFrame) || NeedsOwnFrame(stroke) && (strokes.Count > 0 || touches.Exists(static touch => touch.Phase is TouchPhase.Began or TouchPhase.Ended)))
            return false;
        strokes.Add(stroke);
        return true;
    }

    static bool NeedsOwnFrame(KeyStroke stroke) => stroke.Key is EditKey.Enter or EditKey.Tab or EditKey.BackTab;

    int IndexOf(int id)
    {
        for (var i = 0; i < touches.Count; i++)
        {
            if (touches[i].Id == id) return i;
        }
        return -1;
    }

    /// <summary>Adds reported input to the current frame. Returns false if the input must wait for the next frame.</summary>
    bool TryAdd(Report report)
    {
        if (report.Kind == Kind.Stroke) return TryAdd(report.Stroke);
        if (report.Kind != Kind.Move && strokes.Count > 0) return false;
        var index = IndexOf(report.Id);
        var now = index < 0 ? default : touches[index];
        var isFresh = index >= 0 && now.Phase is TouchPhase.Began or TouchPhase.Ended;
        // If the touch has begun or ended in this frame, its further reports wait for the next frame. Otherwise, the game would miss the start or the
        // end. A mouse that only repeats its position does not have to wait.
        if (isFresh) return report.Kind == Kind.Move && report.Position == now.Position;
        if (report.Id == MouseId) MousePosition = report.Position;
        if (report.Kind == Kind.Press)
        {
            if (index < 0) touches.Add(new Touch(report.Id, report.Position, Vector2.Zero, TouchPhase.Began));
            return true;
        }
        if (index < 0) return true;
        var delta = now.Delta + report.Position - now.Position;
        var phase = report.Kind == Kind.Release ? TouchPhase.Ended
            : delta == Vector2.Zero ? now.Phase : TouchPhase.Moved;
        touches[index] = new Touch(report.Id, report.Position, delta, phase);
        return true;
    }
}
