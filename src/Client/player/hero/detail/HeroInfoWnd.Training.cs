/*
 * Handles the training menu and the favor button of the hero window. RegisterTraining connects the
 * buttons and the favor events. ShowTraining opens and closes the menu, whose two entries lead to
 * Train with the kind of training. updateFavor fills the button from the shown hero, and also runs
 * when updateUI or AttrChange refreshes the window.
 */
namespace Client;

public sealed partial class HeroInfoWnd
{
    [Node("mainPanel/LeftNode/favorBtn")] Node m_favorBtn;
    [Node("mainPanel/LeftNode/favorBtn/levelLb")] UILabel m_favorLevelLb;
    [Node("mainPanel/LeftNode/favorBtn/LeveldesLb")] UILabel m_favorDesLb;
    [Node("mainPanel/LeftNode/favorBtn/dian")] Node m_favorDot;
    [Node("mainPanel/BottomNode/TrainBtn")] Node m_trainBtn;
    [Node("mainPanel/BottomNode/TrainBtn/UpBtn")] Node m_upBtn;
    [Node("mainPanel/BottomNode/TrainBtn/UpNode")] Node m_upNode;
    [Node("mainPanel/BottomNode/TrainBtn/UpNode/BreakBtn")] Node m_breakBtn;
    [Node("mainPanel/BottomNode/TrainBtn/UpNode/WeakBtn")] Node m_weakBtn;

    static readonly Event[] favorEvents =
        [Event.FAVOR_UPDATESTATE, Event.FAVOR_UPDATLEVEL, Event.FAVOR_TASK, Event.FAVOR_UPDAT];

    /// <summary>
    /// The state the menu is in or moving to. It changes before the animation starts.
    /// </summary>
    bool m_showTrain;

    void RegisterTraining()
    {
        m_upBtn.OnClick(() => ShowTraining(!m_showTrain));
        m_breakBtn.OnClick(() => Train(OpenHeroUpType.BREAK));
        m_weakBtn.OnClick(() => Train(OpenHeroUpType.AWAKE));
        m_favorBtn.OnClick(() => PopWindowManager.Instance.OpenOrNotify(WndNameDefine.FAVOR_WND, m_data, m_isModel));
        RefreshOnChange(updateFavor, favorEvents);
    }

    void ShowTraining(bool isShown)
    {
        // initWnd also calls this with false, which plays nothing if the menu is already closed.
        if (m_showTrain == isShown) return;
        m_showTrain = isShown;
        // The node must be active while the closing animation plays, so it is only hidden in the
        // callback. The callback reads m_showTrain instead of isShown, so a menu that was reopened
        // in the meantime stays visible.
        m_upNode.Active = true;
        m_upNode.GetOrAdd<QorPlayAnimtion>().PlayAndReset(isShown ? "UpNode" : "UpNodedi", () => m_upNode.Active = m_showTrain);
    }

    void Train(OpenHeroUpType type) => HeroListManager.Instance.RunIfAtHome(m_data, () =>
    {
        if (BuildingManager.Instance.GetCanUseAndHadFuncBuilding((int)BuildingDefine.BuildingType.TRAINING) is null) NotifyError("JUMP_OPENTRAIN_STR");
        else PopWindowManager.Instance.open(WndNameDefine.HEROLEVELUP_WND, [type, m_data]);
    });

    void updateFavor()
    {
        // Other types need no update, because setShowType hides the button for them.
        if (!IsOwn || FavorManager.Instance.getDataById(HeroId) is not { } favor) return;
        var row = intimacy_level_proto.Instance.FindById(favor.level);
        m_favorLevelLb.Text = favor.level.ToString(CultureInfo.InvariantCulture);
        m_favorDesLb.Text = row is null ? "" : Text(row.leveldes);
        // An upvalue of 0 never lights the dot. With an upvalue of 100, an intimacy of 99 is too
        // little, while 100 is enough if the items are there too.
        m_favorDot.Active = row is { upvalue: > 0 } && favor.intimacy >= row.upvalue && HasFavorItems(favor.level);
    }

    /// <summary>
    /// Level 1 uses the first entry. Each list holds pairs of item and amount, so 7, 2, 8, 5 asks
    /// for two of item 7 and five of item 8. A missing table row or entry gives false, and an empty
    /// list gives true.
    /// </summary>
    bool HasFavorItems(int level) =>
        HeroUtil.Row(m_data)?.favorbreakitems.ElementAtOrDefault(level - 1)?.list is { } items
        && items.Chunk(2).All(pair => ItemManager.Instance.getItemNumByProto(pair[0]) >= pair[1]);
}
