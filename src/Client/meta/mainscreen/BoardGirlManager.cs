namespace Client;

/// <summary>The mascot: one of the player's heroes, who gives greetings on the main screen. The server stores the choice.</summary>
public sealed partial class BoardGirlManager : BaseManager<BoardGirlManager>
{
    BaseData? m_data;

    public BoardGirlManager() => regist<BoardGirlWnd>(WndNameDefine.BOARD_GIRL_WND);

    /// <summary>Returns the current mascot. Null if the player has not chosen one, or has lost the hero.</summary>
    public BaseData? getBoardGirlData() => m_data;

    public bool IsBoardGirl(BaseData hero) => getBoardGirlData()?.getValueInt64(AttrKeyDefine.ATTR_ID) == hero.getValueInt64(AttrKeyDefine.ATTR_ID);

    public void Choose() =>
        PopWindowManager.Instance.open(WndNameDefine.BOARD_GIRL_WND, [HeroListManager.Instance.getAllHeroData(), OpenHeroOnlyList.BoardGirl, m_data]);

    public void GoToMascot()
    {
        PopWindowManager.Instance.hideAll();
        if (m_data is null) Choose();
    }

    public void setdata(long heroid) => m_data = HeroListManager.Instance.getHeroDataById(heroid);

    public void recv_board_girl_init_s2c(board_girl_init_s2c msg) => setdata(msg.heroid);

    /// <summary>Does nothing, since the new mascot comes with <see cref="recv_board_girl_update_s2c"/>.</summary>
    public void recv_board_girl_set_success_s2c(board_girl_set_success_s2c msg) { }

    public void recv_board_girl_touch_success_s2c(board_girl_touch_success_s2c msg) =>
        Event.BOARD_GIRL_FAVOR.Publish(msg.add_intimacy);

    public void recv_board_girl_update_s2c(board_girl_update_s2c msg)
    {
        setdata(msg.heroid);
        Event.BOARD_GIRL_UPDATE.Publish();
    }
}
