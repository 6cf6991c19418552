namespace Renderer;

/// <summary>One program in two forms: for rigid things and for figures with bones. Each is made when a picture first needs it.</summary>
sealed class ProgramPair(string vertex, string fragment, string defines = "") : IDisposable
{
    readonly Lazy<SceneProgram?> rigid = new(() => SceneProgram.Load(vertex, fragment, defines));
    readonly Lazy<SceneProgram?> skinned = new(() => SceneProgram.Load(vertex, fragment, defines + "#define SKIN\n"));

    public SceneProgram? Rigid => rigid.Value;
    public SceneProgram? Skinned => skinned.Value;

    public bool IsWhole => Rigid is not null && Skinned is not null;

    public void Dispose()
    {
        if (rigid.IsValueCreated) Rigid?.Dispose();
        if (skinned.IsValueCreated) Skinned?.Dispose();
    }
}

/// <summary>The programs of the scene. What the machine refuses is null and left out of the picture.</summary>
sealed class ScenePrograms : IDisposable
{
    readonly ProgramPair lit = new("body", "body");
    readonly ProgramPair ground = new("body", "body", "#define GROUND\n");
    readonly ProgramPair corners = new("body", "body", "#define CORNERS\n");
    readonly ProgramPair groundCorners = new("body", "body", "#define CORNERS\n#define GROUND\n");
    readonly ProgramPair plain = new("body", "plain");
    readonly ProgramPair plainCorners = new("body", "body", "#define CORNERS\n#define PLAIN\n");

    public ProgramPair Ink { get; } = new("ink", "ink");
    public ProgramPair Shadow { get; } = new("shadow", "shadow");
    public SceneProgram? Sky { get; } = SceneProgram.Load("page", "sky", "#define FAR\n");
    public SceneProgram? Sparks { get; } = SceneProgram.Load("spark", "spark");

    /// <param name="atCorners">Light is worked out at the corners of triangles alone. What has none takes its colour from there, too.</param>
    public SceneProgram? Rigid(Paint paint, bool atCorners) => paint switch
    {
        Paint.Lit => (atCorners ? corners : lit).Rigid,
        Paint.Ground => (atCorners ? groundCorners : ground).Rigid ?? lit.Rigid,
        _ => (atCorners ? plainCorners : plain).Rigid,
    };

    public SceneProgram? Skinned(Paint paint, bool atCorners) =>
        paint is Paint.Lit or Paint.Ground ? (atCorners ? corners : lit).Skinned : plain.Skinned;

    public void Dispose()
    {
        foreach (var pair in (ProgramPair[])[lit, ground, corners, groundCorners, plain, plainCorners, Ink, Shadow]) pair.Dispose();
        Sky?.Dispose();
        Sparks?.Dispose();
    }
}
