namespace Client;

public sealed partial class BaseChooseHeroNode
{
    List<BaseData> ChosenHeroes => m_data!.p_hadchoosedheros;

    public bool GetHadChooseHero(BaseData hero) => ChosenHeroes.Contains(hero);

    public bool GetIsChooseHero(BaseData hero) => GetHadChooseHero(hero);

    public bool GetHadChooseHeroId(long heroid) => ChosenHeroes.Exists(hero => hero.getValueInt64(ATTR_ID) == heroid);

    public bool GetHadChooseHeroProtoId(int protoid) => ChosenHeroes.Exists(hero => hero.getValueInt32(ATTR_PROTOID) == protoid);

    public int GetHadChooseHeroCount() => ChosenHeroes.Count;

    /// <summary>Returns the list itself, not a copy.</summary>
    public List<BaseData> GetAllHadChoosedHeroDatas() => ChosenHeroes;

    public void OnAddChooseHero(BaseData hero)
    {
        ChosenHeroes.Add(hero);
        CellOf(hero)?.UpdateChooseState();
    }

    public void OnRemoveChooseHero(BaseData hero)
    {
        ChosenHeroes.Remove(hero);
        CellOf(hero)?.UpdateChooseState();
    }

    /// <summary>Removes a hero from the list that the player can choose from.</summary>
    [ForScripts] public void OnRemoveHero(BaseData hero)
    {
        if (SelectCell(hero)) m_chosedata = null;
        m_data!.p_herodatas.Remove(hero);
        if (GetIsReady()) Build();
    }

    public void DelHeroList(List<BaseData> heroes)
    {
        m_data!.p_herodatas.RemoveAll(offered => heroes.Exists(hero => IsSame(hero, offered)));
        if (GetIsReady()) Refill();
    }

    public void UpdateData(List<BaseData> heroes)
    {
        m_data!.p_herodatas = heroes;
        if (GetIsReady()) Refill();
    }

    /// <summary>Despite its name, only checks whether this hero was picked last.</summary>
    public bool SelectCell(BaseData hero) => m_chosedata is not null && IsSame(m_chosedata, hero);

    public void OnChooseHeroData(BaseData? hero)
    {
        if (hero is null) return;
        m_chosedata = hero;
        Pick(hero, CellOf(hero));
    }

    /// <summary>Returns the cell of the hero with the lowest level among those that are not selected, so that the tutorial can point at it.</summary>
    internal UIWidget? GetLowestLevelArea() =>
        m_data?.p_herodatas.Where(hero => !SelectCell(hero)).MinBy(static hero => hero.getValueInt32(ATTR_LEVEL)) is { } pupil ? CellOf(pupil)?.GetGuideArea() : null;

    static bool IsSame(BaseData one, BaseData other) => one.getValueInt64(ATTR_ID) == other.getValueInt64(ATTR_ID);

    BaseHeroChooseCell? CellOf(BaseData hero) => GetIsReady() ? m_pregrid.GetCellById(hero.getValueInt64(ATTR_ID)) as BaseHeroChooseCell : null;

    /// <summary>
    /// Keeps the last pick if that hero is still in the list. Otherwise, if p_ischosefirst is set, picks a hero automatically: the first free one or,
    /// if none is free, the first one in the list.
    /// </summary>
    void PickDefaultHero()
    {
        var offered = m_data!.p_herodatas;
        if (!offered.Exists(SelectCell) && m_data.p_ischosefirst && offered.Count > 0)
        {
            m_chosedata = offered.Find(IsFree);
            m_isfirst = m_chosedata is null;
            m_chosedata ??= offered[0];
        }
        if (m_chosedata is null) return;
        m_pregrid.DirectToIndex(Math.Max(0, offered.FindIndex(SelectCell)));
        OnChooseHeroData(m_chosedata);
    }

    bool IsFree(BaseData hero) => (m_openType, HeroListManager.Instance.GetHeroStatu(hero.getValueInt64(ATTR_ID), null)) is
        (OpenChooseHeroType.HeroUplevel or OpenChooseHeroType.Cure, HeroDefine.HeroStatu.Normal or HeroDefine.HeroStatu.SeriousInjury or HeroDefine.HeroStatu.Room)
        or (OpenChooseHeroType.Cure, HeroDefine.HeroStatu.Sally);

    /// <summary>Picks a hero. If the hero's state does not allow this, offers to call the hero back or to revive it instead.</summary>
    void Pick(BaseData hero, BaseHeroChooseCell? cell)
    {
        if (m_isfirst)
        {
            m_isfirst = false;
            ConfirmPick(hero, cell);
            return;
        }
        switch (m_openType)
        {
            case OpenChooseHeroType.TreatMent when hero.getCurHp() == 0:
                ExploreManager.Instance.ShowQuickReliveTip(hero.getValueInt64(ATTR_ID));
                break;
            case OpenChooseHeroType.Cure or OpenChooseHeroType.HeroUplevel:
                HeroListManager.Instance.RunIfAtHome(hero, () => ConfirmPick(hero, cell));
                break;
            default:
                ConfirmPick(hero, cell);
                break;
        }
    }

    void ConfirmPick(BaseData hero, BaseHeroChooseCell? cell)
    {
        m_data!.p_OnChooseHeroData?.Invoke(hero);
        if (m_data.m_choosetype == ChooseCellType.SELETE)
        {
            cell?.UpdateChooseState();
            return;
        }
        m_chosedata = hero;
        // Updates all cells, not only the tapped one. Cells are reused during scrolling, so another cell may still be marked as selected.
        foreach (var each in m_pregrid.GetAllCells().OfType<BaseHeroChooseCell>())
        {
            if (each.GetData() is BaseData shown) each.InitChoseItemState(SelectCell(shown));
        }
    }
}
