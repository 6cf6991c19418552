namespace Client;

/// <summary>A box on a tile of the town that the player can open. The box's ID is the tile's coordinate.</summary>
public sealed class BilldingGridBox(int gridBoxId)
{
    BaseModel? m_boxModel;

    public int GetGridBoxId() => gridBoxId;

    public void CreateBox(Vector3 worldPos, Action? endcall)
    {
        m_boxModel = ModelCacheManager.Instance.loadFromCacheOrCreate(GameValueDefine.MODEL_ID_BUILDING_BOX, float.NaN, BaseModel.ModelType.NORMAL, 0, 0);
        m_boxModel.asyncCreateModel(() =>
        {
            var node = m_boxModel.p_ModelNode!;
            (node.Position, node.LocalRotation) = (worldPos, Quaternion.Identity);
            endcall?.Invoke();
        });
    }

    public bool GetIsSelfGo(Node go) => m_boxModel is { p_HeroNode: { } node } && node == go;

    public void OnBeClick() => BuildingManager.Instance.send_building_recv_grid_box_c2s(gridBoxId);

    public void ToDestroy()
    {
        ModelCacheManager.Instance.release(m_boxModel);
        m_boxModel = null;
    }
}
