namespace Renderer;

// Avoids a conflict with the icon package's namespace Material.
using Material = Engine.Material;

/// <summary>Finds the objects that a camera sees and those that cast shadows into its view.</summary>
sealed class SceneGatherer : IDisposable
{
    const float MinVisibleRatio = 0.0015f;
    /// <summary>Blob shadows are this far above the ground, so that paving stones do not hide them.</summary>
    const float BlobShadowHeight = 0.05f;
    static readonly Material plain = new("Wox/scene/common");
    /// <summary>One material for all shadow casters. Shadows have no colours, so casters with the same mesh can be drawn together.</summary>
    static readonly MaterialState caster = new(new ShaderKind(Paint.Lit), MaterialLook.Plain, null, 0);

    readonly MaterialStates materials = new();
    readonly List<GpuMesh> meshes = [];

    public DrawSet Seen { get; } = new();
    public DrawSet ShadowCasters { get; } = new();
    public bool DrawsShadows { get; private set; }
    public float Lamps { get; set; }
    /// <summary>
    /// The index of the pose for effects, among the poses of the visible objects. The vertices of effects already have world coordinates, so this
    /// pose only subtracts the camera's position.
    /// </summary>
    public int WorldPose { get; private set; }

    /// <param name="takes">Decides whether a visible object belongs in this image. If null, all visible objects do.</param>
    public void Gather(RenderScene scene, in VisibilityFilter sight, in CameraView view, Vector3 key, bool shadows, long frame, Func<MeshView, MaterialState, bool>? takes = null)
    {
        DrawsShadows = shadows;
        Seen.Clear();
        ShadowCasters.Clear();
        foreach (var item in scene.Views)
        {
            if (item.Mesh is not { } mesh || !sight.Includes(item.Node)) continue;
            ref readonly var matrix = ref item.Node.Matrix;
            var middle = Vector3.Transform(mesh.Bounds.Center, matrix) - view.Eye;
            var radius = mesh.Bounds.Size.Length() / 2 * LargestScale(matrix);
            var skin = item is SkinView { Bones.Length: > 0 } found ? found : null;
            // Enlarges the radius of figures, since their poses can reach beyond the bounds of the mesh.
            if (skin is not null) radius *= 1.5f;

            var seen = view.Sees(middle, radius) && radius > middle.Length() * MinVisibleRatio;
            var fall = key * Math.Max(0, (middle.Y + view.Eye.Y - item.GroundHeight) / key.Y);
            var casts = item.CastsShadow && shadows && view.Sees(middle - fall, radius * 1.6f);
            if (!seen && !casts) continue;

            var state = materials.Of(item.Material ?? plain, frame);
            if (state.Kind.IsFallbackShadow && shadows || state.Kind.NeedsLamps && Lamps <= 0) continue;
            if (takes?.Invoke(item, state) == false) continue;
            var gpu = GpuMesh.Of(mesh, frame, meshes);
            casts &= state.Kind.Paint == Paint.Lit && !state.IsTransparent;
            if (skin is not null)
            {
                if (seen) Seen.Add(skin, gpu, state, view.Eye);
                if (casts) ShadowCasters.Add(skin, gpu, state, view.Eye);
                continue;
            }
            var pose = new Instance(matrix, view.Eye, item.GroundHeight);
            if (state.Kind.IsFallbackShadow) pose.RowY.W += BlobShadowHeight;
            if (seen) Seen.Add(gpu, state, pose);
            if (casts) ShadowCasters.Add(gpu, caster, pose);
        }
        ShadowCasters.Finish(default);
        WorldPose = Seen.Finish(new Instance(Matrix4x4.Identity, view.Eye, 0));
    }

    /// <summary>Draws a single image, and then frees the meshes that were only loaded for it.</summary>
    public void ForOne(Action draw)
    {
        var known = meshes.Count;
        try
        {
            draw();
        }
        finally
        {
            for (var i = known; i < meshes.Count; i++) meshes[i].Unload();
            meshes.RemoveRange(known, meshes.Count - known);
        }
    }

    /// <summary>Frees everything that was last shown before the given frame.</summary>
    public void Sweep(long olderThan)
    {
        Seen.Forget();
        ShadowCasters.Forget();
        foreach (var mesh in meshes)
        {
            if (mesh.LastUse < olderThan) mesh.Unload();
        }
        meshes.RemoveAll(m => m.LastUse < olderThan);
        materials.Sweep(olderThan);
    }

    public void Dispose()
    {
        Sweep(long.MaxValue);
        Seen.Instances.Dispose();
        ShadowCasters.Instances.Dispose();
    }

    static float LargestScale(in Matrix4x4 m) => MathF.Sqrt(Math.Max(
        m.M11 * m.M11 + m.M12 * m.M12 + m.M13 * m.M13, Math.Max(
        m.M21 * m.M21 + m.M22 * m.M22 + m.M23 * m.M23,
        m.M31 * m.M31 + m.M32 * m.M32 + m.M33 * m.M33)));
}
