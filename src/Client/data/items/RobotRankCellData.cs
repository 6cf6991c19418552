namespace Client;

/// <summary>A model of robot, and the number of robots of this model that the player has.</summary>
public sealed class RobotRankCellData
{
    public int p_protoid;
    public int p_count;
    public string p_namestr = "";
    public string p_desstr = "";
    public string p_iconstr = "";
    public int p_startcount;
}
