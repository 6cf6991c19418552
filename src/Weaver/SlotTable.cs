using Mono.Cecil;

namespace Weaver;

/// <summary>
/// The static fields that hold the patches. A slot is named "Type::method::n", n counting the methods of one name in a type;
/// the game finds it again by that name.
/// </summary>
sealed class SlotTable
{
    const string SlotClass = "PatchSlots";
    const string BodyDelegate = "PatchBody";
    /// <summary>The runtime bounds the fields of one class.</summary>
    const int FieldsPerClass = 8192;

    readonly ModuleDefinition module;
    readonly TypeDefinition body;
    readonly Dictionary<string, int> counts = [];
    TypeDefinition? current;
    int classes;

    public SlotTable(ModuleDefinition module)
    {
        this.module = module;
        var types = module.Types;
        AlreadyThere = types.Any(t => t.Name == SlotClass + "0");
        body = types.FirstOrDefault(t => t.Name == BodyDelegate)
            ?? throw new InvalidOperationException($"the assembly has no delegate {BodyDelegate} for its patches");
        Invoke = body.Methods.Single(m => m.Name == "Invoke");
    }

    public bool AlreadyThere { get; }
    public MethodReference Invoke { get; }

    public FieldDefinition Add(MethodDefinition method)
    {
        if (current is null || current.Fields.Count == FieldsPerClass) current = AddClass();
        var name = $"{method.DeclaringType.FullName}::{method.Name}";
        var count = counts[name] = counts.GetValueOrDefault(name, -1) + 1;
        var field = new FieldDefinition($"{name}::{count}", FieldAttributes.Public | FieldAttributes.Static, body);
        current.Fields.Add(field);
        return field;
    }

    TypeDefinition AddClass()
    {
        const TypeAttributes kind = TypeAttributes.NotPublic | TypeAttributes.Abstract | TypeAttributes.Sealed | TypeAttributes.BeforeFieldInit;
        var added = new TypeDefinition(body.Namespace, SlotClass + classes++, kind, module.TypeSystem.Object);
        module.Types.Add(added);
        return added;
    }
}
