namespace Renderer;

/// <summary>One program in two forms: for rigid things and for figures with bones.</summary>
sealed class ProgramPair(string vertex, string fragment) : IDisposable
{
    public SceneProgram? Rigid { get; } = SceneProgram.Load(vertex, fragment);
    public SceneProgram? Skinned { get; } = SceneProgram.Load(vertex, fragment, "#define SKIN\n");

    public bool IsWhole => Rigid is not null && Skinned is not null;

    public void Dispose()
    {
        Rigid?.Dispose();
        Skinned?.Dispose();
    }
}

/// <summary>The programs of the scene. What the machine refuses is null and left out of the picture.</summary>
sealed class ScenePrograms : IDisposable
{
    readonly ProgramPair lit = new("body", "body");
    readonly ProgramPair plain = new("body", "plain");
    readonly SceneProgram? ground = SceneProgram.Load("body", "body", "#define GROUND\n");

    public ProgramPair Ink { get; } = new("ink", "ink");
    public ProgramPair Shadow { get; } = new("shadow", "shadow");
    public SceneProgram? Sky { get; } = SceneProgram.Load("page", "sky");
    public SceneProgram? Sparks { get; } = SceneProgram.Load("spark", "spark");

    public SceneProgram? Rigid(Paint paint) => paint switch
    {
        Paint.Lit => lit.Rigid,
        Paint.Ground => ground ?? lit.Rigid,
        _ => plain.Rigid,
    };

    public SceneProgram? Skinned(Paint paint) => paint is Paint.Lit or Paint.Ground ? lit.Skinned : plain.Skinned;

    public void Dispose()
    {
        lit.Dispose();
        plain.Dispose();
        ground?.Dispose();
        Ink.Dispose();
        Shadow.Dispose();
        Sky?.Dispose();
        Sparks?.Dispose();
    }
}
