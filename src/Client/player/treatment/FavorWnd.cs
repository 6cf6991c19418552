using System.Collections;

namespace Client;

/// <summary>A hero's trust in the player, with its benefits and gifts.</summary>
public sealed partial class FavorWnd : BaseWnd
{
    internal const int Info = 0, Gifts = 1;
    const float FlashTime = 1, FlyTime = 0.8f;

    static readonly Vector3 flyStart = new(-160, 150, 0), flyEnd = new(-160, 240, 0);

    [Argument] BaseData? requestedHero;
    /// <summary>The tab that the window shows first. Only used if the window is opened for a certain hero.</summary>
    [Argument(2)] int page = Info;
    [Asset(PathManager.HEROINFO_PANEL_PATH)] Template heroPanel;
    [Asset(PathManager.BASE_ITEM_CELL_PATH)] Template itemCell;
    [Node("mainPanel/WndBg/BaseWndTitle")] Node titlePlace;
    [Node("mainPanel/LeftNode")] Node m_leftNode;
    [Node("mainPanel/RightNode")] Node m_rightNode;
    [Node("mainPanel/BottomNode")] Node m_bottomNode;
    [Node("mainPanel/TopNode")] Node m_topNode;
    [Node("mainPanel/RightNode/Node1")] Node m_infoNode;
    [Node("mainPanel/RightNode/Node2")] Node m_giftNode;
    [Node("mainPanel/RightNode/Tab")] Node m_tabNode;
    [Node("mainPanel/RightNode/Tab/bg")] UISprite m_tabMark;
    [Node("mainPanel/RightNode/Tab/{0,1}")] Node[] m_tabBtns;
    [Node("mainPanel/RightNode/Tab/{0,1}/btnLb")] UILabel[] m_tabLbs;
    [Node("mainPanel/RightNode/TitleNode")] UIEffect m_heroeffect;
    [Node("mainPanel/RightNode/TitleNode/favorSp1")] Node m_flash;
    [Node("mainPanel/RightNode/TitleNode/LevelLb")] UILabel m_levelLb;
    [Node("mainPanel/RightNode/TitleNode/LevelDesLb")] UILabel m_levelDesLb;
    [Node("mainPanel/RightNode/TitleNode/prograssBar")] UIProgressBar m_bar;
    [Node("mainPanel/RightNode/TitleNode/prograssBar/Label")] UILabel m_valueLb;
    [Node("FlyGo")] Node m_flyGo;
    [Node("FlyGo/Label")] UILabel m_flyLb;

    WoxIconTab m_tab = null!;
    ExpChangebarTween m_expchangebar = null!;
    AudioSourceEvent m_audiosource = null!;
    HeroInfoPanel m_heroinfoPanel = null!;
    FavorInfoCon? m_favorinfo;
    FavorGiftCon? m_favorgift;
    BaseData m_data = null!;
    int Tab, m_currentTab, m_lastfavorvalue;

    hero_intimacy? Favor => FavorManager.Instance.getDataById(m_data.getValueInt64(ATTR_ID));

    /// <summary>Updates the window after the servers have replaced all trust records.</summary>
    public override void Refresh()
    {
        if (!GetIsBaseWndTriggerComplete()) return;
        updateFavor();
        UpdateTabCon(m_currentTab);
    }

    protected override void OnArguments() =>
        (m_data, Tab) = requestedHero is null ? (HeroListManager.Instance.getAllHeroDataInBag()[0], Gifts) : (requestedHero, page);

    protected override void init()
    {
        AddTitleBar(titlePlace, "FAVOR_TITLE_STR").setResType(ResourceTypeDefine.GOLD, ResourceTypeDefine.PHYSICAL);
        m_expchangebar = m_valueLb.Node.Add<ExpChangebarTween>();
        m_expchangebar.SetBarUI(m_bar, null, null);
        m_audiosource = Node.Add<AudioSourceEvent>();
        m_audiosource.init(false);
        m_flyGo.Active = m_flash.Active = false;
        m_tab = m_tabNode.Add<WoxIconTab>();
        m_tab.InitIconTab(m_tabMark);
        for (var i = 0; i < m_tabBtns.Length; i++)
        {
            m_tabLbs[i].Text = Text($"FAVOR_TAB_{i}");
            m_tab.addBtn(new WoxIconButton(new IconButtonVo(m_tabBtns[i]) { p_titleLb = m_tabLbs[i] }));
        }
        m_tab.OnTabChange += onSelectTab;
    }

    protected override void initTweenTrans()
    {
        setLeftNode(m_leftNode);
        setRightNode(m_rightNode);
        setBottomNode(m_bottomNode);
        setTopNode(m_topNode);
    }

    protected override void onInitLoadCompleted() => m_heroinfoPanel = heroPanel.Create(Node).Add<HeroInfoPanel>();

    protected override void registEvent()
    {
        Subscribe(Event.FAVOR_UPDAT, hero =>
        {
            if (IsShown(hero)) FavorAnimation(0);
        });
        Subscribe(Event.FAVOR_UPDATLEVEL, hero =>
        {
            if (IsShown(hero)) UpdateFavorLevel();
        });
    }

    protected override void initWnd()
    {
        m_heroinfoPanel.SetData(m_data);
        updateFavor();
        setChooseTab(Tab);
    }

    protected override void onDestroyed() => m_audiosource?.Stop();

    static intimacy_level_protoItem? RowOf(int level) => intimacy_level_proto.Instance.FindById(level);

    bool IsShown(long hero) => hero == m_data.getValueInt64(ATTR_ID);

    public void setChooseTab(int index)
    {
        m_currentTab = index;
        m_tab.OnSetSelected(index, true);
        UpdateTabCon(index);
    }

    void onSelectTab(int index)
    {
        if (index != m_currentTab) setChooseTab(index);
    }

    void UpdateTabCon(int index)
    {
        (m_infoNode.Active, m_giftNode.Active) = (index == Info, index != Info);
        if (index == Info) (m_favorinfo ??= m_infoNode.Add<FavorInfoCon>()).SetData(m_data);
        else
        {
            if (m_favorgift is null) (m_favorgift = m_giftNode.Add<FavorGiftCon>()).setAction(SendGiftSucAction);
            m_favorgift.setData(m_data, m_heroinfoPanel, itemCell);
        }
    }

    void updateFavor()
    {
        if (Favor is not { } favor) return;
        var max = RowOf(favor.level)?.upvalue ?? 0;
        ShowLevel(favor.level);
        m_bar.Value = max < 1 ? 0 : Math.Min(favor.intimacy, max) / (float)max;
        m_valueLb.Text = max < 1 ? favor.intimacy.ToString(CultureInfo.InvariantCulture) : Text("COMMON_FENHAO_STR", favor.intimacy, max);
        m_lastfavorvalue = favor.intimacy;
    }

    void ShowLevel(int level) =>
        (m_levelLb.Text, m_levelDesLb.Text) = (level.ToString(CultureInfo.InvariantCulture), RowOf(level) is { } row ? Text(row.leveldes) : "");

    void UpdateFavorLevel()
    {
        // The number of trust levels that the hero has gained since the window last showed the level. 0 if the window has not shown a level yet.
        var rise = int.TryParse(m_levelLb.Text, CultureInfo.InvariantCulture, out var shown) && Favor is { } favor ? favor.level - shown : 0;
        if (rise > 0)
        {
            m_flash.Active = true;
            DelayCall(FlashTime, () => m_flash.Active = false);
        }
        FavorAnimation(Math.Max(0, rise));
        if (HeroUtil.Row(m_data) is { } hero && model_sound_config.Instance.FindById(hero.resId)?.gift_like is { } voice and not "0")
            SoundManager.Instance.playRoleSoundByModelIdUseAudioSocus(m_audiosource, hero.resId, voice, null);
    }

    /// <summary>Moves the bar to its new value. If the bar is already full, only the number is animated.</summary>
    /// <param name="times">The number of trust levels that the hero has gained.</param>
    void FavorAnimation(int times)
    {
        if (Favor is not { } favor) return;
        var max = RowOf(favor.level)?.upvalue ?? 0;
        if (max < 1) updateFavor();
        else if (times == 0 && m_bar.Value >= 1 && favor.intimacy > max)
        {
            StopAllRoutines();
            m_flash.Active = false;
            StartCoroutine(FavorNumAction(favor, max));
        }
        else m_expchangebar.PlayForwad(m_bar.Value, Math.Min(favor.intimacy, max) / (float)max, times, 1, updateFavor, ChangeLabelValhandle);
    }

    void ChangeLabelValhandle(float rate, int lefttimes)
    {
        var level = (Favor?.level ?? 0) - lefttimes;
        var max = RowOf(level)?.upvalue ?? 0;
        ShowLevel(level);
        m_valueLb.Text = Text("COMMON_FENHAO_STR", (int)MathF.Round(max * rate), max);
    }

    IEnumerator FavorNumAction(hero_intimacy favor, int max)
    {
        const int steps = 30;
        var (shown, step) = (m_lastfavorvalue, Math.Max((favor.intimacy - m_lastfavorvalue) / steps, 1));
        m_lastfavorvalue = favor.intimacy;
        while (shown < favor.intimacy)
        {
            shown += step;
            m_valueLb.Text = Text("COMMON_FENHAO_STR", Math.Min(shown, favor.intimacy), max);
            yield return null;
        }
        updateFavor();
    }

    /// <summary>Shows how much trust a gift has brought, when it reaches the hero.</summary>
    void SendGiftSucAction(int addnum)
    {
        m_flyGo.Active = true;
        m_flyLb.Text = $"+{addnum}";
        UIUtils.addpositionTween(m_flyGo, 0, 0, TweenMethod.Linear, FlyTime, flyStart, flyEnd, false).SetFinished(() => m_flyGo.Active = false);
        m_heroeffect.play();
        SoundManager.Instance.playUIEffectSound("ui_haogan.mp3");
    }
}
