using System.Collections.Generic;
using System.Linq;
using Microsoft.CodeAnalysis;

namespace Generators;

/// <summary>
/// Generates a packet class for each feature that has a manager. The class contains a "send_" method for every request, and registers the manager's
/// "recv_" methods. If the manager has no handler for a refused request, the player sees the server's error message. Methods that were written by
/// hand are not generated.
/// </summary>
[Generator]
public sealed class PacketGenerator : IIncrementalGenerator
{
    public void Initialize(IncrementalGeneratorInitializationContext context)
    {
        var plans = context.AdditionalTextsProvider.Where(file => file.Path.EndsWith(".msg")).Collect()
            .Select((files, cancel) => new PacketPlan(files.SelectMany(file => new MessageFile(file, cancel).Classes)));
        // Passes on only the finished text, so that the output is not generated again after every change to the code.
        var code = plans.Combine(context.CompilationProvider).Select((pair, _) => PacketWriter.Write(pair.Left, pair.Right));
        context.RegisterSourceOutput(code, (output, text) => output.AddSource("Packets.g.cs", text));

        var strays = plans.Combine(context.CompilationProvider).SelectMany((pair, _) => pair.Left.UnknownHandlers(pair.Right));
        context.RegisterSourceOutput(strays, (output, stray) =>
            output.ReportDiagnostic(Diagnostic.Create(WireRules.UnknownMessage, stray.Place, stray.Handler)));
    }
}

internal sealed class PacketPlan
{
    public const string Receive = "recv_";
    public const string Send = "send_";

    public readonly List<IGrouping<string, WireClass>> Packets;
    readonly HashSet<string> serverMessageNames;

    public PacketPlan(IEnumerable<WireClass> classes)
    {
        var messages = classes.Where(declared => declared.IsMessage).ToList();
        serverMessageNames = new(messages.Where(message => message.IsFromServer).Select(message => message.Name.Text));
        Packets = messages.Where(message => message.Packet is not null).GroupBy(message => message.Packet!.Name.Text).OrderBy(packet => packet.Key).ToList();
    }

    public IEnumerable<IMethodSymbol> Handlers(INamedTypeSymbol? type) => Receivers(type).Where(method => serverMessageNames.Contains(Message(method)));

    /// <summary>Returns the handlers whose message does not exist, so that a spelling mistake in a handler's name is reported.</summary>
    public IEnumerable<(Location Place, string Handler)> UnknownHandlers(Compilation game) =>
        from name in Packets.SelectMany(packet => new[] { packet.Key, packet.First().Packet!.Manager })
        from method in Receivers(Find(game, name))
        where !serverMessageNames.Contains(Message(method))
        select (method.Locations[0], $"{name}.{method.Name}");

    public static string Message(IMethodSymbol handler) => handler.Name.Substring(Receive.Length);

    public static INamedTypeSymbol? Find(Compilation game, string name) => game.GetTypeByMetadataName("Client." + name);

    static IEnumerable<IMethodSymbol> Receivers(INamedTypeSymbol? type) =>
        type?.GetMembers().OfType<IMethodSymbol>().Where(method => method.Name.StartsWith(Receive) && method.Parameters.Length == 1) ?? [];
}
