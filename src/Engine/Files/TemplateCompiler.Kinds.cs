using System.Numerics;

namespace Engine;

// What follows from a node's kind: its components, its look, its caption and its usual parts.
sealed partial class TemplateCompiler
{
    void ApplyKind(NodePlan node, NodeLine line, List<NodeWord> words)
    {
        if (KindOf(node, line, words) is { } kind && kind != node.Kind) SetKind(node, kind);
    }

    void SetKind(NodePlan node, NodeKind kind)
    {
        node.Kind = kind;
        foreach (var type in kind.Components) node.Component(type);
        if (library.FindStyle("." + kind.Name) is { } style) Nested(style, style, style.Words[0], () => Apply(node, style, Scope.Empty));
    }

    /// <summary>The kind that a line gives a node; null leaves it open for later lines and at last for its name.</summary>
    NodeKind? KindOf(NodePlan node, NodeLine line, List<NodeWord> words)
    {
        if (WrittenKind(line) is { } written) return written;
        foreach (var word in words.Where(IsStyle))
        {
            if (library.FindStyle(word.Text) is { } style && WrittenKind(style) is { } kind) return kind;
        }
        if (node.Kind is not null) return node.Kind;
        var named = NodeKind.OfName(node.Name);
        if (named != NodeKind.Plain) return named;
        if (words.Exists(w => w.StartsWith('='))) return NodeKind.Sprite;
        return words.Exists(IsText) ? NodeKind.Label : null;
    }

    static NodeKind? WrittenKind(NodeLine line)
    {
        var first = line.Words[0];
        var path = PathOf(first);
        if (path.Length == first.Text.Length) return null;
        var name = first.Text[(path.Length + 1)..];
        var kind = NodeKind.Find(name);
        if (kind is null) line.Fail(first, $"no kind \"{name}\".{Spelling.Hint(name, NodeKind.Names)}");
        return kind;
    }

    /// <summary>Gives the nodes that no line described the kind of their name, and spreads children.</summary>
    void Finish(NodePlan node)
    {
        if (node.Kind is null) SetKind(node, NodeKind.OfName(node.Name));
        if (node.Children.Count == 0 && library.FindStyle($".{node.Kind!.Name}_parts") is { } parts) Apply(node, parts, Scope.Empty);
        if (node.Spread != Vector3.Zero)
        {
            var loose = node.Children.FindAll(c => c.Position is null);
            for (var i = 0; i < loose.Count; i++) loose[i].Position = node.Spread * (i - (loose.Count - 1) / 2f);
        }
        if (node.Find(typeof(UIAnchor)) is { } anchor && node.Position is { } offset)
            anchor.Set("offset", new Vector2(offset.X, offset.Y));
        foreach (var child in node.Children)
        {
            if (child.Inset is { } inset) SetSize(child, SizeOf(node) - new Vector2(2 * inset));
            Finish(child);
        }
    }

    /// <summary>A label in the middle of the node, in the style ".caption".</summary>
    NodePlan Caption(NodePlan node, string name)
    {
        var label = node.Child(name);
        if (label.Kind is not null) return label;
        SetKind(label, NodeKind.Label);
        if (library.FindStyle(".caption") is { } style) Apply(label, style, Scope.Empty);
        foreach (var line in node.CaptionLines) Apply(label, line, Scope.Empty);
        return label;
    }

    /// <summary>A line ">" says how the caption looks, whatever its name and whether it is there yet.</summary>
    void ApplyToCaption(NodePlan node, NodeLine line)
    {
        node.CaptionLines.Add(line);
        if (node.Children.Find(c => c.Kind == NodeKind.Label) is { } label) Apply(label, line, Scope.Empty);
    }
}
