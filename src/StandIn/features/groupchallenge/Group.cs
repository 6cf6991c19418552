using GroupStage = Shared.GroupChallengeDefine.Stage;

namespace StandIn;

/// <summary>A group of players in the Undertown, and its progress.</summary>
public sealed class Group
{
    public int Id;
    /// <summary>The entrance that the group uses, a row of group_challenge_entrance_proto.</summary>
    public int Entrance;
    /// <summary>True if the first member has formed the group and leads it. False if its members were matched automatically.</summary>
    public bool IsTeam;
    public byte Stage = (byte)GroupStage.PREPARE;
    /// <summary>The time when the group's current phase ends: the preparation, the loading or the fights.</summary>
    [JsonPropertyName("Until")] public int PhaseEndTime;
    public List<GroupMember> Members = [];
    /// <summary>Invited simulated players, with their times of arrival.</summary>
    [JsonPropertyName("Guests")] public SortedDictionary<long, int> InvitedBots = [];
    /// <summary>The outposts that the group attacks, as row IDs of battle_outpost_proto.</summary>
    public int[] Outposts = [];

    [JsonIgnore]
    public GroupStage CurrentStage => (GroupStage)Stage;

    [JsonIgnore]
    public IEnumerable<GroupMember> ActiveMembers => Members.Where(static member => !member.HasLeft);

    [JsonIgnore]
    public bool IsFull => ActiveMembers.Count() == GroupChallengeDefine.GROUP_CHALLENGE_NUMS;

    [JsonIgnore]
    public int[] HeroTypes => [.. ActiveMembers.SelectMany(static member => member.Heroes).Select(static hero => hero.Proto)];

    public GroupMember? Find(long role) => Members.Find(member => member.Role == role && !member.HasLeft);
}

/// <summary>A player in a group. Members who leave after the start stay in the list.</summary>
public sealed class GroupMember
{
    public long Role;
    /// <summary>Copies of the member's heroes, as they were when the member chose them.</summary>
    public List<Combatant> Heroes = [];
    public bool IsReady, HasLeft;
    /// <summary>
    /// For a real player, the time when the member is removed if not ready by then; 0 if there is no limit. For a simulated player, the time of the
    /// next action.
    /// </summary>
    [JsonPropertyName("Next")] public int NextActionTime;
    /// <summary>The member's result at each outpost: 0 not fought, 1 won, 2 lost.</summary>
    public byte[] Results = [];
    /// <summary>The IDs of the recorded victories, by outpost.</summary>
    [JsonPropertyName("Videos")] public long[] VideoIds = [];
    /// <summary>The number of victories in which each hero took part, by ID.</summary>
    [JsonPropertyName("Points")] public SortedDictionary<long, int> HeroVictories = [];
    [JsonPropertyName("Marks")] public int UnclaimedMarks;
    [JsonPropertyName("Goodwill")] public int UnclaimedGoodwill;
}

public sealed class GroupBook
{
    public int LastId;
    public SortedDictionary<int, Group> Groups = [];
    [JsonPropertyName("MemberOf")] public SortedDictionary<long, int> GroupIds = [];
}

/// <summary>
/// The recorded victories of a group. There is only a limited number of documents for them, so a later group overwrites the records of an earlier
/// one.
/// </summary>
public sealed class GroupVideos
{
    const int DocumentCount = 40, Max = 20;

    public int Group;
    public SortedDictionary<long, BattleRecord> Records = [];

    public static GroupVideos Of(Game game, int group)
    {
        var videos = game.Store.Get<GroupVideos>($"undertown/{group % DocumentCount}");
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
