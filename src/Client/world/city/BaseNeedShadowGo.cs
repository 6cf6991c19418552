using System.Numerics;

namespace Client;

/// <summary>Something in the city that casts a shadow.</summary>
public class BaseNeedShadowGo
{
    public virtual Mesh? GetSharedMesh() => null;
    public virtual MeshView? GetMeshRender() => null;
    public virtual Matrix4x4 GetWorldPosMatrix() => default;
    public virtual Matrix4x4 GetShadowMatrix() => default;
    public virtual bool GetIsNeedDraw() => true;
    public virtual bool GetIsTranspaent() => false;
    /// <summary>The alpha below which it casts none.</summary>
    public virtual float GetTranspaentCulloff() => 1;
    public virtual Material? GetMaterial() => null;
}
