namespace Client;

/// <summary>
/// Groups the town's buildings and plants by mesh. Only scripts use these groups. The renderer does not need them, since it always draws equal meshes
/// in one call.
/// </summary>
public sealed class CommandBufferShadowManager : BaseManager<CommandBufferShadowManager>
{
    readonly Dictionary<string, ShadowVertexCache> vertexCachePool = [];

    [ForScripts] public IReadOnlyDictionary<string, ShadowVertexCache> GetAllNeedShadow() => vertexCachePool;

    public void AddDrawShadowGo(BaseNeedShadowGo needshaodow, Layer layer)
    {
        if (needshaodow.GetSharedMesh() is not { } mesh) return;
        if (!vertexCachePool.TryGetValue(mesh.Name, out var group)) vertexCachePool[mesh.Name] = group = new ShadowVertexCache(mesh, layer);
        group.needShaodowGos.Add(needshaodow);
    }

    public void RemoveDrawShadowGo(BaseNeedShadowGo needshaodow)
    {
        if (needshaodow.GetSharedMesh() is not { } mesh || !vertexCachePool.TryGetValue(mesh.Name, out var group)) return;
        group.needShaodowGos.Remove(needshaodow);
        if (group.needShaodowGos.Count == 0) vertexCachePool.Remove(mesh.Name);
    }

    public void ClearAllShaodw() => vertexCachePool.Clear();

    public sealed record ShadowVertexCache(Mesh mesh, Layer layer)
    {
        public List<BaseNeedShadowGo> needShaodowGos { get; } = [];
    }
}
