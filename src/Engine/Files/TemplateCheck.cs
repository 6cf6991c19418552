using System.Reflection;

namespace Engine;

/// <summary>Creates every template once, and checks the bound fields of every component class against its template.</summary>
public sealed class TemplateCheck
{
    readonly TemplateLibrary library;
    readonly List<string> errors = [];
    readonly int threadId = Environment.CurrentManagedThreadId;
    /// <summary>
    /// The component classes that templates contain. CheckClass skips them, since their fields were already checked when the templates were created.
    /// </summary>
    readonly HashSet<Type> bound = [];
    string location = "";

    TemplateCheck(TemplateLibrary library) => this.library = library;

    /// <param name="classes">The assembly with the component classes to check.</param>
    /// <returns>One line per error, with the file or class and the path.</returns>
    public static List<string> Run(TemplateLibrary library, Assembly classes)
    {
        var check = new TemplateCheck(library);
        using var world = new World();
        Log.Received += check.CollectError;
        try
        {
            foreach (var section in library.UnreadSections) section.AddError($"lines that start with \"{section.Name}\" are never read");
            foreach (var path in library.Paths) check.CheckTemplate(path);
            foreach (var type in classes.GetTypes()) check.CheckClass(type);
        }
        finally
        {
            Log.Received -= check.CollectError;
        }
        return [.. library.Errors.All.Select(f => f.ToString()).Union(check.errors)];
    }

    void CollectError(string message, string stack, LogKind kind)
    {
        if (kind is not (LogKind.Error or LogKind.Exception) || Environment.CurrentManagedThreadId != threadId) return;
        var file = location.Split(':')[0];
        errors.Add(message.StartsWith(file, StringComparison.Ordinal) ? message : $"{location}: {message}");
    }

    void CheckTemplate(string path)
    {
        // If the path is a pattern, the template is only compiled. Its nodes are not created, since they depend on the requested name.
        if (path.EndsWith('*'))
        {
            location = library.LocationOf(path);
            library.Find(path);
            return;
        }
        var root = Create(path);
        bound.UnionWith(root.GetAll<Component>(includeInactive: true).Select(c => c.GetType()));
        root.DestroyNow();
    }

    /// <summary>Creates a node from a template. Any errors are reported with the template's file and line.</summary>
    Node Create(string path)
    {
        location = library.LocationOf(path);
        return library.Create(path, active: false);
    }

    void CheckClass(Type type)
    {
        if (!type.IsSubclassOf(typeof(Component)) || type.IsAbstract || bound.Contains(type)) return;
        var fields = BoundFields(type);
        if (fields.Count == 0) return;
        var uses = type.GetCustomAttributes<TemplateAttribute>().ToList();
        if (uses.Count == 0) uses.Add(new TemplateAttribute(type.Name));
        foreach (var use in uses) CheckUse(type, use, fields);
    }

    void CheckUse(Type type, TemplateAttribute use, List<FieldInfo> fields)
    {
        if (library.FindPaths(use.Path) is not [var path])
        {
            errors.Add($"{type.Name}: \"{use.Path}\" must match exactly one template; set its path with [Template(\"path\")]");
            return;
        }
        var root = Create(path);
        if ((use.Node.Length == 0 ? root : root.Find(use.Node)) is { } node)
            errors.AddRange(fields.Select(f => Check(node, f)).OfType<string>().Select(fault => $"{location}: {type.Name}.{fault}"));
        else
            errors.Add($"{location}: {type.Name}: no node \"{use.Node}\"");
        root.DestroyNow();
    }

    static string? Check(Node node, FieldInfo field)
    {
        if (new NullabilityInfoContext().Create(field).WriteState == NullabilityState.Nullable) return null;
        var path = field.GetCustomAttribute<NodeAttribute>()!.Path ?? NodeBinding.AnyDepthPrefix + field.Name;
        var many = field.FieldType.IsArray;
        var fault = NodeBinding.Check(node, path, many ? field.FieldType.GetElementType()! : field.FieldType, many);
        return fault is null ? null : $"{field.Name}: {fault}";
    }

    static List<FieldInfo> BoundFields(Type type)
    {
        const BindingFlags flags = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;
        var fields = new List<FieldInfo>();
        for (Type? above = type; above is not null; above = above.BaseType)
            fields.AddRange(above.GetFields(flags).Where(f => f.IsDefined(typeof(NodeAttribute))));
        return fields;
    }
}
