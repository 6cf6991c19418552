using System.Collections.Generic;
using System.Linq;
using Microsoft.CodeAnalysis;

namespace Generators;

/// <summary>
/// Writes the packet of each feature whose manager exists: a "send_" operation for every request, and the registration of
/// the manager's "recv_" methods. A refusal that none of them takes is shown to the player. What is written by hand is left alone.
/// </summary>
[Generator]
public sealed class PacketGenerator : IIncrementalGenerator
{
    public void Initialize(IncrementalGeneratorInitializationContext context)
    {
        var plans = context.AdditionalTextsProvider.Where(file => file.Path.EndsWith(".msg")).Collect()
            .Select((files, cancel) => new PacketPlan(files.SelectMany(file => new MessageFile(file, cancel).Classes)));
        // Only the finished text passes on, so typing elsewhere writes nothing anew.
        var code = plans.Combine(context.CompilationProvider).Select((pair, _) => PacketWriter.Write(pair.Left, pair.Right));
        context.RegisterSourceOutput(code, (output, text) => output.AddSource("Packets.g.cs", text));

        var strays = plans.Combine(context.CompilationProvider).SelectMany((pair, _) => pair.Left.Strays(pair.Right));
        context.RegisterSourceOutput(strays, (output, stray) =>
            output.ReportDiagnostic(Diagnostic.Create(WireRules.UnknownMessage, stray.Place, stray.Handler)));
    }
}

/// <summary>Which messages belong to which packet.</summary>
internal sealed class PacketPlan
{
    public const string Receive = "recv_";
    public const string Send = "send_";

    public readonly List<IGrouping<string, WireClass>> Packets;
    readonly HashSet<string> fromServer;

    public PacketPlan(IEnumerable<WireClass> classes)
    {
        var messages = classes.Where(declared => declared.IsMessage).ToList();
        fromServer = new(messages.Where(message => message.IsFromServer).Select(message => message.Name.Text));
        Packets = messages.Where(message => message.Packet is not null).GroupBy(message => message.Packet!.Name.Text).OrderBy(packet => packet.Key).ToList();
    }

    /// <summary>The messages that a class has a handler for, with the handlers.</summary>
    public IEnumerable<IMethodSymbol> Handlers(INamedTypeSymbol? type) => Receivers(type).Where(method => fromServer.Contains(Message(method)));

    /// <summary>Handlers whose message does not exist: a slip of the pen that would otherwise stay silent.</summary>
    public IEnumerable<(Location Place, string Handler)> Strays(Compilation game) =>
        from name in Packets.SelectMany(packet => new[] { packet.Key, packet.First().Packet!.Manager })
        from method in Receivers(Find(game, name))
        where !fromServer.Contains(Message(method))
        select (method.Locations[0], $"{name}.{method.Name}");

    public static string Message(IMethodSymbol handler) => handler.Name.Substring(Receive.Length);

    public static INamedTypeSymbol? Find(Compilation game, string name) => game.GetTypeByMetadataName("Client." + name);

    static IEnumerable<IMethodSymbol> Receivers(INamedTypeSymbol? type) =>
        type?.GetMembers().OfType<IMethodSymbol>().Where(method => method.Name.StartsWith(Receive) && method.Parameters.Length == 1) ?? [];
}
