namespace Client;

/// <summary>The name of the player's own town, how many likes it has, and the players whose towns the player has liked today.</summary>
public sealed class BuildingInfoData
{
    string p_name = "";
    int p_be_liked_times;
    readonly List<long> p_liked_roleids = [];

    public void InitData(building_info_init_s2c msg) => _initData(msg.name, msg.be_liked_times, msg.liked_roleids);
    public void ReInitData(building_info_reinit_s2c msg) => InitData(msg);
    public void UpdateName(string name) => p_name = name;
    public void AddBeLikedTime() => p_be_liked_times++;
    public void AddLikedRole(long roleId) => p_liked_roleids.Add(roleId);
    public void ClearLikedRole() => p_liked_roleids.Clear();
    public int GetBeLikedRoleNums() => p_be_liked_times;
    public bool GetHadLikedRoleId(long roleId) => p_liked_roleids.Contains(roleId);

    /// <summary>Returns the town's name, or "Town of" and the player's name if the town has none.</summary>
    public string GetNameStr() => p_name.Length > 0 ? Tag(p_name) : Of($"{MainCharManager.Instance.getAttrValue(AttrKeyDefine.ATTR_NAME)}");

    /// <summary>Returns "Town of …", with the name in its own colour.</summary>
    public static string Of(string name) => HtmlUtils.getUIColorText(Text("BUILDING_EDITOR_NAME_STR", Tag(name)), ColorDefine.NEW_WHITE_HTML);

    static string Tag(string name) => HtmlUtils.getUIColorText(Text("BUILDING_EDITOR_NAME_TAG_STR", name), ColorDefine.YELLOW_COLOR_HTML);

    void _initData(string name, int be_liked_times, long[] liked_roleids)
    {
        (p_name, p_be_liked_times) = (name, be_liked_times);
        p_liked_roleids.Clear();
        p_liked_roleids.AddRange(liked_roleids);
    }
}
