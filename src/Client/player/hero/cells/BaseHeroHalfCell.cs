namespace Client;

/// <summary>The tall card of a hero.</summary>
[Template("BaseHero/BaseHeroHalfCell")]
public sealed partial class BaseHeroHalfCell : NewQorBaseCell<BaseData>
{
    const int LevelGap = 2;
    const string SilhouetteShader = "Wox/Unlit/Transparent OnlyColored";

    static readonly Color silhouetteColor = new(53, 52, 79);

    // These fields must be set before the card shows its first hero.
    public Action<BaseHeroHalfCell>? p_clickHandler;
    public bool p_canclick = true;
    /// <summary>Returns the list's sort order. If heroes are sorted by strength, the card shows the strength instead of the level.</summary>
    public Func<SortType>? p_getSort;
    /// <summary>Whether to show awakenings instead of stars.</summary>
    public bool p_showweaktimes;

    [Node("bg")] Node m_bgclick;
    [Node("bg")] UITexture m_herobgText;
    [Node("bg/fulleffect")] Node m_fulleffect;
    [Node("bg/normalCon/roleTexture")] UITexture m_roleTexture;
    [Node("bg/normalCon/startypesp")] UISprite m_startypeSp;
    [Node("bg/normalCon/StarLine")] UISprite m_starline;
    [Node("bg/normalCon/Levelnode")] Node m_levelForm;
    [Node("bg/normalCon/Levelnode/Label")] UILabel m_levelLb;
    [Node("bg/normalCon/Levelnode/Label1")] UILabel m_levelLb1;
    [Node("bg/normalCon/attrtypeSp")] UISprite m_attrtypeSp;
    [Node("bg/normalCon/NameLb")] UILabel m_nameLb;
    [Node("bg/normalCon/Startnode")] Node m_startGo;
    [Node("bg/normalCon/Startnode/{0..4}")] UISprite[] m_startNode;
    [Node("bg/normalCon/Weaknode")] Node m_weakGo;
    [Node("bg/normalCon/Weaknode/{0..3}")] UISprite[] m_weaklist;

    RecordSubscriptions recordSubscriptions = null!;
    SelfLoadTexTure m_roleTexLoad = null!, m_fulleffectLoad = null!, bgLoad = null!;
    servant_hero_protoItem? m_protoData;
    int m_fullEffectkey;
    bool m_justshowproto;
    bool isGrey;

    /// <summary>Sets whether to hide the level. Must be called before the first hero is set.</summary>
    public void setprotostate(bool isproto) => m_justshowproto = isproto;

    public void setClickState(bool enable) => m_bgclick.Get<HitBox>()?.Enabled = enable;

    /// <summary>Scripts can replace this method. The card itself does not show whether the hero is locked.</summary>
    public void setLockstate(bool islock) { }

    public QorLongPressEvent AddLongPressEvent() => m_bgclick.GetOrAdd<QorLongPressEvent>();

    public override void init()
    {
        if (!p_canclick) setClickState(false);
        m_levelForm.Active = !m_justshowproto;
    }

    protected override void initCell()
    {
        recordSubscriptions.SwitchTo(m_justshowproto ? null : m_data);
        m_protoData = HeroUtil.Row(m_data);
        if (m_protoData is null) return;
        if (PicturePath() is { Length: > 0 } path) m_roleTexLoad.LoadTeatureMat(path, null);
        HeroUtil.SetHeroSpColorByStar(m_startypeSp, m_protoData.star);
        Draw(m_data, m_protoData);
    }

    protected override void onCreated()
    {
        recordSubscriptions = ListenToRecord((ATTR_LEVEL, (_, _, _, _) => ShowLevel()));
        m_roleTexLoad = m_roleTexture.Node.GetOrAdd<SelfLoadTexTure>();
        m_fulleffectLoad = m_fulleffect.GetOrAdd<SelfLoadTexTure>();
        bgLoad = m_bgclick.GetOrAdd<SelfLoadTexTure>();
        m_roleTexLoad.KeepPictures();
        bgLoad.KeepPictures();
        m_bgclick.OnClick(() => p_clickHandler?.Invoke(this));
    }

    protected override void onDestroyed() => RemoveBreakFullEffect();

    void Draw(BaseData hero, servant_hero_protoItem row)
    {
        HeroUtil.ShowStars(m_startNode, row.star);
        m_attrtypeSp.SpriteName = HeroUtil.getHeroTrend(row.attrtype);
        if (!m_justshowproto) ShowLevel();
        HeroUtil.setHeroName(m_nameLb, hero);
        UIUtils.setStarlineColor(m_starline, row.star);
        UIUtils.setStarlabelColor(m_nameLb, row.star);
        HeroListManager.Instance.SetHeroStar(bgLoad, isGrey ? 0 : row.star);
        InitFullBreakThroughEffect();
        ShowStarsOrAwakenings();
    }

    void ShowLevel()
    {
        var isByForce = p_getSort?.Invoke() == SortType.ATTR_FIGHT;
        m_levelLb.Text = isByForce ? "" : Text("HERO_LEVELTXT_STR");
        m_levelLb1.Text = isByForce ? NumberTexts.Of(m_data.getValueInt64(ATTR_FIGHTFORCE)) : m_data.getValueInt32(ATTR_LEVEL).ToString(CultureInfo.InvariantCulture);
        m_levelLb1.Node.LocalPosition = m_levelLb1.Node.LocalPosition with { X = m_levelLb.Node.LocalPosition.X + (isByForce ? 0 : m_levelLb.Width + LevelGap) };
    }

    void ShowStarsOrAwakenings()
    {
        (m_startGo.Active, m_weakGo.Active) = (!p_showweaktimes, p_showweaktimes);
        if (p_showweaktimes) HeroUtil.ShowAwakenings(m_weaklist, m_data);
    }

    /// <summary>Adds the background and particles of a hero that has made all breakthroughs.</summary>
    public void InitFullBreakThroughEffect()
    {
        RemoveBreakFullEffect();
        if (m_data is null || m_protoData is null || !HeroUtil.GetHeroIsBreakFull(m_data)) return;
        m_fulleffect.Active = true;
        HeroListManager.Instance.SetHeroBreakFullBg(m_fulleffectLoad, m_protoData.star);
        m_fullEffectkey = UIParticleEffectManager.Instance.addUIParticleFX("HeroListWnd", "", HeroListManager.Instance.GetHeroBreakFullEffect(m_protoData.star),
            m_fulleffect, 0, uiTop: m_roleTexture, RQAdd: 1, rectRestric: true);
    }

    public void RemoveBreakFullEffect()
    {
        m_fulleffect.Active = false;
        if (m_fullEffectkey != 0) Global.uiEffectMgr?.removeFXByKey(m_fullEffectkey);
        m_fullEffectkey = 0;
    }

    string? PicturePath() => model_config.Instance.FindById(m_protoData?.resId ?? 0)?.HalfPicture;

    // The looks of heroes that the player does not have.

    /// <summary>Turns the card and its portrait grey, or back to normal.</summary>
    public void lockPicture(bool islock)
    {
        if (isGrey == islock) return;
        isGrey = islock;
        HeroListManager.Instance.SetHeroStar(bgLoad, islock ? 0 : m_protoData?.star ?? 0);
        if (islock)
        {
            UIUtils.setTextureGray(m_herobgText);
            UIUtils.setTextureGray(m_roleTexture);
            return;
        }
        UIUtils.setTextureNormal(m_herobgText);
        UIUtils.setTextureNormal(m_roleTexture);
        m_roleTexLoad.SetShader(null);
    }

    /// <summary>Shows the hero as a dark silhouette.</summary>
    public void SetTextureSimpleGray()
    {
        if (string.IsNullOrEmpty(PicturePath()))
        {
            LoggerHelper.Debug($"{m_protoData?.id}\n{Environment.StackTrace}");
            return;
        }
        m_roleTexLoad.SetShader(SilhouetteShader);
        m_roleTexture.Color = silhouetteColor;
    }

    /// <summary>Shows the hero's state in the handbook. Must be called after <see cref="SetData"/>.</summary>
    public void textType(HeroGetType type)
    {
        if (m_data is null || m_protoData is null || !Enum.IsDefined(type)) return;
        lockPicture(type != HeroGetType.Awarded);
        if (type != HeroGetType.Awarded) SetTextureSimpleGray();
        if (type != HeroGetType.NotOpen)
        {
            ShowStarsOrAwakenings();
            return;
        }
        UIUtils.setSpGray(m_starline);
        HeroUtil.SetHeroSpColorByStar(m_startypeSp, 0);
        m_nameLb.Color = ColorDefine.NORMALWHITE;
        m_nameLb.Text = Text("COMMON_NONE_PEOPLE_STR");
        m_attrtypeSp.SpriteName = "zhiye_weikaiqi";
        m_startGo.Active = false;
    }
}
