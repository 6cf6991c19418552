using System.Runtime.InteropServices;

namespace Renderer;

/// <summary>Draws the interface. Sprites and texts share a draw call. All colours are premultiplied by their alpha.</summary>
public sealed unsafe class UiPainter : IDisposable
{
    /// <summary>The maximum number of quads in a draw call. With more quads, 16-bit indices could not refer to all vertices.</summary>
    const int QuadsPerCall = 16384;

    /// <summary>Shader programs that can read one, two, four and eight atlas pages. Each is created when it is first needed.</summary>
    readonly UiProgram?[] programs = new UiProgram?[4];
    readonly List<int> needed = [];
    UiProgram? program;
    Vector2 scale;
    readonly AtlasTextures atlas;
    readonly uint array = Gl.MakeVertexArray();
    readonly uint indices;
    uint vertices;
    int vertexCapacity;
    (DrawList? List, int Version) shown;

    internal UiPainter(UiArt art)
    {
        Textures.Painter = new PicturePainter(art).Paint;
        atlas = new AtlasTextures(art.Atlas);
        indices = LoadIndices();
    }

    public int DrawCalls { get; private set; }

    /// <summary>
    /// Draws a component that is neither a sprite nor text, such as a 3D model. The arguments are the component, its clip and its alpha.
    /// </summary>
    public Action<Component, Vector4, float>? DrawComponent { get; set; }

    /// <param name="width">The width of the screen in units. A negative value mirrors the interface.</param>
    /// <param name="height">The height of the screen in units.</param>
    public void Draw(DrawList list, float width, float height)
    {
        DrawCalls = 0;
        if (list.Commands.Count == 0) return;
        scale = new Vector2(2 / width, 2 / height);
        LoadTextures(list);
        Upload(list);
        Begin();
        for (var i = 0; i < list.Commands.Count; i++)
        {
            ref readonly var command = ref CollectionsMarshal.AsSpan(list.Commands)[i];
            if (command.CustomDrawing is { } foreign)
            {
                End();
                DrawComponent?.Invoke(foreign, command.Clip, command.Alpha);
                Begin();
                continue;
            }
            UseProgram(needed[i]);
            Draw(command);
        }
        End();
    }

    /// <summary>
    /// Loads all textures before anything is drawn. Loading a texture can include rendering a 3D scene, which would discard everything drawn so far
    /// in this frame.
    /// </summary>
    static void LoadTextures(DrawList list)
    {
        foreach (ref readonly var command in CollectionsMarshal.AsSpan(list.Commands))
            if (command.Texture is { } texture) TextureOf(texture);
    }

    void Draw(in UiCommand command)
    {
        if (command.Texture is not null) Gl.BindTexture(0, TextureOf(command.Texture));
        var last = command.FirstVertex + command.VertexCount;
        for (var first = command.FirstVertex; first < last; first += QuadsPerCall * 4)
        {
            DescribeVertices(first);
            var quads = Math.Min(last - first, QuadsPerCall * 4) / 4;
            Gl.DrawIndexed(quads * 6);
            DrawCalls++;
        }
        if (command.Texture is not null) atlas.Bind();
    }

    static uint TextureOf(object texture)
    {
        if (texture is Engine.Material material) texture = material.Textures.GetValueOrDefault("_MainTex") ?? texture;
        return Textures.Of(texture);
    }

    void UseProgram(int index)
    {
        var next = programs[index] ??= new UiProgram(1 << index);
        if (next == program) return;
        program = next;
        program.Use(scale);
    }

    /// <summary>Finds out which program each command needs, depending on the highest atlas page that it uses.</summary>
    void FindPrograms(DrawList list)
    {
        needed.Clear();
        foreach (ref readonly var command in CollectionsMarshal.AsSpan(list.Commands))
        {
            var last = 0f;
            if (command.Texture is null)
            {
                for (var quad = 0; quad < command.VertexCount; quad += 4) last = Math.Max(last, list.Vertices[command.FirstVertex + quad].Page);
            }
            needed.Add(last < 1 ? 0 : last < 2 ? 1 : last < 4 ? 2 : 3);
        }
    }

    void Begin()
    {
        Gl.DisableDepthTest();
        Gl.DisableCulling();
        Gl.EnableBlending();
        Gl.SetBlending(Blending.Premultiplied);
        program = null;
        atlas.Bind();
        Gl.BindVertexArray(array);
        Gl.BindVertices(vertices);
        Gl.BindIndices(indices);
    }

    static void End()
    {
        Gl.BindVertexArray(0);
        Gl.BindVertices(0);
        GlProgram.UseNone();
        AtlasTextures.Release();
        Gl.EnableCulling();
    }

    void Upload(DrawList list)
    {
        atlas.Refresh();
        if (shown != (list, list.Version) || needed.Count != list.Commands.Count) FindPrograms(list);
        if (shown == (list, list.Version)) return;
        shown = (list, list.Version);
        if (list.VertexCount > vertexCapacity) ResizeVertexBuffer(list.Vertices.Length);
        fixed (UiVertex* from = list.Vertices)
        {
            Gl.UpdateVertices(vertices, from, list.VertexCount * sizeof(UiVertex), vertexCapacity * sizeof(UiVertex));
        }
    }

    void ResizeVertexBuffer(int count)
    {
        if (vertices != 0) Gl.DeleteBuffer(vertices);
        vertexCapacity = count;
        vertices = Gl.LoadVertices(null, count * sizeof(UiVertex), true);
    }

    static readonly (int Parts, int Kind, int Offset)[] fields =
    [
        DescribeField(2, Gl.Float, nameof(UiVertex.Position)), DescribeField(2, Gl.Float, nameof(UiVertex.Uv)), DescribeField(4, Gl.Byte, nameof(UiVertex.Color)),
        DescribeField(2, Gl.Float, nameof(UiVertex.Look)), DescribeField(4, Gl.Float, nameof(UiVertex.Clip)),
    ];

    static (int, int, int) DescribeField(int parts, int kind, string name) => (parts, kind, (int)Marshal.OffsetOf<UiVertex>(name));

    static void DescribeVertices(int first)
    {
        for (var slot = 0u; slot < fields.Length; slot++)
        {
            var (parts, kind, offset) = fields[slot];
            Gl.SetAttribute(slot, parts, kind, sizeof(UiVertex), first * sizeof(UiVertex) + offset);
        }
    }

    uint LoadIndices()
    {
        var order = new ushort[QuadsPerCall * 6];
        for (var quad = 0; quad < QuadsPerCall; quad++)
        {
            ReadOnlySpan<int> corners = [0, 1, 2, 0, 2, 3];
            for (var i = 0; i < 6; i++) order[quad * 6 + i] = (ushort)(quad * 4 + corners[i]);
        }
        Gl.BindVertexArray(array);
        fixed (ushort* from = order)
        {
            var buffer = Gl.LoadIndices(from, order.Length * sizeof(ushort), false);
            Gl.BindVertexArray(0);
            return buffer;
        }
    }

    public void Dispose()
    {
        Gl.DeleteVertexArray(array);
        Gl.DeleteBuffer(vertices);
        Gl.DeleteBuffer(indices);
        atlas.Dispose();
        foreach (var each in programs) each?.Dispose();
    }
}
