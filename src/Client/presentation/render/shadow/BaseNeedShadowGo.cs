/*
 * Links a loaded model to the groups in CommandBufferShadowManager and answers queries about its
 * mesh, matrices and shadow material. AttachModel places the model, takes its first mesh view,
 * computes the shadow matrix and registers the object if it casts a shadow. DetachModel removes it
 * again. Without a mesh view, the mesh is null and the object counts as opaque.
 */
namespace Client;

/// <summary>An object in the town that casts a shadow once its model has loaded.</summary>
public class BaseNeedShadowGo
{
    const string Cutoff = "_Cutoff", Texture = "_MainTex", AlphaShadow = "Wox/scene/SceneAlphaShadow";

    protected MeshView? m_meshrender;
    Matrix4x4 m_shadowMatrix;
    Material? m_alphamaterial;

    public virtual Mesh? GetSharedMesh() => m_meshrender?.Mesh;
    public virtual MeshView? GetMeshRender() => m_meshrender;
    public virtual Matrix4x4 GetWorldPosMatrix() => m_meshrender?.Node.Matrix ?? default;
    [ForScripts] public virtual Matrix4x4 GetShadowMatrix() => m_shadowMatrix;
    public virtual bool GetIsNeedDraw() => true;
    public virtual bool GetIsTranspaent() => m_meshrender?.Material?.Has(Cutoff) == true;
    /// <summary>The alpha below which a pixel casts no shadow.</summary>
    [ForScripts] public virtual float GetTranspaentCulloff() => GetIsTranspaent() ? m_meshrender!.Material!.GetFloat(Cutoff) : 1;
    [ForScripts] public virtual Material? GetMaterial() => GetIsTranspaent() ? m_alphamaterial ??= MakeAlphaMaterial() : null;

    protected void AttachModel(BaseModel model, Node? parent, float groundHeight, bool castsShadow)
    {
        var node = model.p_ModelNode!;
        node.PutInto(parent);
        m_meshrender = model.p_HeroNode!.GetAll<MeshView>(includeInactive: true).FirstOrDefault();
        ProjectShadow(groundHeight);
        if (castsShadow) CommandBufferShadowManager.Instance.AddDrawShadowGo(this, node.Layer);
    }

    protected void DetachModel()
    {
        // Must come before the mesh view is cleared, because the manager finds the group through
        // this object's mesh.
        CommandBufferShadowManager.Instance.RemoveDrawShadowGo(this);
        m_meshrender = null;
    }

    protected void ProjectShadow(float groundHeight)
    {
        if (SceneManager.Instance.m_templateRoot?.Find("MainLight") is not { } light) return;
        // The plane is y = groundHeight: a height of 3 gives D = -3, so y - 3 = 0. The light's Z
        // axis is negated because the projection expects the direction towards the light.
        m_shadowMatrix = ShadowRenderer.UpdateShadowMatrix(Vector3.UnitY, -groundHeight, -Vector3.Transform(Vector3.UnitZ, light.Rotation), 0);
    }

    Material MakeAlphaMaterial()
    {
        var made = new Material(AlphaShadow);
        made.SetTexture(Texture, m_meshrender!.Material!.Textures.GetValueOrDefault(Texture));
        return made;
    }
}
