namespace Client;

/// <summary>The figure that represents a zombie group, below the group's marker. It collapses when the group has been beaten.</summary>
public sealed class GroupFigure(ZombieTideRemainsPointVo data) : AnimMapSampleCreature(ModelIdOf(data.p_id))
{
    Node? m_place;

    public int GetPointId() => data.p_id;

    public void AddToPlace(Vector3 worldPos)
    {
        m_place = new Node("Group", BuildingCityManager.Instance.GetBuildingParent()) { Position = worldPos };
        CreateAnimCreature(null);
    }

    public void ShowState() => SetAction(data.GetIsDeaded() ? "weak" : "idle", null);

    public void SetShowInCamera(bool isshow) => m_place?.Active = isshow;

    public void OnBeClick() => ZombieTideManager.Instance.OpenGroup(data);

    public override void ToDestroy()
    {
        base.ToDestroy();
        if (m_place.Exists()) m_place.Destroy();
        m_place = null;
    }

    protected override void OnLoaded(BaseModel model)
    {
        var node = model.p_ModelNode!;
        UtilsGame.SetObjectLayer(Layer.Zombie, node, onlySetObjLayer: true);
        node.PutInto(m_place);
        ShowState();
    }

    static int ModelIdOf(int id) => zombie_proto.Instance._table is { Count: > 0 } all ? all[id % all.Count].modelId : 0;
}
