namespace Client;

/// <summary>A comment with its author and the number of likes.</summary>
[Template("HeroInfo/AppraiseCell")]
public sealed partial class AppraiseCell : NewQorBaseCell<AppraiseData>
{
    const int MinHeight = 110, VerticalPadding = 56, Top = 50, LikeDisplayLimit = 1000;

    [Node("bg/rolenode")] Node m_roleNode;
    [Node("bg/rolenode/roleIconSp")] UISprite m_iconSp;
    [Node("bg/rolenode/IconBgSp")] UISprite m_iconBgSp;
    [Node("bg/nameLb")] UILabel m_nameLb;
    [Node("bg/desLb")] UILabel m_desLb;
    [Node("bg/timeLb")] UILabel m_timeLb;
    [Node("bg/likeBtn")] Node m_likeBtn;
    [Node("bg/likeBtn/Sprite")] UISprite m_likeSp;
    [Node("bg/likeBtn/Label")] UILabel m_likeLb;
    [Node("bg/lineSp")] Node m_line;

    public override object? GetDataId() => m_data?.p_id;

    public override int GetContentHeight() => Math.Max(MinHeight, m_desLb.Height + VerticalPadding);

    protected override void registEvent()
    {
        m_likeBtn.OnClick(ClickLike);
        m_roleNode.OnClick(() =>
        {
            if (!MainCharManager.Instance.getIsSelf(m_data.p_role.roleid)) RoleManager.Instance.send_inspect_role_base_generic_c2s(m_data.p_role.roleid);
        });
    }

    protected override void initCell()
    {
        RoleUtil.SetPortrait(m_iconSp, m_iconBgSp, m_data.p_role);
        m_nameLb.Text = m_data.p_role.rolename;
        m_desLb.Text = m_data.p_content;
        m_timeLb.Text = m_data.p_time;
        m_line.LocalPosition = m_line.LocalPosition with { Y = Top - GetContentHeight() };
        UpdateLike();
    }

    void UpdateLike()
    {
        m_likeLb.Text = m_data.p_like_times >= LikeDisplayLimit ? $"{LikeDisplayLimit - 1}+" : m_data.p_like_times.ToString(CultureInfo.InvariantCulture);
        m_likeSp.SpriteName = m_data.p_liked_tag != 0 ? "icon_yidianzan" : "icon_dianzan";
    }

    /// <summary>Shows the like immediately, without waiting for the servers.</summary>
    void ClickLike()
    {
        if (m_data.p_liked_tag != 0)
        {
            Notify("APPRAISE_CANNOTAGAINTIPS_STR");
            return;
        }
        HeroInfoManager.Instance.send_hero_assess_like_c2s(m_data.p_id);
        (m_data.p_liked_tag, m_data.p_like_times) = (1, m_data.p_like_times + 1);
        UpdateLike();
    }
}
