using System.Linq;
using Microsoft.CodeAnalysis;

namespace Generators;

[Generator]
public sealed class WireGenerator : IIncrementalGenerator
{
    public void Initialize(IncrementalGeneratorInitializationContext context)
    {
        var files = context.AdditionalTextsProvider.Where(file => file.Path.EndsWith(".msg")).Collect();
        context.RegisterSourceOutput(files, (output, all) =>
        {
            if (all.IsEmpty) return;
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
