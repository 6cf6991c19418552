namespace StandIn;

/// <summary>A role's robot works.</summary>
public sealed class Workshop
{
    public List<Maker> Makers = [];
    /// <summary>The maker whose robots the player was shown last, from 1.</summary>
    public int Asked;
    /// <summary>The number of robots made so far.</summary>
    public int Made;
    /// <summary>Two special robots, of which the player can keep one.</summary>
    public List<BagItem> Special = [];
    /// <summary>The number of further pairs of special robots that the player has earned.</summary>
    public int Waiting;
    public List<MakeRecord> Own = [], Collected = [];
}

public sealed class Maker
{
    /// <summary>Whether the guild was asked to help, and how often it has helped.</summary>
    public byte HelpTag, Helps;
    /// <summary>A <see cref="Client.MakerType"/>.</summary>
    public byte Status;
    public int Ends;
    public int Alpha, Beta, Gamma;
    /// <summary>Two finished robots, of which the player can keep one. They are drawn when the player first looks at them.</summary>
    public List<BagItem> Options = [];
}

/// <summary>The materials of a robot, for players who want one like it.</summary>
public sealed class MakeRecord
{
    public int Id;
    public int Robot;
    public string Name = "";
    public int Alpha, Beta, Gamma;

    public robot_make_record ToWire() => new(Id, Robot, Name, (ushort)Alpha, (ushort)Beta, (ushort)Gamma);
}

/// <summary>The latest robots of all players, newest first.</summary>
public sealed class TownRecords
{
    public int LastId;
    public List<MakeRecord> Latest = [];
}
