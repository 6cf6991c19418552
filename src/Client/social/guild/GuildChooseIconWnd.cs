/*
 * Builds an emblem from a background, an icon and a colour for each, starting from the symbol
 * passed as an argument. init creates the cells and buttons from the tables, and a click on any of
 * them goes through Choose, which stores the new emblem and repaints the preview and the selection
 * marks. The unlocked IDs come from a table row for a player without a guild, and otherwise from
 * the server's reply in Unlock. Confirm refuses a locked background or icon, or else closes the
 * window with the emblem's symbol as its result.
 */
namespace Client;

/// <summary>Lets the player design an emblem for a guild. The player can try locked parts, but cannot confirm an emblem that contains them.</summary>
public sealed partial class GuildChooseIconWnd : BaseWnd
{
    const int CellWidth = 107;

    [Argument] long symbol;
    [Argument] string m_codeStr = "";

    [Node] Node IconNode;
    [Node("IconNode/codeLb")] UILabel codeLb;
    [Node("IconNode/DesignBtn")] Node DesignBtn;
    [Node("IconNode/RandomBtn")] Node RandomBtn;
    [Node("BgChooseNode/BgIconNode/Node")] QorGridList grounds;
    [Node("BgChooseNode/Cell")] Node groundCell;
    [Node("BgChooseNode/ColorList")] Node groundColours;
    [Node("IconChooseNode/IconNode/Node")] QorGridList signs;
    [Node("IconChooseNode/Cell")] Node signCell;
    [Node("IconChooseNode/ColorList")] Node signColours;

    GuildEmblem emblem;
    /// <summary>
    /// The IDs of the emblem's parts that are unlocked. If the player is in a guild, these lists are empty until the server has sent them.
    /// </summary>
    List<int> m_bglist = [], m_bgcolorlist = [], m_iconlist = [], m_iconcolorlist = [];

    public override void SetFrame(Template frame) => AddFrame(frame, "GUILDICONTITLE_STR");

    /// <summary>
    /// Must run before initWnd, which paints the emblem that is set here.
    /// </summary>
    protected override void OnArguments() => emblem = GuildEmblem.Of(symbol);

    protected override void init()
    {
        // The lambda reads emblem when clicked, so one part changes and the other three choices
        // stay.
        AddCells(grounds, groundCell, guild_bg.Instance._table.Select(static row => row.bgname), id => Choose(emblem with { Background = id }));
        AddCells(signs, signCell, guild_icon.Instance._table.Select(static row => row.iconname), id => Choose(emblem with { Icon = id }));
        // AddCells names the cells by counting from 1, so finding them by row.id needs table IDs
        // that run 1, 2, 3 in row order.
        foreach (var row in guild_bg.Instance._table)
        {
            var fill = grounds.Node.Child($"{row.id}/fill");
            (fill.Active, fill.Get<UISprite>()!.SpriteName) = (true, row.bgfill);
        }
        BindColourButtons(groundColours, guild_bgcolor.Instance._table.Select(static row => row.color), id => Choose(emblem with { BackgroundColour = id }));
        BindColourButtons(signColours, guild_iconcolor.Instance._table.Select(static row => row.color), id => Choose(emblem with { IconColour = id }));
    }

    protected override void registEvent()
    {
        RandomBtn.OnClick(ChooseRandom);
        DesignBtn.OnClick(Confirm);
        Subscribe(Event.GUILD_UNLOCKSYMBOL, Unlock);
    }

    protected override void initWnd()
    {
        codeLb.Text = m_codeStr;
        Choose(emblem);
        if (GuildManager.Instance.isHaveGuild())
        {
            // Leaves the lock marks to Unlock, which runs when the reply arrives.
            GuildManager.Instance.send_guild_query_unlock_symbol_c2s();
            return;
        }
        // Without a guild, the parts in row 1 count as unlocked, so the table must contain that
        // row.
        var first = guild_symbol_proto.Instance.FindById(1)!;
        m_bglist = first.bgicon;
        m_bgcolorlist = first.bgcolor;
        m_iconlist = first.icon;
        m_iconcolorlist = first.iconcolor;
        UpdateLockState();
    }

    /// <summary>Creates a row of cells. Each cell's name is the ID of its table row.</summary>
    static void AddCells(QorGridList strip, Node template, IEnumerable<string> sprites, Action<int> choose)
    {
        var count = 0;
        foreach (var sprite in sprites)
        {
            // Declared inside the loop, so each click handler keeps its own id.
            var (cell, id) = (template.Clone(strip.Node), count + 1);
            cell.Name = $"{id}";
            cell.Active = true;
            // count rises after it is used, so cell 1 gets x = 55 and cell 3 gets 2 * 107 + 55 =
            // 269.
            cell.LocalPosition = new(CellWidth * count++ + 55, -50, 0);
            cell.Child("icon").Get<UISprite>()!.SpriteName = sprite;
            cell.OnClick(() => choose(id));
        }
        strip.init();
        strip.setContainerSize(CellWidth * count, 100);
    }

    /// <summary>
    /// Expects a child named 1, 2, 3 and so on for each table row, in row order.
    /// </summary>
    static void BindColourButtons(Node colours, IEnumerable<List<int>> rows, Action<int> choose)
    {
        foreach (var (row, index) in rows.Select(static (row, index) => (row, index)))
        {
            var button = colours.Child($"{index + 1}");
            button.Get<UISprite>()!.Color = GuildEmblem.ColourOf(row);
            button.OnClick(() => choose(index + 1));
        }
    }

    void Choose(GuildEmblem chosen)
    {
        emblem = chosen;
        emblem.Paint(IconNode);
        SetColour(grounds.Node, "fill", guild_bgcolor.Instance.FindById(emblem.BackgroundColour)?.color);
        SetColour(signs.Node, "icon", guild_iconcolor.Instance.FindById(emblem.IconColour)?.color);
        MarkSelected(grounds.Node, emblem.Background, groundColours, emblem.BackgroundColour);
        MarkSelected(signs.Node, emblem.Icon, signColours, emblem.IconColour);
    }

    /// <summary>Shows all backgrounds, or all icons, in the selected colour.</summary>
    static void SetColour(Node strip, string childName, List<int>? colour)
    {
        // A colour ID without a table row leaves the cells in the colour they have.
        if (colour is null) return;
        foreach (var cell in strip.Children) cell.Find(childName)?.Get<UISprite>()!.Color = GuildEmblem.ColourOf(colour);
    }

    static void MarkSelected(Node strip, int chosen, Node colours, int colour)
    {
        // Compares names, so it relies on the ID that AddCells gives each cell as its name.
        foreach (var cell in strip.Children) cell.Find("ChooseBg")?.Active = cell.Name == $"{chosen}";
        // Moves one shared marker onto the chosen button. If no button has that number, the marker
        // stays where it was.
        if (colours.Children.FirstOrDefault(each => each.Name == $"{colour}") is { } button) colours.Child("ChooseBtn").LocalPosition = button.LocalPosition;
    }

    /// <summary>
    /// Expects four arrays in this order: backgrounds, background colours, icons, icon colours.
    /// Each byte is one ID, so an ID can be 255 at most.
    /// </summary>
    void Unlock(byte[][] lists)
    {
        m_bglist = Ids(0);
        m_bgcolorlist = Ids(1);
        m_iconlist = Ids(2);
        m_iconcolorlist = Ids(3);
        UpdateLockState();

        List<int> Ids(int index) => [.. lists[index].Select(static id => (int)id)];
    }

    void UpdateLockState()
    {
        foreach (var (strip, open) in ((Node, List<int>)[])[(grounds.Node, m_bglist), (signs.Node, m_iconlist)])
        {
            // Parses the name back into an ID, so each cell in these strips needs a numeric name.
            foreach (var cell in strip.Children) cell.Find("LockNode")?.Active = !open.Contains(int.Parse(cell.Name));
        }
    }

    void ChooseRandom()
    {
        // The four lists are filled together, so this one shows whether the reply has come.
        // Without the check, Next(0) would give 0 and indexing an empty list would throw.
        if (m_bglist.Count == 0) return;
        Choose(new GuildEmblem(Any(m_bglist), Any(m_bgcolorlist), Any(m_iconlist), Any(m_iconcolorlist)));

        static int Any(List<int> open) => open[Random.Shared.Next(open.Count)];
    }

    void Confirm()
    {
        // An empty list contains no ID, so a guild member also gets this notice before the reply
        // has come.
        if (!m_bglist.Contains(emblem.Background)) Notify("GUILD_BGLOCK_STR");
        else if (!m_iconlist.Contains(emblem.Icon)) Notify("GUILD_ICONLOCK_STR");
        else PopWindowManager.Instance.hide(MyWndname, true, [emblem.ToSymbol()]);
    }
}
