namespace StandIn;

/// <summary>A role's robot works.</summary>
public sealed class Workshop
{
    public List<Maker> Makers = [];
    /// <summary>The maker whose robots the player looked at last, from 1.</summary>
    public int Asked;
    /// <summary>Robots made so far.</summary>
    public int Made;
    /// <summary>Two special robots, one of which the player may keep.</summary>
    public List<BagItem> Special = [];
    /// <summary>How many such pairs come after these.</summary>
    public int Waiting;
    public List<MakeRecord> Own = [], Collected = [];
}

public sealed class Maker
{
    /// <summary>The guild has been asked to help, and how often it has.</summary>
    public byte HelpTag, Helps;
    /// <summary>A <see cref="Client.MakerType"/>.</summary>
    public byte Status;
    public int Ends;
    public int Alpha, Beta, Gamma;
    /// <summary>The two robots of which the player keeps one, from when he first looks.</summary>
    public List<BagItem> Options = [];
}

/// <summary>What went into a robot, for all who want one like it.</summary>
public sealed class MakeRecord
{
    public int Id;
    public int Robot;
    public string Name = "";
    public int Alpha, Beta, Gamma;

    public robot_make_record ToWire() => new(Id, Robot, Name, (ushort)Alpha, (ushort)Beta, (ushort)Gamma);
}

/// <summary>The latest robots of the whole town, the newest first.</summary>
public sealed class TownRecords
{
    public int LastId;
    public List<MakeRecord> Latest = [];
}
