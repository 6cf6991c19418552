namespace Client;

/// <summary>Base class for banners that the battle waits for.</summary>
public abstract class BattleBanner : WoxComponent
{
    bool m_isplaying;

    public bool getIsPlaying() => m_isplaying;

    protected void Play(Node moving, string state, bool isInSteps = false)
    {
        m_isplaying = true;
        moving.GetOrAdd<QorPlayAnimtion>().Play(state, () => m_isplaying = false, canReset: true, playInFixTime: isInSteps);
    }
}

/// <summary>The banner before the first attack. It shows the number of waves if there are several.</summary>
[Template("BattleShow/BattleStartTip")]
public sealed partial class BattleStartShow : BattleBanner
{
    const int OffsetAboveWave = 12;

    [Node("playnode")] Node playnode;
    [Node("playnode/actionnode/startLb/startLb")] UILabel m_battlestartLb;
    [Node("playnode/actionnode/startLb/waveLb")] UILabel m_waveLb;

    public void playAction()
    {
        var data = BattleManager.Instance.p_BattleCore!.p_battledata;
        var isOne = data.p_defense.Count == 1;
        m_battlestartLb.Text = Text("BATTLE_START_STR");
        m_battlestartLb.Node.LocalPosition = new Vector3(0, isOne ? 0 : OffsetAboveWave, 0);
        m_waveLb.Node.Active = !isOne;
        m_waveLb.Text = Text("COMMON_FENHAO_STR", data.p_currentdefendwave, data.p_defense.Count);
        SoundManager.Instance.playUIEffectSound("start.mp3");
        Play(playnode, "playnode");
    }
}

[Template("BattleShow/BattleMeetBossTip")]
public sealed partial class BattleBossWarningUI : BattleBanner
{
    [Node("bossLb")] UILabel bossLb;

    public void playAction()
    {
        bossLb.Text = Text("BATTLE_WAVE_BOSS_STR");
        Play(Node, "BatteMeetBossTip", isInSteps: true);
        SoundManager.Instance.playUIEffectSound("bosswarning.mp3");
    }
}

public abstract class BattleMeetMonsterBaseShow : BattleBanner
{
    /// <param name="id">The ID of the enemy to introduce, in creature_proto.</param>
    public abstract void playAction(int id);
}

/// <summary>The full-screen introduction of a boss.</summary>
[Template("Battle/BattleMeetBossShow")]
public sealed partial class BattleMeetBossShow : BattleMeetMonsterBaseShow
{
    [Node("bgtex")] UITexture m_bgtexture;
    [Node("midddle/infonode/bossSp")] UISprite bossSp;
    [Node("midddle/infonode/nameLb")] UILabel m_nameLb;

    RenderTarget? m_rendertexture;

    public override void playAction(int id)
    {
        var foe = creature_proto.Instance.FindById(id);
        m_nameLb.Text = Text(foe?.namekey);
        bossSp.SpriteName = $"boss_{model_config.Instance.FindById(foe?.modelid ?? 0)?.role_path}";
        m_bgtexture.SetSize(UIScreen.Instance.getScreenW(), UIScreen.Instance.getScreenH());
        if (CameraManager.Instance.GetWorldCamera() is { } camera) m_bgtexture.Source = m_rendertexture = CaptureBG.Instance.CaptureWithoutCharacters(camera);
        Play(Node, "BattleMeetBossShow");
    }

    protected override void onDestroyed()
    {
        if (m_rendertexture is not null) CaptureBG.Instance.GiveBack(m_rendertexture);
    }
}

public sealed class BattleMeetMonsterShow : BattleMeetMonsterBaseShow
{
    public override void playAction(int id) => Play(Node.Child("rightbottom/dinode"), "BattleMeetEnemyTip_dinode");
}

[Template("Battle/BattleWaveUI")]
public sealed partial class BattleWaveUI : BaseWnd
{
    [Argument] int m_wave = 1;
    [Node("RoundNode")] Node m_roundform;
    [Node("RoundNode/waveLb")] UILabel m_waveLb;
    [Node("RoundNode/bossnode")] Node m_bossform;

    protected override void initWnd()
    {
        var hasBoss = BattleManager.Instance.p_BattleCore is { IsBoosBattle: true };
        m_bossform.Active = hasBoss;
        m_waveLb.Text = hasBoss ? Text("BATTLE_WAVE_BOSS_STR") : Text("BATTLE_WAVE_STR", m_wave);
        m_waveLb.Color = hasBoss ? ColorDefine.ORANGE : ColorDefine.WHITE;
        m_roundform.GetOrAdd<QorPlayAnimtion>().Play("BattleWaveUI", Hide);
    }

    protected override void onDestroyed()
    {
        if (Global.isSessionOpen) Event.ON_BATTLE_WAVE_END.Publish();
    }
}

[Template("BattleShow/BattleEndTipWnd")]
public sealed partial class BattleEndShowWnd : BaseWnd
{
    [Node("actionnode/battleendLb")] UILabel m_battleendLb;

    protected override void initWnd()
    {
        m_battleendLb.Text = Text("BATTLE_END_STR");
        Node.GetOrAdd<QorPlayAnimtion>().PlayAndReset("BattleEndTipWnd", Hide);
    }

    protected override void onDestroyed()
    {
        if (Global.isSessionOpen) Event.ON_BATTLEEND_SHOW_END.Publish();
    }
}
