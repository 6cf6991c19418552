using System.Runtime.InteropServices;
using System.Text;

namespace Renderer;

/// <summary>Where the functions of a library lie, also those it does not offer, by the table of symbols in its file as macOS has them.</summary>
public static class MachSymbols
{
    const uint Magic = 0xFEEDFACF, SymbolCommand = 2;
    const int HeaderSize = 32, CommandCount = 16;

    readonly record struct Table(uint Command, uint Size, uint Symbols, uint Count, uint Texts, uint TextSize);
    readonly record struct Symbol(uint Name, byte Kind, byte Section, ushort Description, ulong Value);

    /// <returns>One place for each name; 0 for one that is not there.</returns>
    public static nint[] Places(ReadOnlySpan<byte> file, string[] names)
    {
        var places = new nint[names.Length];
        if (MemoryMarshal.Read<uint>(file) != Magic) return places;
        var commands = file[HeaderSize..];
        for (var left = MemoryMarshal.Read<uint>(file[CommandCount..]); left > 0; left--)
        {
            if (MemoryMarshal.Read<uint>(commands) == SymbolCommand) Look(file, MemoryMarshal.Read<Table>(commands), names, places);
            commands = commands[(int)MemoryMarshal.Read<uint>(commands[sizeof(uint)..])..];
        }
        return places;
    }

    static void Look(ReadOnlySpan<byte> file, Table table, string[] names, nint[] places)
    {
        // Compilers there put a line before each name.
        var wanted = Array.ConvertAll(names, static name => Encoding.ASCII.GetBytes($"_{name}\0"));
        var texts = file.Slice((int)table.Texts, (int)table.TextSize);
        foreach (var symbol in MemoryMarshal.Cast<byte, Symbol>(file.Slice((int)table.Symbols, (int)table.Count * Marshal.SizeOf<Symbol>())))
        {
            var found = HiddenFunctions.IndexOf(wanted, texts[(int)symbol.Name..]);
            if (found >= 0) places[found] = (nint)symbol.Value;
        }
    }
}
