using System.Runtime.InteropServices;
using System.Text;

namespace Packer;

/// <summary>
/// A library that was made on a newer Linux than many players have asks for the newest versions of functions that are far older. In a published game it takes
/// the oldest ones, which every Linux still brings; else the game would end there before its window opens.
/// </summary>
static class OlderLinux
{
    const uint SymbolTable = 11, NeededVersions = 0x6ffffffe, SymbolVersions = 0x6fffffff;

    const string SystemVersion = "GLIBC_";

    /// <summary>The system may lack the version: only who calls such a function fails.</summary>
    const ushort Weak = 2;

    /// <summary>What the runtime needs anyway.</summary>
    static readonly Version newest = new(2, 27);

    /// <summary>Older systems do not have these by name. Only what the game never asks of the library leads to them.</summary>
    static readonly string[] younger = ["fstat", "stat"];

    public static void Accept(string folder)
    {
        foreach (var file in Directory.EnumerateFiles(folder, "*.so"))
        {
            var library = File.ReadAllBytes(file);
            if (Demands(library).All(version => version <= newest)) continue;
            Accept(library);
            File.WriteAllBytes(file, library);
        }
    }

    /// <summary>The versions of the system's C library that a library does not start without.</summary>
    internal static List<Version> Demands(Span<byte> library)
    {
        var demands = new List<Version>();
        foreach (var version in VersionsOf(library))
            if ((version.Flags & Weak) == 0) demands.Add(version.Version);
        return demands;
    }

    internal static void Accept(Span<byte> library)
    {
        var oldest = new Dictionary<ushort, ushort>();
        foreach (var versions in VersionsOf(library).GroupBy(version => version.Library))
        {
            var first = versions.MinBy(version => version.Version)!.Number;
            foreach (var version in versions.Where(version => version.Version > newest))
            {
                oldest[version.Number] = first;
                MemoryMarshal.AsRef<Needed>(Part(library, Find(library, NeededVersions))[version.Place..]).Flags |= Weak;
            }
        }

        var table = Find(library, SymbolTable);
        var symbols = MemoryMarshal.Cast<byte, Symbol>(Part(library, table));
        var taken = MemoryMarshal.Cast<byte, ushort>(Part(library, Find(library, SymbolVersions)));
        for (var i = 0; i < taken.Length; i++)
            if (oldest.TryGetValue(taken[i], out var old) && !younger.Contains(NameAt(library, table, symbols[i].Name))) taken[i] = old;
    }

    static List<NeededVersion> VersionsOf(Span<byte> library)
    {
        var versions = new List<NeededVersion>();
        var section = Find(library, NeededVersions);
        var part = Part(library, section);
        for (var (at, left) = (0, section.Info); left > 0; left--)
        {
            var user = MemoryMarshal.Read<Library>(part[at..]);
            for (var (place, more) = (at + (int)user.First, user.Count); more > 0; more--)
            {
                var needed = MemoryMarshal.Read<Needed>(part[place..]);
                var name = NameAt(library, section, needed.Name);
                if (name.StartsWith(SystemVersion, StringComparison.Ordinal) && Version.TryParse(name[SystemVersion.Length..], out var version))
                    versions.Add(new(at, place, needed.Number, needed.Flags, version));
                place += (int)needed.Next;
            }
            at += (int)user.Next;
        }
        return versions;
    }

    static Section Find(Span<byte> library, uint type)
    {
        foreach (var section in Sections(library))
            if (section.Type == type) return section;
        throw new FormatException($"The library has no section of type {type:x}.");
    }

    static Span<Section> Sections(Span<byte> library)
    {
        ref var head = ref MemoryMarshal.AsRef<Head>(library);
        return MemoryMarshal.Cast<byte, Section>(library[(int)head.Sections..])[..head.Count];
    }

    static Span<byte> Part(Span<byte> library, Section section) => library.Slice((int)section.Start, (int)section.Length);

    static string NameAt(Span<byte> library, Section user, uint place)
    {
        var name = Part(library, Sections(library)[(int)user.Link])[(int)place..];
        return Encoding.ASCII.GetString(name[..name.IndexOf((byte)0)]);
    }

    /// <param name="Library">Where the system's library that has it is named.</param>
    sealed record NeededVersion(int Library, int Place, ushort Number, ushort Flags, Version Version);

    [StructLayout(LayoutKind.Explicit, Size = 64)]
    struct Head
    {
        [FieldOffset(40)] public long Sections;
        [FieldOffset(60)] public ushort Count;
    }

    [StructLayout(LayoutKind.Explicit, Size = 64)]
    struct Section
    {
        [FieldOffset(4)] public uint Type;
        [FieldOffset(24)] public long Start;
        [FieldOffset(32)] public long Length;
        [FieldOffset(40)] public uint Link;
        [FieldOffset(44)] public uint Info;
    }

    [StructLayout(LayoutKind.Explicit, Size = 24)]
    struct Symbol
    {
        [FieldOffset(0)] public uint Name;
    }

    [StructLayout(LayoutKind.Explicit, Size = 16)]
    struct Library
    {
        [FieldOffset(2)] public ushort Count;
        [FieldOffset(8)] public uint First;
        [FieldOffset(12)] public uint Next;
    }

    [StructLayout(LayoutKind.Explicit, Size = 16)]
    struct Needed
    {
        [FieldOffset(4)] public ushort Flags;
        [FieldOffset(6)] public ushort Number;
        [FieldOffset(8)] public uint Name;
        [FieldOffset(12)] public uint Next;
    }
}
