using static Shared.FriendDefance;

namespace StandIn;

public sealed class Bonds
{
    public List<Bond> All = [];

    /// <summary>
    /// Ended friendships, by role ID. If the two players become friends again, this does not count as a new friendship, and they cannot send each
    /// other a second present on the same day.
    /// </summary>
    [JsonPropertyName("Former")] public SortedDictionary<long, Bond> EndedFriendships = [];

    /// <summary>The time of each request, by role ID.</summary>
    [JsonPropertyName("Asking")] public SortedDictionary<long, int> ReceivedRequests = [];
    /// <summary>The time of each request, by role ID.</summary>
    [JsonPropertyName("Asked")] public SortedDictionary<long, int> SentRequests = [];

    /// <summary>The data of friends, contacts and blocked players that was last sent to the client, by role ID.</summary>
    [JsonPropertyName("Told")] public SortedDictionary<long, SortedDictionary<uint, string>> SentData = [];
}

public sealed class Bond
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

    public Bonds Bonds => State<Bonds>();

    public IEnumerable<Bond> BondsOf(FriendType type) => Bonds.All.Where(bond => bond.Type == type);

    public Bond? BondWith(long id, FriendType type) => Bonds.All.Find(bond => bond.Role == id && bond.Type == type);

    /// <summary>Whether one of the two has blocked the other.</summary>
    public bool IsBlocked(long other) =>
        BondWith(other, FriendType.BLACKLIST) is not null || !BotPlayers.Is(other) && Game.Role(other).BondWith(Id, FriendType.BLACKLIST) is not null;

    /// <summary>Returns the players who are friends or members of the same guild, except blocked ones.</summary>
    public IEnumerable<Role> Companions =>
        [.. BondsOf(FriendType.FRIEND).Select(static bond => bond.Role).Concat(Guild?.Members.Select(static member => member.Role) ?? []).Distinct()
            .Where(other => other != Id && !BotPlayers.Is(other) && Game.Registry.Roles.ContainsValue(other) && !IsBlocked(other)).Select(Game.Role)];

    public void AddBond(long id, FriendType type)
    {
        if (BondWith(id, type) is not null) return;
        if (type == FriendType.STRANGER && BondsOf(type).Count() >= MaxContacts) Part(BondsOf(type).OrderBy(HasTalked).ThenBy(LastContactTime).First().Role, type);
        var bond = type == FriendType.FRIEND && Bonds.EndedFriendships.Remove(id, out var previous) ? previous : new Bond { Role = id, Type = type };
        bond.StartTime = Game.Now;
        Bonds.All.Add(bond);
        Send(new add_friend_s2c(ToWire(bond)));
        RecordSentData(id, FriendDataOf(id));
    }

    /// <summary>
    /// Returns false if the contact has written to the role, but has never received a reply. If there are too many contacts, such contacts are
    /// removed first.
    /// </summary>
    bool HasTalked(Bond bond) => !State<PrivateTalks>().Talks.TryGetValue(bond.Role, out var talk) || talk.Lines.Exists(line => line.From == Id);

    int LastContactTime(Bond bond) => State<PrivateTalks>().Talks.TryGetValue(bond.Role, out var talk) ? Math.Max(bond.StartTime, talk.Lines[^1].Time) : bond.StartTime;

    /// <summary>Ends a friendship, a contact or a block. Returns false if there was none.</summary>
    public bool Part(long id, FriendType type)
    {
        if (BondWith(id, type) is not { } bond) return false;
        Bonds.All.Remove(bond);
        if (type == FriendType.FRIEND) Bonds.EndedFriendships[id] = bond;
        if (!Bonds.All.Exists(bond => bond.Role == id)) Bonds.SentData.Remove(id);
        Send(new delete_friend_s2c(id, (byte)type));
        return true;
    }

    /// <summary>Sends the client what has changed about friends, contacts and blocked players, such as a new name.</summary>
    public void SendBonds()
    {
        foreach (var id in Bonds.All.Select(static bond => bond.Role).Distinct().ToArray())
        {
            var (seen, told) = (FriendDataOf(id), Bonds.SentData.GetValueOrDefault(id) ?? []);
            kvobject[] changed = [.. seen.Where(each => told.GetValueOrDefault(each.key) != $"{each.value}")];
            if (changed.Length == 0) continue;
            Send(new update_friend_s2c([new o(id, changed)]));
            RecordSentData(id, seen);
        }
    }

    /// <summary>Returns the other player's data for the client. Also works with a new <see cref="Bond"/> for a stranger.</summary>
    public f ToWire(Bond bond)
    {
        var other = Game.Role(bond.Role);
        return new(bond.Role, other.Display(), (byte)bond.Type, 0, (byte)(other.IsActive ? 1 : 0), (byte)(!Game.IsOver(bond.LastSentDay, Game.Today) ? 1 : 0), (byte)GiftOf(bond),
            other.IsActive ? 0 : other.LastSeen, bond.StartTime, Hearts.Of(Game, bond.Role));
    }

    internal void RecordSentData(long id, kvobject[] seen) => Bonds.SentData[id] = new(seen.ToDictionary(static each => each.key, static each => $"{each.value}"));

    internal kvobject[] FriendDataOf(long id)
    {
        var record = ToWire(BondWith(id, FriendType.FRIEND) ?? Bonds.All.Find(bond => bond.Role == id) ?? new Bond { Role = id });
        return
        [
            kvobject.Of(FRIEND_UPDATE_KEY_ONLINE, record.online), kvobject.Of(FRIEND_UPDATE_KEY_LEVEL, record.role.rolelevel), kvobject.Of(FRIEND_UPDATE_KEY_ICON, record.role.icon),
            kvobject.Of(FRIEND_UPDATE_KEY_REC_TAG, record.rec_tag), kvobject.Of(FRIEND_UPDATE_KEY_SEND_TAG, record.send_tag), kvobject.Of(FRIEND_UPDATE_KEY_OFFLINETIME, record.offline_time),
            kvobject.Of(FRIEND_UPDATE_KEY_FRAME, record.role.frame), kvobject.Of(FRIEND_UPDATE_KEY_BE_LIKED_TIMES, record.be_liked_times),
            new kvobject { key = FRIEND_UPDATE_KEY_NAME, value = record.role.rolename },
        ];
    }

    FriendGiftType GiftOf(Bond bond) =>
        bond.UnopenedPresents > 0 ? FriendGiftType.CANRECEIVERED : !Game.IsOver(bond.LastOpenedDay, Game.Today) ? FriendGiftType.HADRECEIVERED : FriendGiftType.UNRECEIVERED;
}
