using System.Linq;
using Microsoft.CodeAnalysis;

namespace Generators;

/// <summary>Writes the table and row classes from the .tbl files.</summary>
[Generator]
public sealed class TableGenerator : IIncrementalGenerator
{
    public void Initialize(IncrementalGeneratorInitializationContext context)
    {
        var files = context.AdditionalTextsProvider
            .Where(file => file.Path.EndsWith(".tbl"))
            .Select((file, cancel) => new TableFile(file, cancel));

        context.RegisterSourceOutput(files, (output, file) =>
        {
            file.Problems.Report(output);
            if (file.Tables.Any()) output.AddSource(Code.FileName(file.Path), TableWriter.Write(file));
        });

        context.RegisterSourceOutput(files.Collect(), (output, all) =>
        {
            if (all.IsEmpty) return;
            var schema = new Schema(all);
            schema.Problems.Report(output);
            output.AddSource("Tables.g.cs", SchemaWriter.Write(schema));
        });
    }
}
