namespace Client;

// The buttons that put the selected hero into a room of the infirmary, or heal the hero immediately for gold.
public sealed partial class TreatWnd
{
    [Node("RightNode/TreatForm/bg/TimeLb")] UILabel m_timeLb;
    [Node("RightNode/TreatForm/bg/BtnNode")] Node m_treatBtn;
    [Node("RightNode/TreatForm/bg/QuickBtn")] Node m_quickBtn;
    [Node("RightNode/TreatForm/bg/QuickBtn/boltSp")] UISprite m_quickSp;
    [Node("RightNode/TreatForm/bg/QuickBtn/priceLb")] UILabel m_quickLb;
    [Node("RightNode/TreatForm/bg/RoomState/bg")] Node m_roomBtn;
    [Node("RightNode/TreatForm/bg/RoomState/roomnumLb")] UILabel m_roomnumLb;

    void RegisterCure()
    {
        m_treatBtn.OnClick(OnclickTreat);
        m_quickBtn.OnClick(onClickQuick);
        m_roomBtn.OnClick(() => PopWindowManager.Instance.open(WndNameDefine.CUREROOM_WND, [m_roomid]));
        Subscribe(Event.CURE_HERO_START, StartTreat);
        Subscribe(Event.UPDATE_FREETIME, UpdateWnd);
        // Updates the window when heroes come back from errands, since only heroes at home can be put into a room.
        Subscribe(Event.SALLY_UPDATE_LIST, (_, _) => UpdateWnd());
        Subscribe(Event.SALLY_UPDATE_STATU, _ => UpdateWnd());
        RefreshOnChange(UpdateTreatNum);
    }

    void UpdateTreatForm(BaseData hero)
    {
        if (IsCamp) return;
        var seconds = Infirmary.getNeedCureTime(hero, m_roomid);
        m_timeLb.Text = TimeUtils.formatTime(seconds);
        // Shows a gift icon instead of a coin if the player's free treatment time covers the whole treatment.
        var price = Infirmary.PriceOf(seconds);
        m_quickSp.SpriteName = price > 0 ? "thing_coin" : "thing_gift_leaf";
        m_quickLb.Text = price > 0 ? NumberTexts.Of(price) : Text("COMMON_COST_FREE_STR");
        // Hides the buttons for a healed hero, who will be removed from the list in a moment.
        m_treatBtn.Active = m_quickBtn.Active = Infirmary.GetNeedBeTreat(hero);
        UIUtils.SetEnabledColor(m_treatBtn.Get<UISprite>()!, TreatManager.IsAtHome(hero));
    }

    void UpdateTreatNum()
    {
        Infirmary.getTreatLevelNuM(out var taken, out var all);
        m_roomnumLb.Text = Text("ROOMNUM_STR", taken, all);
    }

    /// <summary>Puts the selected hero into a room. If the hero is away, first offers to call the hero back.</summary>
    void OnclickTreat()
    {
        if (GuideManager.Instance.WantsOtherButton(Node, m_treatBtn) || m_ChooseData is not { } hero || !Infirmary.GetNeedBeTreat(hero)) return;
        HeroListManager.Instance.ClickHeroStateCell(hero, () => StartTreatment(hero), SeriousInjuryState: false, ExploreState: true, CureState: false, SallyState: true, RoomState: false);
    }

    void StartTreatment(BaseData hero)
    {
        if (!Infirmary.IndexCanuse(m_roomindex)) m_roomindex = Infirmary.getTreatIndex();
        if (m_roomindex == 0) Infirmary.OfferInfirmary("CUREROOM_FULL_STR", "JUMP_OPENTREAT_STR");
        else Infirmary.send_cure_start_c2s(m_roomid, hero.getValueInt64(ATTR_ID), m_roomindex);
    }

    void onClickQuick()
    {
        if (GuideManager.Instance.WantsOtherButton(Node, m_quickBtn) || healedHero is not null || m_ChooseData is not { } hero || Infirmary.getTreatRoomId() is not (not 0 and var room))
            return;
        Action cure = () => Infirmary.send_cure_speedup_outer_c2s(room, hero.getValueInt64(ATTR_ID));
        PopWindowManager.Instance.open(WndNameDefine.QUICKCURE_WND, [new List<BaseData> { hero }, cure]);
    }

    /// <summary>
    /// Tells the player that the hero is now in the infirmary, and removes the hero from the list. Then ignores taps for a moment, since the second
    /// tap of a double tap would put the next hero into a room.
    /// </summary>
    void StartTreat(long id)
    {
        if (HeroListManager.Instance.getHeroDataById(id) is { } hero)
            Notify("TREAT_IN_BED_STR", Text(HeroUtil.Row(hero)?.namekey), TimeUtils.formatTime(Infirmary.getNeedCureTime(hero, m_roomid)));
        UpdateTreatNum();
        m_roomindex = Infirmary.getTreatIndex();
        DoubleTapGuard.IgnoreSecondTap();
        RemoveTreated();
    }
}
