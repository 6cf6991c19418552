namespace Client;

/// <summary>Filters records by the robots' stars. ONE means fewer than four stars.</summary>
public enum RecordSlectType { ALL = 0, FIVE = 1, FOUR = 2, ONE = 3 }

/// <summary>A robot that a player has made, with the amounts of the materials.</summary>
public sealed class BuildRecord(robot_make_record record)
{
    public int m_id = record.id;
    public int m_protoid = record.robot_protoid;
    public string m_rolename = record.rolename;
    public int m_alpha = record.alpha;
    public int m_beta = record.beta;
    public int m_gamma = record.gamma;
}
