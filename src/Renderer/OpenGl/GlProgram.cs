using System.Text;
using static Renderer.GlFunctions;

namespace Renderer;

sealed unsafe class GlProgram : IDisposable
{
    const int VertexShader = 0x8B31, FragmentShader = 0x8B30, LinkStatus = 0x8B82, InfoLogLength = 0x8B84;

    readonly uint id;

    GlProgram(uint id) => this.id = id;

    /// <exception cref="WindowException">The driver rejects the shaders. The message says why.</exception>
    public static GlProgram Load(string name, string vertex, string fragment)
    {
        var (first, second) = (Compile(vertex, VertexShader), Compile(fragment, FragmentShader));
        var program = createProgram();
        attachShader(program, first);
        attachShader(program, second);
        linkProgram(program);
        int isLinked;
        getProgramiv(program, LinkStatus, &isLinked);
        var errors = isLinked != 0 ? "" : ReadLog(first, getShaderiv, getShaderInfoLog) + ReadLog(second, getShaderiv, getShaderInfoLog) + ReadLog(program, getProgramiv, getProgramInfoLog);
        deleteShader(first);
        deleteShader(second);
        if (isLinked != 0) return new GlProgram(program);
        deleteProgram(program);
        throw new WindowException($"The graphics driver cannot compile the shader program {name}: {errors.Trim()}");
    }

    static uint Compile(string source, int kind)
    {
        var shader = createShader(kind);
        fixed (byte* text = Encoding.UTF8.GetBytes(source + '\0')) shaderSource(shader, 1, &text, null);
        compileShader(shader);
        return shader;
    }

    static string ReadLog(uint id, delegate* unmanaged<uint, int, int*, void> getValue, delegate* unmanaged<uint, int, int*, byte*, void> getLog)
    {
        int length;
        getValue(id, InfoLogLength, &length);
        var text = new byte[length + 1];
        fixed (byte* start = text) getLog(id, text.Length, &length, start);
        return Encoding.UTF8.GetString(text, 0, length);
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
