namespace Renderer;

/// <summary>The shader program for the interface. It reads a limited number of atlas pages.</summary>
sealed class UiProgram : IDisposable
{
    public const int MaxPages = 8;

    readonly GlProgram program;
    readonly int toScreen;

    public UiProgram(int pages)
    {
        program = GlProgram.Load("interface", Source("interface.vert", pages), Source("interface.frag", pages));
        toScreen = program.Find("toScreen");
        program.Use();
        for (var page = 0; page < pages; page++) GlProgram.Set(program.Find($"page{page}"), page);
        GlProgram.UseNone();
    }

    public void Use(Vector2 scale)
    {
        program.Use();
        GlProgram.Set(toScreen, scale);
    }

    static string Source(string name, int pages) => $"#version 330\n#define PAGES {pages}\n{SceneProgram.Source(name)}";

    public void Dispose() => program.Dispose();
}
