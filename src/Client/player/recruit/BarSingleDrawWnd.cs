using static Shared.BarDefine;

namespace Client;

/// <summary>Introduces a new hero. For heroes from the tavern, an animation at its door is shown first.</summary>
public sealed partial class BarSingleDrawWnd : BaseWnd
{
    /// <summary>A row in servant_hero_proto that is used if the hero's own row is missing.</summary>
    const int FallbackHeroId = 50302;
    /// <summary>The number of seconds between the end of the animation at the tavern's door and the hero's greeting.</summary>
    const float GreetingDelay = 0.1f;
    const float ModelTimeoutSeconds = 3;
    const float TextDelay = 0.3f, WeaponDelay = 0.6f, StarsDelay = 0.25f, StarInterval = 0.2f;
    const float StarWidth = 70;
    const int RareStars = 4;
    const string RareHeroPlacement = "heroget";

    [Argument] BarDrawSingleData m_data;
    [Asset("Prefabs/Item/" + PathManager.BAR_PLAT_MODEL_PATH + ".prefab")] Template platform;
    [Node("BarDrawSceneNode")] Node m_sceneNode;
    [Node] Node bgnode;
    [Node("bgnode/glowSp")] UISprite glowSp;
    [Node("bgnode/sparksSp")] UISprite sparksSp;
    [Node("bgnode/daisSp")] UISprite daisSp;
    [Node] UITexture roletexture;
    [Node] Node lefttop;
    [Node("lefttop/zhuangshi")] Node m_zhuangshi;
    [Node("lefttop/reward")] Node m_reward;
    [Node("lefttop/reward/rewardLb")] UILabel m_rewardLb;
    [Node("lefttop/RolePnael/rolePictexture")] Node m_rolePic;
    [Node] Node shownode;
    [Node("shownode/righttop/newtagsp")] Node m_newtag;
    [Node("shownode/righttop/heroinfo/star/startpos")] Node m_starPlace;
    [Node("shownode/righttop/heroinfo/star/startpos/starsp")] Node m_star;
    [Node("shownode/righttop/heroinfo/trendSp")] UISprite m_trendSp;
    [Node("shownode/righttop/heroinfo/nameLb")] UILabel m_nameLb;
    [Node("shownode/righttop/heroinfo/introduceLb")] UILabel m_introduceLb;
    [Node("shownode/righttop/next")] Node m_next;
    [Node("shownode/righttop/next/nextcollider")] Node m_nextcollider;
    [Node("shownode/Middle/action")] Node m_action;

    readonly StepList m_steps = new();
    readonly List<Node> m_stars = [];
    servant_hero_protoItem m_protodata = null!;
    RecruitmentButtons m_buttons = null!;
    BarDrawSceneController m_sceneAction = null!;
    Node? m_platform;
    Camera m_modelCamera = null!;
    Node m_modelPos = null!;
    BaseModel? m_heroModel;
    /// <summary>The hero greets the player as soon as both are true.</summary>
    bool isModelLoaded, isSceneOver;
    SelfLoadTexTure? m_rolePicTexLoad;
    Vector3 m_roleorigionpos;
    AudioSourceEvent m_audiosource = null!;
    QorPlayAnimtion m_anim = null!, m_zhangshiAnim = null!, m_rewardAnim = null!, m_newstarAnim = null!;

    static Vector3 ScenePos => new(1000, 1000, 1000);

    BarDrawFromType DrawSource => (BarDrawFromType)m_data.p_type;

    public bool GetIsNeedScene() => DrawSource == BarDrawFromType.BARDRAW;

    protected override void OnArguments() =>
        m_protodata = servant_hero_proto.Instance.FindById(m_data.p_hero_protoid) ?? servant_hero_proto.Instance.FindById(FallbackHeroId)!;

    protected override void init()
    {
        m_anim = Node.Add<QorPlayAnimtion>();
        m_zhangshiAnim = m_zhuangshi.Add<QorPlayAnimtion>();
        m_rewardAnim = m_reward.Add<QorPlayAnimtion>();
        m_newstarAnim = m_newtag.Add<QorPlayAnimtion>();
        m_rolePicTexLoad = m_rolePic.Add<SelfLoadTexTure>();
        m_roleorigionpos = m_rolePic.LocalPosition;
        m_star.Active = bgnode.Active = shownode.Active = lefttop.Active = false;
        m_anim.setAnimatorEnable(false);
        m_sceneAction = m_sceneNode.Add<BarDrawSceneController>();
        m_sceneAction.Init(roletexture);
        m_audiosource = Node.Add<AudioSourceEvent>();
        m_buttons = Node.Add<RecruitmentButtons>();
        m_buttons.Init(m_action, Hide);
        m_hadbackfunc = true;
    }

    protected override void onInitLoadCompleted()
    {
        m_platform = platform.Create();
        m_platform.Position = ScenePos;
        m_modelCamera = m_platform.Child("CameraPos").Get<Camera>()!;
        m_modelPos = m_platform.Child("CameraPos/ModelPosition");
        m_modelCamera.Node.Active = false;
    }

    protected override void registEvent() => m_nextcollider.OnClick(Hide);

    protected override void initWnd()
    {
        updateRolePicTexturePosition();
        ShowRarityColours();
        triggerInitWnd();
    }

    protected override void OnUpdate() => m_steps.Advance(World.Clock.Delta);

    protected override void onClickBackFunc()
    {
        if (m_buttons.IsShown) Hide();
    }

    protected override void onDestroyed()
    {
        if (Global.isSessionOpen) NotifyClosing();
        if (m_platform.Exists()) m_platform.Destroy();
    }

    void NotifyClosing()
    {
        ReleaseModel();
        // m_rolePicTexLoad only releases its texture automatically if its node has been visible at least once. Therefore, the texture is released
        // here.
        m_rolePicTexLoad?.ReleaseTex();
        if (m_data is null) return;
        if (DrawSource == BarDrawFromType.EXPLORE_PASS) GuideManager.Instance.TriggerEvent(GuideTriggerType.CloseWnd, MyWndname, m_data.p_hero_protoid);
        else GuideManager.Instance.TriggerEvent(GuideTriggerType.CloseWnd, MyWndname);
        // This window is also used for heroes from other sources. The saved recruits must only be cleared for heroes from the tavern.
        if (DrawSource == BarDrawFromType.BARDRAW) BarManager.ClearUnseenRecruits();
        Event.BAR_SUC_CLOSE.Publish(m_data.p_times_type);
        // Shows the banners of new achievements only now, since they would have covered the hero's stars.
        TipsManager.Instance.OpenAchieveTips();
    }

    void ShowRarityColours()
    {
        var tone = m_protodata.star switch { > RareStars => "ember", RareStars => "plum", HeroDefine.HERO_STAR_BLUE => "sky", _ => "leaf" };
        glowSp.SpriteName = $"glow_{tone}";
        sparksSp.SpriteName = $"sparks_{tone}";
        daisSp.SpriteName = $"dais_{tone}";
    }

    void updateRolePicTexturePosition()
    {
        if (model_config.Instance.FindById(m_protodata.resId) is not { } model) return;
        m_rolePicTexLoad!.LoadTeatureMat(PathManager.Instance.getHeroMat(model.role_path), null);
        if (model.collection_off is not [var x, var y, var scale, ..]) return;
        m_rolePic.LocalScale = new Vector3(scale / ModelDefine.PICTURE_SCALE_RATE);
        m_rolePic.LocalPosition = m_roleorigionpos + new Vector3(x, y, 0);
    }

    void triggerInitWnd()
    {
        if (m_protodata.star > RareStars) BrindleSDK.show_placement(RareHeroPlacement);
        m_steps.Clear();
        RemoveStars();
        ReleaseModel();
        shownode.Active = lefttop.Active = m_newtag.Active = bgnode.Active = false;
        m_modelCamera.Node.Active = m_modelPos.Active = isSceneOver = false;
        LoadModel();
        if (GetIsNeedScene())
        {
            m_sceneAction.PlaySceneShowAction(m_protodata.star, OnPlatActionEnd, m_protodata.resId);
            return;
        }
        ShowRewardTitle();
        OnPlatActionEnd();
    }

    void ShowRewardTitle()
    {
        m_reward.Active = DrawSource != BarDrawFromType.HEROCHIPS;
        m_rewardLb.Text = Text(DrawSource == BarDrawFromType.EXPLORE_PASS ? "BAR_SINGLE_EXPLORE_REWARD_STR" : "Common_TITLE_Reward_Str");
    }

    void OnPlatActionEnd()
    {
        bgnode.Active = m_modelCamera.Node.Active = m_modelPos.Active = true;
        roletexture.Source = m_modelCamera.Target = m_sceneAction.Target;
        if (GetIsNeedScene()) m_steps.After(GreetingDelay, OnPlatActionEffectEnd);
        else OnPlatActionEffectEnd();
    }

    void OnPlatActionEffectEnd()
    {
        isSceneOver = true;
        m_steps.After(ModelTimeoutSeconds, OnHeroActionEnd);
        if (isModelLoaded) PlayGreeting();
    }

    /// <summary>Loads the model during the animation at the tavern's door, so that the hero is ready when the animation ends.</summary>
    void LoadModel()
    {
        isModelLoaded = false;
        var model = m_heroModel = ModelCacheManager.Instance.loadFromCacheOrCreate(m_protodata.resId, float.NaN, BaseModel.ModelType.NORMAL, 0, 0);
        model.asyncCreateModel(() =>
        {
            if (model != m_heroModel) return;
            isModelLoaded = true;
            onHeroCreateEnd(model);
            if (isSceneOver) PlayGreeting();
        });
    }

    void onHeroCreateEnd(BaseModel model)
    {
        UtilsGame.SetObjectLayer(Layer.UIModel, model.p_ModelNode!, onlySetObjLayer: false);
        model.p_ModelNode!.PutInto(m_modelPos);
        SetModelDistance(model);
        PlayAction(ActionNameDefine.ACTION_DISPLAY_IDLE);
    }

    void PlayGreeting()
    {
        if (model_sound_config.Instance.FindById(m_heroModel!.p_modelId)?.obtain is { } voice)
            SoundManager.Instance.playRoleSoundByModelIdUseAudioSocus(m_audiosource, m_heroModel.p_modelId, voice, null);
        // If the model took too long to load, the text is already visible and must not appear a second time.
        if (shownode.Active) return;
        m_steps.Clear();
        m_steps.After(TextDelay, OnHeroActionEnd);
        m_steps.After(WeaponDelay, () => PlayAction(ActionNameDefine.ACTION_WEAPON_ON));
    }

    void PlayAction(string action) => m_heroModel!.FatchActionController().setAction(action, null);

    /// <summary>Sets the model's distance from the camera, so that the model fills the intended share of the view's height.</summary>
    void SetModelDistance(BaseModel model)
    {
        const float percent = 100;
        if (model_config.Instance.FindById(model.p_modelId) is not { rate5: > 0 } row) return;
        var height = model.p_height / (row.rate5 / percent);
        var away = height / MathF.Tan(m_modelCamera.FieldOfView * Angles.ToRadians / 2) / 2;
        m_modelPos.LocalPosition = new Vector3(m_modelPos.LocalPosition.X, height * row.footrate5 / percent - height / 2, away);
    }

    void OnHeroActionEnd()
    {
        _initAction();
        DoLeftTopAction();
        OnLeftTopActionEnd();
    }

    void _initAction()
    {
        (m_action.Active, m_next.Active) = (GetIsNeedScene(), !GetIsNeedScene());
        if (GetIsNeedScene()) m_buttons.Show(m_data.p_times_type);
    }

    void DoLeftTopAction()
    {
        lefttop.Active = true;
        m_zhuangshi.Active = DrawSource is BarDrawFromType.BARDRAW or BarDrawFromType.HEROCHIPS;
        m_reward.Active = !m_zhuangshi.Active;
        if (GetIsNeedScene()) m_zhangshiAnim.PlayAndReset("zhuangshi");
        else if (m_reward.Active) m_rewardAnim.PlayAndReset("reward");
    }

    void OnLeftTopActionEnd()
    {
        shownode.Active = true;
        m_nameLb.Text = Text(m_protodata.namekey);
        UIUtils.setStarlabelColor(m_nameLb, m_protodata.star);
        // If the player already has this hero, the text explains what the new copy can be used for.
        m_introduceLb.Text = Text(DrawSource == BarDrawFromType.BARDRAW && !m_data.p_isnew ? "BAR_KNOWN_GUEST_STR" : m_protodata.dialogkey);
        HeroUtil.SetBattleHeroTrendType(m_trendSp, m_protodata.trend);
        m_anim.PlayAndReset("BarSingleDrawWnd", OnWndActionEnd);
    }

    void OnWndActionEnd()
    {
        // Does nothing if the next recruitment has already started.
        if (!shownode.Active) return;
        m_newtag.Active = m_data.p_isnew;
        if (!m_data.p_isnew)
        {
            _initStar();
            return;
        }
        m_newstarAnim.PlayAndReset("newtagsp");
        m_steps.After(StarsDelay, _initStar);
    }

    void _initStar()
    {
        RemoveStars();
        for (var i = 0; i < m_protodata.star; i++)
        {
            var star = m_star.Clone(m_starPlace);
            star.LocalPosition = new Vector3(StarWidth * i, 0, 0);
            m_stars.Add(star);
            m_steps.After(StarInterval * i, () => ShowStar(star));
        }
    }

    static void ShowStar(Node star)
    {
        star.Active = true;
        SoundManager.Instance.playUIEffectSound("bar_star.mp3");
        star.Get<UIEffect>()?.play();
    }

    void RemoveStars()
    {
        foreach (var star in m_stars) star.Destroy();
        m_stars.Clear();
    }

    void ReleaseModel()
    {
        if (m_heroModel is not null) ModelCacheManager.Instance.release(m_heroModel, -1);
        m_heroModel = null;
    }
}
