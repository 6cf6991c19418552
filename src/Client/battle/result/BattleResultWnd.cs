namespace Client;

/// <summary>The result of a battle: first a banner, then the hero who acted last, the team and the rewards. A click leaves the battle.</summary>
public sealed partial class BattleResultWnd : BaseWnd
{
    const int FIRST_STEP_INDEX = 1, SECOND_STEP_INDEX = 2;
    const int HeroWidth = 154, MinNameWidth = 218, NamePadding = 26;
    const float FrameSeconds = 0.0666f, RewardInterval = 0.2f;

    [Argument] BattleResultData m_data;
    [Asset(PathManager.BASE_ITEM_CELL_PATH)] Template itemCell;
    [Asset(PathManager.BASE_HERO_CELL_PATH)] Template heroCell;
    [Asset("Battle/BattleResult/BattleResultSuccess")] Template victory;
    [Asset("Battle/BattleResult/BattleResultFail")] Template defeat;
    [Node("firstnode")] Node m_firstnode;
    [Node("secondnode")] Node m_secondnode;
    [Node("secondnode/won")] Node wonNode;
    [Node("secondnode/lost")] Node lostNode;
    [Node("secondnode/leftheroinfo")] Node leftheroinfo;
    [Node("secondnode/leftheroinfo/{herotex,heroblack}/herotexture")] Node[] pictures;
    [Node("secondnode/leftheroinfo/team/{0..3}")] UISprite[] companions;
    [Node("secondnode/leftheroinfo/namebgsp/namebgsp")] UISprite m_namebgSp;
    [Node("secondnode/leftheroinfo/namebgsp/nameLb")] UILabel m_nameLb;
    [Node("secondnode/resultinfo/rightmiddle")] Node rightmiddle;
    [Node("secondnode/resultinfo/rightmiddle/resulttex")] Node m_resulttex;
    [Node("secondnode/resultinfo/heroinfo/titleLb")] UILabel m_herotitleLb;
    [Node("secondnode/resultinfo/heroinfo/wholeLb")] Node wholeLb;
    [Node("secondnode/resultinfo/heroinfo/woundsLb")] Node woundsLb;
    [Node("secondnode/resultinfo/heroinfo/heropos")] Node m_heropos;
    [Node("secondnode/resultinfo/rewardinfo")] Node rewardinfo;
    [Node("secondnode/resultinfo/rewardinfo/contentview/content")] QorGridList m_gridlist;
    [Node("secondnode/resultinfo/adviceinfo")] Node adviceinfo;
    [Node("secondnode/resultinfo/adviceinfo/a/desLb")] UILabel trainingAdviceLb;
    [Node("secondnode/resultinfo/adviceinfo/c/titleLb")] UILabel lastAdviceTitleLb;
    [Node("secondnode/resultinfo/adviceinfo/c/desLb")] UILabel lastAdviceLb;
    [Node("secondnode/BattleResultHeroCell")] Node m_herocellTemplateGo;
    [Node("secondnode/BattleResultRewardCell")] Node m_rewardTemplateGo;
    [Node("replayBtn")] Node m_replayBtn;

    readonly List<BattleResultHeroCell> m_resultherocells = [];
    QorPlayAnimtion m_anim = null!;
    Node? banner;
    int m_stepindex, m_shownum, m_rewardnum;
    bool m_isresultshowoutend, m_isstartshowreward;
    float m_steptime;

    protected override void init()
    {
        m_anim = Node.GetOrAdd<QorPlayAnimtion>();
        // Hides the lists of heroes and rewards until the templates of their cells have loaded, since the lists would be empty.
        m_secondnode.Active = m_herocellTemplateGo.Active = m_rewardTemplateGo.Active = false;
    }

    protected override void onInitLoadCompleted()
    {
        m_secondnode.Active = true;
        m_gridlist.OnCreateCell += node => node.GetOrAdd<BattleResultRewardCell>().SetItemTemplate(itemCell);
        m_gridlist.init();
    }

    protected override void registEvent() => m_replayBtn.OnClick(BattleManager.Instance.createBattleReply);

    protected override void initWnd()
    {
        ShowMood(m_data.GetIsWin());
        ShowHero();
        ShowTeam();
        ShowCompanions();
        PlayBanner(m_data.GetIsWin());
    }

    void ShowMood(bool isWin)
    {
        (wonNode.Active, lostNode.Active) = (isWin, !isWin);
        m_namebgSp.SpriteName = isWin ? "sign_ember" : "sign_slate";
        m_resulttex.GetOrAdd<SelfLoadTexTure>().LoadTeatureMat(PathManager.Instance.getCodeLoadMat(isWin ? "shengli" : "shibai"), null);
        adviceinfo.Active = !isWin && m_data.p_result.rewards.Length == 0;
        rewardinfo.Active = m_data.p_result.rewards.Length > 0;
        trainingAdviceLb.Text = Text(TrainingAdvice);
        if (IsBestHeroAway) lastAdviceLb.Text = Text("BATTLE_ADVICE_AWAY_DES");
        else if (m_data.Advice.Length > 0)
        {
            lastAdviceTitleLb.Text = Text("GROUP_PREPARE_MONSTER_INFO_STR");
            lastAdviceLb.Text = m_data.Advice;
        }
    }

    /// <summary>Whether the hero with the highest level could not fight, because the hero waits in a paused exploration.</summary>
    bool IsBestHeroAway => m_data.p_battletype != BattleType.EXPLORE && !BattleManager.Instance.ModeOf(m_data.p_battletype).HasCopies
        && HeroListManager.Instance.getAllHeroData().MaxBy(static hero => hero.getValueInt32(AttrKeyDefine.ATTR_LEVEL)) is { } best
        && ExploreManager.Instance.GetHeroIsInExplore(best.getValueInt64(AttrKeyDefine.ATTR_ID));

    /// <summary>The key of the text that says how the team's heroes can reach higher levels.</summary>
    string TrainingAdvice
    {
        get
        {
            HeroLevels[] team = [.. m_data.p_result.hero_infos_after_battle.Select(static info => HeroListManager.Instance.getHeroDataById(info.heroid)).OfType<BaseData>().Select(HeroLevels.Of)];
            var cap = HeroLevels.TrainingCap;
            return Array.Exists(team, hero => hero.CanLevelUp && (cap == 0 || hero.Level < cap)) ? "BATTLE_ADVICE_LEVEL_DES"
                : Array.Exists(team, static hero => hero.CanBreakThrough) ? "BATTLE_ADVICE_BREAK_DES"
                : Array.Exists(team, static hero => hero.CanLevelUp) ? "TRAIN_MAXBUILD_STR"
                : team.Length > 0 ? "FOSTER_MAXLEVEL_STR"
                : "BATTLE_ADVICE_LEVEL_DES";
        }
    }

    void ShowHero()
    {
        leftheroinfo.Active = m_data.p_laseroundherodata is not null;
        if (m_data.p_laseroundherodata is not { } hero) return;
        m_nameLb.Text = HeroUtil.Row(hero) is { } row ? Text(row.namekey) : hero.getValueString(AttrKeyDefine.ATTR_NAME) ?? "";
        m_namebgSp.Width = Math.Max(MinNameWidth, m_nameLb.Width + NamePadding);
        foreach (var picture in pictures)
        {
            if (m_data.Look is { } model) BattleHeroSkillShowAction.Place(picture, m_data.GetIsWin() ? model.battleResult_off : model.battleResult_fail_off);
            picture.GetOrAdd<SelfLoadTexTure>().LoadTeatureMat(m_data.GetShowHeroTexMatPath(), null);
        }
    }

    void ShowTeam()
    {
        var hasHealth = BattleManager.GetIsPveBattle(m_data.p_battletype);
        m_herotitleLb.Text = Text(hasHealth ? "BATTLE_RESULT_HERO_HP_STR" : "BATTLE_RESULT_PVP_STR");
        wholeLb.Active = hasHealth && BattleManager.Instance.ModeOf(m_data.p_battletype).HasNoConsequences;
        m_resultherocells.ForEach(static cell => cell.Node.Destroy());
        m_resultherocells.Clear();
        foreach (var (i, info) in m_data.p_result.hero_infos_after_battle.Index())
        {
            var cell = m_herocellTemplateGo.Clone(m_heropos).Add<BattleResultHeroCell>();
            cell.p_isshowHp = hasHealth;
            cell.SetHeroCellGo(heroCell);
            cell.Node.Active = true;
            cell.SetData(info, m_data.p_battletype);
            cell.Node.LocalPosition = new Vector3(HeroWidth * i, 0, 0);
            m_resultherocells.Add(cell);
        }
        woundsLb.Active = !wholeLb.Active && m_resultherocells.Exists(static cell => cell.IsWounded);
    }

    /// <summary>Shows the rest of the team behind the hero in front, but only after a victory.</summary>
    void ShowCompanions()
    {
        var first = m_data.p_laseroundherodata?.getValueInt64(AttrKeyDefine.ATTR_ID);
        string[] others = m_data.GetIsWin() ? [.. m_resultherocells.Where(cell => cell.HeroId != first && cell.Picture.Length > 0).Select(static cell => cell.Picture)] : [];
        foreach (var (i, companion) in companions.Index())
        {
            companion.Node.Active = i < others.Length;
            if (i < others.Length) companion.SpriteName = others[i];
        }
    }

    void PlayBanner(bool isWin)
    {
        m_stepindex = FIRST_STEP_INDEX;
        m_isresultshowoutend = m_isstartshowreward = false;
        (m_firstnode.Active, m_secondnode.Active) = (true, false);
        banner?.Destroy();
        banner = (isWin ? victory : defeat).Create(m_firstnode);
        if (isWin) ShowStars(banner);
        if (isWin && m_data.IsEnemyAlive) banner.Child("ActionNode/titleLb").Get<UILabel>()!.Text = Text("BATTLE_RESULT_STANDS_STR");
        banner.Child("ActionNode").GetOrAdd<QorPlayAnimtion>().PlayAndReset(isWin ? "BattleResultSuccess" : "ActionNode", OnResultShowEnd);
    }

    /// <summary>Darkens the stars that the player has not earned.</summary>
    void ShowStars(Node banner)
    {
        foreach (var star in new[] { "a", "b", "c" }[m_data.Stars..]) banner.Child("ActionNode/" + star).Get<UISprite>()!.SpriteName = "icon_Star_slate";
    }

    void OnResultShowEnd()
    {
        m_stepindex = SECOND_STEP_INDEX;
        if (BattleRules.Of(m_data.p_battletype).IsStory)
        {
            DoCloseWnd();
            return;
        }
        (m_firstnode.Active, m_secondnode.Active) = (false, true);
        // Hides the figures, since the window shows a hero's portrait from now on.
        BattleManager.Instance.p_BattleCore?.teamMembersForeach(static member => member.p_creature?.setVisible(false));
        banner!.SetParent(rightmiddle, keepWorldPose: false);
        PlayVoice();
        m_anim.PlayAndReset("BattleResultWnd", () =>
        {
            m_isresultshowoutend = m_isstartshowreward = true;
            m_steptime = 0;
            m_shownum = 0;
            m_rewardnum = m_data.p_result.rewards.Length;
        });
    }

    void PlayVoice()
    {
        if (m_data.p_laseroundherodata is not { } hero) return;
        var modelId = HeroUtil.getHeroResId(hero);
        var row = model_sound_config.Instance.FindById(modelId);
        var lines = !m_data.GetIsWin() ? row?.fail : m_data.p_isboss ? row?.win_boss : row?.win_normal;
        if (lines is { Count: > 0 }) SoundManager.Instance.playRoleSoundByModelId(modelId, lines[GameUtils.getRandom(lines.Count - 1)], null);
    }

    protected override void OnUpdate()
    {
        if (!m_isstartshowreward) return;
        m_steptime += FrameSeconds;
        if (m_steptime <= RewardInterval) return;
        m_steptime = 0;
        if (m_shownum < m_rewardnum) m_gridlist.AddData(m_data.GetRewards()[m_shownum], true);
        m_isstartshowreward = ++m_shownum <= m_rewardnum;
        if (!m_isstartshowreward) DoubleTapGuard.OnVanished();
    }

    /// <summary>The first click shows all rewards at once, so that players do not miss any. The second click leaves the battle.</summary>
    public override void onClickOutOfSelf()
    {
        if (m_stepindex != SECOND_STEP_INDEX || !m_isresultshowoutend) return;
        if (m_isstartshowreward)
        {
            foreach (var reward in m_data.GetRewards().Skip(m_shownum)) m_gridlist.AddData(reward, true);
            m_isstartshowreward = false;
            // Ignores clicks for a moment, since the player may still be clicking to skip the previous animation.
            DoubleTapGuard.OnVanished();
            return;
        }
        m_stepindex++;
        m_anim.PlayAndReset("BattleResultWnd_guanbi", DoCloseWnd);
    }

    /// <summary>Leaves the battle, which closes all windows.</summary>
    void DoCloseWnd()
    {
        BattleManager.Instance.onLeaveBattle(BattleManager.BattleIsFinish.FINISH, BattleManager.BattleLevelType.NORMAL);
        Hide();
    }
}
