namespace StandIn;

/// <summary>A player's character and all its data. Changes are saved with the current request and sent to the role's client.</summary>
public sealed partial class Role(Game game, long id)
{
    RoleRecord Record => State<RoleRecord>();

    public long Id => id;
    public Game Game => game;
    public string Name => Record.Texts.TryGetValue(RoleKey.Name, out var name) ? name : throw new InvalidDataException($"The document roles/{id}/{nameof(RoleRecord)} is missing or contains no name");
    public int Class => Record.Class;

    public Account Account => game.Store.Get<Account>(Account.DocumentOf(Record.Account));
    public bool IsPlaying => Account.ActiveRole == id;

    /// <summary>
    /// Whether the role's client is connected to the push channel. This is the case whenever the client runs. <see cref="IsPlaying"/>, in contrast,
    /// stays true if the client has crashed.
    /// </summary>
    public bool IsOnline => game.Channels.ContainsKey(id);

    /// <summary>Returns a feature's saved data for this role. The type can be any class with public fields.</summary>
    public T State<T>() where T : class, new() => game.Store.Get<T>(DocumentOf<T>(id));

    internal static string DocumentOf<T>(long id) => $"roles/{id}/{SavedName<T>.Value}";

    /// <summary>Sends a message to the role's client: in the response to the role's own request, or else over the push channel.</summary>
    public void Send(base_message message) => game.Send(this, message);

    /// <summary>Gets or sets a number in the player's record. When the amount of gold decreases, earned gold is used up before bought gold.</summary>
    public long this[uint key]
    {
        get => Record.Numbers.GetValueOrDefault(key == RoleKey.BoughtGold && !Account.CanBuyGold() ? RoleKey.Gold : key);
        set
        {
            value = Math.Min(value, kvobject.MaxOf(key));
            if (this[key] == value) return;
            Record.Numbers[key] = value;
            if (key == RoleKey.Gold && Record.Numbers.GetValueOrDefault(RoleKey.BoughtGold) > value) Record.Numbers[RoleKey.BoughtGold] = value;
            if (key is RoleKey.Level or RoleKey.Icon or RoleKey.Frame or RoleKey.Title) SendProfileToGuild();
            if (key == RoleKey.KeyOfResource(ResourceTypeDefine.ACHIEVEPOINT)) UpdateLeaderboard(RankDefine.RankType.ACHIEVE_POINT);
            Send(new object_update_s2c(key == RoleKey.Gold ? [kvobject.Of(key, value), kvobject.Of(RoleKey.BoughtGold, this[RoleKey.BoughtGold])] : [kvobject.Of(key, value)]));
        }
    }

    public o Attributes() => new(id,
    [
        .. RoleKey.Numbers.Select(key => kvobject.Of(key, this[key])),
        .. Record.Texts.Select(text => new kvobject { key = text.Key, value = text.Value }),
    ]);

    public void SendNumbers()
    {
        Send(new object_update_s2c(Attributes().attrs));
        foreach (var hero in Company.Heroes) Send(new hero_update_statu_s2c(hero.Id, HeroAttributes.Of(this, hero), []));
        Send(new update_item_list_s2c([.. Bag.Items.Select(static item => new item_attr(item.Id, [kvobject.Of(ItemAttrKey.ITEM_ATTR_COUNT, item.Count)]))]));
    }

    public display_role Display() =>
        BotPlayers.Display(this) ?? new(id, Name, (int)this[RoleKey.Level], (int)this[RoleKey.Icon], (int)this[RoleKey.Frame], (int)this[RoleKey.Title]);

    /// <summary>Returns another player's role. Refuses the role's own ID, and IDs of deleted roles.</summary>
    public Role Other(long other)
    {
        Refusal.If(other == id || !game.Registry.Roles.ContainsValue(other), Refusal.Failed);
        return game.Role(other);
    }

    public r Summary() => new(id, Name, Class, (int)this[RoleKey.Level], 0);
}

public sealed class RoleRecord
{
    /// <summary>The version of the saved format. See <see cref="RoleUpdates"/>.</summary>
    public int Version;
    public string Account = "";
    public int Class;
    public bool HasChangedName;
    [JsonPropertyName("Created")] public int CreationTime;
    /// <summary>
    /// The town clock's offset from UTC when the role was created, in minutes. Saved so that the date of the role's first day never changes.
    /// </summary>
    [JsonPropertyName("CreatedIn")] public int? CreationUtcOffset;
    public bool HasPlayed;
    /// <summary>Whether the player has finished or skipped the battle of the prologue.</summary>
    [JsonPropertyName("KnowsBeginning")] public bool HasFinishedPrologue;
    [JsonPropertyName("LastDay")] public int LastActiveDay;
    /// <summary>In minutes, as last sent to the client.</summary>
    [JsonPropertyName("Zone")] public int SentUtcOffset;
    public int LoginDays;
    public SortedDictionary<uint, long> Numbers = [];
    public SortedDictionary<uint, string> Texts = [];
}
