using System.Reflection;

namespace Engine;

/// <summary>
/// Looks for what would fail in play: makes every template once and holds the bound fields of every component class
/// against the template it is used with.
/// </summary>
public static class TemplateCheck
{
    /// <param name="classes">The assembly of the components whose bindings count.</param>
    /// <returns>One line for each fault, with the file or class and the path.</returns>
    public static List<string> Run(TemplateLibrary library, Assembly classes)
    {
        var faults = new List<string>();
        using var world = new World();
        var thread = Environment.CurrentManagedThreadId;
        Log.Received += Collect;
        try
        {
            foreach (var section in library.UnreadSections) section.Fail($"nothing reads lines that start with \"{section.Name}\"");
            var seen = new HashSet<Type>();
            foreach (var path in library.Paths)
            {
                var root = library.Create(path, active: false);
                seen.UnionWith(root.GetAll<Component>(includeInactive: true).Select(c => c.GetType()));
                root.DestroyNow();
            }
            // Classes that templates name themselves have been bound just now.
            foreach (var type in classes.GetTypes().Where(t => t.IsSubclassOf(typeof(Component)) && !t.IsAbstract && !seen.Contains(t)))
                CheckClass(type, library, faults);
        }
        finally
        {
            Log.Received -= Collect;
        }
        return [.. library.Faults.All.Select(f => f.ToString()).Union(faults)];

        void Collect(string message, string stack, LogKind kind)
        {
            if (kind is LogKind.Error or LogKind.Exception && Environment.CurrentManagedThreadId == thread) faults.Add(message);
        }
    }

    static void CheckClass(Type type, TemplateLibrary library, List<string> faults)
    {
        var fields = BoundFields(type);
        if (fields.Count == 0) return;
        var named = type.GetCustomAttributes<TemplateAttribute>().ToList();
        if (named.Count == 0) named.Add(new TemplateAttribute(type.Name));
        foreach (var use in named)
        {
            if (library.FindEnd(use.Path) is not [var path])
            {
                faults.Add($"{type.Name}: no single template \"{use.Path}\"; name it with [Template(\"path\")]");
                continue;
            }
            var root = library.Create(path, active: false);
            var place = use.Node.Length == 0 ? root : root.Find(use.Node);
            if (place is null) faults.Add($"{type.Name}: {path} has no node \"{use.Node}\"");
            else faults.AddRange(fields.Select(f => Check(place, f)).OfType<string>().Select(fault => $"{library.PlaceOf(path)}: {type.Name}.{fault}"));
            root.DestroyNow();
        }
    }

    static string? Check(Node place, FieldInfo field)
    {
        if (new NullabilityInfoContext().Create(field).WriteState == NullabilityState.Nullable) return null;
        var path = field.GetCustomAttribute<NodeAttribute>()!.Path ?? NodeBinding.Anywhere + field.Name;
        var many = field.FieldType.IsArray;
        var fault = NodeBinding.Check(place, path, many ? field.FieldType.GetElementType()! : field.FieldType, many);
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
