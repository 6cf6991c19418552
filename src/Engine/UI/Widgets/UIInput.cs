namespace Engine;

/// <summary>
/// A text field with one line, or with several if <see cref="IsPaper"/> is set. Receives typed text while its node is selected, for example by a
/// touch. Uses the first label among the node's descendants, or creates one.
/// </summary>
public sealed class UIInput : Component, ITouchable
{
    const int Margin = 18;
    /// <summary>The minimum font size of a long placeholder. If the text still does not fit, its end is cut off.</summary>
    const int MinPlaceholderSize = 14;
    const float BlinkInterval = 0.5f, SelectionAlpha = 0.35f;
    /// <summary>Replaces each emoji in the label's text. The emoji's image is shown in this space.</summary>
    const char EmSpace = '\u2003';
    /// <summary>
    /// When the field looks for the character nearest to a touch, vertical distances count this many times as much as horizontal ones. The cursor
    /// therefore always moves to the touched line.
    /// </summary>
    const float LineDistanceWeight = 100;
    const string CursorName = "Cursor";

    [Authored] string value = "";
    [Authored] string placeholder = "";
    [Authored] int limit;
    [Authored] bool isSecret;
    [Authored] UILabel? label;
    [Authored] TextAlign align = TextAlign.Auto;
    /// <summary>
    /// Whether the text has several lines. If there are too many lines, their font gets smaller. Must be set before <see cref="OnCreate"/> runs.
    /// </summary>
    [Authored] public bool IsPaper { get; set; }
    [Authored] public Color TextColor { get; set; } = new(0xF5, 0xEF, 0xFF);
    [Authored] public Color PlaceholderColor { get; set; } = new(0x92, 0x93, 0xBA);
    [Authored] public Color CursorColor { get; set; } = new(0xFF, 0xB2, 0x56);
    /// <summary>The sprite of the field while it is selected. If empty, the normal one stays.</summary>
    [Authored] public string SelectedSprite { get; set; } = "";

    readonly TextEdit edit = new();
    readonly List<Glyph> measuredGlyphs = [];
    readonly List<UISprite> emojis = [];
    UISprite cursor = null!;
    string normalSprite = "";
    int firstVisible;
    /// <summary>Stored while a long placeholder is shown in a smaller font. 0 at other times.</summary>
    int normalFontSize;
    float blinkTime;
    /// <summary>The x at which the label's text starts, relative to the field's node.</summary>
    float start;

    public event Action<string>? Submitted;
    public event Action<string>? Changed;
    /// <summary>Raised when a part of the player's input did not fit.</summary>
    public event Action? Overflowed;
    public event Action<bool>? SelectionChanged;

    public bool IsSelected => World.Ui.Touch.Selected == Node;

    public UiRectangle CursorArea => cursor.Area.Transform(cursor.Node.Matrix);

    public string Value
    {
        get => value;
        set
        {
            edit.Set(value ?? "");
            ApplyEdit();
        }
    }

    public string Placeholder
    {
        get => placeholder;
        set
        {
            placeholder = value ?? "";
            Show();
        }
    }

    /// <summary>The maximum length of the text, as measured by <see cref="WeightOf"/>. 0 means the default limit.</summary>
    public int Limit
    {
        get => limit;
        set
        {
            limit = edit.Limit = value;
            ApplyEdit();
        }
    }

    public TextAlign Align
    {
        get => align;
        set
        {
            align = value;
            Show();
        }
    }

    public bool IsSecret
    {
        get => isSecret;
        set
        {
            isSecret = value;
            Show();
        }
    }

    /// <summary>Returns the sprite that replaces a character, or null for normal characters.</summary>
    public Func<char, string?> EmojiOf { get; set; } = static _ => null;

    /// <summary>Returns how much a text counts towards the limit: 1 for a Latin letter, 2 for an ideograph.</summary>
    public static int WeightOf(string text) => TextEdit.WeightOf(text);

    public void Select() => World.Ui.Touch.Select(Node);

    public void Deselect()
    {
        if (IsSelected) World.Ui.Touch.Select(null);
    }

    public void Insert(string text)
    {
        var fits = edit.Insert(text);
        ApplyEdit();
        if (!fits) Overflowed?.Invoke();
    }

    protected internal override void OnCreate()
    {
        Node.GetOrAdd<HitBox>();
        label ??= Node.GetAll<UILabel>(true).FirstOrDefault() ?? MakeLabel();
        label.Marks = false;
        label.Pivot = IsPaper ? Pivot.TopLeft : Pivot.Left;
        start = Node.ToLocal(label.Node.Position).X;
        var node = label.Node.Find(CursorName) ?? new Node(CursorName, label.Node);
        node.Active = false;
        cursor = node.GetOrAdd<UISprite>();
        cursor.SpriteName = "white";
        cursor.Pivot = Pivot.Left;
        cursor.Depth = label.Depth + 1;
        edit.Limit = limit;
        edit.Set(value);
        value = edit.Text;
        Show();
    }

    protected internal override void OnUpdate()
    {
        if (!IsSelected) return;
        foreach (var stroke in World.Ui.Input.Strokes)
        {
            if (stroke.Key is { } key) Press(key);
            else Insert(stroke.Text);
        }
        blinkTime = (blinkTime + World.Clock.UnscaledDelta) % (2 * BlinkInterval);
        cursor.Node.Active = (blinkTime < BlinkInterval || edit.IsAllSelected) && IsSelected;
    }

    protected internal override void OnDisable()
    {
        if (!IsSelected) return;
        Deselect();
        // Stops highlighting the field here, since a disabled component does not receive OnSelect.
        ShowSelection(false);
    }

    void ITouchable.OnPress(bool pressed)
    {
        if (!pressed) return;
        edit.MoveTo(PositionAt(World.Ui.Touch.Position));
        Show();
    }

    void ITouchable.OnSelect(bool selected) => ShowSelection(selected);

    void ShowSelection(bool selected)
    {
        cursor.Node.Active = selected;
        ShowFrame(selected);
        Show();
        SelectionChanged?.Invoke(selected);
    }

    void ShowFrame(bool selected)
    {
        if (SelectedSprite.Length == 0 || Node.Get<UISprite>() is not { } frame) return;
        // Leaves the sprite unchanged in fields that always use the selected sprite, such as those that look like paper.
        if (frame.SpriteName == SelectedSprite && normalSprite.Length == 0) return;
        if (frame.SpriteName != SelectedSprite) normalSprite = frame.SpriteName;
        frame.SpriteName = selected ? SelectedSprite : normalSprite;
    }

    UILabel MakeLabel()
    {
        var field = Node.Get<UIWidget>();
        var node = new Node("Label", Node) { LocalPosition = new Vector3((field?.Area.Left ?? 0) + Margin, IsPaper ? (field?.Area.Top ?? 0) - Margin : 0, 0) };
        var made = node.Add<UILabel>();
        // Sets the pivot before the size. Otherwise, the node would move to keep the image in place.
        if (IsPaper) made.Pivot = Pivot.TopLeft;
        if (IsPaper && field is not null) made.SetSize(field.Width - 2 * Margin, field.Height - 2 * Margin);
        made.Depth = (field?.Depth ?? UIWidget.DefaultDepth) + 1;
        return made;
    }

    void Press(EditKey key)
    {
        if (key == EditKey.Enter)
        {
            Submitted?.Invoke(value);
            return;
        }
        if (key == EditKey.Paste)
        {
            // Removes line breaks at both ends. Copied lines often have one, which would be invisible in a password.
            Insert(Clipboard.Text.Trim('\r', '\n'));
            return;
        }
        if (key is EditKey.Copy or EditKey.Cut)
        {
            if (!edit.IsAllSelected || isSecret) return;
            Clipboard.Text = value;
            if (key == EditKey.Copy) return;
            key = EditKey.Delete;
        }
        edit.Press(IsReversed(key) ? key == EditKey.Left ? EditKey.Right : EditKey.Left : key);
        ApplyEdit();
    }

    /// <summary>Whether a key is an arrow key that must move the cursor the other way, because the text there reads from right to left.</summary>
    bool IsReversed(EditKey key) => key is EditKey.Left or EditKey.Right && value.Length > 0 && label!.IsRightToLeftAt(edit.Cursor - firstVisible);

    void ApplyEdit()
    {
        var isNew = edit.Text != value;
        value = edit.Text;
        Show();
        if (isNew) Changed?.Invoke(value);
    }

    /// <summary>Shows the whole text if the field has several lines. Otherwise, shows the part around the cursor that fits the field.</summary>
    void Show()
    {
        if (!Created || label is null) return;
        blinkTime = 0;
        var isEmpty = value.Length == 0;
        if (normalFontSize > 0) (label.FontSize, normalFontSize) = (normalFontSize, 0);
        label.Color = (isEmpty ? PlaceholderColor : TextColor).WithAlpha(label.Alpha);
        var text = isEmpty ? "" : DisplayedText;
        var end = IsPaper ? text.Length : ScrollToCursor(text, isEmpty);
        if (IsPaper) label.Text = !isEmpty ? text : IsSelected ? "" : placeholder;
        // Marks selected text with a wide, transparent cursor.
        cursor.Color = edit.IsAllSelected ? CursorColor.WithAlpha(SelectionAlpha) : CursorColor;
        cursor.SetSize(edit.IsAllSelected ? label.Width : 2, edit.IsAllSelected && IsPaper ? (int)label.TextSize.Y : (int)label.FinalFontSize);
        cursor.Node.LocalPosition = new Vector3(CursorPosition(isEmpty), 0);
        ShowEmojis(isEmpty ? "" : value[firstVisible..end]);
    }

    Vector2 CursorPosition(bool isEmpty)
    {
        if (edit.IsAllSelected) return new Vector2(0, IsPaper ? -label!.TextSize.Y / 2 : 0);
        if (!isEmpty) return label!.CursorAt(edit.Cursor - firstVisible);
        return new Vector2(0, IsPaper ? -label!.FontSize / 2 : 0);
    }

    /// <summary>Shows the part of the text around the cursor that fits the field.</summary>
    /// <returns>The position after the last visible character.</returns>
    int ScrollToCursor(string text, bool isEmpty)
    {
        var room = Room;
        firstVisible = Math.Min(firstVisible, edit.Cursor);
        if (WidthOf(text) <= room) firstVisible = 0;
        firstVisible = edit.NextCharacterStart(FirstWhere(index => WidthOf(text[index..edit.Cursor]) <= room, firstVisible, edit.Cursor));
        var end = FirstWhere(index => WidthOf(text[firstVisible..(index + 1)]) > room, edit.Cursor, text.Length);
        // Hides the placeholder in a selected field, which shows its cursor instead.
        label!.Text = !isEmpty ? text[firstVisible..end] : IsSelected ? "" : FitPlaceholder(room);
        label.Node.Position = Node.ToWorld(Node.ToLocal(label.Node.Position) with { X = start + AlignmentOffset(room - label.Width) });
        return end;
    }

    /// <summary>
    /// Returns the first position at which a condition holds, or <paramref name="to"/> if there is no such position before it. Uses a binary search,
    /// so once the condition holds, it must also hold at all later positions.
    /// </summary>
    static int FirstWhere(Func<int, bool> holds, int from, int to)
    {
        while (from < to)
        {
            var middle = (from + to) / 2;
            if (holds(middle)) to = middle;
            else from = middle + 1;
        }
        return from;
    }

    void ShowEmojis(string letters)
    {
        var shown = 0;
        for (var i = 0; i < letters.Length; i++)
        {
            if (EmojiOf(letters[i]) is not { } name) continue;
            if (shown == emojis.Count) emojis.Add(new Node("picture", label!.Node).Add<UISprite>());
            var picture = emojis[shown++];
            picture.SpriteName = name;
            picture.Depth = label!.Depth + 1;
            picture.Node.Active = true;
            picture.SetSize(label.FontSize, label.FontSize);
            picture.Node.LocalPosition = new Vector3((label.CursorAt(i).X + label.CursorAt(i + 1).X) / 2, label.CursorAt(i).Y, 0);
        }
        foreach (var picture in emojis.Skip(shown)) picture.Node.Active = false;
    }

    string FitPlaceholder(float room)
    {
        var width = WidthOf(placeholder);
        if (width <= room) return placeholder;
        normalFontSize = label!.FontSize;
        label.FontSize = Math.Max(MinPlaceholderSize, (int)(normalFontSize * room / width));
        return Cut(FirstWhere(letters => WidthOf(Cut(letters + 1)) > room, 0, placeholder.Length));

        string Cut(int letters) => letters == placeholder.Length ? placeholder : placeholder[..letters] + "…";
    }

    /// <summary>
    /// The text that the field shows in place of its value. Both have the same number of characters, so that cursor positions are the same.
    /// </summary>
    string DisplayedText => isSecret ? new string('•', value.Length) : string.Concat(value.Select(letter => EmojiOf(letter) is null ? letter : EmSpace));

    /// <summary>The width that is available for the text: from the start of the label to the right margin of the field.</summary>
    float Room
    {
        get
        {
            if (Node.Get<UIWidget>() is not { Width: > 0 } box) return float.PositiveInfinity;
            return MathF.Max(box.Area.Right - Margin - start, label!.FontSize);
        }
    }

    float AlignmentOffset(float free) => !float.IsFinite(free) || free <= 0 ? 0 : align switch
    {
        TextAlign.Center => MathF.Round(free / 2),
        TextAlign.Right => free,
        _ => 0,
    };

    int PositionAt(Vector2 touch)
    {
        if (value.Length == 0) return 0;
        var at = label!.Node.ToLocal(new Vector3(touch, 0));
        var (best, distance) = (0, float.MaxValue);
        var end = firstVisible + label.Text.Length;
        for (var index = firstVisible; index <= end; index = edit.PositionAfter(index))
        {
            var cursorAt = label.CursorAt(index - firstVisible);
            var away = MathF.Abs(cursorAt.X - at.X) + (IsPaper ? LineDistanceWeight * MathF.Abs(cursorAt.Y - at.Y) : 0);
            if (away < distance) (best, distance) = (index, away);
            if (index == end) break;
        }
        return best;
    }

    float WidthOf(string text)
    {
        measuredGlyphs.Clear();
        return World.Ui.Art.Shape(text, label!.Weight, label.FontSize, measuredGlyphs);
    }
}
