using Mono.Cecil;
using Mono.Cecil.Cil;
using Mono.Cecil.Rocks;

namespace Weaver;

/// <summary>
/// Makes a method replaceable at run time: if a patch is stored in the method's slot, the patch runs instead of the method's body. <code>if (slot !=
/// null) goto patched; …body…; patched: return (R)slot(self, new object[] { arguments });</code>
/// </summary>
sealed class MethodWeaver(MethodDefinition method, SlotTable slots)
{
    readonly TypeSystem types = method.Module.TypeSystem;
    readonly List<Instruction> call = [];
    VariableDefinition? arguments;
    VariableDefinition? self;

    bool HasReferences => method.Parameters.Any(p => IsReference(p.ParameterType));
    bool IsStructMethod => method is { HasThis: true, DeclaringType.IsValueType: true };

    public void Weave()
    {
        var slot = slots.Add(method);
        // Uses only the long form of branch instructions until all code is inserted. The inserted code moves the branches' targets, which may then be
        // too far away for the short form.
        method.Body.SimplifyMacros();
        WriteCall(slot);
        var body = method.Body.Instructions;
        var first = body[0];
        var il = method.Body.GetILProcessor();
        il.InsertBefore(first, Instruction.Create(OpCodes.Ldsfld, slot));
        il.InsertBefore(first, Instruction.Create(OpCodes.Brtrue, call[0]));
        foreach (var instruction in call) il.Append(instruction);
        // Ends exception handlers before the call to the patch. Otherwise, a handler that reaches to the end of the method would also cover this
        // call.
        foreach (var handler in method.Body.ExceptionHandlers) handler.HandlerEnd ??= call[0];
        method.Body.OptimizeMacros();
    }

    void WriteCall(FieldDefinition slot)
    {
        Emit(Instruction.Create(OpCodes.Ldsfld, slot));
        WriteSelf();
        WriteArguments();
        Emit(Instruction.Create(OpCodes.Callvirt, slots.Invoke));
        WriteBack();
        if (method.ReturnType.MetadataType == MetadataType.Void) Emit(Instruction.Create(OpCodes.Pop));
        else Emit(Instruction.Create(OpCodes.Unbox_Any, method.ReturnType));
        Emit(Instruction.Create(OpCodes.Ret));
    }

    void WriteSelf()
    {
        if (!method.HasThis)
        {
            Emit(Instruction.Create(OpCodes.Ldnull));
            return;
        }
        Emit(Instruction.Create(OpCodes.Ldarg_0));
        if (!IsStructMethod) return;
        Emit(Instruction.Create(OpCodes.Ldobj, SelfType()));
        Emit(Instruction.Create(OpCodes.Box, SelfType()));
        // Stores the boxed struct in a variable. The patch changes this copy, which must be copied back afterwards.
        self = AddVariable(types.Object);
        Emit(Instruction.Create(OpCodes.Dup));
        Emit(Instruction.Create(OpCodes.Stloc, self));
    }

    void WriteArguments()
    {
        Emit(Instruction.Create(OpCodes.Ldc_I4, method.Parameters.Count));
        Emit(Instruction.Create(OpCodes.Newarr, types.Object));
        for (var i = 0; i < method.Parameters.Count; i++)
        {
            var parameter = method.Parameters[i];
            var type = Eligibility.ElementTypeOf(parameter.ParameterType);
            Emit(Instruction.Create(OpCodes.Dup));
            Emit(Instruction.Create(OpCodes.Ldc_I4, i));
            Emit(Instruction.Create(OpCodes.Ldarg, parameter));
            if (IsReference(parameter.ParameterType)) Emit(Instruction.Create(OpCodes.Ldobj, type));
            Emit(Instruction.Create(OpCodes.Box, type));
            Emit(Instruction.Create(OpCodes.Stelem_Ref));
        }
        if (!HasReferences) return;
        arguments = AddVariable(new ArrayType(types.Object));
        Emit(Instruction.Create(OpCodes.Dup));
        Emit(Instruction.Create(OpCodes.Stloc, arguments));
    }

    /// <summary>Copies the patch's changes back to the caller: to ref and out parameters, and to the fields of a struct.</summary>
    void WriteBack()
    {
        for (var i = 0; arguments is not null && i < method.Parameters.Count; i++)
        {
            var parameter = method.Parameters[i];
            if (!IsReference(parameter.ParameterType) || parameter.IsIn) continue;
            var type = Eligibility.ElementTypeOf(parameter.ParameterType);
            Emit(Instruction.Create(OpCodes.Ldarg, parameter));
            Emit(Instruction.Create(OpCodes.Ldloc, arguments));
            Emit(Instruction.Create(OpCodes.Ldc_I4, i));
            Emit(Instruction.Create(OpCodes.Ldelem_Ref));
            Emit(Instruction.Create(OpCodes.Unbox_Any, type));
            Emit(Instruction.Create(OpCodes.Stobj, type));
        }
        if (self is null) return;
        Emit(Instruction.Create(OpCodes.Ldarg_0));
        Emit(Instruction.Create(OpCodes.Ldloc, self));
        Emit(Instruction.Create(OpCodes.Unbox_Any, SelfType()));
        Emit(Instruction.Create(OpCodes.Stobj, SelfType()));
    }

    void Emit(Instruction instruction) => call.Add(instruction);

    static bool IsReference(TypeReference type) =>
        type is ByReferenceType || type is RequiredModifierType modified && IsReference(modified.ElementType);

    VariableDefinition AddVariable(TypeReference type)
    {
        var variable = new VariableDefinition(type);
        method.Body.Variables.Add(variable);
        method.Body.InitLocals = true;
        return variable;
    }

    /// <summary>Returns the declaring type as it is referred to inside the method. For a generic type, this includes its type parameters.</summary>
    TypeReference SelfType()
    {
        if (!method.DeclaringType.HasGenericParameters) return method.DeclaringType;
        var instance = new GenericInstanceType(method.DeclaringType);
        foreach (var parameter in method.DeclaringType.GenericParameters) instance.GenericArguments.Add(parameter);
        return instance;
    }
}
