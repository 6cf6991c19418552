namespace Engine;

/// <summary>A figure's mesh and bones, shared by all nodes that show it.</summary>
public sealed class FigureModel
{
    /// <summary>The number of cached figures, enough for a town and a battle together.</summary>
    const int Max = 100;

    static readonly RecentCache<string, FigureModel> cache = new(Max);

    FigureModel(string name, FigureRecipe recipe, ArtBook book)
    {
        Name = name;
        Recipe = recipe;
        shared = book.Palette("shared");
        Rig = book.Rigs.GetValueOrDefault(recipe.Rig) ?? throw new ArtException($"{name}: there is no rig \"{recipe.Rig}\"");
        if (recipe.Stance is { } stance)
            StancePose = book.StancePoses.GetValueOrDefault(stance) ?? throw new ArtException($"{name}: there is no stance \"{stance}\"");
        Rest = Rig.Rest(recipe.Size, recipe.Shape);
        BindPoses = Array.ConvertAll(Rest.Matrices, m => Matrix4x4.Invert(m, out var inverse) ? inverse : Matrix4x4.Identity);
        Mesh = new PartMeshBuilder(book, Rig, Rest, recipe.Colors, "shared").Build(name, recipe.Kits);
    }

    readonly IReadOnlyDictionary<string, Color> shared;

    public string Name { get; }
    public FigureRecipe Recipe { get; }
    public Rig Rig { get; }
    public RigPose Rest { get; }
    public Matrix4x4[] BindPoses { get; }
    public Mesh Mesh { get; }
    /// <summary>The rotation of each bone while no animation plays, in degrees.</summary>
    public IReadOnlyDictionary<string, Vector3> StancePose { get; } = new Dictionary<string, Vector3>();

    /// <summary>Returns the figure's own colour for a slot, or else the colour that all figures share.</summary>
    public Color ColorOf(string slot) => Recipe.Colors.TryGetValue(slot, out var color) ? color : shared[slot];

    /// <summary>
    /// Returns the figure with this name. Only builds it if it is not in the cache, which keeps recently used figures and those that are still
    /// displayed.
    /// </summary>
    public static FigureModel Get(string name, Func<FigureRecipe> recipe) =>
        cache.Get(name, () => new FigureModel(name, recipe(), ArtBook.Shared));

    public static FigureModel Make(string name, FigureRecipe recipe, ArtBook book) => new(name, recipe, book);
}
