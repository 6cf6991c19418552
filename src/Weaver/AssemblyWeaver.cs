using Mono.Cecil;
using Mono.Cecil.Cil;

namespace Weaver;

/// <summary>
/// Lets scripts replace methods. Each method gets a slot for a patch. If the slot contains a patch, the method calls it instead of running its own
/// body.
/// </summary>
static class AssemblyWeaver
{
    public static void Weave(string path, string[] references)
    {
        var woven = path + ".woven";
        using (var resolver = new ReferenceResolver(references))
        {
            var reading = new ReaderParameters { ReadSymbols = true, AssemblyResolver = resolver };
            using var assembly = AssemblyDefinition.ReadAssembly(path, reading);
            var slots = new SlotTable(assembly.MainModule);
            if (slots.IsWoven) return;
            // Lists all methods before the loop, since the loop adds classes for the slots.
            foreach (var method in assembly.MainModule.GetTypes().SelectMany(t => t.Methods).Where(Eligibility.CanPatch).ToArray())
                new MethodWeaver(method, slots).Weave();
            assembly.Write(woven, new WriterParameters
            {
                WriteSymbols = true,
                SymbolWriterProvider = new EmbeddedPortablePdbWriterProvider(),
                DeterministicMvid = true,
            });
        }
        File.Move(woven, path, overwrite: true);
    }
}
