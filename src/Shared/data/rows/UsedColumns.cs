using System.Reflection;
using System.Reflection.Emit;

namespace Shared;

[NotForScripts]
static class UsedColumns
{
    const BindingFlags DeclaredMembers = BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.Instance | BindingFlags.Static | BindingFlags.DeclaredOnly;
    const byte TwoBytePrefix = 0xFE;

    static readonly Dictionary<short, OpCode> codes = typeof(OpCodes).GetFields().Select(static field => (OpCode)field.GetValue(null)!).ToDictionary(static code => code.Value);

    public static HashSet<FieldInfo> Of(Assembly code)
    {
        HashSet<FieldInfo> found = [];
        foreach (var type in code.GetTypes())
        {
            // Ignores the methods of row classes. A column only counts as used if code outside these classes reads it.
            if (typeof(TableRow).IsAssignableFrom(type)) continue;
            foreach (var method in type.GetMethods(DeclaredMembers).Concat<MethodBase>(type.GetConstructors(DeclaredMembers))) Collect(method, found);
        }
        return found;
    }

    static void Collect(MethodBase method, HashSet<FieldInfo> found)
    {
        if (method.GetMethodBody()?.GetILAsByteArray() is not { } body) return;
        for (var at = 0; at < body.Length;)
        {
            var code = codes[body[at] == TwoBytePrefix ? BitConverter.ToInt16([body[at + 1], TwoBytePrefix]) : body[at]];
            at += code.Size;
            if (code == OpCodes.Ldfld && FieldOf(method, BitConverter.ToInt32(body, at)) is { } field) found.Add(field);
            at += Length(code.OperandType, body, at);
        }
    }

    static FieldInfo? FieldOf(MethodBase method, int token)
    {
        var ofType = method.DeclaringType is { IsGenericType: true } type ? type.GetGenericArguments() : null;
        var field = method.Module.ResolveField(token, ofType, method.IsGenericMethod ? method.GetGenericArguments() : null);
        return field is { IsPublic: true } && typeof(TableRow).IsAssignableFrom(field.DeclaringType) ? field : null;
    }

    static int Length(OperandType operand, byte[] body, int at) => operand switch
    {
        OperandType.InlineNone => 0,
        OperandType.ShortInlineBrTarget or OperandType.ShortInlineI or OperandType.ShortInlineVar => 1,
        OperandType.InlineVar => 2,
        OperandType.InlineI8 or OperandType.InlineR => 8,
        OperandType.InlineSwitch => 4 + 4 * BitConverter.ToInt32(body, at),
        _ => 4,
    };
}
