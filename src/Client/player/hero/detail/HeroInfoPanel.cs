namespace Client;

/// <summary>
/// Shows a hero as a portrait, or as a 3D model that the player can turn. Also shows the hero's name, stars and awakenings, and a button that
/// protects the hero from being dismissed.
/// </summary>
[Template("HeroInfo/HeroInfoPanel")]
public sealed partial class HeroInfoPanel : NewQorBaseCell<BaseData>
{
    const float PICTURE_SCALE_RATE = 1000;
    const int StarGap = 34;

    static readonly Vector3 shadow = new(10, 10, 0);

    /// <summary>Occurs when a model has loaded and its colours are known.</summary>
    public event Action? ModelShown;

    [Node("BgPanel")] Node m_bgPanel;
    [Node("rolePictexture/roletexture")] Node m_modeltex;
    [Node("rolePictexture/rolePictexture")] Node m_picture;
    [Node("rolePictexture/rolePictexture2")] Node m_pictureShadow;
    [Node("rolePictexture/roleClickArea")] Node m_clickarea;
    [Node("RoleInfo/nameLb")] UILabel m_nameLb;
    [Node("RoleInfo/lockBtn")] UISprite m_lockSp;
    [Node("RoleInfo/startNode/{0..4}")] UISprite[] m_stars;
    [Node("RoleInfo/wakeNode")] Node m_wakeNode;
    [Node("RoleInfo/wakeNode/{0..3}")] UISprite[] m_weakSp;
    [Node("RoleInfo/TrendSp")] UISprite m_trendSp;

    RotateModel m_rotateModel = null!;
    RecordSubscriptions recordSubscriptions = null!;
    Vector3 m_roleorigionpos;
    servant_hero_protoItem? m_protoData;
    OpenHeroInfotype m_opentype;
    bool m_isModel = true, m_needshowAction, m_islock;
    /// <summary>The ID and proto ID of the hero whose model was loaded last.</summary>
    (long, int) m_modelHero;

    public RotateModel getRoleModel() => m_rotateModel;

    /// <summary>Must be called before the first hero is shown.</summary>
    /// <param name="needshowAction">Whether a hero's model plays an animation when the model appears.</param>
    public void setInfoData(bool isModel, OpenHeroInfotype opentype, bool needshowAction)
    {
        m_isModel = isModel;
        m_opentype = opentype;
        m_needshowAction = needshowAction;
    }

    public void UpdateModel(bool isModel)
    {
        m_isModel = isModel;
        ChosePicorMod();
    }

    public void UpdateColor(IReadOnlyList<Ternary<int>> colours)
    {
        for (var i = 0; i < colours.Count; i++) m_rotateModel.SetCurMatDyeing(i + 1, colours[i]);
    }

    public void playersound(string name) => m_rotateModel.playRoleSound(name);

    public override void init()
    {
        m_rotateModel = m_modeltex.GetOrAdd<RotateModel>();
        m_rotateModel.p_isneedSelfShadow = m_rotateModel.p_needDrag = true;
        m_rotateModel.p_InitNormalAction = false;
        m_rotateModel.p_needInitAction = m_needshowAction;
        m_roleorigionpos = m_picture.LocalPosition;
        recordSubscriptions = ListenToRecord(
            (ATTR_IS_LOCKED, (_, _, locked, _) => lockUpdate(Convert.ToInt32(locked) == 1)),
            (ATTR_SELF_TINTS, (_, _, _, _) => m_rotateModel.OnTintChange()),
            (ATTR_WEAK_TIMES, (_, _, _, _) => ShowAwakenings()));
        m_bgPanel.Active = false;
    }

    protected override void registEvent()
    {
        m_lockSp.Node.OnSingleClick(onLockClick);
        m_trendSp.Node.OnClick(TipsManager.Instance.DirecOpenTrendTips);
        m_clickarea.OnClick(() => PopWindowManager.Instance.OpenOrNotify(WndNameDefine.SHARE_WND, m_data.getValueString(ATTR_PROTOID), ATTR_PROTOID));
    }

    protected override void initCell()
    {
        m_protoData = HeroUtil.Row(m_data);
        ChosePicorMod();
        updateUI();
        m_wakeNode.Active = m_opentype != OpenHeroInfotype.Proto;
        m_lockSp.Node.Active = m_opentype is not (OpenHeroInfotype.Proto or OpenHeroInfotype.OtherPlayer);
        // Listens for changes only if the hero has an ID. A hero without an ID comes from a table row, which never changes.
        recordSubscriptions.SwitchTo(m_data.getValueInt64(ATTR_ID) != 0 ? m_data : null);
    }

    protected override void onDestroyed() => Global.flyWordMgr?.destoryAllattrFly();

    void ChosePicorMod()
    {
        m_modeltex.Active = m_isModel;
        m_picture.Active = !m_isModel;
        m_pictureShadow.Active = !m_isModel;
        m_clickarea.Active = false;
        if (m_isModel) ShowModel(m_data);
        else if (model_config.Instance.FindById(m_protoData?.resId ?? 0) is { } model) ShowPicture(model);
    }

    void ShowModel(BaseData hero)
    {
        var shown = (hero.getValueInt64(ATTR_ID), hero.getValueInt32(ATTR_PROTOID));
        if (shown == m_modelHero) return;
        m_modelHero = shown;
        // Shows the loaded model only if the player has not switched to the portrait in the meantime.
        m_rotateModel.setData(hero, () =>
        {
            m_modeltex.Active = m_isModel;
            ModelShown?.Invoke();
        }, ModelDefine.ModelShowRateType.SMALL);
    }

    void ShowPicture(model_configItem model)
    {
        var path = PathManager.Instance.getHeroMat(model.role_path);
        m_pictureShadow.GetOrAdd<SelfLoadTexTure>().LoadTeatureMat(path, null);
        m_picture.GetOrAdd<SelfLoadTexTure>().LoadTeatureMat(path, _ =>
        {
            if (!IsDestroyed) m_clickarea.Active = !m_isModel;
        });
        if (model.collection_off is not [var x, var y, var scale, ..]) return;
        m_picture.LocalScale = m_pictureShadow.LocalScale = new Vector3(scale / PICTURE_SCALE_RATE, scale / PICTURE_SCALE_RATE, 1);
        m_picture.LocalPosition = m_roleorigionpos + new Vector3(x, y, 0);
        m_pictureShadow.LocalPosition = m_picture.LocalPosition - shadow;
    }

    void updateUI()
    {
        var stars = m_protoData?.star ?? 0;
        HeroUtil.setHeroName(m_nameLb, m_data);
        UIUtils.setStarlabelColor(m_nameLb, stars);
        HeroUtil.ShowStars(m_stars, stars, StarGap);
        ShowAwakenings();
        m_trendSp.SpriteName = HeroUtil.getHeroTrend(m_protoData?.trend ?? 0);
        ShowLock(m_data.getValueInt32(ATTR_IS_LOCKED) > 0);
    }

    void ShowAwakenings() => HeroUtil.ShowAwakenings(m_weakSp, m_data);

    void ShowLock(bool isLocked) => (m_islock, m_lockSp.SpriteName) = (isLocked, isLocked ? "suo" : "suo_weisuo");

    /// <summary>
    /// Asks the servers to lock or unlock the hero. The icon only changes after they have confirmed this. If the player taps again before the
    /// confirmation, the second request reverses the first one.
    /// </summary>
    void onLockClick()
    {
        m_islock = !m_islock;
        HeroInfoManager.Instance.ChangeLockState(m_data.getValueInt64(ATTR_ID), m_islock);
    }

    void lockUpdate(bool isLocked)
    {
        ShowLock(isLocked);
        if (Node.ActiveInHierarchy) Notify(isLocked ? "LOCK_SUC_STR" : "UNLOCK_SUC_STR");
    }
}
