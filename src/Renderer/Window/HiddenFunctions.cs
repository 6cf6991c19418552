using System.Runtime.InteropServices;
using System.Text;

namespace Renderer;

/// <summary>
/// Finds functions that a native library holds without offering them by name. On Linux and macOS the table of symbols in its
/// file still tells where they are; elsewhere there are none.
/// </summary>
static class HiddenFunctions
{
    const uint SymbolTable = 2;

    readonly record struct Section(uint Name, uint Kind, ulong Flags, ulong Address, ulong Offset, ulong Size, uint Link, uint Info, ulong Align, ulong EntrySize);
    readonly record struct Symbol(uint Name, byte Info, byte Other, ushort Section, ulong Value, ulong Size);

    readonly record struct Image(nint File, nint Start, nint SymbolName, nint SymbolPlace);

    /// <param name="offered">A function that the library does offer: it tells where in memory the library lies.</param>
    /// <returns>The address of each, or none if one of them is missing.</returns>
    public static nint[]? Find(nint library, string offered, params string[] names)
    {
        if (!(OperatingSystem.IsLinux() || OperatingSystem.IsMacOS()) || IntPtr.Size != sizeof(long) || !NativeLibrary.TryGetExport(library, offered, out var known)) return null;
        try
        {
            if (FileAt(known) is not { } file) return null;
            var bytes = File.ReadAllBytes(file);
            var places = OperatingSystem.IsMacOS() ? MachSymbols.Places(bytes, [offered, .. names]) : Places(bytes, [offered, .. names]);
            return Array.TrueForAll(places, static place => place != 0) ? [.. places[1..].Select(place => known - places[0] + place)] : null;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException or ArgumentOutOfRangeException)
        {
            return null;
        }
    }

    /// <summary>What the library keeps under a name, or nothing.</summary>
    /// <param name="offered">As above.</param>
    public static unsafe Span<nint> Kept(nint library, string offered, string name)
    {
        if (!OperatingSystem.IsLinux() || Find(library, offered, name) is not [var start] || FileAt(NativeLibrary.GetExport(library, offered)) is not { } file) return [];
        return new Span<nint>((void*)start, (int)Symbols(File.ReadAllBytes(file), [name])[0].Size / sizeof(nint));
    }

    /// <summary>The file from which the memory at an address was read.</summary>
    static string? FileAt(nint address)
    {
        if (OperatingSystem.IsMacOS()) return dladdr(address, out var image) != 0 ? Marshal.PtrToStringUTF8(image.File) : null;
        foreach (var line in File.ReadLines("/proc/self/maps"))
        {
            var (dash, space, path) = (line.IndexOf('-'), line.IndexOf(' '), line.IndexOf('/'));
            if (path > 0 && Convert.ToInt64(line[..dash], 16) <= address && address < Convert.ToInt64(line[(dash + 1)..space], 16)) return line[path..];
        }
        return null;
    }

    static nint[] Places(ReadOnlySpan<byte> file, string[] names) => Array.ConvertAll(Symbols(file, names), static symbol => (nint)symbol.Value);

    static Symbol[] Symbols(ReadOnlySpan<byte> file, string[] names)
    {
        var symbols = new Symbol[names.Length];
        var wanted = Array.ConvertAll(names, static name => Encoding.ASCII.GetBytes(name + '\0'));
        var sections = MemoryMarshal.Cast<byte, Section>(file[(int)MemoryMarshal.Read<ulong>(file[0x28..])..])[..MemoryMarshal.Read<ushort>(file[0x3C..])];
        foreach (var section in sections)
        {
            if (section.Kind != SymbolTable) continue;
            var texts = file[(int)sections[(int)section.Link].Offset..];
            foreach (var symbol in MemoryMarshal.Cast<byte, Symbol>(file.Slice((int)section.Offset, (int)section.Size)))
            {
                var found = IndexOf(wanted, texts[(int)symbol.Name..]);
                if (found >= 0) symbols[found] = symbol;
            }
        }
        return symbols;
    }

    internal static int IndexOf(byte[][] names, ReadOnlySpan<byte> text)
    {
        for (var i = 0; i < names.Length; i++)
        {
            if (text.StartsWith(names[i])) return i;
        }
        return -1;
    }

    [DllImport("libSystem.dylib")]
    static extern int dladdr(nint address, out Image image);
}
