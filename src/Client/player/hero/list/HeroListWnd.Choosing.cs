/*
 * Handles taps on hero cards and the selection of heroes to recycle. The selection is
 * m_ReturnList: the cards read their marks from it through StateOf, and dechandler must run after
 * each change to update the number and the reward. Heroes enter it one by one through Toggle, or
 * by kind through the batch window. The recycle button sends their IDs to the server after the
 * player has confirmed.
 */
namespace Client;

public sealed partial class HeroListWnd
{
    [Node("ModalNode/DecNode/Btn")] Node decomposeBtn;
    [Node("ModalNode/DecNode/BatchBtn")] Node batchBtn;
    [Node("ModalNode/DecNode/SelectNode/NumLb")] UILabel numLb;
    [Node("ModalNode/DecNode/reward/rewardLb")] UILabel rewardLb;
    [Node("ModalNode/DecNode/reward/icon")] UISprite rewardIcon;

    /// <summary>Shows the rewards for recycled heroes.</summary>
    public void DecSuccess(rw[] rewards)
    {
        m_ReturnList.Clear();
        if (rewards.Length > 0)
            PopWindowManager.Instance.OpenWithCloseCallBack(WndNameDefine.BOX_REWARD_SUCCESS_WND, _ => dechandler(), [new BoxSuccessWndData(1, rewards)]);
    }

    int SelectedIndexOf(BaseData hero)
    {
        // Uses a loop instead of a lambda for speed, because every card that scrolls into view calls this method.
        for (var i = 0; i < m_ReturnList.Count; i++)
        {
            if (m_ReturnList[i].getValueInt64(ATTR_ID) == hero.getValueInt64(ATTR_ID)) return i;
        }
        return -1;
    }

    /// <summary>
    /// The cards call this whenever they are filled, so a mark survives scrolling.
    /// </summary>
    HerochoseState StateOf(BaseData hero) => SelectedIndexOf(hero) >= 0 ? HerochoseState.Chose : HerochoseState.Normal;

    void OnTap(HeroListCell cell)
    {
        // Ignores taps until the window has fully opened. Such a tap may be the second one of a double tap on the button that opened the window.
        if (!IsPlayActionEnd) return;
        cell.MarkSeen();
        switch (m_opentype)
        {
            case HeroChoseType.List:
                Toggle(cell);
                break;
            case HeroChoseType.Once:
                m_CallbackHandle?.Invoke([cell.Hero]);
                CloseWnd(false);
                break;
            default:
                // Passes the hero's position in the list as it is currently sorted, together with
                // that same list.
                PopWindowManager.Instance.OpenOrNotify(WndNameDefine.HERO_INFO_WND, OpenHeroInfotype.Normal, m_Showlist, m_Showlist.IndexOf(cell.Hero));
                break;
        }
    }

    void Toggle(HeroListCell cell)
    {
        var hero = cell.Hero;
        if (SelectedIndexOf(hero) is >= 0 and var index)
        {
            m_ReturnList.RemoveAt(index);
            cell.chosecell(HerochoseState.Normal);
            dechandler();
            return;
        }
        // Deselecting needs no check, but selecting does. The callback takes the hero and not the
        // cell, because the cell may show another hero if the callback runs later.
        HeroListManager.Instance.RunIfRemovable(hero, () => Choose(hero));
    }

    void Choose(BaseData hero)
    {
        m_ReturnList.Add(hero);
        ShowChoice(hero);
        dechandler();
    }

    /// <summary>
    /// Does nothing if the hero has no cell at the moment. Such a hero gets its mark when a cell is
    /// filled with it.
    /// </summary>
    void ShowChoice(BaseData hero) => (m_decgrid.GetCellById(hero.getValueInt64(ATTR_ID)) as HeroListCell)?.UpdateChooseItem();

    /// <summary>
    /// Three heroes worth 100, 100 and 250 essence show "3" and the text for 450. An empty
    /// selection resets both to zero.
    /// </summary>
    void dechandler() => (numLb.Text, rewardLb.Text) = ($"{m_ReturnList.Count}", NumberTexts.Of(m_ReturnList.Sum(HeroValue.EssenceOf)));

    void onClickDecompose()
    {
        if (m_ReturnList.Count == 0)
        {
            NotifyError("LIST_CHOSEDEC_STR");
            return;
        }
        // Copies the IDs now, because a change in the number of heroes clears m_ReturnList,
        // possibly while the dialog is open.
        List<long> heroids = [.. m_ReturnList.Select(hero => hero.getValueInt64(ATTR_ID))];
        var question = m_ReturnList is [var one] ? Text("LIST_DECOMPOSEONE_STR", Text(HeroUtil.Row(one)?.namekey)) : Text("LIST_DECOMPOSEMSG_STR", heroids.Count);
        Action dismiss = () => HeroListManager.Instance.send_hero_decompose_c2s(heroids);
        // If the player has chosen a valuable hero, asks for confirmation twice.
        var isSure = !m_ReturnList.Exists(static hero => HeroValue.IsValuable(hero) || HeroUtil.Row(hero)?.star >= HeroDefine.HERO_STAR_PURPLE);
        // For a valuable selection, the first confirmation just opens the second dialog, and only
        // that one's confirmation sends the request.
        DialogManager.Instance.AskBeforeLoss(question, isSure ? dismiss : () => DialogManager.Instance.showDialog(Text("LIST_EXPENSIVE_STR"), _ => dismiss(), null));
    }

    void OnClickBitchDecompose() => PopWindowManager.Instance.OpenWithCloseCallBack(WndNameDefine.HEROBATCH_WND, closed =>
    {
        // The list window may have been destroyed while the batch window was open.
        if (IsDestroyed) return;
        // If the batch window returns no list of kinds, the earlier selection stays as it was.
        if (closed is [List<BaseData> kinds, ..]) ChooseKinds(kinds);
        dechandler();
    }, [m_Showlist]);

    /// <summary>Selects all untrained heroes of these kinds. Leaves out heroes that are busy, injured, or locked by the player.</summary>
    void ChooseKinds(List<BaseData> kinds)
    {
        var protos = kinds.Select(hero => hero.getValueInt32(ATTR_PROTOID)).ToHashSet();
        // The kinds replace the selection, including heroes that were tapped one by one.
        m_ReturnList.Clear();
        m_ReturnList.AddRange(m_Showlist.Where(hero => protos.Contains(hero.getValueInt32(ATTR_PROTOID)) && IsSpare(hero)));
        // Goes through all shown heroes and not just the chosen ones, because heroes that dropped
        // out must lose their marks.
        m_Showlist.ForEach(ShowChoice);
    }

    static bool IsSpare(BaseData hero) =>
        hero.getValueInt32(ATTR_IS_LOCKED) != 1 && HeroValue.IsUntouched(hero)
        && !BoardGirlManager.Instance.IsBoardGirl(hero)
        && HeroListManager.Instance.GetHeroStatu(hero.getValueInt64(ATTR_ID), null) == HeroDefine.HeroStatu.Normal;
}
