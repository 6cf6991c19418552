using ModelType = Client.BaseModel.ModelType;
using Rate = Client.ModelDefine.ModelShowRateType;

namespace Client;

/// <summary>
/// Shows a hero, monster or building in the texture of a window. Dragging turns the model, and a tap makes it take out or put away its weapon.
/// </summary>
public sealed partial class RotateModel : WoxComponent
{
    const int FeetHeightPercent = 20;
    const float Percent = 100;
    /// <summary>
    /// The height of the area that is visible around a hero in a conversation, in tiles. The same height is used for all heroes, so that all faces
    /// have the same size and position.
    /// </summary>
    const float TalkingHeight = 1.98f;
    /// <summary>The position of the face in conversations, as a fraction of the visible height.</summary>
    const float TalkingFaceFraction = 0.47f;
    const float DefaultSwing = 0.2f;

    // Settings. The window or its template must set them before a model is shown.
    /// <summary>Whether a tap makes the model take out or put away its weapon.</summary>
    [Authored] public bool p_needaction = true;
    /// <summary>Whether the model starts with its "show" action.</summary>
    [Authored] public bool p_needInitAction = true;
    /// <summary>Whether the model starts in its relaxed pose instead of its battle pose.</summary>
    [Authored] public bool p_InitNormalAction = true;
    [Authored] public bool p_needDrag;
    /// <summary>Whether the head keeps looking at the player while the player turns the model slightly.</summary>
    [Authored] public bool p_needHeadFace = true;
    [Authored] public bool p_haveaction = true;
    [Authored] public ModelType p_modeltype;
    /// <summary>The initial rotation of the model in degrees. NaN uses the angle from the model table.</summary>
    [Authored] public float p_modelEulerY = float.NaN;
    [Authored] public bool p_isneedSelfShadow;
    /// <summary>
    /// Whether temporary changes of the model's appearance, such as a flash, are updated in each frame. If not, a flash would never end.
    /// </summary>
    [Authored] public bool p_isneedUpdateMaterial;
    [Authored] public bool p_needBackGround;
    /// <summary>
    /// The extra space around the widget for swinging weapons, as a fraction of the widget's size. Large monsters need more space when they attack.
    /// </summary>
    [Authored] public float p_swing = DefaultSwing;
    [Authored] public bool p_needclearbackgroundcolor = true;

    object? template;
    Node? m_modelCamera;
    ModelViewCamera? m_modelviewcamera;
    HeadBoneFaceAnim? m_headface;
    int m_resId, m_rideId;
    Rate m_modelratetype = Rate.NORMAL;
    BaseData? m_roledata;
    Action? m_endcall;
    Vector3 m_modelPos;
    bool m_ishadinit, m_ishavedata;
    bool m_isShadow = true;
    bool m_isdynbonesenable, m_isdynbonesinaction;

    public BaseModel? p_rolemodel { get; private set; }
    public ActionController? p_actionController { get; private set; }

    public void setData(int resid, Action? endcall, int rideId = 0, BaseData? roledata = null, Rate ratetype = Rate.NORMAL)
    {
        m_resId = resid;
        m_endcall = endcall;
        m_rideId = rideId;
        m_roledata = roledata;
        m_modelratetype = ratetype;
        m_ishavedata = true;
        if (!m_ishadinit) Init();
        else if (m_modelviewcamera is not null) initModle();
    }

    /// <summary>Shows a hero in the colours that the player has chosen for its clothes.</summary>
    public void setData(BaseData roledata, Action? endcall, Rate ratetype = Rate.NORMAL) =>
        setData(roledata.getValueInt32(AttrKeyDefine.ATTR_CLOTH_DISPLAYID), endcall, 0, roledata, ratetype);

    public void setDataWithRateType(int resid, Rate ratetype, Action? endcall, int rideId = 0, BaseData? roledata = null) =>
        setData(resid, endcall, rideId, roledata, ratetype);

    public BaseData? GetData() => m_roledata;
    [ForScripts] public int getResId() => m_resId;

    /// <summary>Sets a fixed position for the model. Without this call, the position depends on the model's size.</summary>
    [ForScripts] public void setModelPosition(Vector3 pos)
    {
        m_modelPos = pos;
        m_modelviewcamera?.SetModuleViewPos(pos);
    }

    public void setShadowDisplay(bool isShow)
    {
        m_isShadow = isShow;
        p_rolemodel?.setShadowDisplay(isShow);
    }

    protected override void onEnabled() => m_modelCamera?.Active = true;

    protected override void onDisabled() => m_modelCamera?.Active = false;

    protected override void onDestroyed()
    {
        ReleaseModel();
        if (m_modelCamera.Exists()) m_modelCamera.Destroy();
        if (template is not null) GameInterface.sceneAssetMgr?.release(template);
    }

    protected override void OnUpdate()
    {
        if (p_rolemodel is not { IsLoadingModel: false }) return;
        if (p_isneedUpdateMaterial) p_rolemodel.onMaterialUpdate((int)MathF.Round(World.Clock.Delta * 1000));
        SetHairSwinging(m_isdynbonesenable, IsInAction(ActionNameDefine.ACTION_IDLE) || IsInAction(ActionNameDefine.ACTION_DISPLAY_IDLE));
    }

    void Init()
    {
        m_ishadinit = true;
        Node.OnPress(OnPress);
        Node.OnDrag(OnDrag);
        GameInterface.sceneAssetMgr!.getResourceInterface(PathManager.Instance.getUITemplatePath(ModelViewManager.CameraPath), loaded =>
        {
            if (IsDestroyed)
            {
                GameInterface.sceneAssetMgr.release(loaded);
                return;
            }
            template = loaded;
            if (loaded is Template studio) MakeCamera(studio);
            if (m_ishavedata && m_modelviewcamera is not null) initModle();
        });
    }

    void MakeCamera(Template studio)
    {
        m_modelCamera = studio.Create();
        m_modelviewcamera = m_modelCamera.Add(new ModelViewCamera { m_isNeedShadow = p_isneedSelfShadow });
        m_modelviewcamera.Init(m_modelratetype != Rate.MONSTER);
        if (p_needclearbackgroundcolor) m_modelviewcamera.setCameraBackColor();
        m_modelviewcamera.setBgVisible(p_needBackGround);
        // Adds space for swinging weapons, with two exceptions: speakers in conversations, who are cut off by the text box anyway, and views with a
        // background.
        if (m_modelratetype != Rate.SCENARIO && !p_needBackGround) m_modelviewcamera.Overhang = p_swing;
        var texture = Node.Get<UITexture>()!;
        var (width, height) = UIUtils.GetRenderTextureSize((int)texture.Width, (int)texture.Height);
        if (m_modelratetype == Rate.MONSTER) (width, height) = (width / 2, height / 2);
        // The texture includes the space for weapons. If this space is larger than usual, enlarges the texture too, so that the model keeps its
        // resolution and does not look blurred.
        if (p_swing > DefaultSwing)
            (width, height) = ((int)(width * (1 + 2 * p_swing) / (1 + 2 * DefaultSwing)), (int)(height * (1 + 2 * p_swing) / (1 + 2 * DefaultSwing)));
        // Lowers the resolution of speakers in conversations to save time, since two of them fill most of the screen.
        if (m_modelratetype == Rate.SCENARIO) (width, height) = (width * 3 / 4, height * 3 / 4);
        m_modelviewcamera.SetTargetTexture(Node, width, height);
        m_modelCamera.Active = IsLive;
    }

    void initModle()
    {
        if (p_rolemodel is { } shown && (m_resId == 0 || shown.p_modelId != m_resId || shown.p_ridemodelId != m_rideId)) ReleaseModel();
        Node.Active = m_resId != 0;
        m_modelviewcamera!.setModelEmpty(m_resId == 0);
        if (m_resId == 0)
        {
            End();
            return;
        }
        var model = p_rolemodel ??= ModelCacheManager.Instance.loadFromCacheOrCreate(m_resId, float.NaN, p_haveaction ? p_modeltype : ModelType.NAKED_NOACTION, m_rideId, 0);
        model.IsSelfShadow = p_isneedSelfShadow;
        if (m_roledata is not null) model.setData(m_roledata, true);
        model.asyncCreateModel(() =>
        {
            if (model == p_rolemodel) OnModelLoadEnd(model);
        });
    }

    void OnModelLoadEnd(BaseModel model)
    {
        if (p_actionController.Exists())
        {
            p_actionController.Reinit();
        }
        else
        {
            p_actionController = model.FatchActionController();
            p_actionController.initEventProc(null, model);
            p_actionController.SetUpdateModel(AnimatorMode.Unscaled);
        }
        model.setShadowDisplay(m_isShadow && !p_isneedSelfShadow);
        var row = model_config.Instance.FindById(m_resId);
        var yaw = !float.IsNaN(p_modelEulerY) ? p_modelEulerY : (p_modeltype == ModelType.NORMAL ? row?.angle : row?.battle_angle) ?? 0;
        var offset = p_modeltype == ModelType.BATTLE && row?.battle_offset is [var x, var y, var z, ..] ? new Vector3(x, y, z) : Vector3.Zero;
        model.SetDynBonesEnable(false);
        m_modelviewcamera!.setModelDisplay(model, offset, yaw, true, FeetHeightPercent);
        FaceThePlayer(model);
        FrameModel(model, row);
        (m_isdynbonesenable, m_isdynbonesinaction) = (p_needDrag, false);
        PlayFirstAction();
        End();
    }

    void FaceThePlayer(BaseModel model)
    {
        if (!p_needDrag || !p_needHeadFace || !model.GetIsHero()) return;
        if (m_headface.Exists()) m_headface.Destroy();
        m_headface = model.p_ModelNode!.Add<HeadBoneFaceAnim>();
        m_headface.Init(p_actionController!);
    }

    void FrameModel(BaseModel model, model_configItem? row)
    {
        if (m_modelPos != Vector3.Zero)
        {
            m_modelviewcamera!.SetModuleViewPos(m_modelPos);
            return;
        }
        if (row is null) return;
        if (m_modelratetype == Rate.SCENARIO && model.p_HeroNode is { } hero && hero.Get<Figure>()?.Model?.Recipe.Kind == "hero"
            && UtilsGame.GetChild(hero, CreatureDefine.BONE_HEAD_TOUCH_NAME) is { } face)
        {
            var height = TalkingHeight * model.getScale();
            m_modelviewcamera!.SetPositionByHegit(height, (int)(Percent * (TalkingFaceFraction - (face.Position.Y - hero.Position.Y) / height)));
            return;
        }
        var (rate, foot) = m_modelratetype switch
        {
            Rate.SMALL or Rate.BATTLE => (row.rate, row.footrate),
            Rate.SCENARIO => (row.rate3, row.footrate3),
            Rate.MONSTER => (row.rate4, row.footrate4),
            _ => (row.rate2, row.footrate2),
        };
        if (rate > 0) m_modelviewcamera!.SetPositionByHegit(model.p_height * Percent / rate, foot);
    }

    /// <summary>Sets whether hair and cloth can swing. They only swing while the model is idle.</summary>
    void SetHairSwinging(bool isEnabled, bool isIdle)
    {
        if (m_isdynbonesinaction == isIdle && m_isdynbonesenable == isEnabled) return;
        (m_isdynbonesenable, m_isdynbonesinaction) = (isEnabled, isIdle);
        p_rolemodel?.SetDynBonesEnable(isEnabled && isIdle);
    }

    void ReleaseModel()
    {
        if (p_rolemodel is null) return;
        p_rolemodel.DestroyActionController();
        if (m_headface.Exists()) m_headface.Destroy();
        ModelCacheManager.Instance.release(p_rolemodel, ModelCacheManager.PRIORITY_SINGLE_DISPLAY);
        p_rolemodel = null;
        p_actionController = null;
        m_headface = null;
    }

    void End() => CallOnce(ref m_endcall);
}
