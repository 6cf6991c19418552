namespace Client;

/// <summary>The controls during a visit to another player's town: the town's name and likes, and a button that leads home.</summary>
[Template("Building/BuildingEditorVisitUI")]
public sealed partial class BuildingEditorVisitUI : WoxComponent
{
    const string LikeSprite = "zjm_dianzan", LikedSprite = "zjm_yidianzan";

    [Node("topleft/closeBtn")] Node m_closeBtn;
    [Node("topleft/infonode/nameLb")] UILabel m_nameLb;
    [Node("topleft/infonode/likeLb")] UILabel m_belikeLb;
    [Node("bottomright/pos/likeBtn")] Node m_likeBtn;
    [Node("bottomright/pos/likeBtn/btnLb")] UILabel m_likeBtnLb;
    [Node("bottomright/pos/likeBtn/iconsp")] UISprite m_likeSp;

    readonly Subscriptions eventSubscriptions = new();
    BuildingVisitData m_data = null!;

    public void SetData(BuildingVisitData visitdata)
    {
        m_data = visitdata;
        m_nameLb.Text = BuildingInfoData.Of(m_data.GetVisitBuildingName());
        ShowLikes(m_data.GetVisitBuildingBeLikedTimes());
        InitLikedState();
    }

    protected override void onCreated()
    {
        m_closeBtn.OnClick(BuildingCityManager.Instance.DoBackFromOtherBuildings);
        m_likeBtn.OnClick(() => BuildingInfoManager.Instance.send_building_info_like_c2s(m_data.GetVisitRoleId()));
        eventSubscriptions.Add(Event.BUILDING_INFO_ADD_LIKED_ROLE, OnLikedAdd);
    }

    protected override void onDestroyed() => eventSubscriptions.End();

    void InitLikedState()
    {
        var isLiked = BuildingInfoManager.Instance.GetHadLikedRoleId(m_data.GetVisitRoleId());
        m_likeBtnLb.Text = Text(isLiked ? "BUILDING_INFO_HADLIKED_STR" : "BUILDING_INFO_LIKED_STR");
        m_likeSp.SpriteName = isLiked ? LikedSprite : LikeSprite;
    }

    /// <summary>Adds the player's like to the displayed number. The data still contains the number from the start of the visit.</summary>
    void OnLikedAdd()
    {
        InitLikedState();
        ShowLikes(m_data.GetVisitBuildingBeLikedTimes() + 1);
    }

    void ShowLikes(int likes) => m_belikeLb.Text = likes.ToString(CultureInfo.InvariantCulture);
}
