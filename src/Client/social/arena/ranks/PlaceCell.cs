/*
 * Draws one leaderboard entry: a badge, number or unranked mark for the place, then the player,
 * the guild and the ranked value. The same class serves the rows of the list and the player's own
 * row, and m_ismyself tells them apart. List rows take the player from m_data, while the own row
 * asks the managers for the character and guild. The icon and format of the value depend on the
 * leaderboard's type.
 */
namespace Client;

/// <summary>A row of a leaderboard. The player's own row is shown separately, below the others.</summary>
[Template("Place/PlaceCell")]
public sealed partial class PlaceCell : NewQorBaseCell<RankVo>
{
    const float times = 0.1f, TenthsPerPercent = 10;
    /// <summary>The last rank that is shown as a badge. All ranks after it are shown as numbers.</summary>
    const int LastBadge = 3;

    [Node("bg")] UISprite m_bg;
    [Node("bg/glowSp")] Node m_glow;
    [Node("bg/IconNode/bigRank")] UISprite m_bigRank;
    [Node("bg/IconNode/NormalRank")] Node m_normalRank;
    [Node("bg/IconNode/NormalRank/Label")] UILabel m_normalRankLb;
    [Node("bg/IconNode/NotOnPlace")] Node m_notOnPlace;
    [Node("bg/PlayerNode")] Node m_playerNode;
    [Node("bg/PlayerNode/IconBg")] UISprite m_iconBg;
    [Node("bg/PlayerNode/Icon")] UISprite m_icon;
    [Node("bg/nameLb")] UILabel m_nameLb;
    [Node("bg/GuildNode/nameLb")] UILabel m_guildLb;
    [Node("bg/CompleteNode/iconSp")] UISprite m_valueIcon;
    [Node("bg/CompleteNode/nameLb")] UILabel m_valueLb;

    bool m_ismyself;

    /// <summary>
    /// Has to be called before registEvent runs, which decides by this flag whether the row gets
    /// its drag and tap handling.
    /// </summary>
    public void setMySelf(bool ismyself) => m_ismyself = ismyself;

    /// <summary>Slides the row in. Each row starts slightly later than the one above it.</summary>
    public override void OnCellPosFinish(int showindex)
    {
        // The delay grows by 0.1 per row, so the row at index 3 waits 0.3. The player's own row
        // stands outside the list and doesn't slide.
        if (!m_ismyself) ShowAfterDelay(m_bg.Node, times * showindex, () => m_bg.Node.GetOrAdd<QorPlayAnimtion>().Play("qiehuan", canReset: true));
    }

    protected override void registEvent()
    {
        if (m_ismyself) return;
        m_bg.Node.GetOrAdd<QorDragScrollView>();
        m_playerNode.OnClick(() =>
        {
            // An entry without role info has nobody to inspect, so the tap does nothing.
            if (m_data.p_roleInfo is { } player) RoleManager.Instance.send_inspect_role_base_generic_c2s(player.roleid);
        });
    }

    protected override void initCell()
    {
        FinishAppearing();
        ShowPlace(m_data.p_index);
        if (m_ismyself) ShowSelf();
        else if (m_data.p_roleInfo is { } player) ShowPlayer(player.icon, player.frame, player.rolename, m_data.p_guildname);
        // The second case covers all the expedition types, since they have the highest numbers in
        // RankType. Types that match neither case get the trophy.
        m_valueIcon.SpriteName = (RankDefine.RankType)m_data.p_type switch
        {
            RankDefine.RankType.BE_LIKED_TIMES => "thing_heart_tomato",
            >= RankDefine.RankType.RANK_TYPE_EXPEDITION_EASY => "thing_signpost",
            _ => "thing_trophy",
        };
        // A collection rate is stored in tenths of a percent: 985 becomes 98.5. The divisor is a
        // float, so the decimal isn't cut off.
        m_valueLb.Text = m_data.p_type == (int)RankDefine.RankType.COLLECT_RATE
            ? Text("COMMON_PERCENT_STR", (m_data.p_rank_value / TenthsPerPercent).ToString(Locale.Numbers)) : NumberTexts.Of(m_data.p_rank_value);
    }

    void ShowPlace(int rank)
    {
        // Exactly one of the three marks is active for a rank of 0 or more: 0 shows the unranked
        // mark, 2 the badge "paihang_2", and 4 the number 4.
        m_notOnPlace.Active = rank == 0;
        m_bigRank.Node.Active = rank is > 0 and <= LastBadge;
        m_normalRank.Active = rank > LastBadge;
        m_glow.Active = m_bigRank.Node.Active;
        if (m_bigRank.Node.Active) m_bigRank.SpriteName = $"paihang_{rank}";
        else m_normalRankLb.Text = rank.ToString(CultureInfo.InvariantCulture);
    }

    void ShowSelf()
    {
        var (player, guild) = (MainCharManager.Instance, GuildManager.Instance);
        // The entry for the own row is built from rank, type and value only, so name, icon, frame
        // and guild have to come from here.
        ShowPlayer(player.getAttrValueInt32(ATTR_ICON), player.getAttrValueInt32(ATTR_ICON_FRAME), $"{player.getAttrValue(ATTR_NAME)}", guild.isHaveGuild() ? guild.getData().p_guildname : "");
    }

    /// <summary>
    /// Icons and frames without an entry in the settings leave the sprite name empty, and an empty
    /// guild name is replaced by a text for players without a guild.
    /// </summary>
    void ShowPlayer(int icon, int frame, string name, string guild)
    {
        m_icon.SpriteName = SettingManager.Instance.getIconbyId(icon)?.p_iconStr ?? "";
        m_iconBg.SpriteName = SettingManager.Instance.getFrameById(frame)?.p_iconStr ?? "";
        (m_nameLb.Text, m_guildLb.Text) = (name, guild.Length > 0 ? guild : Text("GUILD_NOTJOIN_STR"));
    }
}
