using System.Text;
using static Renderer.GlFunctions;

namespace Renderer;

sealed unsafe class GlProgram : IDisposable
{
    const int VertexShader = 0x8B31, FragmentShader = 0x8B30, CompileStatus = 0x8B81, LinkStatus = 0x8B82;

    readonly uint id;

    GlProgram(uint id) => this.id = id;

    public static GlProgram? Load(string vertex, string fragment)
    {
        var (first, second) = (Compile(vertex, VertexShader), Compile(fragment, FragmentShader));
        var program = createProgram();
        attachShader(program, first);
        attachShader(program, second);
        linkProgram(program);
        deleteShader(first);
        deleteShader(second);
        int isLinked;
        getProgramiv(program, LinkStatus, &isLinked);
        if (isLinked != 0) return new GlProgram(program);
        deleteProgram(program);
        return null;
    }

    static uint Compile(string source, int kind)
    {
        var shader = createShader(kind);
        fixed (byte* text = Encoding.UTF8.GetBytes(source + '\0')) shaderSource(shader, 1, &text, null);
        compileShader(shader);
        int isCompiled;
        getShaderiv(shader, CompileStatus, &isCompiled);
        if (isCompiled != 0) return shader;
        deleteShader(shader);
        return 0;
    }

    public void Use() => useProgram(id);
    public static void UseNone() => useProgram(0);

    /// <returns>The location of a shader value, or -1 if the program has none with this name. Setting location -1 does nothing.</returns>
    public int Find(string name)
    {
        fixed (byte* text = Encoding.ASCII.GetBytes(name + '\0')) return getUniformLocation(id, text);
    }

    // These methods set a shader value of the program that is in use.

    public static void Set(int location, int value) => uniform1iv(location, 1, &value);
    public static void Set(int location, Vector2 value) => uniform2fv(location, 1, (float*)&value);
    public static void Set(int location, Vector4* values, int count) => uniform4fv(location, count, (float*)values);

    public void Dispose() => deleteProgram(id);
}
