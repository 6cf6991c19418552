using Mono.Cecil;

namespace Weaver;

/// <summary>
/// Lets scripts replace methods. Each method of the assembly first looks into its own slot, and calls the patch there, if any, instead of running its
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
            // The classes for the slots are added in this loop, so the list of methods is made first.
            foreach (var method in assembly.MainModule.GetTypes().SelectMany(t => t.Methods).Where(Eligibility.CanPatch).ToArray())
                new MethodWeaver(method, slots).Weave();
            assembly.Write(woven, new WriterParameters
            {
                WriteSymbols = true,
                SymbolWriterProvider = new PathlessSymbols(),
                DeterministicMvid = true,
            });
        }
        File.Move(Path.ChangeExtension(woven, ".pdb"), Path.ChangeExtension(path, ".pdb"), overwrite: true);
        File.Move(woven, path, overwrite: true);
    }
}
