using System.Globalization;
using System.Numerics;
using System.Text;

namespace Engine;

/// <summary>
/// One line that the player writes. It takes typed text while its node is selected, which a touch does. The text shows in
/// the first label below the node; one is made where there is none.
/// </summary>
public sealed class UIInput : Component, ITouchable
{
    const int Margin = 18;
    const float BlinkTime = 0.5f;

    [Authored] string value = "";
    [Authored] string placeholder = "";
    [Authored] public Color TextColor { get; set; } = new(0xF5, 0xEF, 0xFF);
    [Authored] public Color PlaceholderColor { get; set; } = new(0x92, 0x93, 0xBA);
    [Authored] public Color CursorColor { get; set; } = new(0xFF, 0xB2, 0x56);
    /// <summary>The most that <see cref="WeightOf"/> may give for the text; 0 is no limit.</summary>
    [Authored] int limit;
    [Authored] bool isSecret;
    [Authored] UILabel? label;

    UISprite cursor = null!;
    int place;
    int firstShown;
    float blink;

    /// <summary>The player has pressed Enter.</summary>
    public event Action<string>? Submitted;
    public event Action<string>? Changed;
    /// <summary>Typed text now comes here, or no longer.</summary>
    public event Action<bool>? SelectionChanged;

    public bool IsSelected => World.Ui.Touch.Selected == Node;

    public string Value
    {
        get => value;
        set => Write(value ?? "", int.MaxValue);
    }

    public string Placeholder
    {
        get => placeholder;
        set
        {
            placeholder = value;
            Show();
        }
    }

    public int Limit
    {
        get => limit;
        set
        {
            limit = value;
            Write(this.value, place);
        }
    }

    /// <summary>Shows dots in place of letters.</summary>
    public bool IsSecret
    {
        get => isSecret;
        set
        {
            isSecret = value;
            Show();
        }
    }

    /// <summary>How wide a text counts: 1 for a Latin letter, 2 for an ideograph.</summary>
    public static int WeightOf(string text) => (text.Length + Encoding.UTF8.GetByteCount(text)) / 2;

    public void Select() => World.Ui.Touch.Select(Node);

    public void Deselect()
    {
        if (IsSelected) World.Ui.Touch.Select(null);
    }

    /// <summary>Writes at the cursor, as far as the limit allows.</summary>
    public void Insert(string text)
    {
        text = OneLine(text);
        var room = text;
        while (limit > 0 && room.Length > 0 && WeightOf(value.Insert(place, room)) > limit) room = WithoutLast(room);
        if (room.Length > 0) Write(value.Insert(place, room), place + room.Length);
    }

    protected internal override void OnCreate()
    {
        Node.GetOrAdd<HitBox>();
        label ??= Node.GetAll<UILabel>(true).FirstOrDefault() ?? MakeLabel();
        label.Marks = false;
        label.Pivot = Pivot.Left;
        cursor = new Node("Cursor", label.Node, false).Add<UISprite>();
        cursor.SpriteName = "white";
        cursor.Pivot = Pivot.Left;
        cursor.Depth = label.Depth + 1;
        Write(value, int.MaxValue);
    }

    protected internal override void OnUpdate()
    {
        if (!IsSelected) return;
        var input = World.Ui.Input;
        if (input.Typed.Length > 0) Insert(input.Typed);
        foreach (var key in input.Keys) Press(key);
        blink = (blink + World.Clock.UnscaledDelta) % (2 * BlinkTime);
        cursor.Node.Active = blink < BlinkTime && IsSelected;
    }

    void ITouchable.OnPress(bool pressed)
    {
        if (pressed) PlaceCursor(World.Ui.Touch.Position);
    }

    void ITouchable.OnSelect(bool selected)
    {
        blink = 0;
        cursor.Node.Active = selected;
        Show();
        SelectionChanged?.Invoke(selected);
    }

    UILabel MakeLabel()
    {
        var width = Node.Get<UIWidget>()?.Width ?? 0;
        var node = new Node("Label", Node) { LocalPosition = new Vector3(Margin - width / 2f, 0, 0) };
        var made = node.Add<UILabel>();
        made.Depth = (Node.Get<UIWidget>()?.Depth ?? UIWidget.DefaultDepth) + 1;
        return made;
    }

    void Press(EditKey key)
    {
        blink = 0;
        switch (key)
        {
            case EditKey.Backspace when place > 0:
                var before = PlaceBefore(place);
                Write(value.Remove(before, place - before), before);
                break;
            case EditKey.Delete when place < value.Length:
                Write(value.Remove(place, PlaceAfter(place) - place), place);
                break;
            case EditKey.Left: MoveCursor(PlaceBefore(place)); break;
            case EditKey.Right: MoveCursor(PlaceAfter(place)); break;
            case EditKey.Home: MoveCursor(0); break;
            case EditKey.End: MoveCursor(value.Length); break;
            case EditKey.Enter: Submitted?.Invoke(value); break;
        }
    }

    void Write(string text, int cursorPlace)
    {
        text = OneLine(text);
        while (limit > 0 && WeightOf(text) > limit) text = WithoutLast(text);
        var isNew = text != value;
        value = text;
        place = Math.Clamp(cursorPlace, 0, text.Length);
        Show();
        if (isNew) Changed?.Invoke(text);
    }

    void MoveCursor(int to)
    {
        place = to;
        Show();
    }

    void Show()
    {
        if (!Created || label is null) return;
        var isEmpty = value.Length == 0;
        // A picked field shows its cursor, not its hint.
        var text = !isEmpty ? Shown(value) : IsSelected ? "" : placeholder;
        label.Color = (isEmpty ? PlaceholderColor : TextColor).WithAlpha(label.Alpha);
        var room = Room();
        firstShown = Math.Min(firstShown, place);
        if (isEmpty || WidthOf(text) <= room) firstShown = 0;
        while (firstShown < place && WidthOf(text[firstShown..Math.Min(place, text.Length)]) > room)
            firstShown = PlaceAfter(firstShown);
        label.Text = Fitting(text[Math.Min(firstShown, text.Length)..], room);
        cursor.Color = CursorColor;
        cursor.SetSize(2, label.FontSize);
        var left = isEmpty ? 0 : WidthOf(text[firstShown..place]);
        cursor.Node.LocalPosition = new Vector3(left, 0, 0);
    }

    /// <summary>The width between the label's start and the field's right edge.</summary>
    float Room()
    {
        if (Node.Get<UIWidget>() is not { Width: > 0 } field) return float.PositiveInfinity;
        var start = Node.ToLocal(label!.Node.Position).X;
        return MathF.Max(field.Area.Right - Margin - start, label.FontSize);
    }

    string Fitting(string text, float room)
    {
        while (text.Length > 1 && WidthOf(text) > room) text = WithoutLast(text);
        return text;
    }

    void PlaceCursor(Vector2 touch)
    {
        var x = label!.Node.ToLocal(new Vector3(touch, 0)).X;
        var text = Shown(value);
        var to = firstShown;
        while (to < text.Length && WidthOf(text[firstShown..PlaceAfter(to)]) - label.FontSize / 4f < x) to = PlaceAfter(to);
        blink = 0;
        MoveCursor(to);
    }

    float WidthOf(string text)
    {
        var glyphs = new List<Glyph>();
        return World.Ui.Art.Shape(text, label!.Weight, label.FontSize, glyphs);
    }

    string Shown(string text) => isSecret ? new string('•', text.Length) : text;

    int PlaceAfter(int from) =>
        from >= value.Length ? value.Length : from + StringInfo.GetNextTextElementLength(value, from);

    int PlaceBefore(int from)
    {
        var at = 0;
        while (at < from && PlaceAfter(at) < from) at = PlaceAfter(at);
        return at;
    }

    static string WithoutLast(string text)
    {
        var starts = StringInfo.ParseCombiningCharacters(text);
        return text[..starts[^1]];
    }

    static string OneLine(string text) => text.ReplaceLineEndings(" ");
}
