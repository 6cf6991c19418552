/*
 * Turns a compiled NodePlan into live nodes. Create works in passes: Fill builds the whole tree
 * and collects the references, Connect resolves them, then the components are bound, and only then
 * can the root become active. The order matters because a reference can point to a node that is
 * created later than its owner. Prepare runs only the generators, in a temporary world. Failing
 * generators and unresolved references are logged with their position in the node file, and
 * creation continues.
 */
using System.Collections;

namespace Engine;

/// <summary>A tree of nodes that was read from a node file and can be created many times.</summary>
public sealed class Template
{
    /// <summary>
    /// Shared by all nodes created from this template, so creation must only read it.
    /// </summary>
    readonly NodePlan plan;
    readonly TemplateLibrary library;

    internal Template(string path, NodePlan plan, TemplateLibrary library)
    {
        Path = path;
        this.plan = plan;
        this.library = library;
    }

    public string Path { get; }

    /// <param name="active">False leaves the root inactive, so that the caller can set up the nodes first.</param>
    public Node Create(Node? parent = null, bool active = true)
    {
        var references = new List<(Component Owner, Reference Reference)>();
        var root = new Node(plan.Name, parent, active: false);
        Fill(root, plan, references, generated: false);
        foreach (var (owner, reference) in references) Connect(owner, reference);
        // The root is still inactive here, so the search has to include inactive nodes.
        foreach (var component in root.GetAll<Component>(includeInactive: true)) component.Bind();
        root.Active = active && plan.Active;
        return root;
    }

    /// <summary>
    /// Runs the template's generators in the background. Their results are cached, so the template's nodes can later be created faster.
    /// </summary>
    public Task Prepare()
    {
        // Collects the calls before the task starts, so the background thread does not walk the
        // plan.
        var calls = GeneratorsOf(plan).ToArray();
        return calls.Length == 0 ? Task.CompletedTask : Task.Run(() =>
        {
            using var world = new World();
            foreach (var call in calls) Generate(new Node(plan.Name, world: world), call);
        });
    }

    static IEnumerable<GeneratorCall> GeneratorsOf(NodePlan plan) => plan.Generators.Concat(plan.Children.SelectMany(GeneratorsOf));

    /// <summary>
    /// Generators run after the node's own transform is set and before its components are added.
    /// The generated flag is passed down, because a generator can create nodes at several levels:
    /// once a node has a generator, all its descendants are looked up by name before they are
    /// created.
    /// </summary>
    void Fill(Node node, NodePlan from, List<(Component, Reference)> references, bool generated)
    {
        if (from.Layer is { } layer) node.Layer = layer;
        if (from.Position is { } position) node.LocalPosition = position;
        if (from.Rotation is { } rotation) node.LocalRotation = rotation;
        if (from.Scale is { } scale) node.LocalScale = scale;
        foreach (var call in from.Generators) Generate(node, call);
        generated |= from.Generators.Count > 0;
        foreach (var component in from.Components) Add(node, component, references);
        if (from.TextKey is { } key) library.FillText(node, key);
        foreach (var child in from.Children)
        {
            // Reuses the child node if a generator has already created it.
            var made = generated ? node.Find(child.Name) : null;
            // A reused node is only ever switched off here. If the plan leaves it active, it keeps
            // the state that the generator gave it.
            if (made is null) made = new Node(child.Name, node, child.Active);
            else if (!child.Active) made.Active = false;
            Fill(made, child, references, generated);
        }
    }

    /// <summary>
    /// References are only queued with their new component, since their targets may not exist yet.
    /// </summary>
    static void Add(Node node, ComponentPlan from, List<(Component, Reference)> references)
    {
        var component = (Component)Activator.CreateInstance(from.Type)!;
        node.Attach(component);
        foreach (var (field, value) in from.Values) field.Set(component, value is IList list ? Copy(list) : value);
        foreach (var reference in from.References) references.Add((component, reference));
    }

    /// <summary>Copies a list for each component, so that changes do not affect the template.</summary>
    static IList Copy(IList list) =>
        list is Array array ? (IList)array.Clone() : (IList)Activator.CreateInstance(list.GetType(), list)!;

    /// <summary>
    /// An exception ends only this call, and the rest of the node is still built. For example, a
    /// FormatException from GenArgs.Number ends up here as an error at the line of the call.
    /// </summary>
    static void Generate(Node node, GeneratorCall call)
    {
        try
        {
            call.Generate(node, call.Arguments);
        }
        catch (Exception e)
        {
            Log.Error(new Diagnostic(call.Line.File.Name, call.Line.Row, call.Line.Column, e.Message).ToString());
        }
    }

    static void Connect(Component owner, Reference reference)
    {
        var type = reference.Field.Type;
        // Null means that the field holds a single value, which comes from the first path.
        // Otherwise, each path supplies one item, in the order of the paths.
        var item = ValueReader.ItemType(type);
        var found = reference.Paths.Select(path => Resolve(owner.Node, path, item ?? type, reference)).ToArray();
        reference.Field.Set(owner, item is null ? found[0] : ValueReader.MakeList(type, item, found));
    }

    /// <summary>
    /// Walks the path from the component's own node: "../a" goes to the parent and then finds "a"
    /// from there. The walk stops at the first step that leads nowhere, and the error then says "no
    /// node" rather than naming the missing component type.
    /// </summary>
    static object? Resolve(Node from, string path, Type type, Reference reference)
    {
        var node = from;
        foreach (var step in path.Split('/'))
        {
            node = step switch { "." => node, ".." => node.Parent, _ => node.Find(step) };
            if (node is null) break;
        }
        var found = NodeBinding.GetNodeOrComponent(node, type);
        if (found is null)
        {
            var what = node is null ? "no node" : $"no {type.Name} on the node";
            var (line, word) = (reference.Line, reference.Word);
            Log.Error(new Diagnostic(line.File.Name, word.Row, word.Column, $"{reference.Field.Name}: {what} \"{path}\"").ToString());
        }
        return found;
    }
}
