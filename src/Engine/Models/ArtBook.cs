using System.Text.Json;
using System.Text.Json.Serialization.Metadata;

namespace Engine;

/// <summary>All art recipes: kits of parts, rigs, heroes, monsters, colours and seeds.</summary>
public sealed class ArtBook
{
    static readonly Lazy<ArtBook> shared = new(() => new ArtBook(ArtRecipes.Read, ArtRecipes.Files("kits/")));

    readonly Dictionary<string, JsonElement> kitSources = [];
    readonly Dictionary<string, string> kitFiles = [];
    readonly Dictionary<string, Part[]> kits = [];
    readonly HashSet<string> reading = [];
    readonly Dictionary<string, Dictionary<string, Color>> palettes = [];

    /// <summary>Creates the book from a function that returns the content of a file. Tests pass their own function.</summary>
    public ArtBook(Func<string, JsonElement> read, IEnumerable<string> kitFileNames)
    {
        Colors = ArtRecipes.Deserialize(read("colors.json"), "content/art/colors.json", ArtJson.Default.ArtColors);
        foreach (var (name, colors) in Colors.Palettes)
        {
            palettes[name] = new(Colors.Palettes["shared"]);
            foreach (var (slot, color) in colors) palettes[name][slot] = color;
        }
        Seeds = ArtRecipes.Deserialize(read("seeds.json"), "content/art/seeds.json", ArtJson.Default.ArtSeeds);
        Rigs = ReadAll("rigs.json", ArtJson.Default.RigRecipe).ToDictionary(r => r.Key, r => new Rig(r.Key, r.Value));
        StancePoses = ReadAll("stances.json", ArtJson.Default.DictionaryStringVector3);
        Heroes = ReadAll("heroes.json", ArtJson.Default.FigureRecipe);
        Monsters = ReadAll("monsters.json", ArtJson.Default.FigureRecipe);
        Variants = ReadAll("kin.json", ArtJson.Default.KinRecipe).ToDictionary(k => k.Key, k => k.Value.Of(
            Heroes.GetValueOrDefault(k.Value.Like) ?? Monsters.GetValueOrDefault(k.Value.Like) ?? (int.TryParse(k.Value.Like, out var seed) ? FigureFactory.Compose(seed, this) : null)
            ?? throw new ArtException($"content/art/kin.json: {k.Key}: there is no hero or monster \"{k.Value.Like}\"")));
        Scenes = ReadAll("scenes.json", ArtJson.Default.SceneRecipe);
        foreach (var file in kitFileNames)
        {
            foreach (var kit in read(file).EnumerateObject())
            {
                if (!kitSources.TryAdd(kit.Name, kit.Value))
                    throw new ArtException($"content/art/{file}: the kit \"{kit.Name}\" is already defined in {kitFiles[kit.Name]}");
                kitFiles[kit.Name] = $"content/art/{file}";
            }
        }

        Dictionary<string, T> ReadAll<T>(string file, JsonTypeInfo<T> type) => ArtRecipes.DeserializeAll(read(file), file, type);
    }

    public static ArtBook Shared => shared.Value;

    public ArtColors Colors { get; }
    public ArtSeeds Seeds { get; }
    public IReadOnlyDictionary<string, Rig> Rigs { get; }
    /// <summary>For each stance (a way to hold a weapon), the rotation of each bone, in degrees.</summary>
    public IReadOnlyDictionary<string, Dictionary<string, Vector3>> StancePoses { get; }
    public IReadOnlyDictionary<string, FigureRecipe> Heroes { get; }
    public IReadOnlyDictionary<string, FigureRecipe> Monsters { get; }
    /// <summary>Figures that differ from the original heroes and monsters mostly in their colours.</summary>
    public IReadOnlyDictionary<string, FigureRecipe> Variants { get; }
    public IReadOnlyDictionary<string, SceneRecipe> Scenes { get; }

    /// <summary>Returns the colours of a palette by slot. Slots that the palette does not define have the shared colours.</summary>
    public IReadOnlyDictionary<string, Color> Palette(string name) => palettes[name];

    public bool HasKit(string name) => kitSources.ContainsKey(name);

    /// <summary>
    /// Returns the parts of a 3D model from content/art/kits, including the parts of all models that it contains. Each model is read on first use.
    /// </summary>
    public Part[] Kit(string name)
    {
        lock (kits)
        {
            if (kits.TryGetValue(name, out var known)) return known;
            if (!kitSources.ContainsKey(name)) throw new ArtException($"There is no kit \"{name}\" in content/art/kits");
            return ReadKit(name);
        }
    }

    /// <summary>Returns the named points of a 3D model, such as the positions of heroes at a building.</summary>
    public IEnumerable<KitPoint> Points(string kit) =>
        !kitSources.TryGetValue(kit, out var source) ? [] : source.EnumerateArray()
            .Where(e => e.ValueKind == JsonValueKind.Object && e.TryGetProperty("point", out _))
            .Select(e => ArtRecipes.Deserialize(e, $"{kitFiles[kit]}: {kit}", ArtJson.Default.KitPoint));

    Part[] ReadKit(string name)
    {
        var parts = new List<Part>();
        var number = 0;
        reading.Add(name);
        try
        {
            foreach (var entry in kitSources[name].EnumerateArray())
            {
                var location = $"{kitFiles[name]}: {name}, part {++number}";
                parts.AddRange(ReadEntry(entry, location));
            }
        }
        finally
        {
            reading.Remove(name);
        }
        return kits[name] = [.. parts];
    }

    IEnumerable<Part> ReadEntry(JsonElement entry, string location)
    {
        if (entry.ValueKind == JsonValueKind.String) return ReadIncludedKit(entry.GetString()!, location);
        if (entry.ValueKind != JsonValueKind.Object) throw new ArtException($"{location}: a part, a kit or a point is needed");
        if (entry.TryGetProperty("point", out _)) return [];
        return entry.TryGetProperty("kit", out _) ? ReadPlacedKit(entry, location) : [ReadPart(entry, location)];
    }

    Part[] ReadIncludedKit(string name, string location)
    {
        if (!kitSources.ContainsKey(name)) throw new ArtException($"{location}: there is no kit \"{name}\"");
        if (reading.Contains(name)) throw new ArtException($"{location}: the kit \"{name}\" contains itself");
        return kits.TryGetValue(name, out var known) ? known : ReadKit(name);
    }

    /// <summary>Returns the parts of an included 3D model, moved to their position in the outer model.</summary>
    IEnumerable<Part> ReadPlacedKit(JsonElement entry, string location)
    {
        var kit = ArtRecipes.Deserialize(entry, location, ArtJson.Default.PlacedKit);
        return ReadIncludedKit(kit.Kit, location).SelectMany(p => p.CopyInto(kit));
    }

    static Part ReadPart(JsonElement entry, string location)
    {
        try
        {
            var part = ArtRecipes.Deserialize(entry, location, ArtJson.Default.Part);
            part.Place = location;
            return part;
        }
        catch (NotSupportedException e)
        {
            throw new ArtException($"{location}: \"p\" must come first and name a primitive", e);
        }
    }
}
