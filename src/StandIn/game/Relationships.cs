using static Shared.FriendDefance;

namespace StandIn;

[SavedAs("Bonds")]
public sealed class Relationships
{
    public List<Relationship> All = [];

    /// <summary>
    /// Ended friendships, by role ID. If the two players become friends again, this does not count as a new friendship, and they cannot send each
    /// other a second present on the same day.
    /// </summary>
    [JsonPropertyName("Former")] public SortedDictionary<long, Relationship> EndedFriendships = [];

    /// <summary>The time of each request, by role ID.</summary>
    [JsonPropertyName("Asking")] public SortedDictionary<long, int> ReceivedRequests = [];
    /// <summary>The time of each request, by role ID.</summary>
    [JsonPropertyName("Asked")] public SortedDictionary<long, int> SentRequests = [];

    /// <summary>The data of friends, contacts and blocked players that was last sent to the client, by role ID.</summary>
    [JsonPropertyName("Told")] public SortedDictionary<long, SortedDictionary<uint, string>> SentData = [];
}

public sealed class Relationship
{
    public long Role;
    public FriendType Type;
    [JsonPropertyName("Since")] public int StartTime;

    /// <summary>The day when the role last sent this friend a present, in days since 1970.</summary>
    [JsonPropertyName("Sent")] public int LastSentDay;
    /// <summary>The day when the role last opened a present from this friend.</summary>
    [JsonPropertyName("Unwrapped")] public int LastOpenedDay;
    /// <summary>The day when the role last received a present from this friend. Only used if the friend is a simulated player.</summary>
    [JsonPropertyName("Got")] public int LastReceivedDay;

    [JsonPropertyName("Presents")] public int UnopenedPresents;
}

// Friends, contacts and blocked players. Each change is sent to the client.
public sealed partial class Role
{
    const int MaxContacts = 30;

    public Relationships Relationships => State<Relationships>();

    public IEnumerable<Relationship> RelationshipsOf(FriendType type) => Relationships.All.Where(relationship => relationship.Type == type);

    public Relationship? RelationshipWith(long id, FriendType type) =>
        Relationships.All.Find(relationship => relationship.Role == id && relationship.Type == type);

    public bool HasBlocked(long other) => RelationshipWith(other, FriendType.BLACKLIST) is not null;

    /// <summary>Whether one of the two has blocked the other.</summary>
    public bool IsBlocked(long other) => HasBlocked(other) || !BotPlayers.Is(other) && Game.Role(other).HasBlocked(Id);

    /// <summary>Returns the players who are friends or members of the same guild, except blocked ones.</summary>
    public IEnumerable<Role> Companions =>
        [.. RelationshipsOf(FriendType.FRIEND).Select(static relationship => relationship.Role).Concat(Guild?.Members.Select(static member => member.Role) ?? []).Distinct()
            .Where(other => other != Id && !BotPlayers.Is(other) && Game.Registry.Roles.ContainsValue(other) && !IsBlocked(other)).Select(Game.Role)];

    public void AddRelationship(long id, FriendType type)
    {
        if (RelationshipWith(id, type) is not null) return;
        if (type == FriendType.STRANGER && RelationshipsOf(type).Count() >= MaxContacts)
            Part(RelationshipsOf(type).OrderBy(HasTalked).ThenBy(LastContactTime).First().Role, type);
        var relationship = type == FriendType.FRIEND && Relationships.EndedFriendships.Remove(id, out var previous) ? previous : new Relationship { Role = id, Type = type };
        relationship.StartTime = Game.Now;
        Relationships.All.Add(relationship);
        Send(new add_friend_s2c(ToWire(relationship)));
        RecordSentData(id, FriendDataOf(id));
    }

    /// <summary>
    /// Returns false if the contact has written to the role, but has never received a reply. If there are too many contacts, such contacts are
    /// removed first.
    /// </summary>
    bool HasTalked(Relationship relationship) =>
        !State<PrivateTalks>().Talks.TryGetValue(relationship.Role, out var talk) || talk.Lines.Exists(line => line.From == Id);

    int LastContactTime(Relationship relationship) =>
        State<PrivateTalks>().Talks.TryGetValue(relationship.Role, out var talk) ? Math.Max(relationship.StartTime, talk.Lines[^1].Time) : relationship.StartTime;

    /// <summary>Ends a friendship, a contact or a block. Returns false if there was none.</summary>
    public bool Part(long id, FriendType type)
    {
        if (RelationshipWith(id, type) is not { } relationship) return false;
        Relationships.All.Remove(relationship);
        if (type == FriendType.FRIEND) Relationships.EndedFriendships[id] = relationship;
        if (!Relationships.All.Exists(relationship => relationship.Role == id)) Relationships.SentData.Remove(id);
        Send(new delete_friend_s2c(id, (byte)type));
        return true;
    }

    /// <summary>Sends changes of friends, contacts and blocked players to the client, such as a new name.</summary>
    public void SendRelationships()
    {
        foreach (var id in Relationships.All.Select(static relationship => relationship.Role).Distinct().ToArray())
        {
            var (seen, sent) = (FriendDataOf(id), Relationships.SentData.GetValueOrDefault(id) ?? []);
            kvobject[] changed = [.. seen.Where(each => sent.GetValueOrDefault(each.key) != $"{each.value}")];
            if (changed.Length == 0) continue;
            Send(new update_friend_s2c([new o(id, changed)]));
            RecordSentData(id, seen);
        }
    }

    /// <summary>Returns the other player's data for the client. Also works with a new <see cref="Relationship"/> for a stranger.</summary>
    public f ToWire(Relationship relationship)
    {
        var other = Game.Role(relationship.Role);
        return new(relationship.Role, other.Display(), (byte)relationship.Type, 0, (byte)(other.IsActive ? 1 : 0), (byte)(!Game.IsOver(relationship.LastSentDay, Game.Today) ? 1 : 0),
            (byte)GiftOf(relationship), other.IsActive ? 0 : other.LastSeen, relationship.StartTime, Hearts.Of(Game, relationship.Role));
    }

    internal void RecordSentData(long id, kvobject[] seen) =>
        Relationships.SentData[id] = new(seen.ToDictionary(static each => each.key, static each => $"{each.value}"));

    internal kvobject[] FriendDataOf(long id)
    {
        var record = ToWire(RelationshipWith(id, FriendType.FRIEND) ?? Relationships.All.Find(relationship => relationship.Role == id) ?? new Relationship { Role = id });
        return
        [
            kvobject.Of(FRIEND_UPDATE_KEY_ONLINE, record.online), kvobject.Of(FRIEND_UPDATE_KEY_LEVEL, record.role.rolelevel), kvobject.Of(FRIEND_UPDATE_KEY_ICON, record.role.icon),
            kvobject.Of(FRIEND_UPDATE_KEY_REC_TAG, record.rec_tag), kvobject.Of(FRIEND_UPDATE_KEY_SEND_TAG, record.send_tag), kvobject.Of(FRIEND_UPDATE_KEY_OFFLINETIME, record.offline_time),
            kvobject.Of(FRIEND_UPDATE_KEY_FRAME, record.role.frame), kvobject.Of(FRIEND_UPDATE_KEY_BE_LIKED_TIMES, record.be_liked_times),
            new kvobject { key = FRIEND_UPDATE_KEY_NAME, value = record.role.rolename },
        ];
    }

    FriendGiftType GiftOf(Relationship relationship) =>
        relationship.UnopenedPresents > 0 ? FriendGiftType.CANRECEIVERED : !Game.IsOver(relationship.LastOpenedDay, Game.Today) ? FriendGiftType.HADRECEIVERED : FriendGiftType.UNRECEIVERED;
}
