namespace Client;

/// <summary>
/// A card with an item that the player can choose. If the item's ID is 0, the item is random, and is only revealed after the player has chosen the
/// card.
/// </summary>
[Template("Explore/StuffActionCell")]
public sealed partial class ExploreStuffActionCell : NewQorBaseCell<int>
{
    const float EntryInterval = 0.2f;

    /// <summary>The seconds for which a revealed random item stays visible, so that the player can read its effect.</summary>
    const float RevealDuration = 3.2f;

    public Action<int>? p_chooseFunc;

    [Node("pos1_1")] Node m_card;
    [Node("pos1_1/choosenode")] UIWidget m_choosenode;
    [Node("pos1_1/choosenode/tileSp")] UISprite tile;
    [Node("pos1_1/choosenode/actionsp")] UISprite m_actionSp;
    [Node("pos1_1/choosenode/itemsp")] UISprite m_itemSp;
    [Node("pos1_1/choosenode/equipednode")] Node m_equipednode;
    [Node("pos1_1/choosenode/equipednode/equipedLb")] UILabel m_equipedLb;
    [Node("pos1_1/choosenode/actionLb")] UILabel m_actionLb;
    [Node("pos1_1/choosenode/actiondesLb")] UILabel m_actiondesLb;

    int m_stuffId => m_data;

    public UIWidget GetGuideArea() => m_choosenode;

    protected override void initCell()
    {
        m_choosenode.Node.OnClick(() => p_chooseFunc?.Invoke(m_stuffId));
        Show(new ExploreStuffVo(m_stuffId));
        m_equipednode.Active = m_stuffId != 0 && ExploreManager.Instance.GetIsHadEquipedStuff(m_stuffId);
        m_equipedLb.Text = Text("EXPLORE_STUFF_HAD_EQUIP_STR");
    }

    void Show(ExploreStuffVo stuff)
    {
        var isKnown = stuff.GetIsHadStuff();
        (m_itemSp.Node.Active, m_actionSp.Node.Active) = (isKnown, !isKnown);
        (m_itemSp.SpriteName, m_actionSp.SpriteName) = (stuff.GetSpriteName(), "icon_suiji");
        if (isKnown) tile.SpriteName = stuff.GetTileSprite();
        m_actionLb.Text = isKnown ? stuff.GetStuffName() : Text("EXPLORE_STUFF_RANDOM_STR");
        m_actiondesLb.Text = isKnown ? stuff.GetStuffDes() : Text("EXPLORE_STUFF_RANDOM_DES_STR");
    }

    /// <param name="index">The card's position (counted from 0). Later cards appear after a longer delay.</param>
    public void PlayInAction(int index, Action? endCall)
    {
        m_choosenode.Node.Active = false;
        DelayCall(index * EntryInterval, () =>
        {
            m_choosenode.Node.Active = true;
            Play("ExploreCampInfoWnd_team1", endCall);
        });
    }

    public void PlayChooseAction(Action? endCall) => PlayExit(endCall);

    /// <summary>Reveals the random item, then plays the exit animation.</summary>
    public void PlayRevealAction(int stuffId, Action? endCall)
    {
        Close();
        Show(new ExploreStuffVo(stuffId));
        Play("ExploreCampInfoWnd_team1", null);
        DelayCall(RevealDuration, () => PlayExit(endCall));
    }

    public void PlayUnChooseAction(Action? endCall) => PlayExit(() =>
    {
        endCall?.Invoke();
        if (!IsDestroyed) Node.Active = false;
    });

    void Close() => m_choosenode.Node.Get<HitBox>()!.Enabled = false;

    void PlayExit(Action? endCall)
    {
        Close();
        Play("ExploreCampInfoWnd_team1_dianji", endCall);
    }

    void Play(string state, Action? endCall) => m_card.GetOrAdd<QorPlayAnimtion>().PlayAndReset(state, endCall);
}
