namespace Client;

// Assigns heroes to slots. The server receives the crew when the player saves it.
public sealed partial class AutoBenefitChangeMemberWnd
{
    void _initHeroCells()
    {
        var count = Math.Max(AutoBenefitDefine.AUTOBENEFIT_SHOW_MAX_VALUE, m_lastmembers.Select(static member => (int)member.location).Append(m_maxcanchoosenum).Max());
        slots = [.. Enumerable.Range(1, count).Select(static index => new AutoBenefitHeroSelectShowCellData(index)
        {
            p_herodata = Crew.GetMemberByLocation(index) is { } member ? HeroListManager.Instance.getHeroDataById(member.heroid) : null,
        })];
        m_herogrid.SetData([.. slots]);
    }

    void OnChooseHeroCell(HeroSlot slot)
    {
        if (slot.p_herodata is { } hero) OnChooseHeroData(hero);
        else if (!Crew.GetPositionIsOpen(slot.p_index) && auto_benefit_pos_proto.Instance.FindById(slot.p_index) is { } row)
            Notify(row.tips);
    }

    void OnChooseHeroData(BaseData hero)
    {
        if (m_chooseHeroNode.GetHadChooseHero(hero)) OnRemoveChooseHero(hero);
        else if (m_chooseHeroNode.GetHadChooseHeroCount() < m_maxcanchoosenum) OnAddChooseHero(hero);
        else Notify("EXPLORE_PREPARE_CHOOSE_OVER");
    }

    /// <summary>
    /// Adds a hero of a band to the crew, or removes the hero if already chosen. If the player owns several copies of the hero, adds the strongest
    /// one.
    /// </summary>
    void ToggleBandHero(int protoid)
    {
        var candidates = HeroListManager.Instance.getAllHeroData().FindAll(hero => hero.getValueInt32(ATTR_PROTOID) == protoid);
        if ((candidates.Find(m_chooseHeroNode.GetHadChooseHero) ?? candidates.MaxBy(static hero => hero.getValueInt64(ATTR_FIGHTFORCE))) is { } hero)
            OnChooseHeroData(hero);
        else FlyWordManager.Instance.showSystemTips($"{Text("Common_MAOHAO_Str", Text(servant_hero_proto.Instance.FindById(protoid)?.namekey))} {Text("GUIDE_NOTAWAILIABLE_STR")}");
    }

    void OnAddChooseHero(BaseData hero)
    {
        m_chooseHeroNode.OnAddChooseHero(hero);
        if (Array.Find(slots, static slot => slot.p_herodata is null) is { } free)
        {
            free.p_herodata = hero;
            PlaceCellOf(free)?.Draw();
            ReSetHeroGridPos();
        }
        _initChooseInfo(hero);
    }

    void OnRemoveChooseHero(BaseData hero)
    {
        m_chooseHeroNode.OnRemoveChooseHero(hero);
        if (Array.Find(slots, slot => slot.p_herodata == hero) is { } left)
        {
            left.p_herodata = null;
            PlaceCellOf(left)?.Draw();
            ReSetHeroGridPos();
        }
        _initChooseInfo(hero);
    }

    AutoBenefitHeroSelectShowCell? PlaceCellOf(HeroSlot slot) => m_herogrid.GetCellById(slot.p_index) as AutoBenefitHeroSelectShowCell;

    void ReSetHeroGridPos() => m_herogrid.DirectToIndex(Array.FindIndex(slots, static slot => slot.p_herodata is null) switch
    {
        < 0 => m_herogrid.MaxPage,
        >= AutoBenefitDefine.AUTOBENEFIT_SHOW_MAX_VALUE and var free => free - 2,
        _ => 1,
    });

    List<battle_location> GetCurrentHeroSet() =>
        [.. slots.Where(static slot => slot.p_herodata is not null).Select(static slot => new battle_location((byte)slot.p_index, slot.p_herodata!.getValueInt64(ATTR_ID)))];

    bool GetIsHadChangedMember()
    {
        var crew = GetCurrentHeroSet();
        return crew.Count != m_lastmembers.Count || crew.Exists(static member => !m_lastmembers.Exists(old => old.location == member.location && old.heroid == member.heroid));
    }

    void onClickSave() => DoSaveChange();

    void DoSaveChange()
    {
        if (GetIsHadChangedMember()) Crew.send_auto_benefit_change_members_c2s([.. GetCurrentHeroSet()]);
        Hide();
    }

    // Closing the window. The player is asked whether to save a changed crew.

    public override void CloseWnd(bool formclickcloseBtn)
    {
        if (IsChanged) AskToSave(Hide);
        else base.CloseWnd(formclickcloseBtn);
    }

    public override void CloseAllWnd()
    {
        if (IsChanged) AskToSave(base.CloseAllWnd);
        else base.CloseAllWnd();
    }

    bool IsChanged => GetIsBaseWndTriggerComplete() && GetIsHadChangedMember();

    void AskToSave(Action leave) => DialogManager.Instance.ShowCommonDialog(new DialogArgs
    {
        info = Text("AUTO_BENEFIT_SAVE_TIP"),
        btnLeftFunc = _ =>
        {
            Crew.send_auto_benefit_change_members_c2s([.. GetCurrentHeroSet()]);
            leave();
        },
        btnRightFunc = _ => leave(),
    });
}
