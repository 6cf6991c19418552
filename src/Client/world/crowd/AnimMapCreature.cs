namespace Client;

/// <summary>A creature in a crowd. <see cref="AnimationInstancingManager"/> groups it with other creatures that look the same.</summary>
public class AnimMapCreature(int modelId) : AnimMapBaseCreature<AnimMapCreatureActionController>(modelId), IAnimInstance
{
    MeshView? m_meshrender;

    Mesh IAnimInstance.sharedMesh => GetSharedMesh();
    Material IAnimInstance.sharedMaterial => GetSharedMaterial();

    public Mesh GetSharedMesh() => m_meshrender!.Mesh!;
    public MeshView? GetMeshRender() => m_meshrender;
    public Material GetSharedMaterial() => m_meshrender!.Material!;
    public float GetCurActionFrame() => m_actioncontroller!.GetCurActionFrame();
    public Matrix4x4 GetWorldPosMatrix() => m_meshrender!.Node.Matrix;
    public virtual bool GetIsNeedDraw() => true;

    /// <summary>Whether a node is outside the screen, so that it can be hidden.</summary>
    public bool IsCanCulling(Node tran)
    {
        if (CameraManager.Instance.GetWorldCamera() is not { } camera) return true;
        var position = new CameraView(camera, Screen.Width, Screen.Height).ToScreen(tran.Position);
        return position.X <= 0 || position.X >= Screen.Width || position.Y <= 0 || position.Y >= Screen.Height || position.Z <= camera.Near || position.Z >= camera.Far;
    }

    protected override void OnLoaded(BaseModel model)
    {
        m_meshrender = model.p_HeroNode!.GetAll<MeshView>(includeInactive: true).FirstOrDefault(view => view is { Mesh: not null, Material: not null });
        if (m_meshrender is not null) AnimationInstancingManager.Instance.AddDrawAnimapCreature(this, Layer.Character);
    }

    protected override void OnBeforeRelease(BaseModel model)
    {
        if (m_meshrender is not null) AnimationInstancingManager.Instance.RemoveDrawAnimapCreature(this);
        m_meshrender = null;
    }
}
