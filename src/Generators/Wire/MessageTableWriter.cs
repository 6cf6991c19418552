using System.Collections.Generic;
using System.Linq;

namespace Generators;

internal static class MessageTableWriter
{
    public static string Write(Protocol protocol)
    {
        var code = new Code().Line("namespace kt_net;").Line("");
        code.Line("/// <summary>Maps the IDs of server messages to their decoders and handlers.</summary>").Open("public sealed partial class MessageTable");
        WriteEntry(code, protocol, "Decoder");
        WriteEntry(code, protocol, "Handler");
        foreach (var range in protocol.Ranges)
        {
            var rows = protocol.Messages.Where(message => message.IsReceived && message.Id >= range.From && message.Id <= range.To).ToList();
            WriteRows(code, "Decoder", $"Decoder_{range.From}_{range.To}", rows, "frompacket");
            WriteRows(code, "Handler", $"Handler_{range.From}_{range.To}", rows, "dispatch");
        }
        code.Close().Line("");
        code.Line("/// <summary>Maps the IDs of client messages to their decoders, for servers.</summary>").Open("public static class ClientMessageTable");
        WriteRows(code, "Decoder", "GetDecoder", protocol.Messages.Where(message => !message.IsFromServer), "frompacket");
        return code.Close().ToString();
    }

    static void WriteEntry(Code code, Protocol protocol, string kind)
    {
        code.Open($"public static {kind}? Get{kind}(uint msgid) => msgid switch");
        if (protocol.Ranges.Count > 0) code.Line($"< {protocol.Ranges[0].From} => null,");
        foreach (var range in protocol.Ranges) code.Line($"<= {range.To} => {kind}_{range.From}_{range.To}(msgid),");
        code.Line("_ => null,").Line("};");
    }

    /// <summary>
    /// Writes a switch from message IDs to delegates. A cast lets the compiler create each delegate only once, whereas "new" would create one for
    /// every received message.
    /// </summary>
    static void WriteRows(Code code, string kind, string name, IEnumerable<WireClass> rows, string operation)
    {
        code.Open($"public static {kind}? {name}(uint msgid) => msgid switch");
        foreach (var row in rows.OrderBy(row => row.Id)) code.Line($"{row.Id} => ({kind}){Code.Name(row.Name.Text)}.{operation},");
        code.Line("_ => null,").Line("};");
    }
}
