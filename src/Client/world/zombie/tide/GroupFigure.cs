namespace Client;

/// <summary>The figure that represents a zombie group, below the group's marker. It collapses when the group has been beaten.</summary>
public sealed class GroupFigure(ZombieTideRemainsPointVo data) : AnimMapSampleCreature(ModelIdOf(data.p_id))
{
    Node? m_groupNode;

    public int GetPointId() => data.p_id;

    public void AddToPlace(Vector3 worldPos)
    {
        m_groupNode = new Node("Group", BuildingCityManager.Instance.GetBuildingParent()) { Position = worldPos };
        CreateAnimCreature(null);
    }

    public void ShowState() => SetAction(data.GetIsDeaded() ? "weak" : "idle", null);

    public void SetShowInCamera(bool isshow) => m_groupNode?.Active = isshow;

    public void OnBeClick() => ZombieTideManager.Instance.OpenGroup(data);

    public override void ToDestroy()
    {
        base.ToDestroy();
        if (m_groupNode.Exists()) m_groupNode.Destroy();
        m_groupNode = null;
    }

    protected override void OnLoaded(BaseModel model)
    {
        var node = model.p_ModelNode!;
        UtilsGame.SetObjectLayer(Layer.Zombie, node, onlySetObjLayer: true);
        node.PutInto(m_groupNode);
        ShowState();
    }

    static int ModelIdOf(int id) => zombie_proto.Instance._table is { Count: > 0 } all ? all[id % all.Count].modelId : 0;
}
