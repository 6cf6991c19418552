namespace Client;

public sealed class GuildTerritoryFacility(GTFacilityVo data)
{
    Node? m_facilityGo;
    bool m_isdestroy;
    bool m_ischoosed;

    public BaseModel? p_facilityModel { get; private set; }

    /// <summary>A marker above the facility. Only scripts create it.</summary>
    public BuildingHead? m_head { get; set; }

    /// <summary>Whether the model has been loaded. Also true if loading failed, so that the scene does not wait forever.</summary>
    public bool IsFinishedLoad => p_facilityModel is { IsLoadingModel: false };

    [ForScripts] public GTFacilityVo GetFacilityData() => data;

    /// <param name="endcall">Not used, but scripts that replace the method may need it.</param>
    public void CreateFacility(Action? endcall)
    {
        m_facilityGo = new Node("Facility", GuildTerritoryCityManager.Instance.GetFacilityParent());
        UpdateWorldPos(GuildTerritoryCityManager.Instance.GetTilePosToWorldPos(data.GetPosition()));
        LoadModel(createHead);
    }

    /// <summary>Replaces the model if the plot has received a facility of a different type.</summary>
    public void UpdateFacility()
    {
        if (p_facilityModel is null || p_facilityModel.p_modelId == data.GetModelResId()) return;
        ReleaseModel();
        LoadModel(null);
    }

    public void UpdateWorldPos(Vector3 worldpos)
    {
        m_facilityGo?.Position = worldpos;
        m_head?.updatePos();
    }

    public void SetIsChoosed(bool choosed)
    {
        if (m_ischoosed == choosed) return;
        m_ischoosed = choosed;
        if (IsFinishedLoad) _updateIsChoosed();
    }

    public bool GetIsSelfGo(Node go) => p_facilityModel is { p_HeroNode: { } node } && node == go;

    public void ToDestroy()
    {
        m_isdestroy = true;
        disPoseHead();
        ReleaseModel();
        if (m_facilityGo.Exists()) m_facilityGo.Destroy();
        m_facilityGo = null;
    }

    // Empty methods that scripts can replace to create, remove and update the marker.
    public void createHead() { }
    public void disPoseHead() { }
    public void _updateIsChoosed() { }

    void LoadModel(Action? loaded)
    {
        var model = p_facilityModel = ModelCacheManager.Instance.loadFromCacheOrCreate(data.GetModelResId(), float.NaN, BaseModel.ModelType.BUILDING, 0, 0);
        model.asyncCreateModel(() =>
        {
            if (m_isdestroy || p_facilityModel != model || model.p_ModelNode is not { } node) return;
            node.SetParent(m_facilityGo);
            (node.LocalPosition, node.LocalRotation) = (Vector3.Zero, Quaternion.Identity);
            loaded?.Invoke();
        });
    }

    void ReleaseModel()
    {
        ModelCacheManager.Instance.release(p_facilityModel);
        p_facilityModel = null;
    }
}
