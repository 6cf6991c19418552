namespace Renderer;

/// <summary>One program in two versions: for rigid objects and for figures with bones. Each version is compiled when it is first needed.</summary>
sealed class ProgramPair(string vertex, string fragment, string defines = "") : IDisposable
{
    readonly Lazy<SceneProgram?> rigid = new(() => SceneProgram.Load(vertex, fragment, defines));
    readonly Lazy<SceneProgram?> skinned = new(() => SceneProgram.Load(vertex, fragment, defines + "#define SKIN\n"));

    public SceneProgram? Rigid => rigid.Value;
    public SceneProgram? Skinned => skinned.Value;

    public bool HasBothVersions => Rigid is not null && Skinned is not null;

    public void Dispose()
    {
        if (rigid.IsValueCreated) Rigid?.Dispose();
        if (skinned.IsValueCreated) Skinned?.Dispose();
    }
}

/// <summary>
/// The shader programs that draw the scene. A program that the driver rejects is null, and objects that need this program are not drawn.
/// </summary>
sealed class ScenePrograms : IDisposable
{
    /// <summary>
    /// The features of a shader program for lit objects. Each combination of features has its own program, so that no program does unnecessary work.
    /// </summary>
    readonly record struct Needs(bool Ground, bool PerVertexLighting, bool Flash, bool Picture);

    readonly Dictionary<Needs, ProgramPair> litPrograms = [];
    readonly ProgramPair plain = new("body", "plain");
    readonly ProgramPair plainPerVertex = new("body", "body", "#define CORNERS\n#define PLAIN\n");

    public ProgramPair Ink { get; } = new("ink", "ink");
    public ProgramPair Shadow { get; } = new("shadow", "shadow");
    public SceneProgram? Sky { get; } = SceneProgram.Load("page", "sky", "#define FAR\n");
    public SceneProgram? Sparks { get; } = SceneProgram.Load("spark", "spark");

    /// <summary>Whether a spell lights up the view.</summary>
    public bool HasFlash { get; set; }

    /// <param name="isPlain">Whether the material has neither a texture nor holes, so that only the light differs from pixel to pixel.</param>
    /// <param name="atCorners">Whether to calculate the light of plain bodies only for the vertices.</param>
    public SceneProgram? GetRigidProgram(Paint paint, bool isPlain, bool atCorners) => paint switch
    {
        Paint.Lit => GetLitPrograms(false, isPlain, atCorners).Rigid,
        Paint.Ground => GetLitPrograms(true, isPlain, atCorners).Rigid ?? GetLitPrograms(false, isPlain, atCorners).Rigid,
        _ => (isPlain ? plainPerVertex : plain).Rigid,
    };

    public SceneProgram? GetSkinnedProgram(Paint paint, bool isPlain, bool atCorners) =>
        paint is Paint.Lit or Paint.Ground ? GetLitPrograms(false, isPlain, atCorners).Skinned : plain.Skinned;

    ProgramPair GetLitPrograms(bool ground, bool isPlain, bool atCorners)
    {
        var needs = new Needs(ground, isPlain && atCorners, HasFlash, !isPlain);
        if (litPrograms.TryGetValue(needs, out var pair)) return pair;
        var defines = (needs.Ground ? "#define GROUND\n" : "") + (needs.PerVertexLighting ? "#define CORNERS\n" : "") +
            (needs.Flash ? "#define FLASH\n" : "") + (needs.Picture ? "#define PICTURE\n" : "");
        return litPrograms[needs] = new ProgramPair("body", "body", defines);
    }

    public void Dispose()
    {
        foreach (var pair in (ProgramPair[])[.. litPrograms.Values, plain, plainPerVertex, Ink, Shadow]) pair.Dispose();
        Sky?.Dispose();
        Sparks?.Dispose();
    }
}
