namespace Client;

public sealed partial class RobotManage
{
    static readonly string[] levelGrounds = ["", "hexin_hongsedengji", "hexin_lvsedengji", "hexin_lansedengji"];
    static readonly string[] plugs = ["", "jiqiren_dianlubanyitou", "jiqiren_dianlubanliangtou", "jiqiren_dianlubansantou", "jiqiren_dianlubansitou"];

    public string getcircuitbgColor(int colorindex) => colorindex is >= 1 and <= 3 ? ItemUtil.getCircuitSp(colorindex) : "";

    public string getcircuitlevelColor(int colorindex) => levelGrounds.ElementAtOrDefault(colorindex) ?? "";

    /// <summary>Returns the sprite for a port of a chip.</summary>
    public string getictypeSp(int type) => plugs.ElementAtOrDefault(type) ?? "";

    /// <summary>Returns the large sprite for a port, which is grey if the port is not linked.</summary>
    public string getictypeBigSp(int type, bool isactive) => type is < 1 or > 4 ? "" : isactive ? $"hexin_{type}" : $"hexin_{type}_weijihuo";

    public string getrobotbg(int type) => type switch
    {
        1 => "jiqirenkuang_guileizhuangtai",
        >= 2 and <= 5 => $"jiqirenkuang_{type - 1}",
        _ => "jiqirenkuang_5",
    };

    /// <summary>Returns the background of a robot that a hero wears.</summary>
    public string getrobotHerobg(int type) => type switch
    {
        1 => "peishi_bai",
        2 => "peishi_lv",
        3 => "peishi_lan",
        4 => "peishi_zi",
        5 => "peishi_cheng",
        _ => "",
    };
}
