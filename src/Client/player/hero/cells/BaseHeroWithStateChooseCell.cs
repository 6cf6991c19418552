namespace Client;

/// <summary>
/// A hero in a list from which the player chooses a team. Shows the hero's health, mood and state. The cell does not update itself when the hero
/// changes, so the cell's owner must call the update methods.
/// </summary>
[Template("BaseHero/BaseHeroChooseWithStateCell")]
public sealed partial class BaseHeroWithStateChooseCell : NewQorBaseCell<BattleheroStatusVo>
{
    public enum BaseHeroWithStateChooseCellType
    {
        ExplorePrepare = 1,
        ExploreBattle = 2,
        OtherBattle = 3,
        Expedition = 4,
        ExpeditionBattle = 5,
    }

    // These fields must be set before SetHeroCellGo is called.
    public Action<BaseHeroWithStateChooseCell>? p_choosecallFunc;
    public Func<BattleheroStatusVo, bool>? p_getIsChooseFunc;
    /// <summary>Returns whether a hero is marked as helpful for the next battle.</summary>
    public Func<BattleheroStatusVo, bool>? p_getIsHelpfulFunc;
    public Func<SortType>? p_getSort;
    public bool p_isneedshowmood = true;
    /// <summary>Whether to show health and state, and to show defeated heroes in grey.</summary>
    public bool p_isneedshowhpstate = true;

    [Node("choosebtn")] Node m_chooseBtn;
    [Node("choosebtn/heropos")] Node m_heropos;
    [Node("choosebtn/statunode")] Node m_statusform;
    [Node("choosebtn/statunode/moodSp")] UISprite m_moodSp;
    [Node("choosebtn/choosenode")] Node m_choosenode;
    [Node("choosebtn/helpsp")] Node m_helpSp;
    [Node("choosebtn/herostatunode")] Node m_herostatusform;
    [Node("choosebtn/herostatunode/statuSp")] UISprite m_herostatuSp;

    BaseHeroHpCell? m_herohpcell;
    BaseHeroWithStateChooseCellType m_type;

    public override object? GetDataId() => m_data?.p_heroid;

    /// <summary>Sets the template of the hero's tile. Can be called before or after the hero is set.</summary>
    public void SetHeroCellGo(Template cell, BaseHeroWithStateChooseCellType type, HeroCellOpenType favortype)
    {
        m_herohpcell ??= cell.Create(m_heropos).Add<BaseHeroHpCell>();
        m_herohpcell.p_getSort = p_getSort;
        m_herohpcell.p_isneedshowhpstate = p_isneedshowhpstate;
        m_herohpcell.p_favortype = favortype;
        m_type = type;
        Draw();
    }

    protected override void initCell() => Draw();

    public void UpdateChooseState()
    {
        if (m_data is not null && p_getIsChooseFunc is not null) m_choosenode.Active = p_getIsChooseFunc(m_data);
    }

    public void UpdateHeroMood()
    {
        if (m_data is null || m_herohpcell is null) return;
        if (m_data.p_herodata is { } hero) m_herohpcell.SetData(hero);
        m_statusform.Active = p_isneedshowmood;
        if (p_isneedshowmood) HeroUtil.SetHeroMood(m_moodSp, IsExpedition ? ExpeditionManager.Instance.GetMoodFunc(m_data) : m_data.p_mood);
        SetIsGray(p_isneedshowhpstate && m_data.GetIsDead());
    }

    public void UpdateHeroStatu()
    {
        var state = p_isneedshowhpstate ? StateToShow() : HeroDefine.HeroStatu.Normal;
        HeroUtil.ShowState(m_herostatusform, m_herostatuSp, state, state != HeroDefine.HeroStatu.Normal);
    }

    [ForScripts] public void SetHpVisible(bool isshow) => m_herohpcell?.setHpShow(isshow);

    public void SetIsGray(bool isgray) => m_herohpcell?.SetIsGray(isgray);

    public UIWidget? GetGuildArea() => m_chooseBtn.Get<UIWidget>();

    protected override void onCreated()
    {
        m_chooseBtn.OnSingleClick(() => p_choosecallFunc?.Invoke(this));
        m_chooseBtn.Add<QorLongPressEvent>().p_pressAction = _ => ShowHero();
    }

    bool IsExpedition => m_type is BaseHeroWithStateChooseCellType.Expedition or BaseHeroWithStateChooseCellType.ExpeditionBattle;

    void Draw()
    {
        if (m_data is null || m_herohpcell is null) return;
        UpdateHeroMood();
        UpdateHeroStatu();
        UpdateChooseState();
        m_helpSp.Active = p_getIsHelpfulFunc?.Invoke(m_data) == true;
    }

    /// <summary>Returns the state that keeps the hero from joining the team, or Normal.</summary>
    HeroDefine.HeroStatu StateToShow()
    {
        if (m_data is null || m_type == BaseHeroWithStateChooseCellType.ExplorePrepare) return HeroDefine.HeroStatu.Normal;
        // All heroes in an exploration or expedition are away from home, so marking them as away would not tell the player anything. Only defeated
        // heroes are marked.
        if (m_type is BaseHeroWithStateChooseCellType.ExpeditionBattle or BaseHeroWithStateChooseCellType.ExploreBattle)
            return m_data.GetIsDead() ? HeroDefine.HeroStatu.SeriousInjury : HeroDefine.HeroStatu.Normal;
        return HeroListManager.Instance.GetHeroStatu(m_data.p_heroid, null) == HeroDefine.HeroStatu.Explore ? HeroDefine.HeroStatu.Explore : HeroDefine.HeroStatu.Normal;
    }

    void ShowHero()
    {
        if (m_data?.p_herodata is not { } hero) return;
        if (m_type == BaseHeroWithStateChooseCellType.ExpeditionBattle) ExpeditionManager.Instance.send_expedition_query_hero_c2s(hero.getValueInt64(ATTR_ID));
        else HeroInfoManager.Instance.openHeroInfoWnd(hero);
    }
}
