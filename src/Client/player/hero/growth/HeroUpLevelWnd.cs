namespace Client;

/// <summary>
/// The window for training heroes. Depending on its type, it is for levels and breakthroughs, for awakenings, or for resetting specialities. The
/// heroes are on the left, the costs on the right. The window only changes when the servers update the hero's attributes.
/// </summary>
public sealed partial class HeroUpLevelWnd : BaseWnd, IGuideWindow
{
    const int Specialities = 4;

    [Argument] OpenHeroUpType m_opentype;
    [Argument] BaseData? m_data;
    [Node("WndBg/BaseWndTitle")] Node titlePlace;
    [Node("lefttop")] Node lefttop;
    [Node("contentNode")] Node m_contentNode;
    [Node("contentNode/roletexture")] Node m_roletexture;
    [Node("rightNode")] Node m_rightNode;
    [Node("NoneNode")] Node noneNode;
    [Node("rightNode/TipsGo")] Node tipsGo;
    [Node("rightNode/LevelUpNode/ClickBtn")] Node clickBtn;
    [Node("rightNode/LevelUpNode/ClickBtn/Label")] UILabel clickLb;
    [Node("rightNode/LevelUpNode/UpNeedNode")] Node m_upNeedNode;
    [Node("rightNode/LevelUpNode/UpdateSpecialNode")] Node m_updateSpecialNode;
    [Node("rightNode/LevelUpNode/WerakNeedNode")] Node m_weakNeedNode;

    Template m_herocellGo = null!, m_specialcellGo = null!, ChooseNodeGo = null!;
    BaseChooseHeroNode m_chooser = null!;
    RotateModel m_rotateModel = null!;
    RecordSubscriptions recordSubscriptions = null!;
    /// <summary>Whether the window was opened without a hero. If so, it selects the first available hero.</summary>
    bool m_showfirst;
    HeroLevels levels;
    long modelheroid;
    Coroutine[] rollingNumbers = [];

    long HeroId => m_data!.getValueInt64(ATTR_ID);

    public void ReGistTemplate(Template herocell, Template specialcell, Template choosenode)
    {
        m_herocellGo = herocell;
        m_specialcellGo = specialcell;
        ChooseNodeGo = choosenode;
    }

    public UIWidget? GetGuildArea() => m_chooser?.GetLowestLevelArea();

    protected override void OnArguments()
    {
        m_showfirst = m_data is null;
        DeselectCopies();
    }

    protected override void init()
    {
        AddTitleBar(titlePlace, help: ExplainDefine.ExplainType.TRAIN);
        m_rotateModel = m_roletexture.GetOrAdd<RotateModel>();
        (m_rotateModel.p_needDrag, m_rotateModel.p_needInitAction) = (true, false);
        recordSubscriptions = ListenToRecord((ATTR_SELF_EXP, expchange), (ATTR_LEVEL, levelchaneg), (ATTR_SELF_BETA, (_, _, _, _) => ShowForce()));
        m_expTween = expBar.Node.GetOrAdd<ExpChangebarTween>();
        m_expTween.SetBarUI(expBar, null, expThumb);
        valuePosition = attrValues[0].Node.LocalPosition;
        BrindleSDK.show_placement("training");
    }

    protected override void initFixLb()
    {
        string[] names = ["Attr_Key_4002", "Attr_Key_3016", "Attr_Key_3018"];
        for (var i = 0; i < names.Length; i++) attrNames[i].Text = Text(names[i]);
    }

    protected override void registEvent()
    {
        clickBtn.OnClick(OnClickBreak);
        EnableHeldTraining();
        yardBtn.OnClick(() =>
        {
            // Closes all windows first, since they would cover the Training Yard in the town.
            CloseAllWnd();
            TaskManager.Instance.openOtherWnd(TrainingYardGotoId, []);
        });
        tipsGo.OnClick(() => TipsManager.Instance.DirectOpenAttrTips(levels.BreakThroughs));
        foreach (var (i, slot) in breakSlots.Index()) slot.OnClick(() => onClickTips(i));
        RegisterAwakening();
        Subscribe(Event.HERO_STATECHANEG, id =>
        {
            if (m_data is null || !Node.ActiveInHierarchy) return;
            if (id == HeroId) AwaitGains();
            else if (m_opentype == OpenHeroUpType.BREAK) ExplainSharedTraining(id);
        });
    }

    protected override void initWnd()
    {
        MakeCells();
        SetMode();
        // Shows no hero until the list has selected one. The list selects none if there are no heroes, or if the requested hero is exploring.
        var requested = m_data;
        m_data = null;
        UpdateUI();
        var offered = OfferedHeroes();
        noneNode.Active = offered.Count == 0;
        m_chooser.SetData(new BaseChooseHeroNodeData
        {
            p_herodatas = offered,
            p_ischosefirst = m_showfirst,
            p_OnChooseHeroData = OnClickHero,
            p_showbreakNum = m_opentype == OpenHeroUpType.AWAKE,
        }, OpenChooseHeroType.HeroUplevel, requested);
        RefreshOnChange(RefreshCosts);
    }

    public override void completedOpen()
    {
        base.completedOpen();
        m_chooser.setDepth(getDepth() + 2);
    }

    public override void completeLoadAndOpen()
    {
        base.completeLoadAndOpen();
        // Reminds the player to choose a speciality only after the window has opened. Otherwise, the reminder would appear behind the window.
        HeroUpManager.Instance.TestChooseSpecial();
    }

    protected override void realCloseWndSelfAll() => GuideManager.Instance.TriggerEvent(GuideTriggerType.CloseWnd, MyWndname);

    protected override void onDestroyed()
    {
        Global.flyWordMgr?.destoryAllattrFly();
        Global.loadingMgr?.HideLoading(LoadingType.WIAIACTION);
    }

    public void OnClickHero(BaseData hero)
    {
        if (m_opentype == OpenHeroUpType.AWAKE) DeselectCopies();
        m_data = hero;
        recordSubscriptions.SwitchTo(hero);
        m_expTween.StopAction();
        gains = [];
        // Stops the numbers that are counting up, since they would end at the previous hero's values.
        StopRolling();
        foreach (var cell in specialCells) cell.setHerodata(hero);
        UpdateUI();
        if (HeroId == modelheroid) return;
        // Removes the texts about the previous hero's changes, which would appear over this hero.
        if (modelheroid != 0) FlyWordManager.Instance.destoryAllattrFly();
        modelheroid = HeroId;
        m_rotateModel.setData(hero, null);
    }

    void MakeCells()
    {
        if (m_chooser is not null) return;
        m_chooser = ChooseNodeGo.Create(lefttop).Add<BaseChooseHeroNode>();
        m_weakCell = m_herocellGo.Create(choseheroCell).Add<BaseHeroCell>();
        m_weakCell.setTouchEnable(false);
        m_weakCell.setButtomState(false);
        for (var i = 0; i < Specialities; i++)
        {
            specialCells[i] = m_specialcellGo.Create(specialPlaces[i]).Add<BaseSpecialCell>();
            specialCells[i].setspecialindex(i);
        }
    }

    void SetMode()
    {
        var (title, resources) = m_opentype switch
        {
            OpenHeroUpType.AWAKE => ("HEROUPLEVEL_WEAK", (ResourceTypeDefine.ITEM_PROTO_ID_FIVESTARTUP, ResourceTypeDefine.ITEM_PROTO_ID_FOURSTARTUP)),
            OpenHeroUpType.UPDATESPECIAL => ("HERO_RELEARN_STR", (ResourceTypeDefine.ITEM_PROTO_ID_UPDATESPECIAL, ResourceTypeDefine.PHYSICAL)),
            _ => ("HEROUPLEVEL_BREAK", (ResourceTypeDefine.ESSENCE, 0)),
        };
        m_baseWndTitle!.setTitle(Text(title));
        m_baseWndTitle.setResType(resources.Item1, resources.Item2);
        tipsGo.Active = m_opentype == OpenHeroUpType.BREAK;
        tipsNode.Active = m_opentype == OpenHeroUpType.AWAKE;
        infoNode.Active = false;
        if (m_opentype == OpenHeroUpType.AWAKE) UpdateWeakTips();
        if (m_opentype != OpenHeroUpType.BREAK) ShowPreviews(null);
    }

    List<BaseData> OfferedHeroes() => m_opentype switch
    {
        OpenHeroUpType.UPDATESPECIAL => HeroListManager.Instance.getAllHeroUpdateSpecial(),
        OpenHeroUpType.AWAKE when SettingManager.Instance.getWeakState() == 1 && HeroListManager.Instance.getHeroDataLock() is { Count: > 0 } grown => grown,
        _ => HeroListManager.Instance.getAllHeroData(),
    };

    void UpdateUI()
    {
        setNormalColor();
        (m_contentNode.Active, m_rightNode.Active) = (m_data is not null, m_data is not null);
        if (m_data is null) return;
        levels = HeroLevels.Of(m_data);
        ShowHero(m_data);
        updatespecialSkill();
        initexp();
        setBottomNode();
    }

    void setBottomNode()
    {
        clickBtn.Active = true;
        m_upNeedNode.Active = m_opentype == OpenHeroUpType.BREAK;
        m_weakNeedNode.Active = m_opentype == OpenHeroUpType.AWAKE;
        m_updateSpecialNode.Active = m_opentype == OpenHeroUpType.UPDATESPECIAL;
        ShowCosts();
    }

    /// <summary>
    /// Updates the costs, but not while the experience bar is moving. Otherwise, the button could offer a breakthrough before the player sees the
    /// new level.
    /// </summary>
    void RefreshCosts()
    {
        if (m_opentype != OpenHeroUpType.BREAK || !m_expTween.IsPlaying) ShowCosts();
    }

    void ShowCosts()
    {
        if (m_data is null) return;
        switch (m_opentype)
        {
            case OpenHeroUpType.AWAKE:
                UpdateWeak();
                break;
            case OpenHeroUpType.UPDATESPECIAL:
                UpdateSpecial();
                break;
            default:
                UpdateBreak();
                break;
        }
    }

    /// <summary>
    /// Trains or awakens the hero, or resets a speciality, depending on the window's purpose. If the hero is exploring, offers to call it back
    /// instead.
    /// </summary>
    void OnClickBreak()
    {
        if (StopHeldTraining() || m_data is null) return;
        RunIfAtHome(m_opentype switch
        {
            OpenHeroUpType.AWAKE => Awaken,
            OpenHeroUpType.UPDATESPECIAL => AskToReset,
            _ => TrainOrBreakThrough,
        });
    }

    void RunIfAtHome(Action action) => HeroListManager.Instance.RunIfAtHome(m_data!, action);
}
