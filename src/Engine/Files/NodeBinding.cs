using System.Reflection;

namespace Engine;

/// <summary>
/// Binds a field of a component to a descendant of its node, or to a component of that descendant: <c>[Node("RightNode/Label")] UILabel nameLb;</c>
/// The field is set before the component's first lifecycle method runs. The class must be partial. Without a path, the field gets the node with the
/// field's own name, at any depth. The path <c>"."</c> is the component's own node. If there is no such node, a nullable field stays null. For any
/// other field, this is an error. An array takes all nodes of <c>"stars/star{1..5}"</c>, or all children with <c>"stars/*"</c>.
/// </summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class NodeAttribute(string? path = null) : Attribute
{
    public string? Path { get; } = path;
}

/// <summary>
/// Names the template of a component with bound fields. Only needed if the template's name differs from the class name. The arguments are the end of
/// the template's asset path, and the path of the node that has the component.
/// </summary>
[AttributeUsage(AttributeTargets.Class, AllowMultiple = true, Inherited = false)]
public sealed class TemplateAttribute(string path, string node = "") : Attribute
{
    public string Path { get; } = path;
    public string Node { get; } = node;
}

/// <summary>
/// Marks a component that adds abilities to another one, such as a label. If a field with the marked type is bound to a node with the other component,
/// the node gets the marked component, too.
/// </summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class ExtendsAttribute(Type extended) : Attribute
{
    public Type Extended => extended;
}

public static class NodeBinding
{
    public const string AnyDepthPrefix = "**/";

    public static T Required<T>(Component owner, string path) where T : class
    {
        if (Optional<T>(owner, path) is { } found) return found;
        Log.Error($"{owner.GetType().Name} on {owner.Node.Path}: {DescribeMissingNode(owner.Node, path, typeof(T))}");
        return null!;
    }

    public static T? Optional<T>(Component owner, string path) where T : class => GetNodeOrComponent(Find(owner.Node, path), typeof(T)) as T;

    public static T[] All<T>(Component owner, string path) where T : class
    {
        var nodes = FindAll(owner.Node, path);
        var found = nodes.Select(node => GetNodeOrComponent(node, typeof(T))).OfType<T>().ToArray();
        if (found.Length < nodes.Count || found.Length == 0)
            Log.Error($"{owner.GetType().Name} on {owner.Node.Path}: {DescribeMissingNodes(owner.Node, path, typeof(T))}");
        return found;
    }

    /// <summary>Returns an error message if a binding is invalid, or else null.</summary>
    public static string? Check(Node from, string path, Type type, bool many)
    {
        if (many) return DescribeMissingNodes(from, path, type);
        return GetNodeOrComponent(Find(from, path), type) is null ? DescribeMissingNode(from, path, type) : null;
    }

    static Node? Find(Node from, string path)
    {
        if (path == ".") return from;
        return path.StartsWith(AnyDepthPrefix, StringComparison.Ordinal) ? from.FindDescendant(path[AnyDepthPrefix.Length..]) : from.Find(path);
    }

    static List<Node?> FindAll(Node from, string path)
    {
        if (path == "*") return [.. from.Children];
        if (path.EndsWith("/*", StringComparison.Ordinal)) return [.. Find(from, path[..^2])?.Children ?? []];
        return NodePaths.Expand(path).ConvertAll(p => Find(from, p));
    }

    internal static object? GetNodeOrComponent(Node? node, Type type) =>
        type == typeof(Node) ? node : node?.Components.FirstOrDefault(type.IsInstanceOfType) ?? Extend(node, type);

    static Component? Extend(Node? node, Type type) =>
        type.GetCustomAttribute<ExtendsAttribute>() is { } mark && node?.Components.Any(mark.Extended.IsInstanceOfType) == true ? node.Add(type) : null;

    static string? DescribeMissingNodes(Node from, string path, Type type)
    {
        if (path.EndsWith('*'))
        {
            var children = FindAll(from, path);
            if (children.Count == 0) return $"no nodes \"{path}\"";
            return children.Find(c => GetNodeOrComponent(c, type) is null) is { } odd ? $"no {type.Name} on the node \"{odd.Name}\" of \"{path}\"" : null;
        }
        var missing = NodePaths.Expand(path).Find(p => GetNodeOrComponent(Find(from, p), type) is null);
        return missing is null ? null : DescribeMissingNode(from, missing, type);
    }

    static string DescribeMissingNode(Node from, string path, Type type)
    {
        if (Find(from, path) is { } node)
        {
            var there = string.Join(", ", node.Components.Select(c => c.GetType().Name));
            return $"no {type.Name} on the node \"{path}\", which has {(there.Length == 0 ? "no components" : there)}";
        }
        return $"no node \"{path}\"{DescribeNearestNode(from, path)}";
    }

    /// <summary>Returns a hint for an error message: where a node of that name is, or how much of the path exists.</summary>
    static string DescribeNearestNode(Node from, string path)
    {
        var name = path[(path.LastIndexOf('/') + 1)..];
        if (from.FindDescendant(name) is { } elsewhere) return $"; it is at \"{elsewhere.Path[(from.Path.Length + 1)..]}\"";
        var node = from;
        foreach (var step in path.Split('/'))
        {
            if (node.Find(step) is not { } next) return $" below \"{node.Name}\".{Spelling.Hint(step, node.Children.Select(c => c.Name))}";
            node = next;
        }
        return "";
    }
}
