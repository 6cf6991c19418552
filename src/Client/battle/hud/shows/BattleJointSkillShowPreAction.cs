namespace Client;

/// <summary>Close-ups of the heroes as they strike together, with one image per hero.</summary>
[Template("BattleShow/BattleJointSkillShowPreAction")]
public sealed partial class BattleJointSkillShowPreAction : WoxComponent
{
    const int Max = 4;
    const float Stagger = 0.2f;
    const string AttackAction = "skill_ex";

    [Node("CameraPostProcess")] Node cameraTemplate;

    readonly List<RenderTarget> m_rdTxtures = [];
    readonly List<CameraFollowCamera> m_addcameraGos = [];
    readonly List<Node> m_closeUps = [];
    Action? m_fincallFunc;
    int m_castjointcreatureindex;

    public void PlayJointInAction(int teamIndex, Action? fincall)
    {
        UIUtils.ChangeUIAdjustByHeight(Node);
        Node.LocalScale *= new Vector3(FullScreenImage.StretchFactor(World.Ui.View), 1, 1);
        m_fincallFunc = fincall;
        m_castjointcreatureindex = 0;
        var attackers = BattleManager.Instance.p_BattleCore!.getTeamAllController(teamIndex);
        if (attackers.Count == 0)
        {
            End();
            return;
        }
        Node.Active = true;
        var shown = Math.Min(attackers.Count, Max);
        var layout = ShowLayout(shown);
        foreach (var (i, attacker) in attackers.Index()) GameStart.Instance.DelayCall(i * Stagger, () => Attack(attacker, attackers.Count, layout));
        for (var i = 0; i < shown; i++) ShowCloseUp(attackers[i], layout.Child($"scene{i + 1}/herotex").Get<UITexture>()!, sharesScreen: shown > 1);
    }

    Node ShowLayout(int count)
    {
        for (var n = 1; n <= Max; n++) Node.Child($"action{n}").Active = n == count;
        var layout = Node.Child($"action{count}");
        layout.GetOrAdd<QorPlayAnimtion>().PlayAndReset(layout.Name);
        return layout;
    }

    /// <summary>Shows a hero's strike. The last hero to finish ends the close-ups. Does nothing if the battle has already ended.</summary>
    void Attack(BattleBaseController attacker, int count, Node layout)
    {
        if (!Node.Exists()) return;
        if (attacker.isDead || attacker.p_creature is not { } creature) OnBlowEnd();
        else creature.setAction(AttackAction, _ => OnBlowEnd());

        void OnBlowEnd()
        {
            if (++m_castjointcreatureindex == count && Node.Exists()) layout.GetOrAdd<QorPlayAnimtion>().PlayAndReset(layout.Name + "_chu", End);
        }
    }

    void ShowCloseUp(BattleBaseController attacker, UITexture picture, bool sharesScreen)
    {
        if (attacker.p_creature?.p_Model?.p_cameraController is not { } closeUp) return;
        // Uses only the position and the direction of the close-up's camera. If the camera itself were active, it would draw over the whole screen.
        if (CameraRig.TakeCamera(closeUp) is not { } camera) return;
        closeUp.Active = true;
        m_closeUps.Add(closeUp);
        var follower = cameraTemplate.Clone(Node).GetOrAdd<CameraFollowCamera>();
        follower.Node.Active = true;
        follower.SetTargetCamera(camera);
        var (width, height) = UIUtils.GetRenderTextureSize((int)(picture.Width * FullScreenImage.StretchFactor(World.Ui.View)), picture.Height);
        // A single image fills the screen. Several images are smaller, so half the resolution is enough for them.
        if (sharesScreen) (width, height) = (width / 2, height / 2);
        var texture = CaptureBG.Instance.Take(width, height);
        follower.SettargetTexture(texture);
        picture.Source = texture;
        m_rdTxtures.Add(texture);
        m_addcameraGos.Add(follower);
    }

    public void Cut()
    {
        if (m_fincallFunc is not null) End();
    }

    void End()
    {
        ReleaseResources();
        Node.Active = false;
        CallOnce(ref m_fincallFunc);
    }

    void ReleaseResources()
    {
        m_addcameraGos.ForEach(static camera => camera.Node.Destroy());
        m_rdTxtures.ForEach(CaptureBG.Instance.GiveBack);
        foreach (var closeUp in m_closeUps)
        {
            if (closeUp.Exists()) closeUp.Active = false;
        }
        m_closeUps.Clear();
        m_addcameraGos.Clear();
        m_rdTxtures.Clear();
    }

    protected override void onDestroyed() => ReleaseResources();
}
