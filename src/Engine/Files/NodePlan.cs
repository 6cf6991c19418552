using System.Numerics;

namespace Engine;

/// <summary>What a template will make of one node. Lines that name the same node add to one plan.</summary>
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
    /// <summary>The step by which children without a place of their own are spread.</summary>
    public Vector3 Spread { get; set; }
    /// <summary>Takes the size of the node above, less this on every side.</summary>
    public float? Inset { get; set; }
    /// <summary>Names the texture's picture, which is painted in the texture's size.</summary>
    public (NodeLine Line, NodeToken Word)? Picture { get; set; }
    /// <summary>The label in the middle of its parent: asked for, or known by its name right below a button.</summary>
    public bool IsCaption { get; set; } = parent?.Kind == NodeKind.Button && name is "btnLb" or "BtnLb" or "Label";
    /// <summary>How the label in the middle is to look, once there is one.</summary>
    public List<NodeLine> CaptionLines { get; } = [];
    /// <summary>The key of a text that the game puts in.</summary>
    public string? TextKey { get; set; }

    public NodePlan Child(string name)
    {
        var child = Children.Find(c => c.Name == name);
        if (child is not null) return child;
        if (Depth >= Node.MaxDepth) throw new InvalidDataException($"more than {Node.MaxDepth} nodes lie below one another");
        Children.Add(child = new NodePlan(name, this));
        return child;
    }

    public ComponentPlan? Find(Type type) => Components.Find(c => c.Type.IsAssignableTo(type));

    public ComponentPlan Component(Type type)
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

/// <summary>A field that names other nodes, or components on them, by their paths from the component's own node.</summary>
sealed record Reference(AuthoredField Field, string[] Paths, NodeLine Line, NodeToken Word);

sealed record GeneratorCall(Action<Node, GenArgs> Generate, GenArgs Arguments, NodeLine Line);
