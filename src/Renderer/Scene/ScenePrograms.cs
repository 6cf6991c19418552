namespace Renderer;

/// <summary>The programs of the scene, each for rigid things and for figures with bones. A missing one is null.</summary>
sealed class ScenePrograms : IDisposable
{
    readonly SceneProgram?[] all;

    ScenePrograms(params SceneProgram?[] all) => this.all = all;

    public static ScenePrograms Load() => new(
        SceneProgram.Load("body", "body"), SceneProgram.Load("body", "body", Skin),
        SceneProgram.Load("body", "body", "#define GROUND\n"), SceneProgram.Load("body", "plain", Skin),
        SceneProgram.Load("body", "plain"), SceneProgram.Load("ink", "ink"),
        SceneProgram.Load("ink", "ink", Skin), SceneProgram.Load("shadow", "shadow"),
        SceneProgram.Load("shadow", "shadow", Skin), SceneProgram.Load("page", "sky"),
        SceneProgram.Load("spark", "spark"));

    const string Skin = "#define SKIN\n";

    public SceneProgram? Sky => all[9];
    public SceneProgram? Sparks => all[10];

    public SceneProgram? Body(Paint paint, bool skinned) => (paint, skinned) switch
    {
        (Paint.Lit, false) => all[0],
        (Paint.Lit or Paint.Ground, true) => all[1],
        (Paint.Ground, false) => all[2] ?? all[0],
        (_, true) => all[3],
        _ => all[4],
    };

    public SceneProgram? Ink(bool skinned) => all[skinned ? 6 : 5];
    public SceneProgram? Shadow(bool skinned) => all[skinned ? 8 : 7];

    public void Dispose()
    {
        foreach (var program in all) program?.Dispose();
    }
}
