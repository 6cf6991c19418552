using System.Numerics;

namespace Engine;

public enum TouchPhase { Began, Moved, Stationary, Ended }

/// <summary>A finger or the pressed mouse. Pixels count from the lower left corner.</summary>
public readonly record struct Touch(int Id, Vector2 Position, Vector2 Delta, TouchPhase Phase);

/// <summary>Keys that edit a text, and those that lead from field to field. A space is a letter, too.</summary>
public enum EditKey { Backspace, Delete, Left, Right, Home, End, Enter, Tab, BackTab, Paste, Space, SelectAll }

/// <summary>What the player writes, piece by piece: letters or a key.</summary>
public readonly record struct KeyStroke(string Text, EditKey? Key = null);

/// <summary>
/// What the player does. The window, a test or a recording reports it at any time; each logic frame then sees a steady
/// state of its own. A press and its release never fall into one frame, so that no short tap is lost; and what is written
/// between two taps reaches the field of the first, however long a frame takes.
/// </summary>
public sealed class InputState : IWorldService
{
    /// <summary>The touch that stands for the mouse.</summary>
    public const int Mouse = 0;

    /// <summary>
    /// Taps that may wait for frames. Where the machine is slow, those of a fast finger would pile up, and fall for a minute on
    /// whatever has come meanwhile.
    /// </summary>
    const int MaxWaiting = 5;

    enum Kind { Move, Press, Release, Stroke }
    readonly record struct Report(Kind Kind, int Id, Vector2 Position, KeyStroke Stroke = default);

    readonly List<Report> reports = [];
    readonly List<Touch> touches = [];
    readonly List<KeyStroke> strokes = [];
    float turning;
    bool backing;

    // What the frame sees.

    public IReadOnlyList<Touch> Touches => touches;
    public Vector2 MousePosition { get; private set; }
    /// <summary>Notches turned in this frame, away from the player above zero.</summary>
    public float Wheel { get; private set; }
    /// <summary>In the order in which they were written. A key that leads elsewhere has a frame of its own, so that all before it is in its place.</summary>
    public IReadOnlyList<KeyStroke> Strokes => strokes;
    public string Typed => strokes.Count == 0 ? "" : string.Concat(strokes.Select(static stroke => stroke.Text));
    /// <summary>The way back out of a window: Esc, or the back key of a phone.</summary>
    public bool Back { get; private set; }

    // What devices and tests report.

    public void ReportMove(Vector2 position, int id = Mouse) => reports.Add(new Report(Kind.Move, id, position));
    public void ReportPress(Vector2 position, int id = Mouse)
    {
        if (reports.Count(report => report.Kind == Kind.Press && report.Id == id) < MaxWaiting) reports.Add(new Report(Kind.Press, id, position));
    }
    public void ReportRelease(Vector2 position, int id = Mouse) => reports.Add(new Report(Kind.Release, id, position));
    public void ReportWheel(float notches) => turning += notches;
    public void ReportText(string text) => ReportStroke(new KeyStroke(text));
    public void ReportKey(EditKey key) => ReportStroke(new KeyStroke("", key));
    public void ReportBack() => backing = true;

    /// <summary>Whether a key was pressed in this frame.</summary>
    public bool Has(EditKey key)
    {
        foreach (var stroke in strokes)
        {
            if (stroke.Key == key) return true;
        }
        return false;
    }

    void ReportStroke(KeyStroke stroke) => reports.Add(new Report(Kind.Stroke, Mouse, default, stroke));

    void IWorldService.Join(World world) => world.Input += Advance;

    void Advance()
    {
        touches.RemoveAll(static t => t.Phase == TouchPhase.Ended);
        for (var i = 0; i < touches.Count; i++)
            touches[i] = touches[i] with { Phase = TouchPhase.Stationary, Delta = Vector2.Zero };
        strokes.Clear();
        var taken = 0;
        while (taken < reports.Count && Take(reports[taken])) taken++;
        reports.RemoveRange(0, taken);

        (Wheel, turning) = (turning, 0);
        (Back, backing) = (backing, false);
    }

    /// <summary>Within a frame, keys that lead elsewhere come before touches, and these before all that is written.</summary>
    bool Take(KeyStroke stroke)
    {
        if (strokes.Exists(IsLeading) || IsLeading(stroke) && (strokes.Count > 0 || touches.Exists(static touch => touch.Phase is TouchPhase.Began or TouchPhase.Ended))) return false;
        strokes.Add(stroke);
        return true;
    }

    static bool IsLeading(KeyStroke stroke) => stroke.Key is EditKey.Enter or EditKey.Tab or EditKey.BackTab;

    int IndexOf(int id)
    {
        for (var i = 0; i < touches.Count; i++)
        {
            if (touches[i].Id == id) return i;
        }
        return -1;
    }

    /// <summary>False leaves the report to the next frame.</summary>
    bool Take(Report report)
    {
        if (report.Kind == Kind.Stroke) return Take(report.Stroke);
        if (report.Kind != Kind.Move && strokes.Count > 0) return false;
        var index = IndexOf(report.Id);
        var now = index < 0 ? default : touches[index];
        var isFresh = index >= 0 && now.Phase is TouchPhase.Began or TouchPhase.Ended;
        // The frame has to see how a touch begins and ends. A mouse that only says once more where it is changes nothing of that.
        if (isFresh) return report.Kind == Kind.Move && report.Position == now.Position;
        if (report.Id == Mouse) MousePosition = report.Position;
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
