namespace Client;

public sealed class ActionMeetBoss : ActionBase
{
    /// <summary>In seconds from the start of the leader's entrance.</summary>
    const float LandingTime = 0.28f, RoarTime = 0.95f;
    const string Ready = "ready", Idle = "idle_battle", NoMusic = "0";

    static BattleCore Battle => BattleManager.Instance.p_BattleCore!;

    static creature_protoItem? Row(BattleBaseController boss) => creature_proto.Instance.FindById(boss.p_data.getValueInt32(AttrKeyDefine.ATTR_PROTOID));

    internal static bool HasMusic(BattleBaseController boss) => Row(boss) is { boss_bgm: not (NoMusic or "") };

    public override void TryStart()
    {
        IsActing = true;
        if (Battle.p_bossController is not { p_creature: { } figure } boss)
        {
            IsFininsh = true;
            return;
        }
        if (HasMusic(boss))
        {
            SoundManager.Instance.PrepareMusic(Row(boss)?.pre_boss_bgm, Row(boss)?.boss_bgm);
            SoundManager.Instance.stopSceneSound();
        }
        figure.setVisible(true);
        if (SettingManager.Instance.GetBossStart() && figure.hasAction(Ready)) Enter(boss, figure);
        else onActionEnd(boss, figure);
    }

    /// <summary>Plays the boss's entrance, seen through the camera in the boss's model.</summary>
    void Enter(BattleBaseController boss, GOBaseCreature figure)
    {
        figure.setAction(Ready, _ => onActionEnd(boss, figure));
        PlayEffectDelayed(LandingTime, figure, "slam", "ash");
        PlayEffectDelayed(RoarTime, figure, "shout", "gloom");
        if (figure is not { p_Model.p_cameraController: { } eye, p_actionController: { } actions }) return;
        CameraManager.Instance.setMoveByCreatureController(eye, actions, Ready, 0, static _ => BattleCamera.Jump(BattleCamera.Near), needback: true);
    }

    /// <summary>Plays the visual effect of a heavy landing or a roar after a delay.</summary>
    static void PlayEffectDelayed(float seconds, GOBaseCreature figure, string kind, string element) => GameStart.Instance.DelayCall(seconds, () =>
    {
        if (figure is { isDesTroyed: false, p_Model: { IsLoadingModel: false } model })
            EffectManager.Instance.createEffectByModel(EffectRows.IdOf(kind, element), model)?.play();
    });

    void onActionEnd(BattleBaseController boss, GOBaseCreature figure)
    {
        IsFininsh = true;
        figure.setAction(Idle);
        if (HasMusic(boss) && Row(boss) is { } row) SoundManager.Instance.PlayWithIntro(row.pre_boss_bgm, row.boss_bgm);
    }
}
