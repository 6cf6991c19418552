namespace Client;

public sealed partial class HeroListManager
{
    /// <summary>
    /// Runs an action for a hero, unless the hero's state prevents it. Each Boolean parameter is named after a state, and is true if that state
    /// prevents the action. In such a state, shows a dialog instead, which usually offers to end the state, for example by calling the hero back.
    /// </summary>
    public void ClickHeroStateCell(BaseData data, Action? normalAction, bool SeriousInjuryState, bool ExploreState, bool CureState, bool SallyState, bool RoomState)
    {
        var heroid = data.getValueInt64(ATTR_ID);
        // A badly hurt hero can also be on guard. An injury that does not prevent the action must not hide that.
        List<int>? ignored = SeriousInjuryState ? null : [(int)HeroDefine.HeroStatu.SeriousInjury];
        (string Text, Action CallBack)? question = GetHeroStatu(heroid, ignored) switch
        {
            HeroDefine.HeroStatu.Cure when CureState => ("HEROSTATTU_CURE_STR", OpenInfirmary),
            HeroDefine.HeroStatu.Room when RoomState => ("HEROSTATTU_ROOM_STR", () => BuildingManager.Instance.send_building_pullout_hero_c2s(heroid)),
            HeroDefine.HeroStatu.Explore when ExploreState => ("HEROSTATTU_EXPLORE_STR", ExploreManager.Instance.send_explore_quit_c2s),
            HeroDefine.HeroStatu.Sally when SallyState => ("HEROSTATTU_SALLY_STR", () => SallyManager.Instance.PullOutHeroId(heroid)),
            HeroDefine.HeroStatu.SeriousInjury when SeriousInjuryState => ("HEROSTATTU_SERIOUSINJURY_1_STR", () => { }),
            _ => null,
        };
        if (question is not { } prompt) normalAction?.Invoke();
        else DialogManager.Instance.showDialog(Text(prompt.Text), _ => prompt.CallBack());
    }

    /// <summary>Runs an action for which the hero must be at home. If the hero is exploring, offers to call it back instead.</summary>
    public void RunIfAtHome(BaseData hero, Action action) =>
        ClickHeroStateCell(hero, action, SeriousInjuryState: false, ExploreState: true, CureState: false, SallyState: false, RoomState: false);

    /// <summary>
    /// Runs an action that removes a hero from the player's list. The mascot cannot be removed, so the player only gets a message. If the hero is
    /// locked or busy, the player must first unlock the hero or call it back.
    /// </summary>
    public void RunIfRemovable(BaseData hero, Action action)
    {
        if (BoardGirlManager.Instance.IsBoardGirl(hero)) Notify("HEROINFO_GIRL_STR");
        else RunAfterUnlocking(hero, () => ClickHeroStateCell(hero, action, SeriousInjuryState: false, ExploreState: true, CureState: true, SallyState: true, RoomState: true));
    }

    void RunAfterUnlocking(BaseData hero, Action action)
    {
        if (hero.getValueInt32(ATTR_IS_LOCKED) != 1) action();
        else DialogManager.Instance.showDialog(Text("CHOSE_HEROLOCK_STR"), _ =>
        {
            HeroInfoManager.Instance.ChangeLockState(hero.getValueInt64(ATTR_ID), false);
            action();
        });
    }

    /// <summary>Offers to buy more hero slots, unless the player already has the maximum.</summary>
    public void AddCapacity()
    {
        if (!MainCharManager.Instance.ismaxbagnum())
        {
            DialogManager.Instance.ShowCommonDialog(new DialogArgs
            {
                info = Text("LIST_ADDBAG_STR", MainCharManager.Instance.addbagExpand()),
                title = Text("LIST_ADDBAGTITLE_STR"),
                isShowDes = true,
                btnLeftFunc = _ => SendAddNum(),
            });
            return;
        }
        Notify("LIST_ADDBAGMAX_STR");
        if (!PopWindowManager.Instance.isOpen(WndNameDefine.HEROLIST_WND)) PopWindowManager.Instance.open(WndNameDefine.HEROLIST_WND);
    }

    /// <summary>Whether the player has enough shards for at least one hero.</summary>
    public bool getCanChips() => ItemManager.Instance.getAllItem((int)ItemDefine.ItemTabIndex.HERO_CHIP).Exists(shards => HeroShards.Surplus(shards) >= 0);

    public int getSupplyEffect(BaseData hero, int item_proto) =>
        TreatRules.HealthRestoredBy(Proto.item_proto.Instance.FindById(item_proto), servant_hero_proto.Instance.FindById(hero.getValueInt32(ATTR_PROTOID)));

    static void OpenInfirmary()
    {
        if (BuildingManager.Instance.GetCanUseAndHadFuncBuilding((int)BuildingDefine.BuildingType.TREATMENT) is { } infirmary)
            PopWindowManager.Instance.open(WndNameDefine.CUREROOM_WND, [infirmary.p_id]);
        else Notify("JUMP_OPENTREAT_STR");
    }
}
