namespace Client;

/// <summary>
/// The background of all login windows: the town gate at night. The town's heroes step forward one after the other, on alternating sides. The login
/// starts once this window has drawn its first frame.
/// </summary>
[Template("Login/LoginBg")]
public sealed partial class LoginBgAnimationWnd : BaseWnd
{
    const float m_defaultheight = 750;

    [Node("bgCon/Texture")] UITexture m_bgtexture;
    [Node("logotexture")] UITexture m_logotexture;
    [Node("NormalPos")] Node m_logoorigionPos;
    [Node("BrindleLogPos")] Node m_logoBrindleLogPos;
    [Node("leftmiddle")] Node leftmiddle;
    [Node("rightmiddle")] Node rightmiddle;
    [Node("leftmiddle/herotex")] Node leftherotex;
    [Node("rightmiddle/herotex")] Node rightherotex;

    QorPlayAnimtion m_leftAnim = null!, m_rightAnim = null!;
    SelfLoadTexTure m_leftherotex = null!, m_rightherotex = null!;
    int m_autoButtonFx;

    /// <summary>The side on which the next hero appears, despite the field's name: 1 is left, 0 is right.</summary>
    int m_lastdirection = 1;

    /// <summary>The IDs of the heroes that have not been shown yet. When all have been shown, the list is filled again.</summary>
    readonly List<int> m_allshowIds = [];

    static bool IsBrindle => PlatformManager.Instance.CurPlatform?.ChannelType == PlatformChannelType.Brindle;

    protected override void onCreated()
    {
        (m_leftAnim, m_rightAnim) = (leftmiddle.GetOrAdd<QorPlayAnimtion>(), rightmiddle.GetOrAdd<QorPlayAnimtion>());
        (m_leftherotex, m_rightherotex) = (leftherotex.GetOrAdd<SelfLoadTexTure>(), rightherotex.GetOrAdd<SelfLoadTexTure>());
        m_logotexture.Node.LocalPosition = (IsBrindle ? m_logoBrindleLogPos : m_logoorigionPos).LocalPosition;
    }

    protected override void onFirstFrame()
    {
        UIUtils.setLogoTexture(m_logotexture, null);
        leftmiddle.Active = rightmiddle.Active = !IsBrindle;
        if (!IsBrindle)
        {
            m_autoButtonFx = UIParticleEffectManager.Instance.addUIParticleFX(WndNameDefine.LOGINBG, "", "UI_denglujiemian", Node, 0, uiTop: m_bgtexture, Scale: m_bgtexture.Height / m_defaultheight);
            ShowHeroTex();
        }
        // Removes the loading screen before the login, because the next steps may wait for the player.
        GameLauncher.Instance?.destroyLoadWnd();
        LoginManager.Instance.autoLogin();
    }

    protected override void onDestroyed()
    {
        if (m_autoButtonFx != 0 && Global.isSessionOpen) UIParticleEffectManager.Instance.removeFXByKey(m_autoButtonFx);
        m_autoButtonFx = 0;
    }

    /// <summary>Shows the next hero. The heroes appear alternately on the left and on the right.</summary>
    public void ShowHeroTex()
    {
        if (m_allshowIds.Count == 0) m_allshowIds.AddRange(login_hero_show_proto.Instance._table.Select(row => row.Number));
        if (m_allshowIds.Count == 0) return;
        var index = GameUtils.getRandom(m_allshowIds.Count - 1);
        var row = login_hero_show_proto.Instance.FindById(m_allshowIds[index])!;
        m_allshowIds.RemoveAt(index);
        var isLeft = m_lastdirection == 1;
        m_lastdirection = (m_lastdirection + 1) % 2;
        (leftherotex.Active, rightherotex.Active) = (isLeft, !isLeft);
        (isLeft ? m_leftherotex : m_rightherotex).LoadTeatureMat(PathManager.Instance.getCodeLoadMat("denglu/" + row.icon), null);
        (isLeft ? m_leftAnim : m_rightAnim).Play(isLeft ? "leftmiddle" : "rightmiddle", ShowHeroTex);
    }
}
