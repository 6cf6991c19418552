namespace Client;

/// <summary>
/// Shows a breakthrough, which is an attack by the whole team. On a separate stage, the heroes gather, each one attacks in a close-up, the enemies
/// are hit, and the heroes turn away. The battle waits until the show has ended. A click ends the show early.
/// </summary>
public sealed class JointSkillShow(BattleCore battle)
{
    const string Rig = "Prefabs/Scenes/CApoints/CAPoints.prefab", Stage = "Prefabs/Scenes/CAscene/CAscene.prefab", None = "0";
    const int GatherCut = 1, HitCut = 2, PoseCut = 3;
    const int LastHitEffectId = GameValueDefine.EFFECT_ID_JOINT_TARGET_END;
    /// <summary>The time from the last hit until the camera moves to the heroes, in milliseconds.</summary>
    const int HeroCameraDelay = 600;
    /// <summary>The time for which the heroes pose before the fight continues, in milliseconds.</summary>
    const int PoseTime = 1700;
    const float CameraTime = 0.6f;

    static readonly Vector3 stagePosition = new(300, 300, 0);
    static PerPlayerPreference wasTapTipShown = new("JointShowTapTold");

    enum Step { None, Hits, LastHit, Turning, Posing }

    readonly AsyncTemplate rigTemplate = new(Rig), stageTemplate = new(Stage);
    readonly List<Node> singleStages = [];
    Node? rig, stage;
    UICenterManager screen = null!;
    List<BattleBaseController> heroes = [], enemies = [];
    Action? done;
    jointskill_show_protoItem? heroRow;
    Step step;
    int teamIndex, time, heroIndex, lastHitIndex;
    bool isSkipped;

    public void Begin(UICenterManager onScreen, int team, Action end)
    {
        screen = onScreen;
        teamIndex = team;
        done = end;
        isSkipped = false;
        World.Current.Ui.Touch.AnyClick += Skip;
        ShowTapTip();
        (heroes, enemies) = (battle.getTeamAllController(team), battle.getTeamAllController(battle.getOpposeTeam(team)));
        screen.OnStartShowJointSkill();
        PrepareEffects();
        foreach (var fighter in battle.Living) fighter.procInFromJoint();
        rigTemplate.Use(points => stageTemplate.Use(land =>
        {
            if (points is null || land is null)
            {
                End();
                return;
            }
            rig ??= points.Create(null);
            stage ??= land.Create(null);
            rig.LocalPosition = stage.LocalPosition = stagePosition;
            Enter();
        }));
    }

    /// <summary>Loads the visual effects in advance, so that each one appears at the exact moment of its hit.</summary>
    void PrepareEffects()
    {
        var effects = EffectManager.Instance;
        effects.FillPool(LastHitEffectId, 1);
        foreach (var row in heroes.Select(RowOf).OfType<jointskill_show_protoItem>())
        {
            effects.FillPool(row.joint_hit_fx, 1);
            foreach (var blow in row.hit_show_Ids.Select(hit_show_proto.Instance.FindById).OfType<hit_show_protoItem>())
                effects.FillPool(EffectOf(blow), enemies.Count);
        }
    }

    static jointskill_show_protoItem? RowOf(BattleBaseController hero) =>
        jointskill_show_proto.Instance.FindById(hero.p_data.getValueInt32(AttrKeyDefine.ATTR_PROTOID));

    static int EffectOf(hit_show_protoItem blow) => int.Parse(blow.hit_fx, CultureInfo.InvariantCulture);

    static void ShowTapTip()
    {
        if (wasTapTipShown.Number == 1) return;
        wasTapTipShown.Number = 1;
        FlyWordManager.Instance.ShowTipsAtTop(Text("BATTLE_SHOW_SKIP_STR"));
    }

    /// <summary>Ends the current part of the show and skips all others.</summary>
    void Skip(Node? touched)
    {
        isSkipped = true;
        if (step == Step.None) screen.StopJointSkill();
        else End();
    }

    void Enter()
    {
        stage!.Active = true;
        CameraManager.Instance.ClearCurAction();
        JumpCamera(GatherCut);
        SceneManager.Instance.setCurrentSceneShow(false);
        screen.PlayJointSkillInAction(teamIndex, () => Place(heroes, GatherCut), () => Play(heroes, ActionNameDefine.ACTION_SKILL_EX_BEGIN, StrikeOneByOne));
    }

    /// <summary>Shows the heroes' strikes one after the other. Each hero gets a separate stage, so that no other hero is in view.</summary>
    void StrikeOneByOne()
    {
        if (isSkipped)
        {
            End();
            return;
        }
        foreach (var (i, hero) in heroes.Index())
        {
            var position = new Vector3(300 * i - 600, 300, 300);
            stageTemplate.Use(land =>
            {
                if (land?.Create(null) is not { } stage) return;
                stage.LocalPosition = position;
                singleStages.Add(stage);
            });
            hero.p_creature?.setPosition(position, false);
        }
        screen.PlayJointSkillPreAction(teamIndex, StartHits);
    }

    void StartHits()
    {
        if (isSkipped)
        {
            End();
            return;
        }
        JumpCamera(HitCut);
        Place(enemies, HitCut);
        step = Step.Hits;
        heroIndex = -1;
        time = 0;
        lastHitIndex = -1;
        NextHero();
    }

    void NextHero()
    {
        (time, lastHitIndex) = (0, -1);
        if (++heroIndex >= heroes.Count)
        {
            step = Step.LastHit;
            Effect(LastHitEffectId);
            return;
        }
        heroRow = RowOf(heroes[heroIndex]);
        if (heroRow is { joint_hit_fx: not 0 and var effect }) Effect(effect);
    }

    void Effect(int id)
    {
        if (FormationFor(HitCut, enemies)?.Find("center") is { } center)
            EffectManager.Instance.createWorldEffect(id, center.Position, center.WorldAngles, false)?.play();
    }

    /// <summary>Advances the show. The battle's own update is not called until the show has ended.</summary>
    public void onUpdate(int FrameTime)
    {
        time += FrameTime;
        switch (step)
        {
            case Step.Hits:
                HitNext();
                if (time > (heroRow?.joint_total_frame ?? 0) * BattleDefine.FRAME_TIME) NextHero();
                break;
            case Step.LastHit when time >= HeroCameraDelay:
                (step, time) = (Step.Turning, 0);
                Place(heroes, PoseCut);
                MoveTo($"Cut{PoseCut}/Camera", CameraTime);
                break;
            case Step.Turning when time >= CameraTime * 1000:
                (step, time) = (Step.Posing, 0);
                Play(heroes, ActionNameDefine.ACTION_SKILL_EX_FINISH, null);
                MoveTo($"Cut{PoseCut}/Closer", PoseTime / 1000f);
                break;
            case Step.Posing when time >= PoseTime:
                End();
                break;
        }
    }

    void MoveTo(string pointName, float seconds)
    {
        var eye = rig!.Child(pointName);
        CameraManager.Instance.startEffects(0);
        CameraManager.Instance.setMoveTo(eye.Position, eye.WorldAngles, seconds, null);
    }

    void HitNext()
    {
        var frames = heroRow?.joint_frame_list ?? [];
        for (var hit = lastHitIndex + 1; hit < frames.Count; hit++)
        {
            if (frames[hit] * BattleDefine.FRAME_TIME > time) continue;
            lastHitIndex = hit;
            if (hit < heroRow!.hit_show_Ids.Count && hit_show_proto.Instance.FindById(heroRow.hit_show_Ids[hit]) is { } shown) Hit(shown);
            return;
        }
    }

    void Hit(hit_show_protoItem shown)
    {
        if (shown.shake_type != 0)
            CameraManager.Instance.ShakeScreen(CameraShakeEffect.ShakeType.UPANDDOWN, shown.shake_duration, shown.shake_range, shown.shake_interval);
        foreach (var (i, foe) in enemies.Index())
        {
            if (foe.p_creature is not { p_Model: { } model } figure) continue;
            if (shown.hit_fx != None)
                EffectManager.Instance.createEffectByModel(EffectOf(shown), model, Vector3.Zero)?.play(scale: shown.hit_fx_scale != 0 ? figure.getFxScale() : 1);
            if (i == 0 && shown.hit_sound != None) figure.playHurtSound(shown.hit_sound);
            foe.ShowHitReaction();
        }
    }

    void End()
    {
        World.Current.Ui.Touch.AnyClick -= Skip;
        step = Step.None;
        screen.OnFinShowJointSkill();
        SceneManager.Instance.setCurrentSceneShow(true);
        CameraManager.Instance.ClearCurAction();
        BattleCamera.Jump(BattleCamera.Fight);
        stage?.Active = false;
        EndSingleStages();
        foreach (var fighter in battle.Living) fighter.procBackFromJoint();
        var end = done;
        done = null;
        screen.PlayJointSkillEndToChangeScreen(end);
    }

    void JumpCamera(int cut)
    {
        var eye = rig!.Child($"Cut{cut}/Camera");
        CameraManager.Instance.setConstentCameraPos(eye.Position, eye.WorldAngles, float.NaN);
    }

    /// <summary>Returns the smallest formation with enough positions for the team.</summary>
    Node? FormationFor(int cut, List<BattleBaseController> team) =>
        rig!.Child($"Cut{cut}/TeamPoints/{(cut == HitCut ? "Team2" : "Team1")}").Children.FirstOrDefault(formation => int.Parse(formation.Name[1..]) >= team.Count);

    /// <summary>Places the team in its formation without gaps, so that a single survivor does not stand at the edge.</summary>
    void Place(List<BattleBaseController> team, int cut)
    {
        if (FormationFor(cut, team) is not { } formation) return;
        foreach (var (i, fighter) in team.Index())
        {
            if (formation.Find($"P{i + 1}") is not { } point || fighter.p_creature is not { } figure) continue;
            figure.setRoation(point.WorldAngles);
            figure.setPosition(point.Position, false);
        }
    }

    static void Play(List<BattleBaseController> team, string clip, Action? end)
    {
        var left = team.Count;
        if (left == 0) end?.Invoke();
        foreach (var fighter in team)
        {
            if (fighter.p_creature is { isDesTroyed: false } figure) figure.setAction(clip, _ => OneLess());
            else OneLess();
        }

        void OneLess()
        {
            if (--left == 0) end?.Invoke();
        }
    }

    void EndSingleStages()
    {
        singleStages.ForEach(static stage => stage.Destroy());
        singleStages.Clear();
    }

    public void Clear()
    {
        World.Current.Ui.Touch.AnyClick -= Skip;
        EndSingleStages();
        rig?.Destroy();
        stage?.Destroy();
        (rig, stage) = (null, null);
        rigTemplate.Release();
        stageTemplate.Release();
    }
}
