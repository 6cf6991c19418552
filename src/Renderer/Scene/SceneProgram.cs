using System.Reflection;
using System.Text;

namespace Renderer;

/// <summary>A compiled pair of shaders. Their source code is in the folder Shaders.</summary>
sealed unsafe class SceneProgram : IDisposable
{
    public const int MaxBones = 64;
    public const int LookVectorCount = 3;

    readonly GlProgram program;
    readonly int scene, look, bones, figure, parameters;
    int currentView = -1;

    public static int Made { get; private set; }

    SceneProgram(GlProgram program)
    {
        Made++;
        this.program = program;
        scene = program.Find("scene");
        look = program.Find("look");
        bones = program.Find("bones");
        figure = program.Find("figure");
        parameters = program.Find("stride");
        program.Use();
        BindSampler("picture", 0);
        BindSampler("shadows", 1);
        BindSampler("glow", 1);
        BindSampler("blocks", 1);
    }

    /// <summary>Compiles a program. Returns null, and logs an error once, if the driver rejects it.</summary>
    public static SceneProgram? Load(string vertex, string fragment, string defines = "")
    {
        var start = new StringBuilder("#version 330\n").Append(defines)
            .Append($"#define BONES {MaxBones}\n#define LOOK {LookVectorCount}\n").Append(SceneUniforms.Declarations());
        var placement = vertex is "page" or "spark" or "slide" ? "" : Source("place.vert");
        var shared = Source("scene.glsl") + (fragment == "body" ? Source("light.glsl") : "");
        try
        {
            return new SceneProgram(GlProgram.Load($"{vertex}/{fragment}", $"{start}{placement}{shared}{Source(vertex + ".vert")}", $"{start}{shared}{Source(fragment + ".frag")}"));
        }
        catch (WindowException e)
        {
            Log.ErrorOnce($"The scene is drawn without a shader program. {e.Message}");
            return null;
        }
    }

    /// <summary>Makes this the current program and updates its shared values.</summary>
    public void Use(in SceneUniforms uniforms, int view)
    {
        program.Use();
        if (currentView == view) return;
        currentView = view;
        fixed (SceneUniforms* values = &uniforms) Set(scene, values, SceneUniforms.Count);
    }

    public void Use() => program.Use();

    public void SetLook(in MaterialLook value)
    {
        fixed (MaterialLook* values = &value) Set(look, values, LookVectorCount);
    }

    public void SetBones(ReadOnlySpan<Vector4> rows)
    {
        fixed (Vector4* values = rows) Set(bones, values, rows.Length);
    }

    public void SetGroundHeight(Vector4 value) => Set(figure, &value, 1);
    public void SetParameters(Vector4 value) => Set(parameters, &value, 1);

    public void SetParameters(ReadOnlySpan<Vector4> rows)
    {
        fixed (Vector4* values = rows) Set(parameters, values, rows.Length);
    }

    public void Dispose() => program.Dispose();

    static void Set(int location, void* values, int count) => GlProgram.Set(location, (Vector4*)values, count);

    void BindSampler(string name, int slot) => GlProgram.Set(program.Find(name), slot);

    public static string Source(string name)
    {
        using var stream = Assembly.GetExecutingAssembly().GetManifestResourceStream("Shaders/" + name)
            ?? throw new FileNotFoundException($"The program does not contain the shader {name}");
        return new StreamReader(stream).ReadToEnd();
    }
}
