namespace Client;

/// <summary>Announces a boss. Shows the boss's name over a grey still image of the scene. The name moves together with an animated effect.</summary>
public sealed partial class ScenarioBossWnd : BaseWnd
{
    const int Margin = 4;
    static readonly Vector3 NameOffset = new(0, 6, 0);

    [Node("Node/grayTexture")] UITexture m_uitexture;
    [Node("Node/danger")] UIWidget m_dangerwd;
    [Node("Node/danger/Sprite")] UISprite m_edgeSp;
    [Node("Node/contentbgsp")] public UISprite m_effectbgSp;
    [Node("Node/BossnameLb")] UILabel m_bossnameLb;
    [Node("Node/BosscomeLb")] UILabel m_bosscontentLb;

    /// <summary>Widgets of the animated effect. In each frame, updatePos copies the animation of these widgets to the window's own widgets.</summary>
    UIWidget? m_bossnameform, m_bosscomeform, m_dangerform;

    /// <summary>
    /// The key of the animated effect that moves the boss's name. Scripts must set this key before they call <see cref="onAddEffectCallBack"/>.
    /// </summary>
    public int m_effectkey;

    protected override void onCreated()
    {
        m_bossnameLb.Text = Text("WND_SCENARIO_BOSSNEME_STR");
        m_bosscontentLb.Text = Text("WND_SCENARIO_BOSSCOME_STR");
        m_bossnameLb.Node.Active = m_bosscontentLb.Node.Active = false;
        var (width, height) = (UIScreen.Instance.getScreenW(), UIScreen.Instance.getScreenH());
        m_uitexture.SetSize(width, height);
        m_edgeSp.SetSize(width + Margin, height + Margin);
        // Blocks clicks on everything behind the window.
        m_effectbgSp.Node.OnClick(static () => { });
        if (CameraManager.Instance.GetWorldCamera() is { } camera) m_uitexture.Source = CaptureBG.Instance.CaptureGrayTexture(camera);
    }

    public void onAddEffectCallBack()
    {
        if (m_effectkey == 0 || UIParticleEffectManager.Instance.getFXByKey(m_effectkey)?.p_go is not { } effect) return;
        m_bossnameform = Form("2");
        m_bosscomeform = Form("1");
        m_dangerform = Form("3");
        m_bossnameLb.Node.Active = m_bosscontentLb.Node.Active = true;
        updatePos();

        UIWidget? Form(string name) => effect.Find(name)?.Get<UIWidget>();
    }

    protected override void OnUpdate() => updatePos();

    void updatePos()
    {
        AlignLabel(m_bossnameLb, m_bossnameform, NameOffset);
        AlignLabel(m_bosscontentLb, m_bosscomeform, default);
        if (m_dangerform.Exists()) m_dangerwd.Alpha = m_dangerform.Alpha;
    }

    void AlignLabel(UILabel label, UIWidget? form, Vector3 offset)
    {
        if (!form.Exists()) return;
        (label.Node.LocalScale, label.Node.LocalPosition) = (form.Node.LocalScale, form.Node.LocalPosition + offset);
        label.Color = m_bossnameLb.Color.WithAlpha(form.Alpha);
    }

    protected override void onDestroyed()
    {
        if (m_effectkey != 0) UIParticleEffectManager.Instance.removeFXByKey(m_effectkey);
        m_effectkey = 0;
        m_uitexture.Source = null;
    }
}
