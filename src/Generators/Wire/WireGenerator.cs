using Microsoft.CodeAnalysis;

namespace Generators;

/// <summary>Writes the message and record classes from the .msg files, and the message table.</summary>
[Generator]
public sealed class WireGenerator : IIncrementalGenerator
{
    public void Initialize(IncrementalGeneratorInitializationContext context)
    {
        var files = context.AdditionalTextsProvider
            .Where(file => file.Path.EndsWith(".msg"))
            .Select((file, cancel) => new MessageFile(file, cancel));

        context.RegisterSourceOutput(files, (output, file) =>
        {
            file.Problems.Report(output);
            output.AddSource(Code.FileName(file.Path), WireWriter.Write(file));
        });

        context.RegisterSourceOutput(files.Collect(), (output, all) =>
        {
            if (all.IsEmpty) return;
            var protocol = new Protocol(all);
            protocol.Problems.Report(output);
            output.AddSource("MessageTable.g.cs", MessageTableWriter.Write(protocol));
        });
    }
}
