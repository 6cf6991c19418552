using System.Numerics;
using Engine;

namespace Renderer;

// A package owns a namespace of this name.
using Material = Engine.Material;

/// <summary>Finds what a camera sees and what throws shadows into its view.</summary>
sealed class SceneGatherer : IDisposable
{
    const float SmallestPart = 0.0015f;
    static readonly Material plain = new("Wox/scene/common");

    readonly Dictionary<Material, MaterialState> materials = [];
    readonly List<GpuMesh> meshes = [];
    readonly Material blot = new("Wox/Particles/AlphaBlend");
    readonly Mesh disc = MakeDisc();

    public SceneGatherer() => blot.Set("_Color", new Vector4(0.28f, 0.2f, 0.42f, 0.45f));

    public DrawSet Seen { get; } = new();
    public DrawSet Casters { get; } = new();
    /// <summary>Place among the seen poses of the one that moves the world to the camera.</summary>
    public int WorldPose { get; private set; }

    public void Gather(Scenery scenery, uint mask, in ViewFrame view, Vector3 key, bool shadows, long frame)
    {
        Seen.Clear();
        Casters.Clear();
        foreach (var item in scenery.Views)
        {
            if (item.Mesh is not { } mesh || !mask.Contains(item.Node.Layer)) continue;
            ref readonly var matrix = ref item.Node.Matrix;
            var middle = Vector3.Transform(mesh.Bounds.Center, matrix) - view.Eye;
            var radius = mesh.Bounds.Size.Length() / 2 * LargestScale(matrix);
            var skin = item is SkinView { Bones.Length: > 0 } found ? found : null;
            // Poses reach beyond the mesh at rest.
            if (skin is not null) radius *= 1.5f;

            var seen = view.Sees(middle, radius) && radius > middle.Length() * SmallestPart;
            var fall = key * Math.Max(0, (middle.Y + view.Eye.Y - item.GroundHeight) / key.Y);
            var casts = item.CastsShadow && shadows && view.Sees(middle - fall, radius * 1.6f);
            if (!seen && !casts) continue;

            var state = State(item.Material ?? plain, frame);
            var gpu = GpuMesh.Of(mesh, frame, meshes);
            casts &= state.Kind.Paint == Paint.Lit;
            if (skin is not null)
            {
                if (seen) Seen.Add(skin, gpu, state, view.Eye);
                if (casts) Casters.Add(skin, gpu, state, view.Eye);
                if (seen && !shadows && skin.CastsShadow) AddBlot(skin, mesh, view.Eye, frame);
                continue;
            }
            var pose = new Instance(matrix, view.Eye, item.GroundHeight);
            if (seen) Seen.Add(mesh, item.Material, gpu, state, pose);
            if (casts) Casters.Add(mesh, null, gpu, state, pose);
        }
        Casters.Finish(default);
        WorldPose = Seen.Finish(new Instance(Matrix4x4.Identity, view.Eye, 0));
    }

    /// <summary>Frees what no view has shown since a frame.</summary>
    public void Sweep(long olderThan)
    {
        Seen.Forget();
        Casters.Forget();
        foreach (var mesh in meshes)
        {
            if (mesh.LastUse < olderThan) mesh.Unload();
        }
        meshes.RemoveAll(m => m.LastUse < olderThan);
        foreach (var (material, state) in materials)
        {
            if (state.LastUse < olderThan) materials.Remove(material);
        }
    }

    public void Dispose()
    {
        Sweep(long.MaxValue);
        Seen.Instances.Dispose();
        Casters.Instances.Dispose();
    }

    MaterialState State(Material material, long frame)
    {
        if (!materials.TryGetValue(material, out var state)) materials[material] = state = new MaterialState(material);
        state.LastUse = frame;
        state.Refresh();
        return state;
    }

    void AddBlot(SkinView view, Mesh body, Vector3 eye, long frame)
    {
        var size = Math.Clamp(body.Bounds.Size.X * 0.4f, 0.35f, 2f);
        var place = Matrix4x4.CreateScale(size) * Matrix4x4.CreateTranslation(view.Node.Position with { Y = view.GroundHeight + 0.03f });
        Seen.Add(disc, blot, GpuMesh.Of(disc, frame, meshes), State(blot, frame), new Instance(place, eye, 0));
    }

    static float LargestScale(in Matrix4x4 m) => MathF.Sqrt(Math.Max(
        m.M11 * m.M11 + m.M12 * m.M12 + m.M13 * m.M13, Math.Max(
        m.M21 * m.M21 + m.M22 * m.M22 + m.M23 * m.M23,
        m.M31 * m.M31 + m.M32 * m.M32 + m.M33 * m.M33)));

    static Mesh MakeDisc()
    {
        const int corners = 20;
        var mesh = new Mesh("blot") { Vertices = new Vertex[corners], Indices = new int[(corners - 2) * 3] };
        for (var i = 0; i < corners; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / corners);
            mesh.Vertices[i] = new Vertex { Position = new Vector3(sin, 0, cos), Normal = Vector3.UnitY, Color = Color.White };
        }
        for (var i = 0; i < corners - 2; i++) (mesh.Indices[i * 3], mesh.Indices[i * 3 + 1], mesh.Indices[i * 3 + 2]) = (0, i + 1, i + 2);
        mesh.Changed();
        return mesh;
    }
}
