using System.Globalization;
using System.Text;

namespace Renderer;

/// <summary>Finds functions that a loaded library keeps to itself, by the names in its file. Only Linux has them there.</summary>
static class LibrarySymbols
{
    const int SymbolTable = 2, SizeOfSection = 64, SizeOfSymbol = 24;

    /// <summary>Their addresses in the order of the names; none unless all are there.</summary>
    public static nint[]? Find(string library, params string[] names)
    {
        if (!OperatingSystem.IsLinux() || Loaded(library) is not var (start, path)) return null;
        try
        {
            var places = Read(File.ReadAllBytes(path), names);
            return Array.ConvertAll(names, name => places.TryGetValue(name, out var place) ? start + place : 0) is var all && !all.Contains(0) ? all : null;
        }
        catch (Exception e) when (e is IOException or ArgumentException or UnauthorizedAccessException)
        {
            return null;
        }
    }

    /// <summary>Where the first part of its file lies.</summary>
    static (nint Start, string Path)? Loaded(string library)
    {
        foreach (var line in File.ReadLines("/proc/self/maps"))
        {
            if (line.Split(' ', 6, StringSplitOptions.RemoveEmptyEntries) is not [var range, _, var offset, _, _, var path] || !path.Contains(library, StringComparison.Ordinal)) continue;
            if (offset.All(static digit => digit == '0')) return (nint.Parse(range.Split('-')[0], NumberStyles.HexNumber, CultureInfo.InvariantCulture), path);
        }
        return null;
    }

    static Dictionary<string, nint> Read(byte[] file, string[] names)
    {
        var found = new Dictionary<string, nint>();
        if (file is not [0x7F, (byte)'E', (byte)'L', (byte)'F', 2, 1, ..]) return found;
        var (sections, count) = ((int)BitConverter.ToInt64(file, 40), BitConverter.ToUInt16(file, 60));
        for (var section = 0; section < count; section++)
        {
            var head = sections + section * SizeOfSection;
            if (BitConverter.ToInt32(file, head + 4) != SymbolTable) continue;
            var (from, length) = ((int)BitConverter.ToInt64(file, head + 24), (int)BitConverter.ToInt64(file, head + 32));
            var texts = (int)BitConverter.ToInt64(file, sections + BitConverter.ToInt32(file, head + 40) * SizeOfSection + 24);
            for (var symbol = from; symbol < from + length; symbol += SizeOfSymbol)
            {
                var name = file.AsSpan(texts + BitConverter.ToInt32(file, symbol));
                name = name[..name.IndexOf((byte)0)];
                foreach (var wanted in names)
                    if (name.SequenceEqual(Encoding.ASCII.GetBytes(wanted))) found[wanted] = (nint)BitConverter.ToInt64(file, symbol + 8);
            }
        }
        return found;
    }
}
