namespace Client;

// Starts battles: loads the scene, the screen and the fighters, and plays the introduction before the fight.
public sealed partial class BattleManager
{
    const int DefaultMapId = 20001, MaxCloseUpRate = 1000;
    /// <summary>The loading progress, in percent, once the scene has loaded, and once the battle screen is open.</summary>
    const int ScenePercent = 49, ScreenPercent = 50;
    const string PointsPath = "Prefabs/Scenes/BaseBattlePoints/BaseBattlePoints.prefab", NoMusic = "0";
    /// <summary>The minimum height of the leader of a boss fight, in tiles. No hero is taller.</summary>
    const float MinLeaderHeight = 2;

    /// <summary>The token of the prologue battle in the analytics service.</summary>
    const string BeginningToken = "plot1b";

    AsyncTemplate? points;
    internal Node? p_battleposGo { get; set; }
    /// <summary>The number of the battle that is loading. Callbacks for earlier battles are ignored.</summary>
    int loadId;

    public BattleShowHandle? p_showHandle { get; private set; }

    public void createBattle(battle_data_init_s2c msg)
    {
        if (IsInbattleScene) BeforeLeaveBattle();
        p_data.initBattle(msg.instance_protoid, msg.attack, msg.defense, msg.random_key, msg.s_extra_args, msg.g_rewards, msg.extra_rewards, msg.kill_boss_rewards,
            msg.battle_outpostid, msg.is_won, msg.explore_stuffs);
        createBattleByData(ReplayType.NULL, (BattleType)msg.battle_type);
    }

    public void createReplyFromServer(battle_data replay, BattleType type, ReplayType replaytype)
    {
        if (IsInbattleScene) BeforeLeaveBattle();
        p_data.initBattle(replay.instance_protoid, replay.attack, replay.defense, replay.random_key, replay.s_extra_args);
        p_data.addSkillCommandSeqs(replay.commands, replay.teamskillIndexs, replay.extra_args);
        createBattleByData(replaytype, type);
    }

    /// <summary>Replays the battle that has just ended, from its first wave.</summary>
    public void createBattleReply()
    {
        var (type, replay) = (p_battleType, p_replayType);
        cleanBattle();
        p_data.p_currentdefendwave = p_data.FirstWave;
        p_data.UndoStuffChanges();
        createBattleByData(replay == ReplayType.NULL ? ReplayType.SINGLE_REPLAY : replay, type);
    }

    /// <summary>Starts the prologue battle. The servers have already sent its fighters.</summary>
    public void joinToPlotBattle()
    {
        BrindleSDK.adjust_track_event(BeginningToken);
        p_data.SkipWaves(PrologueProgress.Waves);
        createBattleByData(ReplayType.NULL, BattleType.PLOAT);
    }

    void createBattleByData(ReplayType replayType, BattleType battleType)
    {
        p_replayType = replayType;
        p_statu = BattleMgrStatu.START_UP;
        p_battleType = battleType;
        if (Rules.IsTrial) P_SkillCloseUpRate = MaxCloseUpRate;
        else if (!Rules.IsDuel && Outpost is { } outpost) P_SkillCloseUpRate = outpost.skillcloseup_rate;
        var map = FindMapId();
        LoadingManager.Instance.ShowLoading(LoadingType.CHANGE_SCENE, [map]);
        showBattleScene(map);
    }

    int FindMapId()
    {
        var stage = instance_proto.Instance.FindById(p_data.getCurrentInstaceId());
        if (stage is null) LoggerHelper.Error($"a battle takes place in {p_data.getCurrentInstaceId()}, which has no row in instance_proto");
        return stage?.map_id ?? DefaultMapId;
    }

    void showBattleScene(int mapId)
    {
        PopWindowManager.Instance.SuspendAllWindows();
        var mine = ++loadId;
        SceneManager.Instance.showScene(mapId, _ => OnSceneLoaded(mine), percent => onNotifyLoading((int)(percent * ScenePercent / 100f)), destroycurrent: true, realseOnSceneChange: true);
    }

    void OnSceneLoaded(int mine)
    {
        if (mine != loadId) return;
        points ??= new AsyncTemplate(PointsPath);
        points.Use(template =>
        {
            if (mine != loadId) return;
            p_battleposGo = template?.Create(SceneManager.Instance.m_templateRoot);
            p_battleposGo?.Name = "BaseBattlePoints";
            ShaderManager.Instance.prepareBattleMats();
            prepareBattle(mine);
        });
    }

    static void onNotifyLoading(int percent) => LoadingManager.Instance.setPercent(percent);

    void prepareBattle(int mine)
    {
        SoundManager.Instance.PrepareMusic(Outpost?.bg_sound);
        LoadingManager.Instance.ShowLoading(LoadingType.WIAIACTION);
        UICenterManager.Instance.changeMainUI(UIDefine.UITYPE_WNDUI_BATTLE, () =>
        {
            if (mine != loadId) return;
            onNotifyLoading(ScreenPercent);
            ModelCacheManager.Instance.start();
            p_BattleCore = MakeCore();
            p_ScenarioMgr = new ScenarioManager();
            p_showHandle = new BattleShowHandle();
            p_BattleCore.prepareBattle(p_data.p_attack[0], p_data.getTeamBattleDefenseWaveIndex(p_data.p_currentdefendwave), p_data.p_random_key);
            PreloadManager.Instance.startLoad();
            p_statu = BattleMgrStatu.CREATING;
            startTimer();
        });
    }

    BattleCore MakeCore() => new(p_data, p_battleType, p_replayType, UICenterManager.Instance)
    {
        MakeFigure = MakeFigure,
        Casts = new SkillCloseUps(),
        p_isBreakSchemeOpen = FunctionOpenManager.Instance.getFuncIsopen(FunctionOpenDefine.FUNC_BREAKSCHEME),
        AssistTasks = [.. Mode.GoalsOf(GetAdventureOutPostId()).Select(static hope => quest_proto.Instance.FindById(hope.p_id)).OfType<quest_protoItem>()],
        OnChooseSkill = ChooseTeamSkill,
        OnBigRound = OnNewRound,
        OnNextWave = prepareBattleNextWave,
        OnEnd = onBattleEnd,
    };

    GOBaseCreature MakeFigure(BaseData data)
    {
        var figure = new GOBaseCreature(data, isControlHero: true) { IsCreateFromBattle = true };
        figure.create(null);
        if (LeadsBossFight(data))
            figure.RunWhenModelLoaded(() => figure.addModelScale(GOBaseCreature.MODEL_SCALE_KEY_LEADER, Math.Max(1, MinLeaderHeight / figure.p_Model!.p_height)));
        return figure;
    }

    bool LeadsBossFight(BaseData data) =>
        Outpost is { difficulty: >= ModeStages.BossStage } stage && StageLeader.Of(stage.Number)?.Number == data.getValueInt32(AttrKeyDefine.ATTR_PROTOID);

    /// <summary>Returns the percentage of the fighters' figures that have loaded.</summary>
    int FiguresPercent()
    {
        var (all, ready) = (0, 0);
        p_BattleCore!.teamMembersForeach(member =>
        {
            all++;
            if (member.p_creature?.p_Model is not { IsLoadingModel: true }) ready++;
        });
        return all == 0 ? 100 : 100 * ready / all;
    }

    void updateBattleLoading()
    {
        var percent = (int)(FiguresPercent() * 0.25 + PreloadManager.Instance.getPercent() * 0.25);
        if (percent == ScreenPercent) startBattle();
        else onNotifyLoading(percent + ScreenPercent);
    }

    void startBattle()
    {
        PreloadManager.Instance.clear();
        HideLoadingScreens();
        p_BattleCore!.OnTeamsReady();
        startPreFighting();
        if (p_replayType != ReplayType.SINGLE_REPLAY) GuideManager.Instance.TriggerEvent(GuideTriggerType.JoinScene, SceneManager.Instance.SceneId);
    }

    static void HideLoadingScreens()
    {
        LoadingManager.Instance.HideLoadingTransfer();
        LoadingManager.Instance.HideLoading(LoadingType.WIAIACTION);
        LoadingManager.Instance.HideLoading(LoadingType.CHANGE_SCENE);
    }

    void startPreFighting()
    {
        p_statu = BattleMgrStatu.PRE_FIGHTING;
        SoundManager.Instance.PrepareMusic(SoundDefine.BATTLE_WIN_01, SoundDefine.BATTLE_LOSE_01);
        if (Outpost is { bg_sound: not (NoMusic or "") } outpost) SoundManager.Instance.playSceneSound(outpost.bg_sound, true, false, null);
        p_showHandle!.runOnBattle(p_battleType, getCurrentWave());
    }

    void UpdateStartShow(int FrameTime)
    {
        if (!p_showHandle!.IsFininsh) p_showHandle.onUpdate(FrameTime);
        p_BattleCore!.onlyDisplayUpdate(FrameTime);
        if (!p_showHandle.IsFininsh) return;
        var isFirst = p_statu == BattleMgrStatu.PRE_FIGHTING;
        p_statu = BattleMgrStatu.FIGHTING;
        if (isFirst && p_replayType == ReplayType.NULL) InterruptedFight.Begin(Mode.Price);
        if (isFirst) p_BattleCore.startWorld();
        else startNextFighting();
    }

    void ChooseTeamSkill(List<int> offered, Action chosen)
    {
        Global.schedulerMgr.resumeScale();
        OpenWithoutPausing(WndNameDefine.BATTLE_CHOOSE_SKILL_WND, [new BattleChooseSkillWndData(offered)], chosen);
    }

    void OnNewRound()
    {
        if (!GuideManager.Instance.TriggerEvent(GuideTriggerType.BattleNewRoundStart, GetBattleOutpostId(), getCurrentWave(), p_BattleCore!.p_currentWaveroundNum))
            return;
        UICenterManager.Instance.OnBattleGuideTrigger();
        PopWindowManager.Instance.hideAllWithOutUIWnd();
    }

    public void prepareBattleNextWave()
    {
        Global.schedulerMgr.resumeScale();
        p_statu = BattleMgrStatu.CHANGE_NEXTSCENE;
        LoadingManager.Instance.ShowLoadTransfer(LoadingBaseTransferWnd.LoadingTransferType.BATTLE_TO_NEXTBATTLE, false, null);
        UICenterManager.Instance.BeforeNextBattle();
        var previousStageId = p_data.getCurrentInstaceId();
        if (Rules.IsStory && p_replayType == ReplayType.NULL) PrologueProgress.PassWave(getCurrentWave());
        p_data.p_currentdefendwave++;
        if (p_data.getCurrentInstaceId() != previousStageId)
        {
            GoToNextScene();
            return;
        }
        CameraManager.Instance.ShowBlackScreen();
        p_BattleCore!.ClearCommandBlackCamera();
        onNextWaveSceneChangeEnd();
    }

    /// <summary>Loads the scene of the next wave, and moves the node with the battle's camera positions there.</summary>
    void GoToNextScene()
    {
        var mine = loadId;
        p_battleposGo!.SetParent(null);
        p_BattleCore!.ClearOnBattleSceneChange();
        SceneManager.Instance.showScene(FindMapId(), _ =>
        {
            if (mine != loadId) return;
            p_battleposGo.SetParent(SceneManager.Instance.m_templateRoot);
            BattleCamera.Jump(BattleCamera.Near);
            onNextWaveSceneChangeEnd();
        }, static _ => { }, destroycurrent: true, realseOnSceneChange: false);
    }

    void onNextWaveSceneChangeEnd()
    {
        p_statu = BattleMgrStatu.CHANGENEXT_WAVE;
        p_BattleCore!.prepareNextWave();
    }

    void updateBattleNextLoading()
    {
        if (FiguresPercent() < 100) return;
        p_BattleCore!.onNextWavePrepareFininsh();
        HideLoadingScreens();
        p_statu = BattleMgrStatu.PRE_NEXTFIGHT;
        p_showHandle!.runOnBattle(p_battleType, getCurrentWave());
    }

    void startNextFighting()
    {
        p_BattleCore!.startNextBattle();
        UICenterManager.Instance.StartNextBattle();
        if (GuideManager.Instance.TriggerEvent(GuideTriggerType.BattleNewWaveStart, GetBattleOutpostId(), getCurrentWave()))
            UICenterManager.Instance.SetIsAuto(false);
    }
}
