namespace Engine;

/// <summary>
/// Collects everything that a template defines for one node. Several lines can name the same node, and all of them add to the same plan.
/// </summary>
sealed class NodePlan(string name, NodePlan? parent = null)
{
    public string Name { get; } = name;
    public NodePlan? Parent { get; } = parent;
    int Depth { get; } = parent is null ? 0 : parent.Depth + 1;
    public List<NodePlan> Children { get; } = [];
    public List<ComponentPlan> Components { get; } = [];
    public List<GeneratorCall> Generators { get; } = [];
    public NodeKind? Kind { get; set; }
    public Vector3? Position { get; set; }
    public Quaternion? Rotation { get; set; }
    public Vector3? Scale { get; set; }
    public Layer? Layer { get; set; }
    public bool Active { get; set; } = true;
    /// <summary>The distance between children that have no position of their own.</summary>
    public Vector3 ChildSpacing { get; set; }
    /// <summary>The distance to the parent's edges. Null if the node does not take its size from the parent.</summary>
    public float? Inset { get; set; }
    /// <summary>
    /// The word that names the image of the node's texture, and the line that contains this word. The image is painted at the size of the texture.
    /// </summary>
    public (NodeLine Line, NodeToken Word)? Picture { get; set; }
    /// <summary>Whether this is the centred label of its parent. Labels that are direct children of a button are recognised by their names.</summary>
    public bool IsCaption { get; set; } = parent?.Kind == NodeKind.Button && name is "btnLb" or "BtnLb" or "Label";
    /// <summary>The lines that style the caption. They can come before the caption itself.</summary>
    public List<NodeLine> CaptionLines { get; } = [];
    public string? TextKey { get; set; }

    public NodePlan GetOrAddChild(string name)
    {
        var child = Children.Find(c => c.Name == name);
        if (child is not null) return child;
        if (Depth >= Node.MaxDepth) throw new InvalidDataException($"nodes are nested more than {Node.MaxDepth} levels deep");
        Children.Add(child = new NodePlan(name, this));
        return child;
    }

    public ComponentPlan? Find(Type type) => Components.Find(c => c.Type.IsAssignableTo(type));

    public ComponentPlan GetOrAddComponent(Type type)
    {
        var component = Components.Find(c => c.Type == type);
        if (component is null) Components.Add(component = new ComponentPlan(type));
        return component;
    }
}

sealed class ComponentPlan(Type type)
{
    public Type Type { get; } = type;
    public Dictionary<AuthoredField, object?> Values { get; } = [];
    public List<Reference> References { get; } = [];

    public void Set(AuthoredField field, object? value) => Values[field] = value;

    public void Set(string field, object value) => Set(Field(field), value);

    public object? Get(string field) => Values.GetValueOrDefault(Field(field));

    AuthoredField Field(string name) =>
        AuthoredField.Find(Type, name) ?? throw new MissingFieldException(Type.Name, name);
}

/// <summary>A field that refers to other nodes or their components, by paths relative to the component's own node.</summary>
sealed record Reference(AuthoredField Field, string[] Paths, NodeLine Line, NodeToken Word);

sealed record GeneratorCall(Action<Node, GenArgs> Generate, GenArgs Arguments, NodeLine Line);
