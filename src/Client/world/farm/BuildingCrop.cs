namespace Client;

/// <summary>A plot of a field in the close-up view, with its crop and the markers above it.</summary>
public sealed class BuildingCrop(FarmLandGridVo plot) : BaseNeedShadowGo
{
    const float HEIGHT = 0.0001f;

    /// <summary>The size of a plot, in tiles.</summary>
    static readonly Vector2Int CROP_SIZE = new(2, 2);

    FarmLandGridVo m_data = plot;
    Node? m_cropGo;
    BaseModel? p_cropModel;
    BuildingCropHead? m_head;
    FarmPestHead? m_pesthead;
    FarmStealHead? m_stealHead;
    BaseEffect? m_ripeEffect;
    bool m_isdestroy, m_ischoosed, m_isincamrea = true;
    bool m_islasttimeripe = plot.GetIsRipe();

    public FarmLandGridVo GetData() => m_data;

    /// <summary>Whether the crop's model has loaded. Always true for an empty plot.</summary>
    public bool IsFinishedLoad => m_data.GetIsEmpty() || IsModelLoaded;

    bool IsModelLoaded => p_cropModel is { IsLoadingModel: false, p_ModelNode: not null };

    public bool GetIsSelfGo(Node node) => node == m_cropGo;

    public override bool GetIsNeedDraw() => m_isincamrea && m_meshrender is not null;

    /// <summary>Returns a plot's position relative to the centre of its field. The plots are numbered row by row, starting with 1.</summary>
    public static Vector3 PositionOf(int index, Vector2Int field)
    {
        var (columns, rows) = (Math.Max(1, field.x / CROP_SIZE.x), Math.Max(1, field.y / CROP_SIZE.y));
        var (row, column) = Math.DivRem(index - 1, columns);
        return new(CROP_SIZE.x * (column - (columns - 1) / 2f), HEIGHT, CROP_SIZE.y * (row - (rows - 1) / 2f));
    }

    public void CreateCrop(BuildingFarm farm)
    {
        m_cropGo = new Node("crop", farm.GetCropParent()) { Layer = Layer.Crop, LocalPosition = PositionOf(m_data.p_index, farm.GetBuildingData().P_WithOutDirectsize) };
        m_cropGo.Add(new BoxCollider { Size = new(CROP_SIZE.x, 1, CROP_SIZE.y) });
        m_cropGo.Active = m_isincamrea;
        DoModelChange();
    }

    public void ResetCropData(FarmLandGridVo data)
    {
        m_data = data;
        // The markers still refer to the old data object, so they have to be created again.
        DisposeSigns();
        OnFarmLandUpdateGrid();
    }

    public void OnFarmLandUpdateGrid()
    {
        m_islasttimeripe = m_data.GetIsRipe();
        DoModelChange();
    }

    /// <summary>If the crop has just become ripe, shows its ripe model and returns true.</summary>
    public bool OnFarmRipeRefresh()
    {
        if (m_islasttimeripe || !m_data.GetIsRipe()) return false;
        m_islasttimeripe = true;
        DoModelChange();
        return true;
    }

    public void SetIsChoosed(bool choosed)
    {
        if (m_ischoosed == choosed) return;
        m_ischoosed = choosed;
        TriggerCreateHead();
    }

    public void SetShowInCamera(bool isshow)
    {
        m_isincamrea = isshow;
        m_cropGo?.Active = isshow;
    }

    public void OnFarmLandPestSuc() => PlayRefreshEffect();
    public void OnFarmLandRootOutSuc() => PlayRefreshEffect();

    public void ToDestroy()
    {
        m_isdestroy = true;
        RemoveModel();
        if (m_cropGo.Exists()) m_cropGo.Destroy();
    }

    void PlayRefreshEffect()
    {
        if (m_cropGo is not null)
            EffectManager.Instance.createWorldEffect(GameValueDefine.EFFECT_ID_FARM_REFRESH, m_cropGo.Position, Vector3.Zero, false)?.play(null, 1, 1, false);
    }

    /// <summary>Replaces the model if the plot has a different crop now, or if the crop has become ripe.</summary>
    void DoModelChange()
    {
        var id = m_data.GetModelResId();
        if (p_cropModel is null ? id == 0 : p_cropModel.p_modelId == id)
        {
            TriggerCreateHead();
            return;
        }
        RemoveModel();
        if (id == 0) return;
        var model = p_cropModel = ModelCacheManager.Instance.loadFromCacheOrCreate(id, float.NaN, BaseModel.ModelType.BUILDING, 0, 0);
        model.asyncCreateModel(() =>
        {
            if (m_isdestroy || p_cropModel != model) return;
            PlaceModel(model);
            TriggerCreateHead();
        });
    }

    void PlaceModel(BaseModel model)
    {
        var node = model.p_ModelNode!;
        node.PutInto(m_cropGo);
        m_meshrender = model.p_HeroNode!.GetAll<MeshView>(includeInactive: true).FirstOrDefault();
        // Disables the colliders of the crop's model, since the plot has a collider of its own for touches.
        foreach (var box in node.GetAll<BoxCollider>(includeInactive: true)) box.Enabled = false;
    }

    void RemoveModel()
    {
        DisposeSigns();
        m_meshrender = null;
        if (p_cropModel is null) return;
        foreach (var box in p_cropModel.p_ModelNode?.GetAll<BoxCollider>(includeInactive: true) ?? []) box.Enabled = true;
        ModelCacheManager.Instance.release(p_cropModel);
        p_cropModel = null;
    }

    /// <summary>Creates or removes the plot's markers. They are attached to the crop's model, so there are none until it has loaded.</summary>
    void TriggerCreateHead()
    {
        if (!IsModelLoaded)
        {
            DisposeSigns();
            return;
        }
        var (heads, isAtHome) = (HeadManager.Instance, BuildingCityManager.Instance.P_IsInSelfBuildingScene);
        Show(ref m_head, m_ischoosed, () => heads.createBuildingCropHead(p_cropModel!, m_data));
        Show(ref m_pesthead, m_data.GetIsHadPest(), () => heads.createBuildingCropPestHead(p_cropModel!, m_data));
        Show(ref m_stealHead, !isAtHome && m_data.GetIsCanBeSteal(MainCharManager.Instance.getAttrValueInt64(AttrKeyDefine.ATTR_ID)), () => heads.createFarmStealHead(p_cropModel!, m_data));
        if (!isAtHome || !m_data.GetIsRipe()) BaseEffect.End(ref m_ripeEffect);
        else if (m_ripeEffect is null)
        {
            m_ripeEffect = EffectManager.Instance.createEffectByModel(GameValueDefine.EFFECT_ID_BUILDING_FARM_RIPE, p_cropModel!);
            m_ripeEffect?.play(null, 1, 1, false);
        }
    }

    static void Show<T>(ref T? head, bool isWanted, Func<T> make) where T : BaseHead
    {
        if (isWanted) head ??= make();
        else HeadManager.Remove(ref head);
    }

    void DisposeSigns()
    {
        HeadManager.Remove(ref m_head);
        HeadManager.Remove(ref m_pesthead);
        HeadManager.Remove(ref m_stealHead);
        BaseEffect.End(ref m_ripeEffect);
    }
}
