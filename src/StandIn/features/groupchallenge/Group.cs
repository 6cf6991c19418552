using System.Text.Json.Serialization;
using GroupStage = Client.GroupChallengeDefine.Stage;

namespace StandIn;

/// <summary>Captains who go down together, and what has come of it so far.</summary>
public sealed class Group
{
    public int Id;
    /// <summary>A row of group_challenge_entrance_proto.</summary>
    public int Entrance;
    /// <summary>It has a leader, the first of its members. Others find each other.</summary>
    public bool IsTeam;
    public byte Stage = (byte)GroupStage.PREPARE;
    /// <summary>When the stage ends.</summary>
    public int Until;
    public List<GroupMember> Members = [];
    /// <summary>Neighbours who are on their way, and when they arrive.</summary>
    public SortedDictionary<long, int> Guests = [];
    /// <summary>Rows of battle_outpost_proto.</summary>
    public int[] Outposts = [];

    [JsonIgnore]
    public GroupStage Now => (GroupStage)Stage;

    [JsonIgnore]
    public IEnumerable<GroupMember> Here => Members.Where(static member => !member.HasLeft);

    [JsonIgnore]
    public bool IsFull => Here.Count() == GroupChallengeDefine.GROUP_CHALLENGE_NUMS;

    /// <summary>Which heroes the members have with them.</summary>
    [JsonIgnore]
    public int[] Brought => [.. Here.SelectMany(static member => member.Heroes).Select(static hero => hero.Proto)];

    public GroupMember? Find(long role) => Members.Find(member => member.Role == role && !member.HasLeft);
}

/// <summary>A captain in a group. Who leaves after the start stays on the list.</summary>
public sealed class GroupMember
{
    public long Role;
    /// <summary>Copies, as they were when they were brought.</summary>
    public List<Combatant> Heroes = [];
    public bool IsReady, HasLeft;
    /// <summary>When others will not wait any longer; 0 while they have time. For a neighbour, when he does the next thing.</summary>
    public int Next;
    /// <summary>For each outpost: 0 not fought, 1 won, 2 lost.</summary>
    public byte[] Results = [];
    /// <summary>Numbers of the recorded victories.</summary>
    public long[] Videos = [];
    /// <summary>How many victories each hero has fought in, by his number.</summary>
    public SortedDictionary<long, int> Points = [];
    /// <summary>What waits for the captain.</summary>
    public int Marks, Goodwill;
}

/// <summary>All groups, and who is in which.</summary>
public sealed class GroupBook
{
    public int LastId;
    public SortedDictionary<int, Group> Groups = [];
    public SortedDictionary<long, int> MemberOf = [];
}

/// <summary>The victories of one group. Its document serves later groups as well.</summary>
public sealed class GroupVideos
{
    const int Documents = 40, Max = 20;

    public int Group;
    public SortedDictionary<long, BattleRecord> Records = [];

    public static GroupVideos Of(Game game, int group)
    {
        var videos = game.Store.Get<GroupVideos>($"undertown/{group % Documents}");
        if (videos.Group != group) (videos.Group, videos.Records) = (group, []);
        return videos;
    }

    public long Keep(BattleRecord record)
    {
        var id = (long)Group * Max + Records.Count + 1;
        Records[id] = record;
        return id;
    }
}
