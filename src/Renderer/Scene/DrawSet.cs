using System.Runtime.CompilerServices;

namespace Renderer;

/// <summary>All copies of one mesh with the same material. They are drawn in a single call.</summary>
sealed class Batch(GpuMesh mesh, MaterialState material)
{
    Instance[] items = new Instance[4];

    public GpuMesh Mesh { get; } = mesh;
    public MaterialState Material { get; } = material;
    public int Count { get; private set; }
    /// <summary>The index of this batch's first instance in the view's instance buffer.</summary>
    public int First { get; set; }
    public ReadOnlySpan<Instance> Items => items.AsSpan(0, Count);

    public void Clear() => Count = 0;

    public void Add(in Instance instance)
    {
        if (Count == items.Length) Array.Resize(ref items, Count * 2);
        items[Count++] = instance;
    }
}

/// <summary>A figure, whose bones are in <see cref="DrawSet.Bones"/>.</summary>
readonly record struct SkinnedItem(GpuMesh Mesh, MaterialState Material, int FirstBone, int Rows, float GroundHeight, float Distance);

/// <summary>A see-through object. Such objects are drawn one by one, the farthest first.</summary>
readonly record struct TransparentItem(float Distance, Batch? Batch, int Index);

/// <summary>Everything that is drawn in one pass over the scene. Reused for every view, so that no memory is allocated.</summary>
sealed class DrawSet
{
    readonly Dictionary<(GpuMesh, MaterialState), Batch> batches = new(ReferenceComparer.Instance);
    readonly List<Batch> used = [];
    Vector4[] bones = new Vector4[4096];
    int boneRows;

    public InstanceBuffer Instances { get; } = new();
    public List<Batch> Solid { get; } = [];
    public List<SkinnedItem> SkinnedItems { get; } = [];
    public List<TransparentItem> Transparent { get; } = [];
    public List<Batch> Flat { get; } = [];
    public bool HasGround { get; private set; }
    public bool IsEmpty => used.Count == 0 && SkinnedItems.Count == 0;

    public ReadOnlySpan<Vector4> Bones(in SkinnedItem skin) => bones.AsSpan(skin.FirstBone, skin.Rows);

    public void Clear()
    {
        foreach (var batch in used) batch.Clear();
        used.Clear();
        Solid.Clear();
        SkinnedItems.Clear();
        Transparent.Clear();
        Flat.Clear();
        boneRows = 0;
        HasGround = false;
    }

    /// <summary>Drops references to meshes and materials that may no longer exist.</summary>
    public void Forget()
    {
        Clear();
        batches.Clear();
    }

    public void Add(GpuMesh mesh, MaterialState state, in Instance instance)
    {
        if (!batches.TryGetValue((mesh, state), out var batch)) batches[(mesh, state)] = batch = new Batch(mesh, state);
        if (batch.Count == 0)
        {
            used.Add(batch);
            if (state.Kind.LiesFlat) Flat.Add(batch);
            else if (!state.IsTransparent) Solid.Add(batch);
            HasGround |= state.Kind.Paint == Paint.Ground;
        }
        if (state.IsTransparent && !state.Kind.LiesFlat) Transparent.Add(new TransparentItem(Distance(instance), batch, batch.Count));
        batch.Add(instance);
    }

    public void Add(SkinView view, GpuMesh gpu, MaterialState state, Vector3 eye)
    {
        var count = Math.Min(view.Bones.Length, SceneProgram.MaxBones);
        if (count < view.Bones.Length) Log.ErrorOnce($"The mesh \"{view.Mesh!.Name}\" has {view.Bones.Length} bones, but only {count} are supported");
        if (boneRows + count * 3 > bones.Length) Array.Resize(ref bones, bones.Length * 2);
        var skin = new SkinnedItem(gpu, state, boneRows, count * 3, view.GroundHeight - eye.Y, (view.Node.Position - eye).Length());
        for (var i = 0; i < count; i++)
        {
            ref readonly var bone = ref view.Bones[i].Matrix;
            var pose = new Instance(i < view.BindPoses.Length ? view.BindPoses[i] * bone : bone, eye, 0);
            bones[boneRows++] = pose.RowX;
            bones[boneRows++] = pose.RowY;
            bones[boneRows++] = pose.RowZ;
        }
        if (state.IsTransparent) Transparent.Add(new TransparentItem(skin.Distance, null, SkinnedItems.Count));
        SkinnedItems.Add(skin);
    }

    /// <summary>Sorts the objects and uploads their poses, together with an additional pose. Returns the index of the additional pose.</summary>
    public int Finish(in Instance extra)
    {
        Solid.Sort(static (a, b) => Key(a).CompareTo(Key(b)));
        Transparent.Sort(static (a, b) => b.Distance.CompareTo(a.Distance));
        Instances.Clear();
        foreach (var batch in used) batch.First = Instances.Add(batch.Items);
        var index = Instances.Add(new ReadOnlySpan<Instance>(in extra));
        Instances.Upload();
        return index;
    }

    static int Key(Batch batch) => batch.Material.Order * 8 + (int)batch.Material.Kind.Paint;

    static float Distance(in Instance pose) => new Vector3(pose.RowX.W, pose.RowY.W, pose.RowZ.W).Length();
}

/// <summary>Compares keys by reference, which is faster than comparing their content.</summary>
sealed class ReferenceComparer : IEqualityComparer<(GpuMesh Mesh, MaterialState State)>
{
    public static readonly ReferenceComparer Instance = new();

    public bool Equals((GpuMesh Mesh, MaterialState State) a, (GpuMesh Mesh, MaterialState State) b) =>
        ReferenceEquals(a.Mesh, b.Mesh) && ReferenceEquals(a.State, b.State);

    public int GetHashCode((GpuMesh Mesh, MaterialState State) key) =>
        RuntimeHelpers.GetHashCode(key.Mesh) * 31 + RuntimeHelpers.GetHashCode(key.State);
}
