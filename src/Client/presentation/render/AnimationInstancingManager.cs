namespace Client;

/// <summary>A small creature in a crowd, with a baked animation.</summary>
public interface IAnimInstance
{
    Mesh sharedMesh { get; }
    Material sharedMaterial { get; }
    bool GetIsNeedDraw();
    Matrix4x4 GetWorldPosMatrix();
    /// <summary>Returns the position in the animation, from 0 to 1.</summary>
    float GetCurActionFrame();
}

/// <summary>
/// Groups the small creatures of a scene by mesh and material. Scripts can use these groups. The renderer does not need them, since it always draws
/// equal meshes in one call.
/// </summary>
public sealed class AnimationInstancingManager : BaseManager<AnimationInstancingManager>
{
    readonly Dictionary<string, VertexCache> vertexCachePool = [];

    public IReadOnlyDictionary<string, VertexCache> GetAllVertexCache() => vertexCachePool;

    public void AddDrawAnimapCreature(IAnimInstance creature, Layer layer)
    {
        if (!vertexCachePool.TryGetValue(creature.sharedMesh.Name, out var mesh))
            vertexCachePool[creature.sharedMesh.Name] = mesh = new VertexCache(creature.sharedMesh, layer);
        if (!mesh.instanceBlockList.TryGetValue(creature.sharedMaterial, out var block)) mesh.instanceBlockList[creature.sharedMaterial] = block = [];
        block.Add(creature);
    }

    public void RemoveDrawAnimapCreature(IAnimInstance creature)
    {
        if (!vertexCachePool.TryGetValue(creature.sharedMesh.Name, out var mesh) || !mesh.instanceBlockList.TryGetValue(creature.sharedMaterial, out var block))
            return;
        block.Remove(creature);
        if (block.Count == 0) mesh.instanceBlockList.Remove(creature.sharedMaterial);
        if (mesh.instanceBlockList.Count == 0) vertexCachePool.Remove(creature.sharedMesh.Name);
    }

    public void ClearAnimation() => vertexCachePool.Clear();

    public sealed record VertexCache(Mesh mesh, Layer layer)
    {
        public Dictionary<Material, List<IAnimInstance>> instanceBlockList { get; } = [];
    }
}
