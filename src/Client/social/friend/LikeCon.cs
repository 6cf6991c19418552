namespace Client;

/// <summary>The like button on a player's card, with the number of likes.</summary>
[Template("Role/RoleInfoWnd", "LikeNode")]
public sealed partial class LikeCon : NewQorBaseCell<RoleData>
{
    public const string m_likeStr = "icon_dianzan", m_hadlikeStr = "icon_yidianzan";

    [Node("LikeBtn")] Node m_likeBtn;
    [Node("LikeBtn/Sprite")] UISprite m_likeSp;
    [Node("Label")] UILabel m_likeLb;

    protected override void registEvent()
    {
        m_likeBtn.OnClick(() => LikeManager.Instance.send_like_do_c2s(m_data.p_role.roleid));
        Subscribe(Event.LIKESUC, LikeSuc);
    }

    protected override void initCell() => RefreshOnChange(ShowLikes);

    void ShowLikes()
    {
        m_likeLb.Text = NumberTexts.Of(m_data.p_liketimes);
        m_likeSp.SpriteName = LikeSpriteOf(m_data.p_role.roleid);
    }

    /// <summary>The sprite shows whether the user has already liked this player.</summary>
    internal static string LikeSpriteOf(long roleid) => LikeManager.Instance.isTestLike(roleid) ? m_hadlikeStr : m_likeStr;

    void LikeSuc(long roleid)
    {
        if (m_data?.p_role.roleid != roleid) return;
        m_likeLb.Text = NumberTexts.Of(++m_data.p_liketimes);
        m_likeSp.SpriteName = m_hadlikeStr;
    }
}
