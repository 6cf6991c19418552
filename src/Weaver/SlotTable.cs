using Mono.Cecil;

namespace Weaver;

/// <summary>
/// The static fields that hold the patches. A slot is named "Type::method::n", where n counts the methods of that name in the type. The game finds it
/// by this name.
/// </summary>
sealed class SlotTable
{
    const string SlotClass = "PatchSlots";
    const string BodyDelegate = "PatchBody";
    /// <summary>The maximum number of slots in a class, since the runtime limits the number of fields.</summary>
    const int FieldsPerClass = 8192;

    readonly ModuleDefinition module;
    readonly TypeReference body;
    TypeDefinition? current;
    int classCount;

    public SlotTable(ModuleDefinition module)
    {
        this.module = module;
        IsWoven = module.Types.Any(t => t.Name == SlotClass + "0");
        // The delegate is in the assembly itself or in one that it references.
        var found = module.AssemblyReferences.Select(name => module.AssemblyResolver.Resolve(name).MainModule).Prepend(module)
            .SelectMany(each => each.Types).FirstOrDefault(t => t.Name == BodyDelegate)
            ?? throw new InvalidOperationException($"the assembly knows no delegate {BodyDelegate} for its patches");
        body = module.ImportReference(found);
        Invoke = module.ImportReference(found.Methods.Single(m => m.Name == "Invoke"));
    }

    public bool IsWoven { get; }
    public MethodReference Invoke { get; }

    public FieldDefinition Add(MethodDefinition method)
    {
        if (current is null || current.Fields.Count == FieldsPerClass) current = AddClass();
        var index = method.DeclaringType.Methods.Where(m => m.Name == method.Name).ToList().IndexOf(method);
        var name = $"{method.DeclaringType.FullName}::{method.Name}::{index}";
        var field = new FieldDefinition(name, FieldAttributes.Public | FieldAttributes.Static, body);
        current.Fields.Add(field);
        return field;
    }

    TypeDefinition AddClass()
    {
        const TypeAttributes kind = TypeAttributes.NotPublic | TypeAttributes.Abstract | TypeAttributes.Sealed | TypeAttributes.BeforeFieldInit;
        var added = new TypeDefinition(body.Namespace, SlotClass + classCount++, kind, module.TypeSystem.Object);
        module.Types.Add(added);
        return added;
    }
}
