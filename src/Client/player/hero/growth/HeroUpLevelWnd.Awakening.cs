using static Shared.CommonValueDefine;

namespace Client;

// The parts of the window that awaken heroes and reset specialities. An awakening uses up copies of the hero, or items in their place.
public sealed partial class HeroUpLevelWnd
{
    const int MAX_WAKE_TIMES = 4;
    /// <summary>
    /// The positions of the button for choosing copies of the hero. The second one is used if the item that can replace copies is visible.
    /// </summary>
    const float AddButtonX = -114, AddButtonBesideItemX = -42;

    [Node("rightNode/LevelUpNode/WerakNeedNode/Weaknode")] Node weakNode;
    [Node("rightNode/LevelUpNode/WerakNeedNode/Weaknode/needBtn")] Node needBtn;
    [Node("rightNode/LevelUpNode/WerakNeedNode/Weaknode/ChosenumLb")] PriceLabel chosenumLb;
    [Node("rightNode/LevelUpNode/WerakNeedNode/Weaknode/choseheroCell")] Node choseheroCell;
    [Node("rightNode/LevelUpNode/WerakNeedNode/Weaknode/choseItemCell")] Node choseItemCell;
    [Node("rightNode/LevelUpNode/WerakNeedNode/Weaknode/choseItemCell/bg")] UISprite itemBgSp;
    [Node("rightNode/LevelUpNode/WerakNeedNode/Weaknode/choseItemCell/Sprite")] UISprite itemSp;
    [Node("rightNode/LevelUpNode/WerakNeedNode/Weaknode/choseItemCell/Label")] PriceLabel itemLb;
    [Node("rightNode/LevelUpNode/WerakNeedNode/MaxWeak")] Node maxWeakNode;
    [Node("rightNode/LevelUpNode/WerakNeedNode/MaxWeak/Label")] UILabel maxWeakLb;
    [Node("rightNode/LevelUpNode/UpdateSpecialNode/protoitem")] UISprite specialItemSp;
    [Node("rightNode/LevelUpNode/UpdateSpecialNode/numLb")] PriceLabel specialItemLb;
    [Node("TipsNode")] Node tipsNode;
    [Node("TipsNode/TipsBtb")] Node tipsBtb;
    [Node("TipsNode/TipsBtb/ChooseSp")] Node tipsMark;
    [Node("TipsNode/InfoNode")] Node infoNode;
    [Node("TipsNode/InfoNode/chooseBtn")] Node filterBtn;
    [Node("TipsNode/InfoNode/chooseBtn/tagsp")] Node filterMark;
    [Node("TipsNode/InfoNode/tagLb")] UILabel tagLb;

    BaseHeroCell m_weakCell = null!;
    List<BaseData> m_weakChoseHero = [];
    int m_clickweakCount;
    BoxSuccessWndData? m_tempdata;
    /// <summary>Whether the servers have awakened the hero, but the window does not show the result yet.</summary>
    bool isAwakening;

    /// <summary>For the next awakening. Null after the last one.</summary>
    int? CopiesNeeded => hero_weak_proto.Instance.FindById(levels.Awakenings + 1)?.nums;

    List<BaseData> Copies =>
        [.. HeroListManager.Instance.getHeroDataByProto(m_data!.getValueInt32(ATTR_PROTOID)).Where(hero => hero.getValueInt64(ATTR_ID) != HeroId)];

    int ReplacementItem => HeroUtil.Row(m_data!) is { } row ? HeroUpManager.ReplacementItemOf(row) : 0;

    static (int Item, int Count) ResetPrice => common_data_proto.Instance.Find(COMMON_UDDATESPECIAL)?.value is [var item, var count, ..] ? (item, count)
        : (ResourceTypeDefine.ITEM_PROTO_ID_UPDATESPECIAL, 1);

    void DeselectCopies() => (m_weakChoseHero, m_clickweakCount) = ([], 0);

    void RegisterAwakening()
    {
        choseheroCell.OnClick(OnClickAddHero);
        needBtn.OnClick(OnClickAddHero);
        choseItemCell.OnClick(() => TipsManager.Instance.ShowItemTip(choseItemCell, ReplacementItem));
        m_updateSpecialNode.OnClick(() => TipsManager.Instance.ShowItemTip(m_updateSpecialNode, ResetPrice.Item));
        tipsBtb.OnClick(OnclickWeakBtn);
        filterBtn.OnClick(OnclickWeakTips);
    }

    void UpdateWeak()
    {
        if (isAwakening) return;
        var needed = CopiesNeeded;
        weakNode.Active = needed is not null;
        maxWeakNode.Active = needed is null;
        clickBtn.Active = needed is not null;
        if (needed is null)
        {
            maxWeakLb.Text = Text("FOSTER_WEAK_MAX_STR");
            return;
        }
        m_weakCell.SetData(m_data!);
        ItemUtil.setItemBgSp(itemBgSp, ReplacementItem);
        itemSp.SpriteName = ItemUtil.getIconPath(ReplacementItem);
        choseItemCell.Active = m_clickweakCount != 0;
        needBtn.LocalPosition = needBtn.LocalPosition with { X = choseItemCell.Active ? AddButtonBesideItemX : AddButtonX };
        chosenumLb.Show(Available, needed.Value, $"{m_weakChoseHero.Count}/{needed}");
        itemLb.Show(Available, needed.Value, $"{m_clickweakCount}/{needed}");
        clickLb.Text = Text("FOSTER_AWAKE_STR");
    }

    /// <summary>Returns how many copies the player can use for an awakening, including the items that can replace copies.</summary>
    long Available() => HeroUpManager.CopiesOf(m_data!) + ItemUtil.getItemNum(ReplacementItem);

    void OnClickAddHero() => RunIfAtHome(() => PopWindowManager.Instance.OpenWithCloseCallBack(WndNameDefine.CHOSEHERO_WND, closed =>
    {
        if (IsDestroyed || closed is not [List<BaseData> copies, int items, ..]) return;
        (m_weakChoseHero, m_clickweakCount) = (copies, items);
        UpdateWeak();
    }, [Copies, m_weakChoseHero, CopiesNeeded ?? 0, m_clickweakCount, ReplacementItem]));

    void UpdateWeakTips() => tipsMark.Active = filterMark.Active = SettingManager.Instance.getWeakState() == 1;

    /// <summary>
    /// Shows or hides the switch for the filter of the window's hero list. The filter leaves out heroes that the player has neither trained nor
    /// locked. After 5 seconds, the switch is hidden again.
    /// </summary>
    void OnclickWeakBtn()
    {
        StopDelayCall();
        infoNode.Active = !infoNode.Active;
        if (infoNode.Active) DelayCall(5, () => infoNode.Active = false);
    }

    void OnclickWeakTips()
    {
        SettingManager.Instance.SaveWeakState(SettingManager.Instance.getWeakState() == 1 ? 2 : 1);
        m_chooser.UpdateData(OfferedHeroes());
        UpdateWeakTips();
    }

    void Awaken()
    {
        if (levels.Awakenings >= MAX_WAKE_TIMES || CopiesNeeded is not { } needed) return;
        if (m_weakChoseHero.Count + m_clickweakCount < needed) NotifyError("FOSTER_WEAKNEEDNUM_STR");
        else if (m_weakChoseHero.Exists(HeroValue.IsValuable)) DialogManager.Instance.AskBeforeLoss(Text("FOSTER_EXPENSIVE_STR"), Send);
        else Send();

        void Send() => HeroUpManager.Instance.send_weak_c2s(HeroId, [.. m_weakChoseHero.Select(hero => hero.getValueInt64(ATTR_ID))], m_clickweakCount);
    }

    /// <summary>
    /// Shows how an awakening has improved a hero, and then the rewards for the copies of this hero that the awakening has used up.
    /// </summary>
    public void WeakSuc(int hero_protoid, int hero_count, rw[] return_rewards, kvobject[] change_attrs, int[] to_levelup_skillids, long heroid)
    {
        if (m_data is null) return;
        LoadingManager.Instance.ShowLoading(LoadingType.WIAIACTION);
        (m_specialityHero, m_skillids) = (heroid, to_levelup_skillids);
        isAwakening = true;
        weakNode.Active = false;
        var copies = m_weakChoseHero;
        DeselectCopies();
        m_chooser.DelHeroList(copies);
        PlayLevelUpEffect(() =>
        {
            LoadingManager.Instance.HideLoading(LoadingType.WIAIACTION);
            isAwakening = false;
            UpdateUI();
            m_tempdata = hero_count > 0 || return_rewards.Length > 0 ? new BoxSuccessWndData(1, return_rewards) : null;
            m_tempdata?.AddHeroList([.. Enumerable.Range(0, hero_count).Select(_ => BaseData.OfHero(hero_protoid))]);
            ShowSuccess(OpenBreakType.OpenWeakSuc, change_attrs);
        });
    }

    void OpenReward()
    {
        if (m_tempdata is { } rewards) PopWindowManager.Instance.open(WndNameDefine.BOX_REWARD_SUCCESS_WND, [rewards]);
        m_tempdata = null;
    }

    void UpdateSpecial()
    {
        clickLb.Text = Text("HERO_RELEARN_STR");
        var (item, needed) = ResetPrice;
        specialItemSp.SpriteName = ItemUtil.getIconPath(item);
        specialItemLb.Show(item, needed, Text("COMMON_FENHAO_STR", Math.Min(ItemUtil.getItemNum(item), needed), needed));
    }

    void AskToReset()
    {
        var (item, needed) = ResetPrice;
        if (ItemManager.Instance.getItemNumByProto(item) < needed)
        {
            NotifyError("BUILDUP_ITEMLACK_STR");
            return;
        }
        var hero = HeroId;
        DialogManager.Instance.showDialog(Text("UPDATESPECIAL_TIPS"), _ => HeroUpManager.Instance.send_hero_reset_trait_c2s(hero));
    }
}
