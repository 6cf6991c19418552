/*
 * Builds the table once, in init, from two configuration tables: guild_contral_des gives the rows
 * and guild_pos_proto the columns. The result is the same for every player, as it does not depend
 * on the player's own position.
 */
namespace Client;

/// <summary>Shows the permissions of each position in the guild. The table has a row for each permission and a column for each position.</summary>
public sealed partial class GuildLimitWnd : BaseWnd
{
    const int RowHeight = 60, ListWidth = 1030;

    [Node] Node TitleNode;
    [Node("ContentNode/Node")] QorGridList m_ListNode;
    [Node("ContentNode/Cell")] Node template;

    public override void SetFrame(Template frame) => AddFrame(frame, "GUILD_LIMITTITLE_STR", GuildManager.HostSprite);

    protected override void init()
    {
        m_ListNode.init();
        var count = guild_contral_des.Instance._table.Count;
        // Permission ids must run from 1 to the row count without gaps, because the counter itself
        // serves as the id.
        for (var power = 1; power <= count; power++) AddRow(power);
        m_ListNode.setContainerSize(ListWidth, count * RowHeight + 20);
    }

    protected override void initFixLb()
    {
        // Nodes are named after position ids, so a new position needs a matching child both here
        // and in the row template.
        foreach (var position in guild_pos_proto.Instance._table) TitleNode.Child(position.id).Get<UILabel>()!.Text = Text(position.name);
    }

    void AddRow(int power)
    {
        // Rows go downwards in steps of 60: permission 1 lies at y = -33, permission 2 at y = -93.
        var row = template.Clone(m_ListNode.Node);
        (row.Active, row.LocalPosition) = (true, new(515, 27 - RowHeight * power, 0));
        row.Child("titleNode/Label").Get<UILabel>()!.Text = Text(guild_contral_des.Instance.FindById(power)?.des);
        foreach (var position in guild_pos_proto.Instance._table) row.Child(position.id).Active = position.power.Contains(power);
    }
}
