using System.Collections.Generic;
using System.Linq;
using Microsoft.CodeAnalysis;
using Microsoft.CodeAnalysis.CSharp;
using Microsoft.CodeAnalysis.CSharp.Syntax;

namespace Generators;

/// <summary>
/// Writes the packet classes, and the generated part of each manager: a field for the packet, "send_" methods that pass requests on to the packet,
/// and default handlers. If a message only says that a request was refused, its default handler shows the reason to the player. If a message shares
/// the fields of another message, its default handler calls the handler of that message.
/// </summary>
internal static class PacketWriter
{
    public static string Write(PacketPlan plan, Compilation game)
    {
        var code = new Code().Line("using kt_net;").Line("").Line("namespace Client;");
        foreach (var packet in plan.Packets)
        {
            if (PacketPlan.Find(game, packet.First().Packet!.Manager) is not { } manager) continue;
            var byHand = PacketPlan.Find(game, packet.Key);
            var requests = packet.Where(message => !message.IsFromServer);
            var unhandled = IsPartial(manager) ? packet.Where(message => NeedsHandler(message) && !HasHandler(manager, message) && !HasHandler(byHand, message)) : [];
            var defaults = unhandled.Select(message => (Name: message.Name.Text, Body: DefaultHandler(manager, message))).Where(handler => handler.Body is not null).ToList();
            WritePacket(code, plan, packet, manager, byHand, defaults.Select(handler => handler.Name));
            if (!IsPartial(manager)) continue;
            code.Line("").Open($"partial class {manager.Name}");
            if (!manager.GetMembers().OfType<IFieldSymbol>().Any(field => field.Type.Name == packet.Key))
                code.Line($"{packet.Key} m_packet = null!;").Line($"protected override void AddHandlers() => m_packet = new {packet.Key}(this);");
            foreach (var request in requests.Where(request => !HasSendMethod(manager, request)))
                code.Note(request.Note).Line($"public void {SignatureOf(request)} => {packet.Key}.{PacketPlan.Send}{request.Name}({ArgumentsOf(request)});");
            foreach (var (name, body) in defaults) code.Line($"public void {PacketPlan.Receive}{name}({name} msg) => {body};");
            code.Close();
        }
        return code.ToString();
    }

    static void WritePacket(Code code, PacketPlan plan, IGrouping<string, WireClass> packet, INamedTypeSymbol manager, INamedTypeSymbol? byHand, IEnumerable<string> defaults)
    {
        code.Line("").Line($"/// <summary>The requests of <see cref=\"{manager.Name}\"/> and the registration of its handlers.</summary>");
        code.Open($"public sealed partial class {packet.Key}");
        var received = packet.Where(NeedsHandler);
        code.Line("/// <summary>The messages that the feature has to handle.</summary>");
        code.Line($"public static readonly uint[] Received = [{string.Join(", ", received.Select(message => message.Id))}];");
        code.Line($"readonly {manager.Name} m_mgr;");
        code.Open($"public {packet.Key}({manager.Name} mgr)").Line("m_mgr = mgr;");
        foreach (var handler in plan.Handlers(manager)) code.Line(Registration(handler, "mgr."));
        foreach (var handler in plan.Handlers(byHand)) code.Line(Registration(handler, ""));
        foreach (var message in defaults) code.Line(Registration(message, message, "mgr."));
        code.Close();
        foreach (var request in packet.Where(message => !message.IsFromServer))
        {
            if (HasSendMethod(byHand, request)) continue;
            var isLocked = TrueUnless(request, "nolock");
            var isSigned = TrueUnless(request, "nosign");
            code.Note(request.Note)
                .Line($"public static void {SignatureOf(request)} => NetWorkManager.Instance.SendMsg(new {Code.Name(request.Name.Text)}({ArgumentsOf(request)}), {isLocked}, {isSigned});");
        }
        code.Close();
    }

    /// <summary>
    /// Returns the statement that registers a handler. The handler's parameter has either the type of its message or the base type of all messages.
    /// </summary>
    static string Registration(IMethodSymbol handler, string target) =>
        Registration(PacketPlan.Message(handler), handler.Parameters[0].Type.Name, target);

    static string Registration(string message, string taken, string target) =>
        $"NetWorkManager.Instance.AddHandler({message}.MSG_ID, msg => {target}{PacketPlan.Receive}{message}({(taken == "base_message" ? "msg" : $"({message})msg")}));";

    static bool NeedsHandler(WireClass message) => message.IsReceived && !message.Flags.Contains("unheard");

    /// <summary>Returns the body of the handler for a message that the manager does not handle itself, or null if there is no default.</summary>
    static string? DefaultHandler(INamedTypeSymbol manager, WireClass message)
    {
        if (message.Base is { } similar && HasHandler(manager, similar)) return $"{PacketPlan.Receive}{similar.Name}(msg)";
        return IsRefusal(message) ? "FlyWordManager.Instance.showSystemError(msg.errno, true)" : null;
    }

    /// <summary>Whether the message only says why a request was refused.</summary>
    static bool IsRefusal(WireClass message) =>
        message.Name.Text.EndsWith("_error_s2c") && message.Fields.Count == 1 && message.Fields[0] is { Name.Text: "errno", Type.Text: "int32" };

    static bool HasHandler(INamedTypeSymbol? type, WireClass message) => type?.GetMembers(PacketPlan.Receive + message.Name).Length > 0;

    static string SignatureOf(WireClass request) =>
        $"{PacketPlan.Send}{request.Name}({string.Join(", ", request.Fields.Select(field => $"{WireTypes.CSharpTypeOf(field)} {Code.Name(field.Name.Text)}"))})";

    static string ArgumentsOf(WireClass request) => string.Join(", ", request.Fields.Select(field => Code.Name(field.Name.Text)));

    static string TrueUnless(WireClass request, string absent) => request.Flags.Contains(absent) ? "false" : "true";

    static bool HasSendMethod(INamedTypeSymbol? type, WireClass request) => type?.GetMembers(PacketPlan.Send + request.Name).Length > 0;

    static bool IsPartial(INamedTypeSymbol type) => type.DeclaringSyntaxReferences
        .Any(reference => reference.GetSyntax() is ClassDeclarationSyntax declared && declared.Modifiers.Any(SyntaxKind.PartialKeyword));
}
