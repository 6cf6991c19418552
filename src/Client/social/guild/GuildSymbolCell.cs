/*
 * Draws an emblem from its symbol number next to a guild code, and keeps both values readable for
 * whoever holds the cell.
 */
namespace Client;

[Template(PathManager.BASE_GUILDSYMBOL_CELL_PATH)]
public sealed partial class GuildSymbolCell : BaseComponent
{
    [Node] UILabel Label;

    public string p_guildcode { get; private set; } = "";
    public long p_symbol { get; private set; }

    public void SetData(string codestr, long symbol)
    {
        (p_guildcode, p_symbol) = (codestr, symbol);
        Label.Text = codestr;
        GuildEmblem.Of(symbol).Paint(Node);
    }
}
