using System.Linq;
using Microsoft.CodeAnalysis;

namespace Generators;

/// <summary>Generates the table and row classes from the .tbl files, and the code that is not specific to one table.</summary>
[Generator]
public sealed class TableGenerator : IIncrementalGenerator
{
    public void Initialize(IncrementalGeneratorInitializationContext context)
    {
        var files = context.AdditionalTextsProvider.Where(file => file.Path.EndsWith(".tbl")).Collect();
        context.RegisterSourceOutput(files, (output, all) =>
        {
            if (all.IsEmpty) return;
            var schema = new Schema(all.Select(file => new TableFile(file, output.CancellationToken)));
            schema.Problems.Report(output);
            foreach (var file in schema.Files)
            {
                file.Problems.Report(output);
                output.AddSource(Code.FileName(file.Path), TableWriter.Write(file));
            }
            output.AddSource("Tables.g.cs", SchemaWriter.Write(schema));
        });
    }
}
