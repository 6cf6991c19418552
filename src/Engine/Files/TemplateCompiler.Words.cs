/*
 * Applies the words of a template line to a node's plan. ApplyWord picks a handler by the form of
 * the word: quotes, leading sign, key, or else its shape as a size, switch or position. Apply
 * sorts the words with IsValue first, so that words which add components run before SetValue looks
 * for a field in those components. A bad word is reported on its line, and the words after it
 * still apply.
 */
namespace Engine;

sealed partial class TemplateCompiler
{
    /// <summary>The nine pivots of a rectangle, in the order of <see cref="Pivot"/>.</summary>
    static readonly string[] pivotNames = ["tl", "t", "tr", "l", "c", "r", "bl", "b", "br"];

    static readonly Dictionary<string, string> shortNames = new()
    {
        ["d"] = "depth",
        ["fs"] = "fontSize",
    };

    /// <summary>
    /// Serves as a sort key: false comes before true, and the stable OrderBy keeps the written
    /// order within each group. clip and panel have keys but add a UIPanel, so in "d=3
    /// clip=560x300" the clip runs first.
    /// </summary>
    static bool IsValue(NodeToken word) => !word.IsQuoted && word.Key is not (null or "clip" or "panel") && !word.StartsWith('+');

    /// <summary>
    /// Without a key, $title is the key of a text. With one, as in $title=Hello, the word is a
    /// parameter and sets no text.
    /// </summary>
    static bool IsText(NodeToken word) => word.IsQuoted || word.StartsWith('$') && word.Key is null;

    void ApplyWord(NodePlan node, NodeLine line, NodeToken word)
    {
        // Text is tested first, so a quoted "+5" is not taken for a component. Includes, styles
        // and parameters were handled before this step. A word that fits nothing ends in
        // SetPosition, which reports it.
        if (IsText(word)) SetText(node, line, word);
        else if (word.StartsWith('<') || IsStyle(word) || IsParameter(word)) return;
        else if (word.StartsWith('=')) SetPicture(node, line, word);
        else if (word.StartsWith('+')) ApplyComponent(node, line, word, word.Arguments);
        else if (word.StartsWith('@')) SetAnchor(node, line, word);
        else if (word.StartsWith('^')) SetPivot(node, line, word);
        else if (word.StartsWith('>')) GetOrAddCaption(node, word.Text[1..]);
        else if (word.Key is not null) SetValue(node, line, word);
        else if (!TrySetSize(node, word) && !TryApplySwitch(node, word)) SetPosition(node, line, word);
    }

    /// <summary>Sets the text of a label, the caption of a button, or the placeholder of an input field.</summary>
    void SetText(NodePlan node, NodeLine line, NodeToken word)
    {
        if (node.Find(typeof(UIInput)) is not null)
        {
            if (word.IsQuoted) Write(node, line, word, typeof(UIInput), "placeholder", word.Text);
            else node.TextKey = word.Text[1..];
            return;
        }
        // An existing caption is reused, so an include and a later line change the same label.
        // Only without one is a child added.
        var target = node.Kind == NodeKind.Label ? node
            : node.Children.Find(c => c.IsCaption) ?? GetOrAddCaption(node, "btnLb");
        if (word.IsQuoted) Write(target, line, word, typeof(UILabel), "text", word.Text);
        else target.TextKey = word.Text[1..];
    }

    void SetPicture(NodePlan node, NodeLine line, NodeToken word)
    {
        if (node.Find(typeof(UITexture)) is not null) node.Picture = (line, word);
        else Write(node, line, word, typeof(UISprite), "spriteName", word.Text[1..]);
    }

    void SetPivot(NodePlan node, NodeLine line, NodeToken word)
    {
        if (PivotOf(line, word) is { } pivot) Write(node, line, word, typeof(UIWidget), "pivot", pivot);
    }

    void SetAnchor(NodePlan node, NodeLine line, NodeToken word)
    {
        // Returning here keeps a bad pivot from adding a UIAnchor. SetPivot adds no component and
        // needs an existing widget.
        if (PivotOf(line, word) is not { } pivot) return;
        node.GetOrAddComponent(typeof(UIAnchor));
        Write(node, line, word, typeof(UIAnchor), "side", pivot);
    }

    static Pivot? PivotOf(NodeLine line, NodeToken word)
    {
        // The index is the enum value: ^tr is cut to "tr", found at 2 and cast to (Pivot)2.
        var index = Array.IndexOf(pivotNames, word.Text[1..]);
        if (index >= 0) return (Pivot)index;
        line.AddError(word, $"\"{word.Text[1..]}\" is not a pivot: expected {string.Join(", ", pivotNames)}");
        return null;
    }

    static void SetPosition(NodePlan node, NodeLine line, NodeToken word)
    {
        try
        {
            node.Position = ValueReader.ReadVector3(word.Text);
        }
        catch (FormatException)
        {
            line.AddError(word, $"\"{word.Text}\" is not a position (x,y), size (WxH), image (=name) or switch (off, box, enter, tap, panel); texts need quotes");
        }
    }

    /// <summary>Reads a size such as 480x30, or 480x for a label that grows with its text.</summary>
    bool TrySetSize(NodePlan node, NodeToken word)
    {
        // Only a word with exactly one x can be a size. "box" also splits in two, into "bo" and
        // "", but "bo" is no number, so the word still reaches TryApplySwitch.
        if (word.Text.Split('x') is not [var width, var height]) return false;
        if (!int.TryParse(width, out var w) | !int.TryParse(height.Length == 0 ? "0" : height, out var h)) return false;
        SetSize(node, new Vector2(w, h));
        // A size replaces an inset from an earlier line or include. On the same line inset= wins
        // wherever it stands, since value words run later.
        node.Inset = null;
        return true;
    }

    static void SetSize(NodePlan node, Vector2 size)
    {
        var widget = node.Find(typeof(UIWidget)) ?? node.GetOrAddComponent(typeof(UIWidget));
        // Stored as int, because SizeOf takes a value of another type as 0. Negative sizes become
        // 0.
        widget.Set("width", Math.Max(0, (int)size.X));
        widget.Set("height", Math.Max(0, (int)size.Y));
    }

    /// <summary>Returns the size that the template sets, or zero if the image decides it.</summary>
    static Vector2 SizeOf(ComponentPlan? widget) =>
        new(widget?.Get("width") as int? ?? 0, widget?.Get("height") as int? ?? 0);

    static bool TryApplySwitch(NodePlan node, NodeToken word)
    {
        switch (word.Text)
        {
            case "off": node.Active = false; return true;
            case "on": node.Active = true; return true;
            case "box": node.GetOrAddComponent(typeof(HitBox)); return true;
            case "enter": node.GetOrAddComponent(typeof(HitBox)).Set("keys", KeyTouch.Enter); return true;
            case "tap": node.GetOrAddComponent(typeof(HitBox)).Set("keys", KeyTouch.Any); return true;
            case "panel": node.GetOrAddComponent(typeof(UIPanel)); return true;
            default: return false;
        }
    }

    void SetValue(NodePlan node, NodeLine line, NodeToken word)
    {
        switch (word.Key)
        {
            // ReadValue reports a bad value and returns null, so ?? keeps what an earlier line
            // set.
            case "rot": node.Rotation = (Quaternion?)ReadValue(typeof(Quaternion), line, word) ?? node.Rotation; return;
            case "scale": node.Scale = ReadScale(line, word) ?? node.Scale; return;
            case "layer": node.Layer = (Layer?)ReadValue(typeof(Layer), line, word) ?? node.Layer; return;
            case "row": node.ChildSpacing = new Vector3(ReadNumber(line, word), 0, 0); return;
            // col=40 gives (0, -40, 0). row and col write the same property, so the later word
            // replaces the earlier.
            case "col": node.ChildSpacing = new Vector3(0, -ReadNumber(line, word), 0); return;
            case "inset": node.Inset = ReadNumber(line, word); return;
            case "clip": SetClip(node, line, word); return;
            case "panel": SetPanelDepth(node, line, word); return;
        }
        var name = shortNames.GetValueOrDefault(word.Key!, word.Key!);
        // Only the first component that has the field gets the value. To reach a later one, name
        // it with a + word.
        foreach (var component in node.Components)
        {
            if (AuthoredField.Find(component.Type, name) is not { } field) continue;
            SetField(component, field, line, word);
            return;
        }
        var known = node.Components.SelectMany(c => AuthoredField.Of(c.Type)).Select(f => f.Name);
        line.AddError(word, $"{node.Name} has no value \"{word.Key}\".{Spelling.Hint(name, known)}");
    }

    Vector3? ReadScale(NodeLine line, NodeToken word) =>
        word.TryParseNumber(out var all) ? new Vector3(all) : (Vector3?)ReadValue(typeof(Vector3), line, word);

    /// <summary>
    /// An unreadable number is reported and counts as 0, so row, col and inset do not keep their
    /// earlier value as rot and scale do.
    /// </summary>
    float ReadNumber(NodeLine line, NodeToken word) => (float?)ReadValue(typeof(float), line, word) ?? 0;

    /// <summary>
    /// Adds a panel that clips its content to an area around its node. The word contains the size of this area, as in clip=560x300.
    /// </summary>
    void SetClip(NodePlan node, NodeLine line, NodeToken word)
    {
        if (word.Value.Split('x') is [var width, var height] && NodeToken.TryParseNumber(width, out var w) && NodeToken.TryParseNumber(height, out var h))
        {
            node.GetOrAddComponent(typeof(UIPanel));
            Write(node, line, word, typeof(UIPanel), "clipRegion", new Vector4(0, 0, w, h));
        }
        else
        {
            line.AddError(word, "clip: expected a size such as 560x300");
        }
    }

    /// <summary>Adds a panel with a fixed depth or, with a plus sign, a depth relative to the panel that contains it.</summary>
    void SetPanelDepth(NodePlan node, NodeLine line, NodeToken word)
    {
        node.GetOrAddComponent(typeof(UIPanel));
        // The int reader accepts a leading plus, so panel=+2 sets "above" to 2, while panel=2 sets
        // "depth" to 2.
        if (ReadValue(typeof(int), line, word) is int depth)
            Write(node, line, word, typeof(UIPanel), word.Value.StartsWith('+') ? "above" : "depth", depth);
    }

    /// <summary>
    /// Adds no component itself: callers either add it first or rely on the error reported here.
    /// </summary>
    static void Write(NodePlan node, NodeLine line, NodeToken word, Type type, string field, object value)
    {
        if (node.Find(type) is { } component) component.Set(field, value);
        else line.AddError(word, $"\"{word.Text}\" needs a {type.Name}, which {node.Name} does not have");
    }
}
