namespace Engine;

/// <summary>
/// Turns the lines of a template into the plan of its nodes. If a line names an include, a style or a kind, this is applied before the rest of the
/// line, so that the line can override it.
/// </summary>
sealed partial class TemplateCompiler(TemplateLibrary library)
{
    /// <summary>
    /// Limits far above the needs of any template. They stop chains of templates in which each one includes the next one twice. Compiling a long
    /// chain would otherwise never finish.
    /// </summary>
    const int MaxLines = 30_000, MaxErrors = 200;

    readonly Stack<NodeLine> open = new();
    readonly int initialErrorCount = library.Errors.All.Count;
    int appliedLineCount;

    public NodePlan Compile(NodeLine head, string name, Dictionary<string, string> arguments)
    {
        try
        {
            var root = new NodePlan(name);
            Include(root, head, arguments, head, head.Words[0]);
            Finish(root);
            return root;
        }
        catch (InvalidDataException e)
        {
            head.AddError($"the template is too large: {e.Message}");
            return new NodePlan(name);
        }
    }

    /// <summary>Applies a template to a node. Errors are reported at the given line and word.</summary>
    void Include(NodePlan node, NodeLine head, Dictionary<string, string> arguments, NodeLine line, NodeToken word) =>
        RunNested(head, line, word, () => Apply(node, head, Scope.Of(head, node.Name, arguments, message => line.AddError(word, message))));

    /// <summary>
    /// Runs a step that applies another template or a style. Reports an error if a template includes itself, directly or through other templates.
    /// </summary>
    void RunNested(NodeLine head, NodeLine line, NodeToken word, Action step)
    {
        if (open.Contains(head))
        {
            line.AddError(word, $"{head.Name} includes itself");
            return;
        }
        open.Push(head);
        step();
        open.Pop();
    }

    /// <summary>Applies a line to a node: all words except the first, and the lines that are nested under this line.</summary>
    void Apply(NodePlan node, NodeLine line, Scope scope)
    {
        if (++appliedLineCount > MaxLines) throw new InvalidDataException($"it has more than {MaxLines} lines, including the templates that it uses");
        if (library.Errors.All.Count - initialErrorCount > MaxErrors) throw new InvalidDataException($"it has more than {MaxErrors} faults");
        var words = line.Words.Skip(1).Select(word => scope.ReplaceParameters(line, word)).ToList();
        foreach (var word in words.Where(w => w.StartsWith('<'))) ApplyInclude(node, line, word, words);
        ApplyKind(node, line, words);
        foreach (var word in words.Where(IsStyle)) ApplyStyle(node, line, word);
        // Words that set values come last, since the values belong to components that the other words add.
        foreach (var word in words.OrderBy(IsValue)) ApplyWord(node, line, word);
        foreach (var below in line.Children) ApplyChildLine(node, below, scope);
    }

    void ApplyChildLine(NodePlan parent, NodeLine line, Scope scope)
    {
        var first = scope.ReplaceParameters(line, line.Words[0]);
        if (first.StartsWith('+'))
        {
            var component = ApplyComponent(parent, line, first, [.. first.Arguments, .. line.Words.Skip(1).Select(word => scope.ReplaceParameters(line, word))]);
            if (component is not null && line.Children.Count > 0) ApplyItems(component, line);
        }
        else if (first is { Text: "gen", IsQuoted: false })
        {
            ApplyGenerator(parent, line, scope);
            RejectLinesBelow(line);
        }
        else if (first is { Text: ">", IsQuoted: false })
        {
            ApplyToCaption(parent, line);
        }
        else if (first.StartsWith('<'))
        {
            // Names the node after the included template, since a line that only contains an include has no other name.
            if (library.FindTemplateLine(first.Text[1..], line, first) is not { } head) return;
            var node = parent.GetOrAddChild(TemplateLibrary.LastSegmentOf(PathOf(head.Words[0])));
            Include(node, head, ReadParameters(line.Words.Select(word => scope.ReplaceParameters(line, word))), line, first);
            Apply(node, line, scope);
        }
        else
        {
            foreach (var node in GetOrAddNodes(parent, line, first)) Apply(node, line, scope);
        }
    }

    static void RejectLinesBelow(NodeLine line)
    {
        foreach (var below in line.Children) below.AddError($"\"{line.Name}\" cannot have lines below it");
    }

    List<NodePlan> GetOrAddNodes(NodePlan parent, NodeLine line, NodeToken first)
    {
        try
        {
            return NodePaths.Expand(PathOf(first)).ConvertAll(path => GetOrAddNode(parent, path));
        }
        catch (FormatException e)
        {
            line.AddError(first, e.Message);
            return [];
        }
    }

    /// <summary>Creates the missing nodes of a path. Their names decide their kinds.</summary>
    NodePlan GetOrAddNode(NodePlan from, string path)
    {
        var steps = path.Split('/');
        if (steps.Contains("")) throw new FormatException($"the path \"{path}\" has an empty step");
        var node = from;
        foreach (var step in steps[..^1])
        {
            node = node.GetOrAddChild(step);
            if (node.Kind is null && NodeKind.FromNodeName(step) is var kind && kind != NodeKind.Plain) SetKind(node, kind);
        }
        return node.GetOrAddChild(steps[^1]);
    }

    internal static string PathOf(NodeToken first)
    {
        var colon = first.IsQuoted ? -1 : first.Text.LastIndexOf(':');
        return colon < 0 ? first.Text : first.Text[..colon];
    }

    void ApplyInclude(NodePlan node, NodeLine line, NodeToken word, List<NodeToken> words)
    {
        if (library.FindTemplateLine(word.Text[1..], line, word) is { } head) Include(node, head, ReadParameters(words), line, word);
    }

    static Dictionary<string, string> ReadParameters(IEnumerable<NodeToken> words) =>
        words.Where(IsParameter).DistinctBy(w => w.Key).ToDictionary(w => w.Key![1..], w => w.Value);

    static bool IsParameter(NodeToken word) => word.Key?.StartsWith('$') == true;

    static bool IsStyle(NodeToken word) => word.StartsWith('.') && word.Text.Length > 1 && char.IsLetter(word.Text[1]);

    void ApplyStyle(NodePlan node, NodeLine line, NodeToken word)
    {
        if (library.FindStyle(word.Text) is { } style) RunNested(style, line, word, () => Apply(node, style, Scope.Empty));
        else line.AddError(word, $"no style \"{word.Text}\".{Spelling.Hint(word.Text, library.StyleNames)}");
    }

    static void ApplyGenerator(NodePlan node, NodeLine line, Scope scope)
    {
        if (line.Words.Count < 2)
        {
            line.AddError("gen needs the name of a generator");
            return;
        }
        var name = line.Words[1];
        if (NodeGenerators.Find(name.Text) is not { } generate)
        {
            line.AddError(name, $"no generator \"{name.Text}\".{Spelling.Hint(name.Text, NodeGenerators.Names)}");
            return;
        }
        var arguments = new Dictionary<string, string>();
        foreach (var word in line.Words.Skip(2).Select(word => scope.ReplaceParameters(line, word)))
        {
            if (word.Key is null) line.AddError(word, $"expected name=value, not \"{word.Text}\"");
            else arguments[word.Key] = word.Value;
        }
        node.Generators.Add(new GeneratorCall(generate, new GenArgs(arguments), line));
    }

    /// <summary>Adds a component to a node, or sets more fields of an existing one. Returns null if there is no such component.</summary>
    ComponentPlan? ApplyComponent(NodePlan node, NodeLine line, NodeToken word, IEnumerable<NodeToken> values)
    {
        var name = word.Text[1..];
        if (ComponentTypes.Find(name) is not { } type)
        {
            line.AddError(word, $"no component \"{name}\".{Spelling.Hint(name, ComponentTypes.Names)}");
            return null;
        }
        var component = node.GetOrAddComponent(type);
        foreach (var value in values)
        {
            if (value.Key is null) line.AddError(value, $"expected field=value, not \"{value.Text}\"");
            else if (AuthoredField.Find(type, value.Key) is { } field) SetField(component, field, line, value);
            else line.AddError(value, $"{name} has no field \"{value.Key}\".{Spelling.Hint(value.Key, AuthoredField.Of(type).Select(f => f.Name))}");
        }
        return component;
    }

    /// <summary>Reads the lines below a component as the items of its list. Reports an error unless the component has exactly one list.</summary>
    void ApplyItems(ComponentPlan component, NodeLine line)
    {
        if (AuthoredField.Of(component.Type).Where(static field => ValueReader.ItemType(field.Type) is not null).Take(2).ToArray() is not [var list])
        {
            RejectLinesBelow(line);
            return;
        }
        var item = ValueReader.ItemType(list.Type)!;
        var values = line.Children.ConvertAll(below => ReadValue(item, below, below.Whole));
        if (!values.Contains(null)) component.Set(list, ValueReader.MakeList(list.Type, item, values));
    }

    void SetField(ComponentPlan component, AuthoredField field, NodeLine line, NodeToken word)
    {
        var item = ValueReader.ItemType(field.Type);
        var one = item ?? field.Type;
        if (one == typeof(Node) || one.IsSubclassOf(typeof(Component)))
        {
            component.References.RemoveAll(r => r.Field == field);
            component.References.Add(new Reference(field, item is null ? [word.Value] : ValueReader.Items(word.Value), line, word));
            return;
        }
        if (ReadValue(field.Type, line, word) is { } value) component.Set(field, value);
    }

    object? ReadValue(Type type, NodeLine line, NodeToken word)
    {
        try
        {
            return library.Values.Read(type, word.Value);
        }
        catch (FormatException e)
        {
            line.AddError(word, $"{word.Key ?? word.Text}: {e.Message}");
            return null;
        }
    }
}
