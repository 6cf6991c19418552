namespace Engine;

// Applies a node's kind: its components, style, caption and default parts.
sealed partial class TemplateCompiler
{
    void ApplyKind(NodePlan node, NodeLine line, List<NodeToken> words)
    {
        if (KindOf(node, line, words) is { } kind && kind != node.Kind) SetKind(node, kind);
    }

    void SetKind(NodePlan node, NodeKind kind)
    {
        if (node.Kind is { } before) node.Components.RemoveAll(c => before.Components.Contains(c.Type));
        // If the node's size was set before its kind, a plain widget holds the size. Removes this widget, since the kind's own widget takes over the
        // size.
        var bare = node.Components.Find(c => c.Type == typeof(UIWidget));
        if (bare is not null) node.Components.Remove(bare);
        node.Kind = kind;
        foreach (var type in kind.Components) node.GetOrAddComponent(type);
        ApplyStyle(node, "." + kind.Name);
        if (node.IsCaption) ApplyCaptionStyle(node);
        if (bare is not null) SetSize(node, SizeOf(bare));
    }

    void ApplyStyle(NodePlan node, string name)
    {
        if (library.FindStyle(name) is { } style) RunNested(style, style, style.Words[0], () => Apply(node, style, Scope.Empty));
    }

    void ApplyCaptionStyle(NodePlan label)
    {
        ApplyStyle(label, ".caption");
        foreach (var line in label.Parent!.CaptionLines) Apply(label, line, Scope.Empty);
    }

    /// <summary>Returns the kind that a line gives to a node. Null if later lines can still decide this.</summary>
    NodeKind? KindOf(NodePlan node, NodeLine line, List<NodeToken> words)
    {
        if (ExplicitKindOf(line) is { } written) return written;
        foreach (var word in words.Where(IsStyle))
        {
            if (library.FindStyle(word.Text) is { } style && ExplicitKindOf(style) is { } kind) return kind;
        }
        if (node.Kind is not null) return node.Kind;
        var named = NodeKind.FromNodeName(node.Name);
        if (named != NodeKind.Plain) return named;
        if (words.Exists(w => w.StartsWith('='))) return NodeKind.Sprite;
        return words.Exists(IsText) ? NodeKind.Label : null;
    }

    static NodeKind? ExplicitKindOf(NodeLine line)
    {
        var first = line.Words[0];
        var path = PathOf(first);
        if (path.Length == first.Text.Length) return null;
        var name = first.Text[(path.Length + 1)..];
        var kind = NodeKind.Find(name);
        if (kind is null) line.AddError(first, $"no kind \"{name}\".{Spelling.Hint(name, NodeKind.Names)}");
        return kind;
    }

    /// <summary>
    /// Applies everything that depends on all lines of the template: default parts, the positions of spread children, and sizes taken from the
    /// parent.
    /// </summary>
    void Finish(NodePlan node)
    {
        if (node.Children.Count == 0 && node.Kind is { } kind) ApplyStyle(node, $".{kind.Name}_parts");
        if (node.ChildSpacing != Vector3.Zero)
        {
            var loose = node.Children.FindAll(c => c.Position is null);
            for (var i = 0; i < loose.Count; i++) loose[i].Position = node.ChildSpacing * (i - (loose.Count - 1) / 2f);
        }
        if (node.Find(typeof(UIAnchor)) is { } anchor && node.Position is { } offset)
            anchor.Set("offset", new Vector2(offset.X, offset.Y));
        if (node.Picture is var (line, word) && node.Find(typeof(UITexture)) is { } texture) SetPicture(texture, line, word);
        foreach (var child in node.Children)
        {
            if (child.Inset is { } inset) FitToParent(child, node.Find(typeof(UIWidget)), inset);
            Finish(child);
        }
    }

    /// <summary>If the parent takes its size from an image, this size is not known yet, so labels are only fitted when they are shown.</summary>
    static void FitToParent(NodePlan child, ComponentPlan? above, float inset)
    {
        var size = SizeOf(above);
        if (size == Vector2.Zero && child.Find(typeof(UILabel)) is { } label) label.Set("inset", inset);
        else SetSize(child, size - new Vector2(2 * inset));
        var pivot = above?.Get("pivot") as Pivot? ?? Pivot.Center;
        child.Position ??= new Vector3((new Vector2(0.5f) - pivot.Part) * size, 0);
    }

    static void SetPicture(ComponentPlan texture, NodeLine line, NodeToken word)
    {
        var size = SizeOf(texture);
        if (size is { X: > 0, Y: > 0 }) texture.Set("source", new Picture(word.Text[1..], (int)size.X, (int)size.Y));
        else line.AddError(word, "this image needs a size (WxH)");
    }

    NodePlan GetOrAddCaption(NodePlan node, string name)
    {
        var label = node.GetOrAddChild(name);
        if (label.Kind == NodeKind.Label) return label;
        label.IsCaption = true;
        SetKind(label, NodeKind.Label);
        return label;
    }

    /// <summary>
    /// Applies a line that starts with "&gt;" to the node's caption. The caption can have any name. If it does not exist yet, the line is applied when
    /// it is created.
    /// </summary>
    void ApplyToCaption(NodePlan node, NodeLine line)
    {
        node.CaptionLines.Add(line);
        if (node.Children.Find(c => c.IsCaption) is { } label) Apply(label, line, Scope.Empty);
    }
}
