namespace Client;

/// <summary>Draws the whole mesh of its node in one colour. Other nodes with the same mesh keep their own colours.</summary>
public sealed class MeshColor : Component
{
    [Authored] public Color mColor = new(255, 0, 0);

    Mesh? m_mesh;
    Color? paintedColor;

    protected override void OnStart() => m_mesh = MeshPose.GetOwnMesh(Node);

    protected override void OnUpdate()
    {
        if (m_mesh is null || paintedColor == mColor) return;
        paintedColor = mColor;
        foreach (ref var vertex in m_mesh.Vertices.AsSpan()) vertex.Color = mColor;
        m_mesh.Changed();
    }
}

/// <summary>
/// The materials of a building's part before and after the building reaches a certain level. <see cref="BuildingMainBase"/> applies them.
/// </summary>
public sealed class MeshChangeMaterial : Component
{
    [Authored] public int p_changeLevel;
    [Authored] public Material? p_beforeMaterial;
    [Authored] public Material? p_aftermaterial;
}
