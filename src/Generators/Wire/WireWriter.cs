/*
 * Turns the classes of a message file into the text of one C# source. The public Write passes a
 * single Code buffer through the private methods, so their call order is the order of the
 * generated members. Decoding and encoding both go through the last WriteFields overload, which
 * walks the fields in declared order; each passes its own stream method and statement builders.
 * WireTypes supplies the C# types, byte widths and statements, so its read and write sides must
 * stay in step.
 */
using System;
using System.Linq;

namespace Generators;

internal static class WireWriter
{
    public static string Write(MessageFile file)
    {
        var code = new Code().Line("namespace kt_net;");
        foreach (var declared in file.Classes) Write(code.Line(""), declared);
        return code.ToString();
    }

    static void Write(Code code, WireClass declared)
    {
        var name = Code.Name(declared.Name.Text);
        code.Note(declared.Note).Open($"public partial class {name} : {declared.Base?.Name.Text ?? (declared.IsMessage ? "base_message" : "packobject")}");
        if (declared.IsMessage)
        {
            code.Line($"public const uint MSG_ID = {declared.Id};");
            code.Line($"public static base_message frompacket(PacketStream ps) => decoded(new {name}(), ps);");
        }
        WriteConstructors(code, declared, name);
        // A class with a base gets no fields, decode or encode of its own, but inherits them; its
        // constructors pass all values on to the base.
        if (declared.Base is null) WriteFields(code, declared);
        if (declared.IsReceived) code.Line("public static void addMessageListener() { }").Line("public static void dispatch(base_message msg) { }");
        code.Close();
    }

    static void WriteFields(Code code, WireClass declared)
    {
        foreach (var field in declared.Fields)
            code.Note(field.Note).Line($"public {WireTypes.CSharpTypeOf(field)} {Code.Name(field.Name.Text)};");
        code.Line("public void release() { }");
        WriteDecode(code, declared);
        WriteEncode(code, declared);
    }

    static void WriteConstructors(Code code, WireClass declared, string name)
    {
        var parameters = string.Join(", ", declared.Fields.Select(field => $"{WireTypes.CSharpTypeOf(field)} {Code.Name(field.Name.Text)}"));
        if (declared.Base is not null)
        {
            var names = string.Join(", ", declared.Fields.Select(field => Code.Name(field.Name.Text)));
            // The base constructor runs first, so the assignment in the body has the last word on
            // msgid.
            code.Line($"public {name}() => msgid = MSG_ID;").Line($"public {name}({parameters}) : base({names}) => msgid = MSG_ID;");
            return;
        }
        var toBase = declared.IsMessage ? " : base(MSG_ID)" : "";
        // The generated decode calls decode on a single record without creating it, so the record
        // must exist by then. Lists are left out because their read statements create the array
        // and its items.
        var records = declared.Fields.Where(field => field.IsRecord && !field.IsList);
        var fresh = string.Concat(records.Select(field => $"{Code.Name(field.Name.Text)} = new(); "));
        code.Line($"public {name}(){toBase} {{ {fresh}}}");
        // Without fields, the second constructor would have the same signature as the first, and
        // the generated class would not compile.
        if (declared.Fields.Count == 0) return;

        var taken = string.Concat(declared.Fields.Select(field => $"{field.Member} = {Code.Name(field.Name.Text)}; "));
        code.Line($"public {name}({parameters}){toBase} {{ {taken}}}");
    }

    static void WriteDecode(Code code, WireClass declared)
    {
        code.Open($"public {(declared.IsMessage ? "override " : "")}bool decode(PacketStream pack)").Line("release();");
        WriteFields(code, declared, "take", WireTypes.Read, (field, bytes) => $"{field.Member} = BigEndian.Read<{WireTypes.CSharpTypeOf(field)}>({bytes});");
        code.Line("return true;").Close();
    }

    static void WriteEncode(Code code, WireClass declared)
    {
        code.Open($"public {(declared.IsMessage ? "override " : "")}bool encode(PacketStream pack)");
        if (declared.IsMessage) code.Line("writeHead(pack);");
        WriteFields(code, declared, "room", WireTypes.Write, (field, bytes) => $"BigEndian.Write({bytes}, {field.Member});");
        code.Line("return true;").Close();
    }

    /// <summary>
    /// Writes the statements for all fields. Consecutive number fields share one range of bytes, so that the bounds are only checked once for all of
    /// them.
    /// </summary>
    static void WriteFields(Code code, WireClass declared, string run, Func<WireField, string[]> alone, Func<WireField, string, string> inRun)
    {
        // For int32, byte, string, int16, this writes run0 with 5 bytes, read at offsets 0 and 4,
        // then the string alone, then run3 with 2 bytes. Naming a run after its first field's
        // index keeps the variables distinct within the method.
        for (var i = 0; i < declared.Fields.Count; i++)
        {
            var numbers = declared.Fields.Skip(i).TakeWhile(field => WireTypes.Width(field) > 0).ToList();
            if (numbers.Count == 0)
            {
                foreach (var statement in alone(declared.Fields[i])) code.Line(statement);
                continue;
            }
            code.Line($"var run{i} = pack.{run}({numbers.Sum(WireTypes.Width)});");
            var at = 0;
            foreach (var field in numbers)
            {
                code.Line(inRun(field, $"run{i}[{at}..]"));
                at += WireTypes.Width(field);
            }
            // The loop's own increment adds the last step past the run.
            i += numbers.Count - 1;
        }
    }
}
