using System.Text;
using Mono.Cecil;
using Mono.Cecil.Cil;

namespace Weaver;

/// <summary>
/// Writes portable debug symbols. The assembly then contains only the name of the symbol file, not the path of its folder on the build machine.
/// </summary>
sealed class PathlessSymbols : ISymbolWriterProvider
{
    readonly PortablePdbWriterProvider provider = new();

    public ISymbolWriter GetSymbolWriter(ModuleDefinition module, string fileName) =>
        new Writer(provider.GetSymbolWriter(module, fileName), Path.ChangeExtension(module.Name, ".pdb"));

    public ISymbolWriter GetSymbolWriter(ModuleDefinition module, Stream symbolStream) =>
        new Writer(provider.GetSymbolWriter(module, symbolStream), Path.ChangeExtension(module.Name, ".pdb"));

    sealed class Writer(ISymbolWriter inner, string name) : ISymbolWriter
    {
        /// <summary>The position in the debug header, after the signature, the ID and the age.</summary>
        const int NameOffset = 24;

        public ImageDebugHeader GetDebugHeader() =>
            new([.. inner.GetDebugHeader().Entries.Select(e => e.Directory.Type == ImageDebugType.CodeView ? Rename(e) : e)]);

        ImageDebugHeaderEntry Rename(ImageDebugHeaderEntry entry)
        {
            byte[] data = [.. entry.Data[..NameOffset], .. Encoding.UTF8.GetBytes(name), 0];
            var directory = entry.Directory;
            directory.SizeOfData = data.Length;
            return new ImageDebugHeaderEntry(directory, data);
        }

        public ISymbolReaderProvider GetReaderProvider() => inner.GetReaderProvider();
        public void Write(MethodDebugInformation info) => inner.Write(info);
        public void Write(ICustomDebugInformationProvider provider) => inner.Write(provider);
        public void Write() => inner.Write();
        public void Dispose() => inner.Dispose();
    }
}
