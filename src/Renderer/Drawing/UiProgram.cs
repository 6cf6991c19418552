using System.Numerics;
using System.Text;
using Raylib_cs;

namespace Renderer;

/// <summary>Draws the interface from the first so-and-so-many pages of the atlas.</summary>
sealed unsafe class UiProgram : IDisposable
{
    public const int Pages = 8;

    readonly uint id;
    readonly int toScreen;

    public UiProgram(int pages)
    {
        fixed (byte* vertex = Source("interface.vert", pages), fragment = Source("interface.frag", pages))
        {
            id = Rlgl.LoadShaderCode((sbyte*)vertex, (sbyte*)fragment);
        }
        toScreen = Locate("toScreen");
        Rlgl.EnableShader(id);
        for (var page = 0; page < pages; page++) Set(Locate($"page{page}"), page, ShaderUniformDataType.Int);
        Rlgl.DisableShader();
    }

    public void Use(Vector2 scale)
    {
        Rlgl.EnableShader(id);
        Set(toScreen, scale, ShaderUniformDataType.Vec2);
    }

    static void Set<T>(int place, T value, ShaderUniformDataType type) where T : unmanaged =>
        Rlgl.SetUniform(place, &value, (int)type, 1);

    int Locate(string name)
    {
        fixed (byte* text = Encoding.UTF8.GetBytes(name + "\0")) return Rlgl.GetLocationUniform(id, (sbyte*)text);
    }

    static byte[] Source(string name, int pages)
    {
        using var stream = typeof(UiProgram).Assembly.GetManifestResourceStream($"Shaders/{name}")
            ?? throw new InvalidOperationException($"the shader {name} is missing from the program");
        return Encoding.UTF8.GetBytes($"#version 330\n#define PAGES {pages}\n{new StreamReader(stream).ReadToEnd()}\0");
    }

    public void Dispose() => Rlgl.UnloadShaderProgram(id);
}
