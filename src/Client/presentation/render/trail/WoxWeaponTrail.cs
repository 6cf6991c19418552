namespace Client;

/// <summary>
/// A ribbon of light that follows a blade and fades. Several positions of the blade are calculated for each frame, so that even fast strokes leave a
/// smooth curve. While <see cref="time"/> is 0, there is no trail.
/// </summary>
public sealed class WoxWeaponTrail : Component
{
    const int IndicesPerQuad = 6;

    /// <summary>Past positions of the blade, newest first.</summary>
    readonly List<TronTrailSection> sections = [];
    Mesh? mesh;

    [Authored] public float height { get; set; } = 2;
    /// <summary>How long each part of the trail stays visible, in seconds.</summary>
    [Authored] public float time { get; set; } = 2;
    [Authored] public bool alwaysUp { get; set; }
    [Authored] public float minDistance { get; set; } = 0.1f;
    /// <summary>How fast <see cref="time"/> approaches <see cref="desiredTime"/>, per second.</summary>
    [Authored] public float timeTransitionSpeed { get; set; } = 1;
    [Authored] public float desiredTime { get; set; } = 2;
    [Authored] public Color startColor { get; set; } = Color.White;
    [Authored] public Color endColor { get; set; } = Color.White with { A = 0 };
    [Authored] public int SortIngInLayer { get; set; }

    public int SectionCount => sections.Count;

    public void Itterate(float itterateTime)
    {
        var position = Node.Position;
        if (sections.Count > 0 && Vector3.DistanceSquared(sections[0].point, position) <= minDistance * minDistance) return;
        sections.Insert(0, new TronTrailSection(position, alwaysUp ? Vector3.UnitY : Node.Up, itterateTime));
    }

    public void UpdateTrail(float currentTime, float deltaTime)
    {
        while (sections.Count > 0 && currentTime > sections[^1].time + time) sections.RemoveAt(sections.Count - 1);
        if (mesh is null) return;
        if (sections.Count < 2)
        {
            Clear();
            return;
        }
        Build(currentTime);
        var maxChange = timeTransitionSpeed * deltaTime;
        time += Math.Clamp(desiredTime - time, -maxChange, maxChange);
    }

    public void ClearTrail()
    {
        desiredTime = time = 0;
        if (sections.Count == 0) return;
        sections.Clear();
        Clear();
    }

    protected override void OnStart()
    {
        var view = Node.GetOrAdd<MeshView>();
        mesh = view.Mesh = new Mesh(nameof(WoxWeaponTrail));
        view.CastsShadow = false;
        view.Material = view.Material?.Copy() ?? new Material("Wox/Particles/Additive");
        view.Material.Queue += SortIngInLayer;
        var animator = Node.GetInParents<Animator>();
        // An animator without states only moves a part of the figure. If this is such an animator, uses the figure's own animator instead, which is
        // on a parent node.
        if (animator is { States: null, Node.Parent: { } above }) animator = above.GetInParents<Animator>() ?? animator;
        if (animator is null) Log.Error($"{Node.Path}: NO ANIMATOR");
        else animator.Node.GetOrAdd<WoxWeaponTrailController>().AddTrail(this);
    }

    void Build(float currentTime)
    {
        Reserve(sections.Count);
        var vertices = mesh!.Vertices;
        for (var i = 0; i < sections.Count; i++)
        {
            var section = sections[i];
            var age = i == 0 ? 0 : Math.Clamp((currentTime - section.time) / time, 0, 1);
            var color = Color.From(Vector4.Lerp(startColor.ToVector(), endColor.ToVector(), age));
            vertices[2 * i] = Corner(section.point, 0);
            vertices[2 * i + 1] = Corner(section.point + section.upDir * height, 1);

            Vertex Corner(Vector3 position, float side) =>
                new() { Position = Node.ToLocal(position), Uv = new Vector2(age, side), Color = color, Glow = byte.MaxValue, Weight = byte.MaxValue };
        }
        // Moves unused vertices to a single point, where they are invisible.
        for (var i = 2 * sections.Count; i < vertices.Length; i++) vertices[i] = vertices[2 * sections.Count - 1];
        mesh.Changed();
    }

    /// <summary>
    /// Ensures that the mesh has space for a number of sections. Its size is always a power of two, so that it rarely has to grow when the trail
    /// becomes longer.
    /// </summary>
    void Reserve(int count)
    {
        if (mesh!.Vertices.Length >= 2 * count) return;
        var room = (int)BitOperations.RoundUpToPowerOf2((uint)count);
        mesh.Vertices = new Vertex[2 * room];
        mesh.Indices = new int[(room - 1) * IndicesPerQuad];
        for (var i = 0; i < room - 1; i++)
        {
            ReadOnlySpan<int> quad = [2 * i, 2 * i + 1, 2 * i + 2, 2 * i + 2, 2 * i + 1, 2 * i + 3];
            quad.CopyTo(mesh.Indices.AsSpan(i * IndicesPerQuad));
        }
    }

    void Clear()
    {
        if (mesh is null or { Vertices.Length: 0 }) return;
        (mesh.Vertices, mesh.Indices) = ([], []);
        mesh.Changed();
    }
}
