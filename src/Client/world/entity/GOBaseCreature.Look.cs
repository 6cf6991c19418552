namespace Client;

// Changes the creature's size and visibility, and replaces its model temporarily.
public sealed partial class GOBaseCreature
{
    /// <summary>The key to pass to <see cref="addModelScale"/> when an action changes the creature's size.</summary>
    public const string MODEL_SCALE_KEY_ACTION_ACTOR = "action_actor";
    /// <summary>The key to pass to <see cref="addModelScale"/> when a skill's effect changes the creature's size.</summary>
    public const string MODEL_SCALE_KEY_SCALE_EFFECT = "skill_effect";
    /// <summary>The key to pass to <see cref="addModelScale"/> for the leader of a boss fight.</summary>
    public const string MODEL_SCALE_KEY_LEADER = "leader";

    const float EffectScalePerHeight = 0.5f;

    readonly List<BaseModel> m_avatarList = [];
    readonly Dictionary<string, Vector3> m_scaleList = [];
    BaseModel? m_modelAvatar;
    float m_oriHight;
    Vector3 m_oriScale = Vector3.One;
    bool m_isShowInBlackCamera;
    bool m_isHideInCamera;
    bool m_isselfVisible = true;

    /// <summary>The creature's own model, unless a temporary one replaces it.</summary>
    BaseModel? VisibleModel => m_modelAvatar ?? p_Model;

    public int GetCurSetMaterialEffectIndex() => isDesTroyed ? 0 : p_Model?.GetCurSetMaterialEffectIndex() ?? 0;

    public void setVisible(bool visible)
    {
        m_modelAvatar?.setVisble(visible);
        if (m_modelAvatar is null || !visible) p_Model?.setVisble(visible);
        setShadow(visible);
        m_isselfVisible = visible;
        updateHeadShow();
    }

    public bool getIsVisible() => m_isselfVisible;

    public void setShadow(bool visible)
    {
        if (ShadowManager.Instance.p_isDynamicShadow) return;
        m_modelAvatar?.setShadowDisplay(visible);
        p_Model?.setShadowDisplay(visible && m_modelAvatar is null);
    }

    /// <summary>Returns the node for markers above the creature. Null until the model has loaded.</summary>
    public Node? getBillBord() => VisibleModel?.p_Billboard;

    // Factors by which effects on this creature are enlarged, since effects are made for figures of normal size. getFxScale depends on the model's
    // scale, and getModelSizeFxScale on its height. getModelFxScale is the product of both.
    public float getFxScale() => p_Model?.getScale() ?? 1;
    public float getModelSizeFxScale() => Math.Max((p_Model?.p_height ?? 0) / getFxScale() * EffectScalePerHeight, 1);
    public float getModelFxScale() => getFxScale() * getModelSizeFxScale();

    public void addModelScale(string key, float rate) => addModelScale(key, new Vector3(rate));

    /// <summary>Scales the creature until the key is removed. If several keys are in use, their scales are multiplied.</summary>
    public void addModelScale(string key, Vector3 rate)
    {
        m_scaleList[key] = rate;
        updateModelScale();
    }

    public void removeModelScale(string key)
    {
        if (m_scaleList.Remove(key)) updateModelScale();
    }

    public override void setHideInCamera(bool hide)
    {
        if (m_isHideInCamera == hide) return;
        m_isHideInCamera = hide;
        updateHeadShow();
        MoveLayers(hide, Layer.Ignor_Character, Layer.Ignor_CharacterEffect);
    }

    /// <summary>Sets whether the creature stays bright while the rest of the scene is darkened.</summary>
    public void setShowInBlackCamera(bool show)
    {
        if (m_isShowInBlackCamera == show) return;
        m_isShowInBlackCamera = show;
        MoveLayers(show, Layer.Black_Character, Layer.Black_CharacterEffect);
    }

    /// <summary>Shows another model instead of the creature's own. The new model must already be loaded.</summary>
    public void setModelAvatar(BaseModel model)
    {
        var node = model.p_ModelNode!;
        node.PutInto(p_Model!.p_ModelNode);
        UtilsGame.SetObjectLayer(Layer.Character, node, onlySetObjLayer: true);
        var (previous, playing) = (VisibleModel!, Actions);
        m_avatarList.Add(model);
        m_modelAvatar = model;
        previous.setVisble(false);
        ChangeLook(playing);
    }

    /// <summary>Removes a temporary model. If this model is visible, the previous one appears again.</summary>
    public void removeAvatarModel(BaseModel model)
    {
        var (wasShown, playing) = (model == m_modelAvatar, Actions);
        if (!m_avatarList.Remove(model)) return;
        if (wasShown)
        {
            m_modelAvatar = m_avatarList.LastOrDefault();
            VisibleModel!.setVisble(m_isselfVisible);
            ChangeLook(playing);
        }
        ModelCacheManager.Instance.release(model);
    }

    void ChangeLook(ActionController? playing)
    {
        updateModelScale();
        setAvatarAction(m_modelAvatar, playing);
        updateHeadPos();
    }

    void updateModelScale()
    {
        if (p_Model is not { p_ModelNode: not null } model) return;
        if (m_modelAvatar is { } avatar)
        {
            var rate = avatar.p_height / m_oriHight;
            model.setBoneScale(rate);
            model.p_height = avatar.p_height;
            // Keeps the temporary model at its own size. As a child of the creature's own model, it would otherwise inherit that model's scale.
            avatar.resumeScale();
            avatar.p_ModelNode!.LocalScale /= rate;
            return;
        }
        var scale = m_oriScale;
        foreach (var rate in m_scaleList.Values) scale *= rate;
        model.setScale(scale);
    }

    void MoveLayers(bool away, Layer figure, Layer effects)
    {
        if (p_Model?.p_ModelNode is not { } node) return;
        Move(node, Layer.Character, figure);
        Move(node, Layer.CharacterEffect, effects);

        void Move(Node tree, Layer usual, Layer other) => UtilsGame.ChangeObjectLayer(away ? other : usual, tree, away ? usual : other);
    }
}
