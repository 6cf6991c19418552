namespace Client;

/// <summary>The large cut-in of a skill, with the hero's portrait and the skill's name.</summary>
[Template("BattleShow/BattleSkillTip")]
public sealed partial class BattleHeroSkillShowAction : WoxComponent
{
    const float SilentSeconds = 0.5f, MaxVoiceSeconds = 3, KnownSkillSeconds = 0.1f;
    const string NoVoice = "0";

    [Node("playnode")] Node playnode;
    [Node("playnode/actionnode/skillnameLb")] UILabel m_skillnameLb;
    [Node("playnode/actionnode/disp/effectnode")] Node m_effectnode;
    [Node("playnode/actionnode/heronode/herotexture")] UITexture m_herotexture;
    [Node("playnode/actionnode/heroblacknode/herotexture")] UITexture m_heroblacktexture;
    [Node("playnode/actionnode/heroblacknode2/herotexture")] UITexture m_heroblacktexture2;
    [Node("playnode/actionnode/heroblacknodekuo/herotexture")] UITexture m_heroblacktexturekuo;

    /// <summary>The skills whose cut-in has been shown in this battle. Their next cut-ins are shorter.</summary>
    readonly HashSet<int> shownSkills = [];
    bool isKnown;
    string shown = "";
    Action? m_fincallFunc;
    /// <summary>Identifies the current voice line, so that the end of an older line does not end the current cut-in.</summary>
    int line;

    UITexture[] Pictures => [m_herotexture, m_heroblacktexture, m_heroblacktexture2, m_heroblacktexturekuo];

    protected override void onCreated() => Node.Add<BattleWordHider>();

    public void showHeroSkillTip(int skillId, BaseData herodata, Action? fincall)
    {
        m_fincallFunc = fincall;
        isKnown = !shownSkills.Add(skillId);
        m_skillnameLb.Text = Text(skill_proto.Instance.FindById(skillId)?.name);
        Node.Active = true;
        // Stops the animation at its first frame until the portraits have loaded. Nothing is visible in this frame.
        var start = playnode.GetOrAdd<QorPlayAnimtion>();
        start.PlayAndReset("skillplaynode");
        start.setAnimatorEnable(false);
        var model = HeroUtil.getHeroResId(herodata);
        if (model_config.Instance.FindById(model) is not { } row)
        {
            Play(model);
            return;
        }
        foreach (var picture in Pictures)
        {
            (picture.Node.LocalPosition, picture.Node.LocalScale) = (Vector3.Zero, Vector3.One);
            Place(picture.Node, row.skill_off);
            FitToScreen(picture.Node);
        }
        Show(row.role_path, () => Play(model));
    }

    /// <param name="layout">The portrait's X and Y coordinates, optionally followed by its scale in thousandths.</param>
    internal static void Place(Node picture, IReadOnlyList<int> layout)
    {
        if (layout.Count > 1) picture.LocalPosition = new Vector3(layout[0], layout[1], 0);
        if (layout.Count > 2) picture.LocalScale = new Vector3(layout[2] / 1000f);
    }

    /// <summary>Enlarges the portrait on taller screens, so that it still reaches the lower edge.</summary>
    static void FitToScreen(Node picture)
    {
        var more = 1 / UIScreen.Instance.GetChangeScale();
        picture.LocalPosition *= new Vector3(1, more, 1);
        picture.LocalScale *= more;
    }

    /// <summary>Shows the hero's portraits and calls back once they have loaded, even if one of them cannot be loaded.</summary>
    void Show(string hero, Action then)
    {
        if (shown == hero)
        {
            then();
            return;
        }
        var waiting = Pictures.Length;
        foreach (var picture in Pictures)
        {
            picture.Node.Active = false;
            picture.Node.GetOrAdd<SelfLoadTexTure>().LoadTeatureMat(PathManager.Instance.getHeroMat(hero), _ =>
            {
                picture.Node.Active = true;
                if (--waiting > 0) return;
                shown = hero;
                then();
            });
        }
    }

    void Play(int model)
    {
        m_effectnode.Active = true;
        m_effectnode.Get<UIEffect>()?.play();
        playnode.GetOrAdd<QorPlayAnimtion>().PlayAndReset("skillplaynode", () => PlayVoice(model));
        SoundManager.Instance.playUIEffectSound("ui_dazhao_slide.mp3");
    }

    /// <summary>
    /// Plays the hero's voice. The cut-in ends with the voice, or earlier if the voice takes too long, for example because it has to be downloaded
    /// first.
    /// </summary>
    void PlayVoice(int model)
    {
        var mine = ++line;
        playnode.GetOrAdd<QorPlayAnimtion>().PlayAndReset("skillplaynode_chixu");
        var voice = model_sound_config.Instance.FindById(model)?.skill ?? "";
        var isSilent = voice is NoVoice or "";
        CallLaterEvenIfInactive(isKnown ? KnownSkillSeconds : isSilent ? SilentSeconds : MaxVoiceSeconds, End);
        if (!isSilent) SoundManager.Instance.playRoleSoundByModelId(model, voice, End);

        void End()
        {
            // The voice can end after the player has left the battle.
            if (mine != line || Node.IsDestroyed) return;
            line++;
            PlayClosingAnimation();
        }
    }

    void PlayClosingAnimation()
    {
        m_effectnode.Active = false;
        playnode.GetOrAdd<QorPlayAnimtion>().PlayAndReset("skillplaynode_chu", () =>
        {
            Node.Active = false;
            CallOnce(ref m_fincallFunc);
        });
    }
}

/// <summary>The small cut-in: the hero's head appears at the edge of the screen while the fight continues.</summary>
[Template("BattleShow/BattleSkillSmallTip")]
public sealed partial class BattleHeroSkillSmallShowAction : WoxComponent
{
    [Node("playnode")] Node playnode;
    [Node("playnode/actionnode/iconsp")] UISprite iconsp;

    public void showHeroSkillTip(BaseData herodata, BattleCore.Faction teamfaction, Action? fincall)
    {
        fincall?.Invoke();
        Node.LocalAngles = new Vector3(0, teamfaction == BattleCore.Faction.ATTACK ? 0 : 180, 0);
        Node.Active = true;
        RoleUtil.setIconByModelResId(iconsp, HeroUtil.getHeroResId(herodata));
        playnode.GetOrAdd<QorPlayAnimtion>().PlayAndReset("SkillSmalltip", () => Node.Active = false);
    }
}
