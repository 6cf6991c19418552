using System.Linq;
using Microsoft.CodeAnalysis;

namespace Generators;

[Generator]
public sealed class WireGenerator : IIncrementalGenerator
{
    public void Initialize(IncrementalGeneratorInitializationContext context)
    {
        var files = context.AdditionalTextsProvider.Where(file => file.Path.EndsWith(".msg")).Collect();
        // A project that references the messages does not need them again.
        var isReferenced = context.CompilationProvider.Select((project, _) =>
            project.GetTypeByMetadataName("kt_net.base_message") is { } known && !SymbolEqualityComparer.Default.Equals(known.ContainingAssembly, project.Assembly));
        context.RegisterSourceOutput(files.Combine(isReferenced), (output, pair) =>
        {
            var (all, isDone) = pair;
            if (all.IsEmpty || isDone) return;
            var protocol = new Protocol(all.Select(file => new MessageFile(file, output.CancellationToken)));
            protocol.Problems.Report(output);
            foreach (var file in protocol.Files)
            {
                file.Problems.Report(output);
                output.AddSource(Code.FileName(file.Path), WireWriter.Write(file));
            }
            output.AddSource("MessageTable.g.cs", MessageTableWriter.Write(protocol));
        });
    }
}
