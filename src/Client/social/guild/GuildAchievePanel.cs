namespace Client;

[Template("Guild/GuildAchievePanel")]
public sealed partial class GuildAchievePanel : BaseWnd
{
    [Node("AchieveBag/valueLb")] UILabel valueLb;
    [Node("Content/Node")] QorGridList m_grid;

    protected override void init()
    {
        m_grid.OnCreateCell += static node => node.GetOrAdd<GuildAchieveCell>();
        m_grid.init();
    }

    protected override void registEvent() => Subscribe(Event.GUILD_ACHIEVE, list => m_grid.SetData([.. list], 0, false, false));

    protected override void initWnd()
    {
        valueLb.Text = $"{GuildManager.Instance.getData().p_guild_achieve}";
        GuildManager.Instance.send_guild_query_achieves_c2s();
    }
}

[Template("Guild/GuildAchieveCell")]
public sealed partial class GuildAchieveCell : NewQorBaseCell<g_achieve>
{
    const byte FinishedStatus = 2;

    [Node("bg/nameLb")] UILabel nameLb;
    [Node("bg/desLb")] UILabel desLb;
    [Node("bg/IconNode/bgSp")] UISprite bgSp;
    [Node("bg/IconNode/IconSp")] UISprite IconSp;
    [Node("bg/Rewardnode/0/Label")] UILabel pointsLb;
    [Node("bg/Rewardnode/1/Label")] UILabel experienceLb;
    [Node("bg/Rewardnode/Itemreward")] Node Itemreward;
    [Node("bg/Rewardnode/Itemreward/icon")] UISprite signSp;
    [Node("bg/Rewardnode/Itemreward/bgicon")] UISprite groundSp;
    [Node("bg/finishNode")] Node finishNode;
    [Node("bg/finishNode/finishtimeLb")] UILabel finishtimeLb;
    [Node("bg/UnfinishNode")] Node UnfinishNode;
    [Node("bg/UnfinishNode/Label")] UILabel progressLb;
    [Node("bg/UnfinishNode/Comlete")] UIProgressBar Comlete;
    [Node("bg/UnfinishNode/Comlete/Label")] UILabel percentLb;

    protected override void initCell()
    {
        if (guild_achieve_proto.Instance.FindById(m_data.protoid) is not { } row) return;
        nameLb.Text = Text(row.name);
        desLb.Text = Text(row.des);
        pointsLb.Text = $"+{row.achievepoint}";
        experienceLb.Text = $"+{row.exp}";
        (bgSp.SpriteName, IconSp.SpriteName) = (row.iconbg is 1 or 2 ? $"lm{row.iconbg}" : "lm3", row.icon);
        var isDone = m_data.status == FinishedStatus;
        (finishNode.Active, UnfinishNode.Active) = (isDone, !isDone);
        if (isDone) finishtimeLb.Text = Text("GUILD_FINISHTIME_STR", ServerDataTimeManager.Instance.formatTime("yyyy/MM/dd", m_data.cur_value));
        else ShowProgress(m_data.cur_value, row.value);
        ShowEmblemPart(guild_bg.Instance.FindById(row.bgindex)?.bgname, guild_icon.Instance.FindById(row.iconindex)?.iconname);
    }

    void ShowProgress(int has, int needs)
    {
        var fraction = needs > 0 ? (float)has / needs : 0;
        progressLb.Text = Text("GUILD_UPDATE_STR", has, needs);
        percentLb.Text = Text("COMMON_PERCENT_STR", (int)MathF.Round(fraction * 100));
        Comlete.Value = fraction;
    }

    /// <summary>
    /// Shows the part of the guild's emblem that the achievement unlocks. If it unlocks a background and an icon, shows the background.
    /// </summary>
    void ShowEmblemPart(string? ground, string? sign)
    {
        Itemreward.Active = (ground ?? sign) is not null;
        (groundSp.Node.Active, signSp.Node.Active) = (ground is not null, ground is null);
        if (ground is not null) groundSp.SpriteName = ground;
        else if (sign is not null) signSp.SpriteName = sign;
    }
}
