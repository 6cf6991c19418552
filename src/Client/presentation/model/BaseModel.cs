namespace Client;

/// <summary>
/// A figure, building or object in a scene. Consists of a main model and, for riders, the model of a mount. Both are below a common root node. The
/// attributes in m_data determine the appearance.
/// </summary>
public sealed partial class BaseModel
{
    /// <summary>The purpose of a model, which determines its actions, materials and effects.</summary>
    public enum ModelType
    {
        NORMAL = 0,
        NAKED_NOACTION = 1,
        BATTLE = 2,
        NORMAL_BATTLEACTION = 3,
        CAMP = 4,
        BUILDING = 5,
        ANIM_CREATURE = 6,
    }

    readonly ModelType m_modelType;
    BaseData m_data = new();
    Vector3 m_scale;

    /// <param name="scale">NaN uses the scale from the model's row.</param>
    public BaseModel(int modelId, int arm, ModelType modelType, float scale, int rideprotoId, int ridegradelevelid)
    {
        m_data.init(AttrKeyDefine.ATTR_CLOTH_DISPLAYID, modelId);
        m_data.init(AttrKeyDefine.ATTR_ARM_DISPLAYID, arm);
        p_modelId = modelId;
        m_modelType = modelType;
        m_scale = float.IsNaN(scale) ? Vector3.Zero : new Vector3(scale);
    }

    /// <summary>Whether the model casts a shadow on itself. Must be set before the model loads.</summary>
    public bool IsSelfShadow { get; set; }

    public int p_modelId { get; private set; }

    public int p_ridemodelId { get; set; }

    // The size of the model, in tiles.
    public float p_height { get; set; }
    public float p_width { get; set; }
    public float p_depth { get; set; }

    public string p_resPath { get; private set; } = "";

    public Node? p_ModelNode { get; private set; }

    public BaseSingleModel? p_mainModel { get; private set; }
    public BaseSingleModel? p_rideModel { get; private set; }
    public bool IsLoadingModel { get; private set; }
    public bool IsDestroyed { get; private set; }

    public Node? p_HeroNode => p_mainModel?.p_Node;
    public Node? p_RideNode => p_rideModel?.p_Node;
    public Animator? p_mainanimator => p_mainModel?.p_animator;

    /// <summary>
    /// How far the current animation has moved the figure horizontally. Objects at the figure's feet must move by the same distance. Null if there is
    /// no figure.
    /// </summary>
    internal Vector3? ClipOffset => !IsDestroyed && p_mainanimator is { } animator && animator.Exists() ? animator.ClipOffset with { Y = 0 } : null;

    model_configItem? Row => RowOf(m_data.getValueInt32(AttrKeyDefine.ATTR_CLOTH_DISPLAYID));

    public void setData(BaseData data, bool isUI)
    {
        m_data = data;
        p_modelId = data.getValueInt32(AttrKeyDefine.ATTR_CLOTH_DISPLAYID);
        if (!isUI) p_ridemodelId = 0;
    }

    [ForScripts] public void setDataValue(int key, object? value) => m_data.init(key, value);
    public object? getDataValue(int key) => m_data.get(key);
    public ModelType getModelType() => m_modelType;
    public bool GetIsHero() => p_mainModel?.p_modeltype == (int)BaseSingleModel.SingleModelType.CREATURE;
    public override string ToString() => p_resPath;

    public void setScale(float s) => setScale(new Vector3(s));

    public void setScale(Vector3 scale)
    {
        m_scale = scale;
        if (!IsLoadingModel && p_ModelNode.Exists()) resumeScale();
        Measure(Row);
    }

    public float getScale() => m_scale.X;
    public Vector3 getScaleVec3() => m_scale;

    public void resumeScale() => p_ModelNode?.LocalScale = Row is { mirror: 1 } ? m_scale with { X = -m_scale.X } : m_scale;

    public void setScaleTemp(float s) => p_ModelNode?.LocalScale = new Vector3(s);

    public void setBoneScale(float s) => setScaleTemp(s);

    void Measure(model_configItem? row)
    {
        if (row is null) return;
        p_width = m_scale.X * row.width / (float)Units.PerTile;
        p_height = m_scale.Y * row.height / (float)Units.PerTile;
        p_depth = m_scale.Z * row.depth / (float)Units.PerTile;
    }

    static model_configItem? RowOf(int modelId) => model_config.Instance.FindById(modelId);
}
